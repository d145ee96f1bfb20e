#include "shared/settings/period_dialogs.h"

#include "platform/boxes/boxes.h"
#include "platform/text/clock.h"
#include "platform/text/literals.h"
#include "platform/windows/form.h"
#include "shared/settings/settings.h"

namespace settings {
namespace {

using windows::cells;

// Both dialogs end alike: Tab is OK, also while a number is being typed.
void addButtons(windows::Form& form, const windows::Action& ok)
{
    constexpr double row = 3.5;
    form.add(windows::Button{.at = cells(row, 3, 11, 2),
                             .picture = u"11041"_s,
                             .keys = "Tab",
                             .action = ok,
                             .tooltip = u" [Tab] Aktion "_s,
                             .keysWhileEditing = true});
    form.add(windows::Button{.at = cells(row, 17, 11, 2),
                             .picture = u"11042"_s,
                             .keys = "Esc",
                             .action = [&form] { form.close(); },
                             .tooltip = u" [Esc] Exit "_s,
                             .cancels = true});
}

std::optional<Period> kept(Period chosen)
{
    if (storePeriodKind(chosen.kind))
        return chosen;
    boxes::notWritten(SOLVAR_INI.toString());
    return {};
}

} // namespace

std::optional<Period> SET_ALL()
{
    return PERIOD_ALL(u"Report for full period"_s) ? kept(fullPeriod()) : std::nullopt;
}

std::optional<Period> SET_PERIOD()
{
    const auto range = boxes::PERIOD_DATUMA2(u"Report for period"_s);
    return range ? kept(periodOfDates(range->from, range->to)) : std::nullopt;
}

std::optional<Period> SET_BILL()
{
    const auto bill = MESEC_OBRACUNA();
    return bill ? kept(periodOfBill(*bill)) : std::nullopt;
}

std::optional<BillingMonth> MESEC_OBRACUNA()
{
    const BillingMonth stored = storedBillingMonth();
    const QDate today = text::today();
    const BillingMonth proposed{.month = stored.month ? stored.month : today.month(),
                                .year = stored.year ? stored.year : today.year()};
    qint64 month = proposed.month;
    qint64 year = proposed.year;
    const QDate before(proposed.year, proposed.month, 1); // a typed month is the one nearest to it

    windows::Form form({.title = u"Stanje za:"_s,
                        .cellsWide = 31,
                        .cellsHigh = 6,
                        .entryFont = u"14.Courier Bold"_s,
                        .resizable = false});
    const QString font = u"8.Arial Bold"_s;
    form.add(windows::Label{.at = cells(0.4, 3), .text = u"Mesec"_s, .font = font});
    form.add(windows::Label{.at = cells(0.4, 17), .text = u"Godina"_s, .font = font});
    windows::Item yearField{};
    bool isYearTyped = false;
    const windows::Item monthField =
        form.add(windows::Entry{.at = cells(1.4, 3, 11, 1.4),
                                .value = windows::Value::ofWhole(month, 2),
                                .picture = u"99"_s,
                                .check =
                                    [](const windows::Typed& typed) {
                                        return (typed.whole() > 0 && typed.whole() < 13)
                                               || typed.refuse(u"Mesec je od 1 do 12\nMonths go from 1 to 12"_s);
                                    },
                                .changed =
                                    [&] {
                                        if (!isYearTyped && before.isValid())
                                            year = billingYear(before, int(month));
                                        form.refresh(yearField);
                                    },
                                .tooltip = u" Number of Months 1-12 ; Broj meseca od 1-12 "_s});
    yearField = form.add(windows::Entry{.at = cells(1.4, 17, 11, 1.4),
                                        .value = windows::Value::ofWhole(year, 4),
                                        .picture = u"9999"_s,
                                        .changed = [&] { isYearTyped = true; },
                                        .tooltip = u" Number of Years ; Broj godine "_s});
    bool ok = false;
    addButtons(form, [&] {
        if (month < 1 || month > 12) { // as it was stored, never typed
            boxes::TON_GRESKE();
            return form.focus(monthField);
        }
        ok = true;
        form.close();
    });
    form.run();

    const BillingMonth chosen{.month = int(month), .year = int(year)};
    if (!storeBillingMonth(chosen)) { // however the dialog was left
        boxes::notWritten(SOLVAR_INI.toString());
        return {};
    }
    return ok ? std::optional(chosen) : std::nullopt;
}

bool PERIOD_ALL(const QString& title)
{
    bool ok = false;
    windows::Form form(
        {.title = title, .cellsWide = 48, .cellsHigh = 6, .labelFont = u"8.Helv Bold"_s, .resizable = false});
    const windows::Colours blue{.text = windows::darkBlue};
    form.add(windows::Label{.at = cells(0.6, 3), .text = u"Processing all items from account unit"_s, .colour = blue});
    form.add(windows::Label{.at = cells(1.6, 3), .text = u"Obrada svih stavki sa računa aparata"_s, .colour = blue});
    addButtons(form, [&] {
        ok = true;
        form.close();
    });
    form.run();
    return ok;
}

} // namespace settings
