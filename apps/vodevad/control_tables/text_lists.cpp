#include "apps/vodevad/control_tables/text_lists.h"

#include "apps/vodevad/control_tables/row_values.h"
#include "platform/boxes/boxes.h"
#include "platform/files/text_report.h"
#include "platform/text/numbers.h"
#include "shared/accounts/reading/percentages.h"
#include "shared/machine_tables/layouts.h"

namespace control_tables {

using namespace database;
using tables::Row;
using tables::Table;

namespace {

const QString blank = u" "_s;

QString amount(qint64 hundredths)
{
    return text::pictured(hundredths, 2, u"9,999,999,999,999.99");
}

// A plain "0" where there is no base, and beyond 999.99 in either direction.
QString percentage(qint64 part, qint64 base)
{
    const qint64 size = accounts::PROCENAT_A_KROZ_B(std::abs(part), std::abs(base));
    if (base == 0 || (size == 0 && std::abs(part) > std::abs(base)))
        return u"0"_s;
    return text::numberText((part < 0) == (base < 0) ? size : -size, 2);
}

QString dotted(const QString& number)
{
    return number.trimmed().rightJustified(20, u'.');
}

QString numberOfUnits(const Table& table)
{
    return u"NUMBER OF UNIT  = "_s + QString::number(table.count());
}

QStringList totalsLines(const Table& table, const QString& period)
{
    qint64 profit = 0, initProfit = 0, testProfit = 0, commission = 0, initCommission = 0, testCommission = 0,
           payouts = 0;
    const std::pair<qint64&, Field> sums[] = {
        {profit, ZARA1_},          {initProfit, INITP_},      {testProfit, TESTP_}, {commission, PROV1_},
        {initCommission, INITC1_}, {testCommission, TESTC1_}, {payouts, PROC3_}};
    table.forEach([&](const Row& row) {
        for (const auto& [sum, field] : sums)
            sum = text::add(sum, row.hundredths(field));
        return true;
    });
    const qint64 neto_profit = text::subtract(profit, text::add(initProfit, testProfit));
    const qint64 neto_provizija = text::subtract(commission, text::add(initCommission, testCommission));
    constexpr qint64 hundredPercent = 100'00;
    const QString rule(74, u'-');
    return {
        u"TOTAL FOR PERIOD: "_s + period,
        numberOfUnits(table),
        rule,
        u"POSITION IN CONTROL TABLE                                        T O T A L"_s,
        rule,
        u"1.    PROFIT FOR PERIOD          - ELECTRONIC IN-OUT  "_s + amount(profit),
        u"2.    COMMISSION FOR PERIOD      - ELECTRONIC IN-OUT  "_s + amount(commission),
        rule,
        u"1.1.  INIT PROFIT                - ELECTRONIC IN-OUT  "_s + amount(initProfit),
        u"1.2.  TEST PROFIT                - ELECTRONIC IN-OUT  "_s + amount(testProfit),
        u"1.3.  PROFIT FOR PERIOD NETO     - ELECTRONIC IN-OUT  "_s + amount(neto_profit),
        rule,
        u"2.1.  INIT COMMISSION            - ELECTRONIC IN-OUT  "_s + amount(initCommission),
        u"2.2.  TEST COMMISSION            - ELECTRONIC IN-OUT  "_s + amount(testCommission),
        u"2.3.  COMMISSION FOR PERIOD NETO - ELECTRONIC IN-OUT  "_s + amount(neto_provizija),
        rule,
        blank,
        u"NETO PROFIT:"_s,
        blank,
        u"A.    PROFIT FOR PERIOD..............................."_s + dotted(amount(neto_profit)),
        u"B.    COMMISSION FOR PERIOD..........................."_s + dotted(amount(neto_provizija)),
        u"C.    COMMISSION FOR PERIOD AVERAGE PERCENT........."_s + dotted(percentage(neto_provizija, neto_profit))
            + " %",
        blank,
        u"D.    WIN:BET FOR PERIOD AVERAGE PERCENT............"_s
            + dotted(percentage(payouts, table.count() * hundredPercent)) + " %",
        blank,
    };
}

struct ListColumn {
    QStringView heading;
    int width;
    bool right = false;
};
constexpr ListColumn listColumns[] = {
    {u"NUM", 5},
    {u"UG", 2},
    {u"CODE", 5},
    {u"UNIT NAME", 40},
    {u"CABINET", 15},
    {u"COMPUTER", 15},
    {u"SOFTWARE", 15},
    {u"P R O F I T", 20, true},
    {u"C O M M I S I O N", 20, true},
    {u"PERCENT", 7, true},
};

QString listLine(QStringList cells)
{
    for (qsizetype i = 0; i < cells.size(); ++i) {
        const ListColumn& column = listColumns[i];
        cells[i] = column.right ? cells[i].rightJustified(column.width) : cells[i].leftJustified(column.width);
    }
    return cells.join(u' ');
}

void view(const QStringList& lines)
{
    files::TextReport report;
    for (const QString& line : lines)
        report.line(line);
    boxes::LISTAJ(report, lines.first());
}

} // namespace

void ZBIR(const Table& table, const QString& period, ShownIn where)
{
    const QStringList lines = totalsLines(table, period);
    if (where == ShownIn::Viewer)
        view(lines);
    else
        boxes::C__PROCITAJ(lines.join(u"\r\n  "_s).trimmed(), u"TOTAL FOR PERIOD "_s + period, {}, u"C"_s, u"B"_s);
}

void UNITLIST(const Table& table, const tables::Order& order, const QString& period)
{
    const QString rule(154, u'-');
    QStringList headings;
    for (const ListColumn& column : listColumns)
        headings += column.heading.toString();
    QStringList lines = {
        u"UNIT LIST FOR PERIOD: "_s + period, numberOfUnits(table), blank, rule, listLine(headings), rule};

    qint64 listed = 0, profit = 0, commission = 0;
    table.forEach(order, [&](const Row& row) {
        profit = text::add(profit, netProfit(row));
        commission = text::add(commission, netCompanyCommission(row));
        lines += listLine({QString::number(++listed), row.text(GRUP_), row.text(ROBS_), row.text(ROBN_),
                           row.text(SERBR1_), row.text(SERBR2_), row.text(SERBR3_), amount(netProfit(row)),
                           amount(netCompanyCommission(row)), text::numberText(row.hundredths(PROC1_), 2)})
                 + u'%';
        return true;
    });
    const QString total = listLine({QString::number(listed),
                                    {},
                                    {},
                                    {},
                                    {},
                                    {},
                                    u"SVEGA: "_s,
                                    amount(profit),
                                    amount(commission),
                                    percentage(commission, profit)});
    view(lines << rule << total + " %" << blank << rule);
}

} // namespace control_tables
