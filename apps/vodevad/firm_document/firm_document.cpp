#include "apps/vodevad/firm_document/firm_document.h"

#include "apps/vodevad/firm_document/logo.h"
#include "libs/kalderixu/cover_page.h"
#include "platform/boxes/boxes.h"
#include "platform/libraries/program_host.h"
#include "platform/programs/starter.h"
#include "platform/text/code_page.h"
#include "shared/session/database_address.h"
#include "shared/settings/settings.h"

namespace firm_document {

using kalderixu::coverText;
using kalderixu::coverTitle;
using kalderixu::inCyrillic;

namespace {

constexpr QStringView systemsWordProcessor = u"WRITE.EXE";

constexpr QStringView wordProcessorHelp =
    uR"(Po defaultu se koristi Windows wordprocessor: WORDPAD.EXE odnosno WRITE.EXE
Instalirajte upotrebu drugog wordprocessor-a upisom njegove adrese u fajl:
  KALDERIX.INI
  u grupu [SERBIAN] na primer:
 
  [SERBIAN]
   CYRILIC = YES
   CYRILIC = NO
   WORDPROCESSOR = C:\Program Files\Microsoft Office\Office14\WINWORD.EXE
   WORDPROCESSOR = C:\Program Files\Open Office\SWRITER.EXE
   WORDPROCESSOR = C:\KALDERIX\AbiWordPortable\App\AbiWord\bin\ABIWORD.EXE
 
)";

void COVERPAGE(kalderixu::RichText& document, const session::FirmMarks& marks)
{
    const QString none;
    const kalderixu::ParagraphFormat plain{.appearance = "\\b0", .reset = true};
    document.Paragraph(marks.P_NAZIV, coverTitle(18)).Paragraph(inCyrillic(marks.P_NAZIV), coverTitle(18));
    document.Paragraph(none).Paragraph(inCyrillic(marks.P_LICE), coverTitle(14));
    document.Paragraph(inCyrillic(marks.P_MESTO), coverTitle(12)).Paragraph(none);
    for (const QString& line : {marks.P_ADR, u"Telefon: "_s + marks.P_TEL, u"Tekući Račun Banke: "_s + marks.P_ZIRORN,
                                u"PIB: "_s + marks.P_PORRN, u"Matični broj: "_s + marks.P_MG_MA_BR,
                                u"Šifra delatnosti: "_s + marks.P_MG_OS_BR})
        document.Paragraph(inCyrillic(line), coverTitle(10));
    document.Paragraph(marks.P_GKDIR, coverTitle(10)).Paragraph(marks.P_MG_RE_BR, coverTitle(10));
    document.Paragraph(none, plain).Paragraph(none);
    document.Paragraph(inCyrillic(kalderixu::purposeOfDossier), coverText()).Paragraph(none);
    document.Paragraph(wordProcessorHelp.toString().replace(u'\n', u"\r\n"_s), coverText());
    namespace publisher = kalderixu::publisher;
    const QString contact = u"%1 %2 %3"_s.arg(publisher::name, publisher::webAddress, publisher::mailAddress);
    document.Paragraph(QString(81, u'_') + u"\r\n"_s + contact.trimmed() + u"\r\n "_s, coverText());
    document.Paragraph(none, plain).Paragraph(none);
}

// Only for the user to copy from, so the document does not depend on it.
void writeMarksOnce(const QString& path, const session::FirmMarks& marks)
{
    const QStringList lines{marks.P_NAZIV,
                            marks.P_LICE,
                            marks.P_MESTO,
                            marks.P_ADR,
                            u"Telefon "_s + marks.P_TEL,
                            u"Račun "_s + marks.P_ZIRORN,
                            u"PIB"_s + marks.P_PORRN,
                            u"Matični broj "_s + marks.P_MG_MA_BR,
                            u"Šifra delatnosti "_s + marks.P_MG_OS_BR,
                            u"Reg.Broj "_s + marks.P_MG_RE_BR,
                            u" "_s,
                            text::upper(path),
                            u" "_s,
                            u" "_s};
    if (!files::exists(path))
        std::ignore = files::writeWhole(path, text::encode(lines.join(u"\r\n")));
}

void openInWordProcessor(const QString& document)
{
    QString program = settings::wordProcessor.get();
    if (program.isEmpty()) {
        program = systemsWordProcessor.toString();
        std::ignore = settings::wordProcessor.set(program); // only shows the user where to name another one
    }
    if (program != systemsWordProcessor && !programs::isPresent(program)) {
        boxes::C__PROCITAJ(
            u"PROGRAM WORDPROCESOR:; ;%1; ;NIJE INSTALIRAN U OVAJ RAČUNAR; ;"
            u"AKO GA ŽELITE KORISTITI INSTALIRAJTE GA;NA LOKACIJU DATU U PROGRAM WORDPROCESOR.;"_s.arg(program),
            u"STOP :: INSTALIRAJ PROGRAM"_s, {}, u"V"_s);
        program = systemsWordProcessor.toString();
    }
    // A system without WRITE has a program of its own for such documents.
    const programs::Outcome started = programs::isPresent(program) ? programs::start(program, {files::native(document)})
                                                                   : programs::DC_SPAWNURL(document);
    if (!started)
        boxes::C__GRESKA(document + u';' + started.reason, u"Greška"_s);
}

} // namespace

bool MAKE_RTF_PRAZNO(const QString& path, const session::FirmMarks& marks)
{
    libraries::ProgramHost host;
    kalderixu::RichText document = kalderixu::SETUP_RTF(host, path, "YES");
    COVERPAGE(document, marks);
    const QString which = marks.P_NAZIV + u';' + path;
    if (document.xEnd().hFile < 0) {
        boxes::C__GRESKA(u"Nije Formiran RTF dokument za firmu;"_s + which, u"RTF DOKUMENT"_s, {}, u"V"_s);
        return false;
    }
    UBACI_LOGO(path); // before the box: while that is open, another station may write in the document already
    boxes::C__PORUKA(u"Formiran je RTF dokument za firmu;"_s + which, u"RTF DOKUMENT"_s, {}, u"V"_s);
    return true;
}

void START_ABIWORD(const session::DataFolder& data)
{
    const session::DatabaseAddress address(data.folder);
    const QString folder = address.firmFolder() + u"\\TEKST"_s;
    const QString RTF_FAJL = folder + u"\\FIRMA-"_s + address.firm() + u'-' + address.year() + u".rtf"_s;
    const session::FirmMarks marks = session::firmMarks(data);
    if (files::exists(data.folder)) // where a share is gone, the document would land on this computer's disk
        files::makeFolder(folder);
    writeMarksOnce(folder + u"\\FIRMA_OZNAKE.TXT"_s, marks);
    if (files::exists(RTF_FAJL) || MAKE_RTF_PRAZNO(RTF_FAJL, marks))
        openInWordProcessor(RTF_FAJL);
    else
        boxes::C__GRESKA(u"Nema fajla: "_s + RTF_FAJL, u"Greška"_s, {}, u"G1"_s);
}

} // namespace firm_document
