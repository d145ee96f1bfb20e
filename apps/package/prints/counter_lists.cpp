#include "apps/package/prints/counter_lists.h"

#include "platform/boxes/boxes.h"
#include "platform/files/text_report.h"
#include "platform/text/numbers.h"
#include "shared/database/fields.h"
#include "shared/database/refusal.h"
#include "shared/reports/runner.h"

namespace package {

using namespace database;
using tables::Row;

namespace {

struct TextCell {
    QStringView header = {};
    Field field = {};
    int decimals = -1; // of a number
};

struct TextColumn {
    int width; // negative: to the left
    TextCell lines[2];
};

// Behind the running number.
constexpr TextColumn textColumns[] = {
    {-5, {{u"CODE", ROBS_}, {}}},
    {-10, {{u"DATE", DAT1_}, {}}},
    {-15, {{u"OPERATION", OPIS_}, {u"PERIOD ", MESEC_, 0}}},
    {20, {{u"(E) IN", ULAZ1_, 2}, {u"(M) IN", ULAZ2_, 0}}},
    {20, {{u"(E) OUT", IZLA1_, 2}, {u"(M) OUT", IZLA2_, 0}}},
    {20, {{u"(E) BET", ULAZ3_, 2}, {u"(M) BET", ULAZ4_, 0}}},
    {20, {{u"(E) WIN", IZLA3_, 2}, {u"(M) WIN", IZLA4_, 0}}},
    {20, {{u"(E) GAME", GAME_, 2}, {u"(M) GAME", GAME1_, 2}}},
    {20, {{u"(E) MISTERY", MISTERY_, 2}, {u"(M) MISTERY", MISTERY1_, 2}}},
    {20, {{u"(E) Mistery", MIS_, 0}, {u"(M) Mistery", MIS1_, 0}}},
    {7, {{u"TAX %", PROC0_, 2}, {u"RENT %", PROC1_, 2}}},
};

QString valueOf(const TextCell& cell, const Row& reading)
{
    if (!cell.field.name)
        return {};
    return cell.decimals < 0 ? reading.shown(cell.field)
                             : text::numberText(reading.scaled(cell.field, cell.decimals), cell.decimals);
}

void addTwoLines(files::TextReport& report, const QString& number,
                 const std::function<QString(const TextCell&)>& textOf, QChar end)
{
    for (const int line : {0, 1}) {
        QString text = (line == 0 ? number : QString()).leftJustified(5);
        for (const TextColumn& column : textColumns)
            text += u" %1"_s.arg(textOf(column.lines[line]), column.width);
        report.line(QString(text + end));
    }
}

} // namespace

void SPISAK_WITH_COUNTERS_TXT(const ListedRows& listed)
{
    const QString crta(196, u'-');
    files::TextReport report;
    report.line(u"RODUZUVE UNIT LIST ");
    report.line(u" ");
    report.line(crta);
    addTwoLines(
        report, u"NUM"_s, [](const TextCell& cell) { return cell.header.toString(); }, u' ');
    int count = 0;
    for (const Row& reading : listed.newReadings(Venues::All)) {
        report.line(crta);
        addTwoLines(
            report, QString::number(++count), [&](const TextCell& cell) { return valueOf(cell, reading); }, u'%');
    }
    report.line(crta);
    report.line(QString::number(count).leftJustified(5));
    report.line(u" ");
    report.line(crta);
    boxes::LISTAJ(report, u"RODUZUVE UNIT LIST"_s);
}

void COMPANY_PACKAGE_RODUZUVE_LIST(const ListedRows& listed, Venues venues)
{
    const QString name = u"RODUZUVE__OBJECT_ALL.FR3"_s;
    const bool isOne = venues == Venues::Current;
    tables::Table rows = tables::Table::inMemory(SOLVAR);
    for (const Row& reading : listed.newReadings(venues)) {
        Row copy = rows.blank();
        copy.copyFrom(reading);
        if (!okOrReport(rows.append(copy), u"DATA SOURCE FOR UNITS"_s))
            return;
    }
    const QString title =
        isOne ? u"UNITS IN OBJECT :: "_s + listed.current.wholeText(OBJEKAT_) : u"ALL UNITS IN ALL OBJECTS"_s;
    reports::run(
        {.name = name,
         .table = rows,
         .order = rows.orderBy("OBJEKAT_+JMBR_+MESTO_+TIP1_"),
         .values = {{u"glavninaslov"_s, title},
                    {u"podnaslov"_s, name},
                    {u"objectnaslov"_s, u"Protocol on reading electronic and mechanic counters on slot machine"_s},
                    {u"potpiszuduvezea"_s, u"Roduzuve"_s},
                    {u"potpisrentijera"_s, u"Rentier"_s}}});
}

} // namespace package
