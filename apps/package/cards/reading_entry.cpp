#include "apps/package/cards/reading_entry.h"

#include "apps/package/edition/package_files.h"
#include "platform/boxes/boxes.h"
#include "shared/accounts/reading/operation_types.h"
#include "shared/database/fields.h"
#include "shared/database/refusal.h"
#include "shared/pick/operation_type_picker.h"

namespace package {

using namespace database;
using namespace windows;
using tables::Row;

namespace {

// Row 1 is the reading, row 2 the one that is shown beside it.
tables::Table copyOf(OpenPackage& package, tables::RecordNumber record)
{
    const Row reading = package.table().row(record);
    tables::Table copy = tables::Table::inMemory(SOLVAR);
    for (const Row& row : {reading, isCompanyRow(reading) ? Row() : package.readingBefore(reading)}) {
        Row copied = copy.blank();
        if (row.exists())
            copied.copyFrom(row);
        if (const tables::Result result = copy.append(copied); !result)
            throw std::runtime_error(result.detail().toStdString());
    }
    return copy;
}

} // namespace

ReadingEntry::ReadingEntry(OpenPackage& package, tables::RecordNumber record)
    : package_(package), record_(record), copy_(copyOf(package, record)), reading_(copy_, 1), previous_(copy_, 2)
{
}

bool ReadingEntry::isProtected() const
{
    return isCompanyRow(reading_.row());
}

bool ReadingEntry::save()
{
    const tables::Result saved = package_.save(record_, reading_.row());
    const bool isRead = bool(reading_.store([this](Row& row) { row.copyFrom(package_.table().row(record_)); }));
    return okOrReport(saved, package_.table().file()) && isRead;
}

bool ReadingEntry::open(Edition edition)
{
    if (!isProtected() && !package_.readingBefore(package_.table().row(record_)).exists())
        boxes::C_GRESKA(u"Nema prethodne stavke "_s + reading_.row().text(ROBS_), u"COMPANY_PACKAGE_EDIT"_s);
    const auto sign = [edition](Row& row) {
        if (!isCompanyRow(row))
            row.set(LICE_, edition.workerCode);
        if (!row.isBlank(JMBR_)) // it may have moved since its last reading
            row.set(VEZA_, row.text(JMBR_));
    };
    return reading_.store(sign) && save();
}

void ReadingEntry::calculate()
{
    if (!isProtected() && save())
        boxes::tone(50);
}

Value ReadingEntry::value(Field field)
{
    Value value = reading_[field];
    value.store = [this, intoCopy = value.store](const Typed& typed) { return intoCopy(typed) && save(); };
    return value;
}

Value ReadingEntry::date()
{
    Value value = reading_[DAT1_];
    value.store = [this](const Typed& typed) { return DATUMOK(typed.date()); };
    return value;
}

bool ReadingEntry::DATUMOK(QDate typed)
{
    const QDate before = previous_.row().date(DAT1_);
    const bool isStored = reading_.store([&](Row& row) { row.set(DAT1_, std::max(typed, before)); }) && save();
    if (typed < before)
        boxes::C_GRESKA(u"The new date must be equal to or greater than the previous date\r"
                        "Novi datum mora biti ili jednak ili veći od prethodnog datuma"_s,
                        u"Stop"_s);
    return isStored;
}

void ReadingEntry::pickDate()
{
    if (const std::optional<QDate> day = boxes::pickDate(reading_.row().date(DAT1_)))
        DATUMOK(*day);
}

void ReadingEntry::pickOperation(Form& card)
{
    pick::_LISTA_TIPOVA(reading_);
    card.refresh(); // a box may follow, which speaks of the new operation
    ZERO_KORIGUJ();
}

void ReadingEntry::ZERO_KORIGUJ()
{
    if (!save())
        return;
    boxes::tone(2000);
    if (accounts::kindOf(reading_.row().text(OPIS_)) == accounts::ReadingKind::Zero)
        boxes::C_PORUKA(u"Profit is set to zero\rProfit postavljen na nulu"_s, u"ZERO"_s);
}

bool VALID_MESEC_PERIOD(const Typed& typed)
{
    if (typed.whole() >= 1 && typed.whole() <= 99)
        return true;
    boxes::C_GRESKA(u"Allowed a period of 1-99"_s, u"Stop"_s);
    return false;
}

void HELP_ZA_UPIS_U_KARTICU(const Row& reading, const QString& title)
{
    const QString text = isCompanyRow(reading)
                             ? u"You can not be changed archived data\r\n"
                               "Ne može se menjati arhivski podatak\r\n"_s
                             : u"The first column shows the data of the last reading of the counter\r\n"
                               "In the second column should write data on the current state of the counter\r\n"
                               "\r\n"
                               "U prvoj koloni su prikazani podaci o zadnjem čitanju brojača\r\n"
                               "U drugu kolonu treba upisati podatke o trenutnom stanju brojača\r\n"_s;
    boxes::C__PROCITAJ(text, title, {}, u"H"_s, u"B"_s);
}

} // namespace package
