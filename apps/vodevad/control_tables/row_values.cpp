#include "apps/vodevad/control_tables/row_values.h"

#include "platform/boxes/boxes.h"
#include "platform/text/numbers.h"
#include "shared/accounts/reading/counters.h"
#include "shared/machine_tables/layouts.h"

namespace control_tables {

using namespace database;
using tables::Row;

namespace {

qint64 net(const Row& row, Field gross, Field ofStarts, Field ofTests)
{
    return text::subtract(row.hundredths(gross), text::add(row.hundredths(ofStarts), row.hundredths(ofTests)));
}

qint64 distance(qint64 a, qint64 b)
{
    return text::subtract(std::max(a, b), std::min(a, b));
}

QString verdict(bool agree)
{
    return agree ? u"COUNTERS AGREE - BROJAČI SE SLAŽU"_s : u"===== COUNTERS DISAGREE - BROJAČI SE NE SLAŽU ====="_s;
}

} // namespace

qint64 netProfit(const Row& row)
{
    return net(row, ZARA1_, INITP_, TESTP_);
}

qint64 netStateCommission(const Row& row)
{
    return net(row, PROV0_, INITC0_, TESTC0_);
}

qint64 netCompanyCommission(const Row& row)
{
    return net(row, PROV1_, INITC1_, TESTC1_);
}

bool KONTROLA_ME_EL_INOUT(const Row& row)
{
    return accounts::ME_ODNOS(row.whole(ODNOS_), row.hundredths(ZARA2_), row.hundredths(ZARA1_));
}

bool KONTROLA_INOUT_SOLVAR(const Row& row)
{
    return distance(row.whole(ZARA1_), row.whole(ZARA3_)) <= 1;
}

void COUNTER_SLAGANJE(const Row& row)
{
    const qint64 ratio = row.whole(ODNOS_);
    const qint64 inOut = row.hundredths(ZARA1_);
    const qint64 betWin = row.hundredths(ZARA3_);
    const qint64 mechanical = text::multiply(row.hundredths(ZARA2_), ratio);
    const QString product = u"%1 x %2 = %3"_s.arg(text::numberText(row.hundredths(ZARA2_), 2))
                                .arg(ratio)
                                .arg(text::numberText(mechanical, 2));
    const auto amount = [&](qint64 hundredths) { return text::numberText(hundredths, 2, int(product.size())); };
    const QString rule = u"                           = "_s + QString(product.size(), u'-');
    const QString title = u"Stacking mechanical and electronic counters"_s;
    const QString blank = u" "_s;
    const bool agree = KONTROLA_ME_EL_INOUT(row);

    const QStringList lines = {
        title,
        u"(Slaganje mehaničkih i elektronskih brojača)"_s,
        {},
        u"Relatonship Mechanical:Electronic = 1 : "_s + QString::number(ratio),
        {},
        u"Mechanical Counter IN-OUT  = "_s + product,
        u"Electronic Counter IN-OUT  = "_s + amount(inOut),
        rule,
        u"Difference:                = "_s + amount(distance(inOut, mechanical)),
        blank,
        verdict(agree),
        blank,
        blank,
        blank,
        u"Electronic Counter  IN-OUT = "_s + amount(inOut),
        u"Electronic Counter BET-WIN = "_s + amount(betWin),
        rule,
        u"Difference:                = "_s + amount(distance(inOut, betWin)),
        blank,
        verdict(distance(inOut, betWin) <= 100), // by the difference that is shown, not rounded as for the cell
        blank,
    };
    constexpr int agreement = 3324;
    boxes::ALERTBOX({.text = lines.join(u';'),
                     .buttons = QStringList(u"    OK    "_s),
                     .title = title,
                     .font = u"C"_s,
                     .colour = agree ? u"B"_s : u"R"_s,
                     .picture = agree ? agreement : boxes::icons::stop});
}

} // namespace control_tables
