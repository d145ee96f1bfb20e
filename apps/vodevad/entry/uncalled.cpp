#include "apps/vodevad/entry/uncalled.h"

#include "apps/vodevad/entry/company_picker.h"
#include "shared/database/fields.h"

namespace entry {

using namespace database;

namespace {

void showCompanies(const QString& folder, Records records)
{
    const QString first = tables::Table(folder, machineTable(records), tables::Access::Reading).row(1).text(VEZA_);
    _LISTA_FIRMI(folder, records, first);
}

} // namespace

void VIDI_LISTU_FIRMI_REGISTER(const QString& folder)
{
    showCompanies(folder, Records::Live);
}

void VIDI_LISTU_FIRMI_HISTORY(const QString& folder)
{
    showCompanies(folder, Records::History);
}

GameMistery GAMEMISTERY(const tables::Row& item, qint64 game, qint64 mistery)
{
    return {item.hundredths(GAME_) - game, item.hundredths(MISTERY_) - mistery};
}

GameMistery GAMEMISTERY1(const tables::Row& item, qint64 game, qint64 mistery)
{
    return {item.hundredths(GAME1_) - game, item.hundredths(MISTERY1_) - mistery};
}

} // namespace entry
