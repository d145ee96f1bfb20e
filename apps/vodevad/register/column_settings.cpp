#include "apps/vodevad/register/column_settings.h"

#include "platform/files/ini.h"
#include "platform/files/paths.h"
#include "platform/text/literals.h"

#include <QFile>

#include <algorithm>

namespace register_list {

using namespace database;

constexpr std::array<ColumnFlag, 15> columnFlags{{
    {"l__robs", ROBS_, u"ŠIFRA UREĐAJA"},
    {"l__robn", ROBN_, u"NAZIV UREĐAJA"},
    {"l__robk", ROBK_, u"OPIS UREĐAJA"},
    {"l__mesto", MESTO_, u"MESTO OBJEKTA"},
    {"l__adresa", ADRESA_, u"ADRESA OBJEKTA"},
    {"l__objekat", OBJEKAT_, u"NAZIV OBJEKTA"},
    {"l__firma", FIRMA_, u"NAZIV FIRME"},
    {"l__jmbr", JMBR_, u"MATIČNI BROJ"},
    {"l__grup", GRUP_, u"ŠIFRA GRUPE"},
    {"l__sifra1", SIFRA1_, u"ŠIFRA KUĆIŠTA"},
    {"l__serbr1", SERBR1_, u"SERIJSKI BROJ KUĆIŠTA"},
    {"l__tip1", TIP1_, u"TIP KUĆIŠTA"},
    {"l__sifra2", SIFRA2_, u"ŠIFRA PLOČE"},
    {"l__serbr2", SERBR2_, u"SERIJSKI BROJ PLOČE"},
    {"l__tip2", TIP2_, u"TIP PLOČE"},
}};

namespace {

const QString section = u"KOLONE"_s;
const QString shown = u"1"_s, hidden = u"0"_s;

QString fileIn(const QString& folder)
{
    return folder + u"\\KOLONE.CFG"_s;
}

} // namespace

bool ColumnSettings::shows(Field field) const
{
    const auto flag = std::ranges::find_if(
        columnFlags, [field](const ColumnFlag& each) { return std::strcmp(each.field.name, field.name) == 0; });
    return flag == columnFlags.end() || shown_[size_t(flag - columnFlags.begin())];
}

bool ColumnSettings::store(const QString& folder, const ColumnSettings& before) const
{
    const auto text = [](bool isShown) { return isShown ? shown : hidden; };
    return files::updateIni(fileIn(folder), [&](files::IniFile& file) {
        for (size_t flag = 0; flag < columnFlags.size(); ++flag)
            file.setChanged(section, QString::fromLatin1(columnFlags[flag].name), text(before.shown_[flag]),
                            text(shown_[flag]));
    });
}

ColumnSettings PROCITAJ_PODESAVANJE_BROWSERA(const QString& folder)
{
    ColumnSettings settings;
    QFile file(files::native(fileIn(folder)));
    if (!file.exists())
        static_cast<void>(settings.store(folder, settings)); // where nobody can write, every column is shown as well
    else if (file.open(QIODevice::ReadOnly)) {
        const files::IniFile stored(QString::fromLatin1(file.readAll()));
        for (size_t flag = 0; flag < columnFlags.size(); ++flag)
            settings[flag] = stored.value(section, QString::fromLatin1(columnFlags[flag].name)) != hidden;
    }
    return settings;
}

} // namespace register_list
