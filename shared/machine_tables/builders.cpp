#include "shared/machine_tables/builders.h"

#include "platform/boxes/boxes.h"
#include "platform/files/paths.h"
#include "platform/tables/remake.h"
#include "platform/text/marked_text.h"
#include "shared/database/database.h"
#include "shared/database/refusal.h"
#include "shared/machine_tables/later_readings.h"
#include "shared/machine_tables/period_sums.h"
#include "shared/machine_tables/rows.h"
#include "shared/machines/machine_rows.h"

#include <QDir>

namespace machine_tables {

using namespace database;
using tables::Row;
using tables::Table;

namespace {

struct Sources {
    Table items = {}, counterCards = {}, stockCards = {}, machines = {};

    bool open(const QString& folder, const BusyTitles& busy)
    {
        items = Table(folder, APT, tables::Access::Reading);
        const auto copy = [&](Table& table, const TableLayout& layout, QStringView title) {
            table = Table::copyOf(folder, layout);
            return okOrReport(table.result(), title.toString());
        };
        return okOrReport(items.result(), busy.items.toString()) && copy(counterCards, APC, busy.counterCards)
               && copy(stockCards, APR, busy.stockCards) && copy(machines, APS, busy.machines);
    }
};

// The same on every station, wherever it sees the program folder; and in the letters that a label can hold.
QString sourceText(const QString& dataFolder)
{
    return text::toLatin1250(QDir(files::GDE_EXE()).relativeFilePath(files::native(dataFolder)));
}

// Adds what the account gives to a row that holds the machine, and returns the fields that could not take their
// number; nothing = the machine has no items in the period.
using FromAccount = std::function<std::optional<QStringList>(const QString& machine, Row& row)>;

bool makeTable(const Sources& from, const TableLayout& layout, const std::optional<tables::Labels>& labels,
               const FromAccount& fromAccount)
{
    QStringList tooLarge;
    const auto fill = [&](const tables::AddRow& add) {
        boxes::Progress progress(from.machines.count());
        const auto structure = tables::Structure::of(layout);
        from.machines.forEach(from.machines.orderBy(byCode), [&](const Row& machine) {
            progress.step();
            if (isDeadRow(machine))
                return true;
            Row row(structure);
            copyMachine(machine, row);
            const std::optional<QStringList> refused = fromAccount(machine.text(ROBS_), row);
            if (!refused)
                return true;
            if (!refused->isEmpty())
                tooLarge += machine.text(ROBS_) + u"  "_s + refused->join(u' ');
            const auto card = [&](const Table& cards) {
                return cards.row(machines::cardRow(cards, machine, Records::Live));
            };
            copyCards(card(from.counterCards), card(from.stockCards), row);
            zeroBlankNumbers(row);
            add(row);
            return true;
        });
    };
    files::makeFolder(tablesFolder()); // where this fails, so does the next step, which tells why
    if (!okOrReport(tables::remakeTable(tablesFolder(), layout, fill, labels), QString::fromLatin1(layout.file)))
        return false;
    reportTooLarge(tooLarge);
    return true;
}

} // namespace

void reportTooLarge(const QStringList& places)
{
    constexpr qsizetype MostLines = 12;
    if (places.isEmpty())
        return;
    boxes::C_GRESKA(u"Too large for the table, shown as 0:\rPreveliko za tabelu, prikazano kao 0:\r \r"_s
                    + places.mid(0, MostLines).join(u'\r')
                    + (places.size() > MostLines ? u"\r... (%1)"_s.arg(places.size()) : QString()));
}

QString tablesFolder()
{
    return files::native(u"DBF"_s);
}

bool makeTotalsTable(const QString& dataFolder, const Period& asked, const TotalsTable& table)
{
    const Period period = periodToReport(dataFolder, asked);
    Sources from;
    if (!from.open(dataFolder, table.busy))
        return false;
    const auto sums = [&] {
        const boxes::EC_P wait;
        return SVI_RACUNI_ZAPERIOD(from.items, period, SumsBy::Machine, [&wait] { wait.step(); });
    }();
    return makeTable(from, table.layout, tables::Labels{settings::tableText(period), sourceText(dataFolder)},
                     [&](const QString& machine, Row& row) -> std::optional<QStringList> {
                         const auto found = sums.find({machine});
                         if (found == sums.end() || found->second.totals.brojac_stavki == 0)
                             return {};
                         const QStringList tooLarge = JEDAN_RACUN_ZAPERIOD(found->second.totals, row);
                         if (table.datesOfWholeAccount) {
                             row.set(DAT2_, found->second.lastCleared);
                             row.set(DAT3_, found->second.lastHistory);
                         }
                         return tooLarge;
                     });
}

bool isMadeFrom(const QString& dataFolder, const TableLayout& layout)
{
    return tables::sourceOf(tablesFolder(), layout).compare(sourceText(dataFolder), Qt::CaseInsensitive) == 0;
}

bool RADNI__SPISAK_SVIH_APARATA_ZUDUVEZE(const QString& dataFolder, const Period& period)
{
    Sources from;
    if (!from.open(dataFolder, {u"APT :: List of unit account", u"APC :: List of unit", u"APR :: List of unit",
                                u"APS :: List of unit"}))
        return false;
    const LastItems lastItems(from.items, period);
    return makeTable(from, ZUDUVEZE, {}, [&](const QString& machine, Row& row) -> std::optional<QStringList> {
        const Row item = lastItems.of(machine);
        if (!item.exists())
            return {};
        const bool fits = ZADNJASTAVKA_ZA_RACUN_APARATA__PUBLIC_VARIJABLE_NAPUNI(item, row);
        return fits ? QStringList() : QStringList(item.shown(DAT1_));
    });
}

} // namespace machine_tables
