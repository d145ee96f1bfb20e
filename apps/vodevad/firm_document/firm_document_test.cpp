#include "apps/vodevad/firm_document/firm_document.h"

#include "apps/vodevad/firm_document/uncalled.h"
#include "platform/programs/starter.h"
#include "platform/text/code_page.h"
#include "shared/settings/settings.h"
#include "testing/program_folder.h"
#include "testing/scripted_boxes.h"
#include "testing/word_processor.h"

#include <QDir>
#include <QRegularExpression>

#include <gtest/gtest.h>

using namespace firm_document;

namespace {

class FirmDocument : public testing::Test {
protected:
    FirmDocument() { QDir().mkpath(data.folder); }

    ProgramFolder folder;
    const session::DataFolder data{folder / u"FIRME/FIRMA-12/2024"_s, u"12"_s, u"2024"_s, u"ŠUMA"_s};
    const QString document = u"FIRME/FIRMA-12/TEKST/FIRMA-12-2024.rtf"_s;
    ScriptedBoxes boxes;
    programs::StartRecorder recorder;
};

TEST_F(FirmDocument, IsMadeOnceAndThenOnlyOpened)
{
    boxes.expect(u"Formiran je RTF dokument za firmu\nŠUMA"_s);
    START_ABIWORD(data);
    EXPECT_TRUE(folder.read(u"FIRME/FIRMA-12/TEKST/FIRMA_OZNAKE.TXT"_s).startsWith(text::encode(u"ŠUMA\r\n")));
    EXPECT_TRUE(folder.read(document).contains(R"(\margl2520\margr2520\margt1440\margb1440\deftab720\vertalc\fs24)"
                                               R"(\par\pard\f0\fs36\b\qc{\uc0\u352 UMA})"));

    folder.write(document, "{\\rtf1 blue} my own words");
    folder.write(u"RTF/LOGORTF.RTF"_s, LOGOFIRME());
    ASSERT_TRUE(settings::wordProcessor.set(u"SWRITER.EXE"_s));
    START_ABIWORD(data);
    recorder.missing << u"SWRITER.EXE"_s;
    for (const bool hasSystems : {true, false}) {
        if (!hasSystems)
            recorder.missing << u"WRITE.EXE"_s;
        boxes.expect(u"SWRITER.EXE\n \nNIJE INSTALIRAN"_s);
        START_ABIWORD(data);
    }

    EXPECT_EQ(folder.read(document), "{\\rtf1 blue} my own words");
    ASSERT_EQ(recorder.starts.size(), 4U);
    EXPECT_EQ(recorder.starts[0].program, u"WRITE.EXE"_s);
    EXPECT_EQ(recorder.starts[1].program, u"SWRITER.EXE"_s);
    EXPECT_EQ(recorder.starts[1].arguments, QStringList{folder / document});
    EXPECT_EQ(recorder.starts[2].program, u"WRITE.EXE"_s);
    EXPECT_EQ(recorder.starts[3].program, QString()) << "whatever opens documents there";
}

TEST_F(FirmDocument, WhereItCannotBeMadeNothingIsOpenedAndNoLogoIsLeft)
{
    folder.write(u"RTF/LOGORTF.RTF"_s, LOGOFIRME());
    QDir(folder / u"FIRME"_s).removeRecursively();
    boxes.expect(u"Nije Formiran RTF dokument za firmu"_s);
    boxes.expect(u"Nema fajla: "_s);
    START_ABIWORD(data);
    EXPECT_FALSE(folder.has(u"FIRME"_s));
    EXPECT_TRUE(recorder.starts.empty());
}

TEST_F(FirmDocument, ALogoFileThatWouldSpoilItIsLeftOut)
{
    for (const QByteArray logo : {"", "{picture", "{\\rtf1 closed}", "{\\rtf1}{", "{\\rtf1{\\pict\\}"}) {
        folder.write(u"RTF/LOGORTF.RTF"_s, logo);
        QFile::remove(folder / document);
        boxes.expect(u"Formiran je"_s);
        START_ABIWORD(data);
        EXPECT_TRUE(folder.read(document).contains("\\colortbl")) << logo.toStdString();
    }
}

TEST_F(FirmDocument, AWordProcessorShowsTheLogoAndTheCoverPage)
{
    EXPECT_EQ(LOGOFIRME().size(), 81'640);
    folder.write(u"RTF/LOGORTF.RTF"_s, "  " + LOGOFIRME() + "  ");
    boxes.expect(u"Formiran je"_s);
    ASSERT_TRUE(MAKE_RTF_PRAZNO(folder / u"cover.rtf"_s,
                                {u"ŠUMA Café {x}"_s, u"Đorđe Ljubić"_s, u"Niš"_s, u"Knez 5"_s, u"018-1"_s, u"160-2"_s,
                                 u"103"_s, u"204"_s, u"305"_s, u"406"_s, u"Žarko Džodić"_s}));
    QString page = asWordProcessorShows(folder / u"cover.rtf"_s);
    EXPECT_TRUE(page.contains(u"<img "));
    page = page.remove(QRegularExpression(u"<[^>]*>"_s)).simplified();
    EXPECT_TRUE(page.contains(u"ŠUMA Café {x} ШУМА Цафé {џ} Ђорђе Љубић Ниш Кнез 5 Телефон: 018-1 Текући Рачун Банке: "
                              u"160-2 ПИБ: 103 Матични број: 204 Шифра делатности: 406 Žarko Džodić 305 Овај документ"))
        << page.toStdString();
}

} // namespace
