#include "shared/pick/operation_type_picker.h"

#include "platform/boxes/boxes.h"
#include "platform/text/literals.h"
#include "shared/accounts/reading/operation_types.h"
#include "shared/database/fields.h"
#include "shared/pick/pick_dialog.h"

namespace pick {

namespace {

constexpr tables::Field CODE{"CODE"}, ENGLISH{"ENGLISH"}, SERBIAN{"SERBIAN"};
constexpr tables::FieldSpec typeFields[] = {
    {CODE, tables::FieldType::Text, 4}, {ENGLISH, tables::FieldType::Text, 40}, {SERBIAN, tables::FieldType::Text, 40}};
constexpr tables::TableLayout typeList{"TYPES.DBF", typeFields};

const windows::Column<> typeColumns[] = {
    {.header = u"Type ;Vrsta", .value = windows::field(CODE), .characters = 7, .font = "8.Helv Bold"},
    {.header = u"Description of operation;for forming the counter ",
     .value = windows::field(ENGLISH),
     .characters = 37,
     .font = "8.Helv"},
    {.header = u"Opis operacije;za formiranje brojača ",
     .value = windows::field(SERBIAN),
     .characters = 30,
     .font = "8.Helv"},
};

constexpr QStringView helpText =
    uR"(Lista opisa sadrži opise svih operacija kojima se vrši promena stanja brojača u aparatu.
Izabrani opis sa Liste se prepisuje u stavku. Ovaj podatak mora biti ispravno upisan.

List description contains descriptions of all operations which made changes in the counter
in the mashines. Selected from the List description is overwritten in the item. This data
must be properly registered.

(PLAY) Writer Counters after playing (Upis Brojača posle igranja)

(ZERO) Counters and profit are greater than zero (Brojači i zarada su veći od nule)
For this item put profits to zero (Za ovu stavku stavi zaradu na nulu)

(INIT) Initial state counters - Start (Početno stanje brojača - Start)
Counters and profit are greater than zero (Brojači i zarada su veći od nule)
Profit from these items are not billed (Zarada iz ove stavke nije naplaćena)

(TEST) Counters after testing (Brojač posle testiranja)
Counters and profit are greater than zero (Brojači i zarada su veći od nule)
Profit from these items are not billed (Zarada iz ove stavke nije naplaćena)

(====) Send to archive - in HISTORY (Poslato u arhivu - u istoriju HISTORY)
it is alwais after change: company, objects, computers, software, components
(radi se uvek posle promene: firme, objekta, kompjutera, softvera, komponenti)
Documentation for previous period is archived and can no longer be changed
(Dokumentacija za prethodni period arhivirana i ne može se više menjati)

(CMC ) Clear Memory counters (Brisanje memorije brojača - Nuliranje brojača)
Setting all electronic counters to zero (Postavljanje svih elektronskih brojača na nulu
Setting all mechanical counters to zero (Postavljanje svih mehaničkih brojača na nulu)";

void HELP11()
{
    boxes::C__PROCITAJ(helpText.toString(), u"List of descriptions : Lista opisa"_s, {}, u"H"_s);
}

} // namespace

QString LISTA_TIPOVA(QStringView present)
{
    tables::Table types = tables::Table::inMemory(typeList);
    for (const accounts::OperationType& type : accounts::operationTypes) {
        tables::Row row = types.blank();
        row.set(CODE, type.code);
        row.set(ENGLISH, type.english);
        row.set(SERBIAN, type.serbian);
        addRow(types, row);
    }
    PickDialog dialog({.title = u"DESCRIPTIONS (%1)"_s.arg(types.count()),
                       .width = 69.5,
                       .height = 12.4,
                       .start = tables::RecordNumber(accounts::placeOfOperationType(present) + 1),
                       .help = HELP11,
                       .takeHint = u" [Enter] Preuzmi podatke "_s,
                       .helpHint = u" [F1] Uputstvo "_s,
                       .cancelHint = u" [Esc] Odustani od preuzimanja "_s},
                      types, types.recordOrder(), windows::columns(typeColumns));
    const tables::Row taken = dialog.run();
    return taken.exists() ? taken.wholeText(CODE) : QString();
}

void _LISTA_TIPOVA(windows::RowEditor& item)
{
    const QString kind = LISTA_TIPOVA(item.row().text(database::OPIS_));
    if (!kind.isEmpty() && item.store([&](tables::Row& row) { row.set(database::OPIS_, kind); }))
        boxes::tone(2000);
}

} // namespace pick
