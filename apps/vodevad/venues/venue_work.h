// The venues of one company while they are being edited: a copy, which replaces the stored ones as a whole.
#pragma once

#include "platform/tables/table.h"

#include <QString>

#include <vector>

namespace venues {

class VenueWork {
public:
    // Copies the venues of this company. Old data have blanks before some numbers, which do not count.
    VenueWork(const QString& folder, const QString& companyNumber); // DD_ODLEPI
    const tables::Result& result() const { return result_; }        // why the venues could not be read

    tables::Table& table() { return work_; }
    bool isChanged() const;

    // One change: all of it stands, or the stored venues stay as they were. Held: somebody uses the table, try again.
    // Changed: somebody else has changed these venues since they were copied.
    tables::Result store() const; // DD_ZALEPI

private:
    std::vector<tables::Row> storedRows(const tables::Table& venues) const;

    QString folder_;
    QString companyNumber_;
    tables::Table work_;
    std::vector<QByteArray> copied_;
    quint64 changesAtCopy_ = 0;
    tables::Result result_;
};

} // namespace venues
