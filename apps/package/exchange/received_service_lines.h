// How a technician's lines go into the service books of their machines, whatever has become of these since he wrote
// them.
#pragma once

#include "platform/tables/batch.h"

#include <QHash>

namespace package {

class ReceivedServiceLines {
public:
    ReceivedServiceLines(const QString& dataFolder, tables::Table& books);

    const tables::Result& result() const; // why no line can be added

    // False = its book has the line already. One for a machine that has moved since goes into the history, to the stay
    // in which the work was done.
    bool add(tables::Batch& batch, tables::Row line);
    bool isRegistered(const tables::Row& line) const;

private:
    QDate endOfStay(const tables::Row& line) const; // empty while the machine is still there

    tables::Table& books_;
    tables::Table endedBooks_; // to be open until the batch is stored
    const tables::Table machines_, endedStays_;
    QHash<QString, QHash<QString, int>> there_; // by machine: how often its book has a line, less those received again
};

} // namespace package
