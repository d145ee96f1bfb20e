// A reading while the worker types it: what is checked, and how it reaches the package. The fields of the card work on
// a copy, so that each value is saved in one step with all that is calculated from it.
#pragma once

#include "apps/package/edition/edition.h"
#include "apps/package/readings/open_package.h"
#include "platform/windows/form.h"

namespace package {

class ReadingEntry {
public:
    ReadingEntry(OpenPackage& package, tables::RecordNumber record);

    windows::RowEditor& reading() { return reading_; }
    windows::RowEditor& previous() { return previous_; } // blank for a company row, and where there is none
    bool isProtected() const;

    bool open(Edition edition); // signs the reading; false after a box: nothing can be written
    void calculate();           // nothing for a company row

    windows::Value value(tables::Field field); // saved as soon as it is confirmed
    windows::Value date();                     // DAT1_, never earlier than that of the reading before
    void pickDate();
    void pickOperation(windows::Form& card);

private:
    bool save(); // false after a box; the copy then holds what the package holds
    bool DATUMOK(QDate typed);
    void ZERO_KORIGUJ();

    OpenPackage& package_;
    const tables::RecordNumber record_;
    tables::Table copy_;
    windows::RowEditor reading_, previous_;
};

bool VALID_MESEC_PERIOD(const windows::Typed& typed); // false after a box
void HELP_ZA_UPIS_U_KARTICU(const tables::Row& reading, const QString& title);

} // namespace package
