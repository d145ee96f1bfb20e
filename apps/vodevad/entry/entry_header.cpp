#include "apps/vodevad/entry/entry_header.h"

#include "apps/vodevad/entry/clear_memory.h"
#include "apps/vodevad/entry/company_picker.h"
#include "platform/boxes/boxes.h"
#include "platform/text/dates.h"
#include "platform/text/literals.h"
#include "shared/accounts/reading/operation_types.h"
#include "shared/pick/operation_type_picker.h"

namespace entry {

using namespace database;
using namespace windows;

namespace {

constexpr double previousColumn = 52, currentColumn = 74, secondValue = 15; // in cells
constexpr double textWide = 18, cellHigh = 0.95;

void pickType(EntryWork& work)
{
    pick::_LISTA_TIPOVA(work.item);
    work.calculate();
    if (accounts::kindOf(work.item.row().text(OPIS_)) == accounts::ReadingKind::Zero)
        boxes::C_PORUKA(u"Profit is set to zero\rProfit postavljen na nulu"_s, u"ZERO"_s);
}

void pickDate(EntryWork& work)
{
    const std::optional<QDate> day = boxes::pickDate(work.item.row().date(DAT1_));
    if (day && isReadingDate(*day) && work.item.store([&](tables::Row& item) { item.set(DAT1_, *day); }))
        work.calculate();
}

// Months are numbered by the people who bill; 0 is an item that belongs to no bill.
bool VALID_MESEC_PERIOD(const Typed& typed)
{
    if (typed.whole() >= 0 && typed.whole() <= 99)
        return true;
    boxes::C_GRESKA(u"Allowed a period of 1-99"_s, u"Stop"_s);
    return false;
}

} // namespace

bool isReadingDate(QDate day)
{
    if (!text::isEmptyDateText(text::dateText(day)))
        return true;
    boxes::C_GRESKA(u"A reading needs its date\rStavka mora imati datum čitanja"_s, u"Stop"_s);
    return false;
}

Item addHeader(EntryWork& work)
{
    Form& form = work.form;
    const accounts::ItemValues& previous = work.previous;
    const auto button = [&](double row, const char* key, const char* caption, const char* tooltip, bool enabled,
                            Action action) {
        form.add(Button{.at = cells(row, 1, 45, cellHigh),
                        .caption = QString::fromUtf8(caption),
                        .keys = key,
                        .enabled = enabled,
                        .action = std::move(action),
                        .tooltip = QString::fromUtf8(tooltip),
                        .left = true});
    };
    const auto before = [&](double row, double column, int characters, std::function<QString()> value,
                            double width = 0) {
        form.add(
            Entry{.at = cells(row, column, width, cellHigh), .value = {.width = characters, .read = std::move(value)}});
    };
    const auto shown = [&](double row, double column, Field field, double width = 0) {
        form.add(Entry{
            .at = cells(row, column, width, cellHigh), .value = work.item[field], .locked = true, .colour = boja_zuta});
    };
    const auto typed = [&](double row, double column, Field field, const char* tooltip = "", const char* picture = "",
                           std::function<bool(const Typed&)> check = {}, Action changed = {}) {
        return form.add(Entry{.at = cells(row, column, 0, cellHigh),
                              .value = work.item[field],
                              .picture = QString::fromLatin1(picture),
                              .locked = work.oprotect,
                              .check = std::move(check),
                              .changed = std::move(changed),
                              .colour = boja_zuta_cr,
                              .tooltip = QString::fromUtf8(tooltip)});
    };
    const auto time = std::make_shared<Item>(); // the field that the date and the time button lead to

    button(2, "Alt+A", "A. Description of operation: Opis operacije",
           " Preuzima se u stavku iz šifarnika opisa operacija i ne može se menjati ; Picks up item from codebook "
           "description of the operation and can not be changed ",
           !work.oprotect, [&work] { pickType(work); });
    before(
        2, previousColumn, 4, [&previous] { return previous.kind; }, textWide);
    shown(2, currentColumn, OPIS_, textWide);

    button(
        3, "Alt+B", "B. Firm ID Reg.Number : Matični broj firme",
        "Preuzima se u stavku iz registar kartice aparata pri dodavanju nove stavke na račun i ne može se menjati ;Picks "
        "up the item from the registry card machine when adding new items to the account and can not be changed ",
        true, [&work] { _LISTA_FIRMI(work.session.data.folder, work.machine.records, work.item.row().text(VEZA_)); });
    before(
        3, previousColumn, 13, [&previous] { return previous.company; }, textWide);
    shown(3, currentColumn, VEZA_, textWide);

    button(4, "Alt+C", "C. Date of reading counter : Datum čitanja",
           " Datum kada je serviser pročitao brojače ; The date when the service read counters ", !work.oprotect,
           [&work, time] {
               pickDate(work);
               work.form.refresh();
               work.form.focus(*time);
           });
    before(4, previousColumn, 10, [&previous] { return text::dateText(previous.reading); });
    before(4, previousColumn + secondValue, 2, [&previous] { return QString::number(previous.billingMonth); });
    const Item date = typed(
        4, currentColumn, DAT1_, "", "", [](const Typed& typed) { return isReadingDate(typed.date()); },
        [&work] { work.calculate(); });
    typed(4, currentColumn + secondValue, MESEC_,
          " Billing period (Bill Month) ; Obračunski period (mesec) ; numbers 1,2,3... 12 to 99", "",
          VALID_MESEC_PERIOD);

    button(5, "Alt+D", "D. Time of reading counter : Vreme čitanja",
           " Vreme kada je serviser pročitao brojače ; The time when the service read counters ", !work.oprotect,
           [&work, time] {
               work.form.focus(*time);
               boxes::tone(1000);
               work.form.refresh();
           });
    before(5, previousColumn, 5, [&previous] { return previous.time; });
    *time = typed(5, currentColumn, SAT1_, " First two places to enter the hour counters reader ", "99:99");
    form.add(Entry{.at = cells(5, currentColumn + 12.8, 0, cellHigh),
                   .value = work.item[DAYS_],
                   .locked = true,
                   .tooltip = u" Number of days in the period "_s});

    button(
        6, "Alt+E", "E. Date of clear memory : Datum nuliranja",
        " Datum kada je serviser obrisao memoriju (nuliranje brojača) ; The date when the service clear memory counters "
        "(zeroing counters) ",
        !work.oprotect, [&work] {
            _LISTA_DATUMA_NULIRANJA(work);
            boxes::tone(1000);
            work.form.refresh();
        });
    before(6, previousColumn, 10, [&previous] { return text::dateText(previous.cleared); });
    shown(6, currentColumn, DAT2_);
    typed(6, currentColumn + secondValue, LICE_, " enter codes reader counters ; enter codes for zuduveze ");
    return date;
}

} // namespace entry
