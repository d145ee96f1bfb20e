#include "apps/vodevad/card/ratio_dialog.h"

#include "platform/boxes/boxes.h"
#include "platform/text/literals.h"
#include "platform/text/numbers.h"
#include "platform/windows/form.h"
#include "shared/database/fields.h"

namespace card {

using namespace windows;
using database::ODNOS_;

namespace {

constexpr qint64 sample = 100;

const QString examples = u" 1:1  \t---> el.counter IN-OUT = 100 ---> meh.counter IN-OUT = 100\r"
                         " 1:5  \t---> el.counter IN-OUT = 100 ---> meh.counter IN-OUT = 20\r"
                         " 1:10 \t---> el.counter IN-OUT = 100 ---> meh.counter IN-OUT = 10\r"
                         " 1:100\t---> el.counter IN-OUT = 100 ---> meh.counter IN-OUT = 1"_s;

const QString englishHelp =
    u"The board of stock this is the initial state of this counter for the installation of the apparatus\r"
    "When the housing stock this is the initial state of this counter for the installation of the apparatus\r"
    "If units in stock or in the work of this state is the initial state counters that are kept\r"
    " \r"
    "The relationship between electronic counters and mechanical counters:\r"
    " \r"_s;

const QString serbianHelp = u"Kod ploča na zalihama je ovo stanje brojača početno stanje za ugradnju u aparat\r"
                            "Kod kućišta na zalihama je ovo stanje brojača početno stanje za ugradnju u aparat\r"
                            "Kod aparata na zalihama ili u radu je ovo stanje brojača početno stanje koje se čuva\r"
                            " \r"
                            " Odnos između elektronskog brojača i mehaničkog brojača na aparatu\r"
                            " \r"_s;

void showHelp()
{
    boxes::C_PORUKA(englishHelp + examples, u"Initial counters"_s);
    boxes::C_PORUKA(serbianHelp + examples, u"POČETNO STANJE BROJAČA"_s);
}

} // namespace

qint64 ODNOS_ME(qint64 value, qint64 ratio)
{
    const qint64 steps = std::max<qint64>(ratio, 1);
    return value < steps ? text::multiplyAndDivide(value, 100, steps) : text::multiplyAndDivide(value, 1, steps) * 100;
}

void BROJAC_PS(RowEditor& counterCard)
{
    Form form({.title = u"BROJAČ | Counter"_s, .cellsWide = 52, .cellsHigh = 19.6, .entryFont = u"12.Courier Bold"_s});
    form.edits(counterCard);
    const auto label = [&](double row, double column, const QString& text) {
        form.add(Label{.at = cells(row, column), .text = text});
    };
    const auto counter = [&](double row, const QString& name, std::function<qint64()> hundredths) {
        label(row, 1, name);
        form.add(Entry{.at = cells(row, 26, 14, 1),
                       .value = {.kind = ValueKind::Number,
                                 .width = 10,
                                 .decimals = 2,
                                 .read = [of = std::move(hundredths)] { return text::numberText(of(), 2); }},
                       .picture = u"9999999.99"_s});
    };
    const auto electronic = [] { return sample * 100; };
    const auto mechanical = [&] { return ODNOS_ME(sample, counterCard.row().whole(ODNOS_)); };
    label(1, 1, u"Value of counter: "_s);
    counter(3, u"IN  electronic counter"_s, electronic);
    counter(4, u"OUT electronic counter"_s, electronic);
    counter(5, u"IN  mechanical counter"_s, mechanical);
    counter(6, u"OUT mechanical counter"_s, mechanical);

    label(8, 1, u"Odnos između elektronskog i mehaničkog brojača na aparatu"_s);
    label(9, 1, u"The relationship between electronic and mechanical counters"_s);
    label(10, 1, u"for example: 1:1, 1:10, 1:100 "_s);

    // Two columns of words, each above its number.
    constexpr double right = 18;
    label(12, 1, u"Za"_s);
    label(13, 1, u"Broj obrta"_s);
    label(14, 1, u"mehaničkog"_s);
    label(12, right, u"Bude"_s);
    label(13, right, u"Broj obrta "_s);
    label(14, right, u"electronskog"_s);
    form.add(Entry{.at = cells(15, 1, 6, 1.2),
                   .value = {.kind = ValueKind::Number, .width = 3, .read = [] { return u"1"_s; }}});
    form.add(Label{.at = cells(15, right - 4, 2, 1.2), .text = u":"_s, .font = u"12.Courier Bold"_s});
    form.focus(form.add(
        Entry{.at = cells(15, right, 8, 1.2), .value = counterCard[ODNOS_], .changed = [&] { form.refresh(); }}));
    QString unused;
    form.add(Entry{.at = cells(15, right + 11, 2, 1.2), .value = Value::of(unused, 1)});

    form.add(Button{.at = cells(17, 1, 5, 2), .picture = u"b_hlp"_s, .action = showHelp, .tooltip = u" [F1] Help "_s});
    form.add(Button{.at = cells(17, 6, 5, 2),
                    .picture = u"b_end"_s,
                    .action = [&] { form.close(); },
                    .tooltip = u" [Esc] Izlaz "_s});
    form.run();
    if (counterCard.record() != 0 && counterCard.row().whole(ODNOS_) == 0)
        (void)counterCard.store([](tables::Row& row) { (void)row.setWhole(ODNOS_, 1); }); // a failure has its box
}

} // namespace card
