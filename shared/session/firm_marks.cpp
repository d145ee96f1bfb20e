#include "shared/session/firm_marks.h"

#include "platform/boxes/service.h"
#include "platform/files/ini.h"
#include "platform/text/literals.h"
#include "shared/database/refusal.h"
#include "shared/session/database_address.h"
#include "shared/session/firms.h"
#include "shared/session/year_change.h"

namespace session {
namespace {

const QString section = u"FIRMA"_s;

struct Mark {
    QString FirmMarks::*value;
    const char* key;
    const char* label;
    int width;
};
constexpr Mark marks[] = {
    {&FirmMarks::P_NAZIV, "P_NAZIV", "Naziv - Name:", 50},
    {&FirmMarks::P_LICE, "P_LICE", "Odgovorno lice - Responsible person:", 50},
    {&FirmMarks::P_MESTO, "P_MESTO", "Mesto - City:", 50},
    {&FirmMarks::P_ADR, "P_ADR", "Adresa - Address:", 50},
    {&FirmMarks::P_TEL, "P_TEL", "Telefon - Telephone:", 30},
    {&FirmMarks::P_ZIRORN, "P_ZIRORN", "Tekući račun - Bank account:", 30},
    {&FirmMarks::P_PORRN, "P_PORRN", "PIB - Tax number:", 20},
    {&FirmMarks::P_MG_MA_BR, "P_MG_MA_BR", "Matični broj - Company number:", 20},
    {&FirmMarks::P_MG_OS_BR, "P_MG_OS_BR", "Šifra delatnosti - Activity code:", 20},
    {&FirmMarks::P_MG_RE_BR, "P_MG_RE_BR", "Reg. broj - Registration number:", 20},
    {&FirmMarks::P_GKDIR, "P_GKDIR", "Direktor - Director:", 50},
};

QString fileOf(const QString& dataFolder)
{
    return DatabaseAddress(dataFolder).firmFolder() + "/FIRMA.INI";
}

FirmMarks storedMarks(const QString& dataFolder)
{
    FirmMarks found;
    for (const Mark& mark : marks)
        found.*mark.value = files::iniText(section, QString(mark.key), fileOf(dataFolder));
    return found;
}

} // namespace

FirmMarks firmMarks(const DataFolder& data)
{
    FirmMarks found = storedMarks(data.folder);
    if (found.P_NAZIV.isEmpty())
        found.P_NAZIV = data.firmName;
    return found;
}

QString issuerOf(const QString& dataFolder)
{
    const FirmMarks firm = storedMarks(dataFolder);
    QStringList parts{firm.P_NAZIV.isEmpty() ? firmOf(dataFolder).name : firm.P_NAZIV, firm.P_ADR, firm.P_MESTO,
                      firm.P_TEL};
    parts.removeAll(QString());
    return parts.join(u", "_s);
}

bool XC_KEDIT(Session& session)
{
    const FirmMarks present = firmMarks(session.data);
    boxes::Prompt prompt{.title = u"Marks the company - Oznake firme"_s};
    for (const Mark& mark : marks)
        prompt.fields.push_back({.label = QString(mark.label), .initial = present.*mark.value, .width = mark.width});
    prompt.store = [&present, file = fileOf(session.data.folder)](const QStringList& values) {
        const bool written = files::updateIni(file, [&](files::IniFile& ini) {
            for (size_t i = 0; i < std::size(marks); ++i)
                ini.setChanged(section, QString(marks[i].key), present.*marks[i].value,
                               values.value(qsizetype(i)).trimmed());
        });
        return written ? QString() : u"Fajl ne može da se upiše. - The file cannot be written:\n"_s + file;
    };
    const std::optional<QStringList> typed = boxes::service().ask(prompt);
    if (!typed)
        return false;
    DataFolder named = session.data;
    named.firmName = typed->value(0).trimmed();
    if (named.firmName == session.data.firmName)
        return true;
    if (!SREDI_SERVER(session, named))
        return false;
    database::reportRefusal(listFirm(named, Listed::Name), u"FIRME.DBF"_s);
    return true;
}

} // namespace session
