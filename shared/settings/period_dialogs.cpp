#include "shared/settings/period_dialogs.h"

#include "platform/boxes/boxes.h"
#include "platform/windows/form.h"

namespace settings {
namespace {

using windows::cells;

// Both dialogs end alike: Tab is OK, also while a number is being typed.
void addButtons(windows::Form& form, double row, const windows::Action& ok)
{
    form.add(windows::Button{.at = cells(row, 3, 11, 2), .picture = QStringLiteral("11041"), .keys = "Tab", .action = ok,
                             .tooltip = QStringLiteral(" [Tab] Aktion "), .keysWhileEditing = true});
    form.add(windows::Button{.at = cells(row, 17, 11, 2), .picture = QStringLiteral("11042"), .keys = "Esc",
                             .action = [&form] { form.close(); }, .tooltip = QStringLiteral(" [Esc] Exit ")});
}

bool keep(Period::Kind kind)
{
    if (storePeriodKind(kind))
        return true;
    boxes::notWritten(QStringLiteral("SOLVAR.INI"));
    return false;
}

} // namespace

bool SET_ALL()
{
    return PERIOD_ALL(QStringLiteral("Report for full period")) && keep(Period::Kind::Full);
}

bool SET_PERIOD()
{
    return boxes::PERIOD_DATUMA2(QStringLiteral("Report for period")) && keep(Period::Kind::Dates);
}

bool SET_BILL()
{
    return MESEC_OBRACUNA() && keep(Period::Kind::BillingMonth);
}

std::optional<BillingMonth> MESEC_OBRACUNA()
{
    const BillingMonth stored = storedBillingMonth();
    const QDate today = QDate::currentDate();
    qint64 month = stored.month ? stored.month : today.month();
    qint64 year = stored.year ? stored.year : today.year();

    windows::Form form({.title = QStringLiteral("Stanje za:"), .cellsWide = 31, .cellsHigh = 6,
                        .entryFont = QStringLiteral("14.Courier Bold"), .resizable = false});
    const QString font = QStringLiteral("8.Arial Bold");
    form.add(windows::Label{.at = cells(0.4, 3), .text = QStringLiteral("Mesec"), .font = font});
    form.add(windows::Label{.at = cells(0.4, 17), .text = QStringLiteral("Godina"), .font = font});
    const windows::Item monthField =
        form.add(windows::Entry{.at = cells(1.4, 3, 11, 1.4), .value = windows::Value::ofWhole(month, 2),
                                .picture = QStringLiteral("99"),
                                .check = [](const windows::Typed& typed) { return typed.whole() > 0 && typed.whole() < 13; },
                                .tooltip = QStringLiteral(" Number of Months 1-12 ; Broj meseca od 1-12 ")});
    form.add(windows::Entry{.at = cells(1.4, 17, 11, 1.4), .value = windows::Value::ofWhole(year, 4),
                            .picture = QStringLiteral("9999"),
                            .tooltip = QStringLiteral(" Number of Years ; Broj godine ")});
    bool ok = false;
    addButtons(form, 3.5, [&] {
        if (month < 1 || month > 12) { // as it was stored, never typed
            boxes::TON_GRESKE();
            return form.focus(monthField);
        }
        ok = true;
        form.close();
    });
    form.run();

    const BillingMonth chosen{.month = int(month), .year = int(year)};
    if (!storeBillingMonth(chosen)) {
        boxes::notWritten(QStringLiteral("SOLVAR.INI"));
        return {};
    }
    return ok ? std::optional(chosen) : std::nullopt;
}

bool PERIOD_ALL(const QString& title)
{
    bool ok = false;
    windows::Form form({.title = title, .cellsWide = 48, .cellsHigh = 6, .labelFont = QStringLiteral("8.Helv Bold"),
                        .resizable = false});
    const windows::Colours blue{.text = 9};
    form.add(windows::Label{.at = cells(0.6, 3), .text = QStringLiteral("Processing all items from account unit"),
                            .colour = blue});
    form.add(windows::Label{.at = cells(1.6, 3), .text = QStringLiteral("Obrada svih stavki sa računa aparata"),
                            .colour = blue});
    addButtons(form, 3.5, [&] {
        ok = true;
        form.close();
    });
    form.run();
    return ok;
}

} // namespace settings
