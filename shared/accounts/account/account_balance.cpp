#include "shared/accounts/account/account_balance.h"

#include "platform/files/paths.h"
#include "platform/text/dates.h"
#include "platform/text/literals.h"
#include "platform/text/numbers.h"
#include "shared/accounts/reading/counters.h"
#include "shared/accounts/reading/operation_types.h"
#include "shared/accounts/steps/recalculation.h"
#include "shared/database/fields.h"

#include <optional>

namespace accounts {

using namespace database;
using tables::Row;

namespace {

// A sum of nothing is "0", a sum of amounts "0.00".
struct Sum {
    std::optional<qint64> value;

    void add(qint64 amount) { value = text::add(value.value_or(0), amount); }
    QString shown() const { return value ? text::numberText(*value, 2) : u"0"_s; }
};

struct Profit {
    Sum all, payment, payout; // all items, those above 0, those below

    void add(qint64 amount)
    {
        all.add(amount);
        if (amount != 0)
            (amount > 0 ? payment : payout).add(amount);
    }
};

QString dotted(const QString& value)
{
    return value.rightJustified(13, u'.');
}

QString twoColumns(const QString& beginning, const QString& left, const QString& right)
{
    return u';' + beginning + dotted(left) + u' ' + dotted(right);
}

QString states(const QString& beginning, const Row& item, const CounterPair& pair)
{
    const auto shown = [&](Field field) { return text::numberText(item.scaled(field, pair.decimals), pair.decimals); };
    return twoColumns(beginning + dotted(text::dateText(item.date(DAT1_))) + u"...."_s, shown(pair.in),
                      shown(pair.out));
}

QString counters(const Row& first, const Row& last, Pair inOut, Pair betWin)
{
    QString lines = twoColumns(u"PERIOD:                    "_s, u"IN"_s, u"OUT"_s);
    lines += states(u"Od datuma "_s, first, counterPairs[inOut]);
    lines += states(u"Do datuma "_s, last, counterPairs[inOut]);
    lines += twoColumns(QString(27, u' '), u"BET"_s, u"WIN"_s);
    lines += states(u"Od datuma "_s, first, counterPairs[betWin]);
    lines += states(u"Do datuma "_s, last, counterPairs[betWin]);
    return lines;
}

QString amounts(const Profit& profit)
{
    return u"; ;1. PAYMENT for period (Uplata)......."_s + dotted(profit.payment.shown())
           + u" $;2. PAYOUT  for period (Isplata)......"_s + dotted(profit.payout.shown())
           + u" $;3. PROFIT  for period (1 - 2).......("_s + profit.all.shown().rightJustified(13) + u")$; "_s;
}

qint64 percentage(qint64 part, qint64 whole)
{
    if (whole == 0)
        return 0;
    return text::multiplyAndDivide(whole < 0 ? -part : part, 10'000, std::abs(whole));
}

} // namespace

QString DIGITALNI_MEHANICKI_ODNOS(qint64 electronic, qint64 mechanical, qint64 ratio)
{
    if (ratio == 0)
        ratio = 1;
    const QString times = QString::number(ratio);
    return u"Electronic | mechanic counters for period = "_s
           + (sumsAgree(electronic, mechanical, ratio) ? u"identical"_s : u"different"_s)
           + u";( Ratio mechanic : electronic = 1 : "_s + times + u" );"_s + text::numberText(electronic, 2) + u" | "_s
           + text::numberText(mechanical, 2) + u" x "_s + times + u" = "_s
           + QString::number(text::multiply(mechanical, ratio) / 100);
}

AccountBalance UNIT_RACUN_SALDO(std::span<const Row> items, const BalanceHeading& heading, qint64 ratio)
{
    Profit electronic, mechanical;
    Sum commission;
    for (const Row& item : items) {
        if (isSummedApart(kindOf(item.text(OPIS_))))
            continue;
        electronic.add(item.hundredths(ZARA1_));
        mechanical.add(item.hundredths(ZARA2_));
        commission.add(item.hundredths(PROV1_));
    }
    const Row first = items.empty() ? Row() : items.front();
    const Row last = items.empty() ? Row() : items.back();
    const qint64 electronicSum = electronic.all.value.value_or(0);
    const qint64 mechanicalSum = mechanical.all.value.value_or(0);
    const QString count = QString::number(items.size());

    const QString sections = u";Od prve do zadnje stavke računa aparata, ukupno "_s + count
                             + u";From the first to the last item account, in total "_s + count
                             + u"; ;----------- E L E C T R O N I C  C O U N T E R S -----------; "_s
                             + counters(first, last, ElectronicInOut, ElectronicBetWin) + amounts(electronic)
                             + u";4. PERCENT procenat Provizije % ....."_s
                             + dotted(text::numberText(percentage(commission.value.value_or(0), electronicSum), 2))
                             + u" %;5. COMMISSION Provizija (3 x 4)......"_s + dotted(commission.shown()) + u" $; "_s
                             + u";-----------  M E C H A N I C S  C O U N T E R S  -----------; "_s
                             + counters(first, last, MechanicalInOut, MechanicalBetWin) + amounts(mechanical);
    const QString agreement = DIGITALNI_MEHANICKI_ODNOS(electronicSum, mechanicalSum, ratio);
    const QString unit = u"UNIT|APARAT "_s + heading.machine;

    AccountBalance balance;
    balance.title =
        u"FULL ACCOUNT | STATE "_s + text::dateText(first.date(DAT1_)) + u" - "_s + text::dateText(last.date(DAT1_));
    balance.text = unit + u';' + sections + u';' + agreement;
    balance.file = files::GDE_EXE() + u"\\TXT\\UNIT-ACCOUNT-"_s + files::safeName(heading.machine) + u".TXT"_s;
    balance.fileText = QStringList({unit, heading.line1, heading.line2, heading.company + u' ' + heading.companyNumber,
                                    heading.venue, sections, agreement, u"\n"_s})
                           .join(u'\r')
                           .replace(u';', u'\r');
    return balance;
}

} // namespace accounts
