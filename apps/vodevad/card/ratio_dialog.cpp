#include "apps/vodevad/card/ratio_dialog.h"

#include "platform/boxes/boxes.h"
#include "platform/text/numbers.h"
#include "platform/windows/form.h"
#include "shared/database/fields.h"

namespace card {

using namespace windows;
using database::ODNOS_;

namespace {

constexpr qint64 sample = 100;

const QString examples = QStringLiteral(" 1:1  \t---> el.counter IN-OUT = 100 ---> meh.counter IN-OUT = 100\r"
                                        " 1:5  \t---> el.counter IN-OUT = 100 ---> meh.counter IN-OUT = 20\r"
                                        " 1:10 \t---> el.counter IN-OUT = 100 ---> meh.counter IN-OUT = 10\r"
                                        " 1:100\t---> el.counter IN-OUT = 100 ---> meh.counter IN-OUT = 1");

const QString englishHelp = QStringLiteral(
    "The board of stock this is the initial state of this counter for the installation of the apparatus\r"
    "When the housing stock this is the initial state of this counter for the installation of the apparatus\r"
    "If units in stock or in the work of this state is the initial state counters that are kept\r"
    " \r"
    "The relationship between electronic counters and mechanical counters:\r"
    " \r");

const QString serbianHelp = QStringLiteral(
    "Kod ploča na zalihama je ovo stanje brojača početno stanje za ugradnju u aparat\r"
    "Kod kućišta na zalihama je ovo stanje brojača početno stanje za ugradnju u aparat\r"
    "Kod aparata na zalihama ili u radu je ovo stanje brojača početno stanje koje se čuva\r"
    " \r"
    " Odnos između elektronskog brojača i mehaničkog brojača na aparatu\r"
    " \r");

void showHelp()
{
    boxes::C_PORUKA(englishHelp + examples, QStringLiteral("Initial counters"));
    boxes::C_PORUKA(serbianHelp + examples, QStringLiteral("POČETNO STANJE BROJAČA"));
}

} // namespace

qint64 ODNOS_ME(qint64 value, qint64 ratio)
{
    const qint64 steps = std::max<qint64>(ratio, 1);
    return value < steps ? text::multiplyAndDivide(value, 100, steps) : text::multiplyAndDivide(value, 1, steps) * 100;
}

void BROJAC_PS(RowEditor& counterCard)
{
    Form form({.title = QStringLiteral("BROJAČ | Counter"), .cellsWide = 52, .cellsHigh = 19.6,
               .entryFont = QStringLiteral("12.Courier Bold")});
    form.edits(counterCard);
    const auto label = [&](double row, double column, const QString& text) {
        form.add(Label{.at = cells(row, column), .text = text});
    };
    const auto counter = [&](double row, const QString& name, std::function<qint64()> hundredths) {
        label(row, 1, name);
        form.add(Entry{.at = cells(row, 26, 14, 1),
                       .value = {.kind = ValueKind::Number, .width = 10, .decimals = 2,
                                 .read = [of = std::move(hundredths)] { return text::numberText(of(), 2); }},
                       .picture = QStringLiteral("9999999.99")});
    };
    const auto electronic = [] { return sample * 100; };
    const auto mechanical = [&] { return ODNOS_ME(sample, counterCard.row().whole(ODNOS_)); };
    label(1, 1, QStringLiteral("Value of counter: "));
    counter(3, QStringLiteral("IN  electronic counter"), electronic);
    counter(4, QStringLiteral("OUT electronic counter"), electronic);
    counter(5, QStringLiteral("IN  mechanical counter"), mechanical);
    counter(6, QStringLiteral("OUT mechanical counter"), mechanical);

    label(8, 1, QStringLiteral("Odnos između elektronskog i mehaničkog brojača na aparatu"));
    label(9, 1, QStringLiteral("The relationship between electronic and mechanical counters"));
    label(10, 1, QStringLiteral("for example: 1:1, 1:10, 1:100 "));

    // Two columns of words, each above its number.
    constexpr double right = 18;
    label(12, 1, QStringLiteral("Za"));
    label(13, 1, QStringLiteral("Broj obrta"));
    label(14, 1, QStringLiteral("mehaničkog"));
    label(12, right, QStringLiteral("Bude"));
    label(13, right, QStringLiteral("Broj obrta "));
    label(14, right, QStringLiteral("elektronskog"));
    form.add(Entry{.at = cells(15, 1, 6, 1.2),
                   .value = {.kind = ValueKind::Number, .width = 3, .read = [] { return QStringLiteral("1"); }}});
    form.add(Label{.at = cells(15, right - 4, 2, 1.2), .text = QStringLiteral(":"),
                   .font = QStringLiteral("12.Courier Bold")});
    form.focus(form.add(Entry{.at = cells(15, right, 8, 1.2), .value = counterCard[ODNOS_],
                              .changed = [&] { form.refresh(); }}));

    form.add(Button{.at = cells(17, 1, 5, 2), .picture = QStringLiteral("b_hlp"), .action = showHelp,
                    .tooltip = QStringLiteral(" [F1] Help ")});
    form.add(Button{.at = cells(17, 6, 5, 2), .picture = QStringLiteral("b_end"), .action = [&] { form.close(); },
                    .tooltip = QStringLiteral(" [Esc] Izlaz ")});
    form.run();
    if (counterCard.row().whole(ODNOS_) == 0)
        (void)counterCard.store([](tables::Row& card) { (void)card.setWhole(ODNOS_, 1); }); // a failure has been told
}

} // namespace card
