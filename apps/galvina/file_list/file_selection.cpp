#include "apps/galvina/file_list/file_selection.h"

#include <utility>

namespace galvina {

void FileSelection::select(const QItemSelection& files, SelectionFlags command)
{
    if (command != NoUpdate && std::exchange(isMark_, false)) {
        if (command & (Toggle | Deselect))
            command = (command & ~(Toggle | Deselect)) | Select;
        command |= Clear;
    }
    QItemSelectionModel::select(files, command);
}

// Neighbours are joined to one range: Qt's work grows with the square of their number.
void FileSelection::selectRows(const std::function<bool(int row)>& isWanted, SelectionFlags command)
{
    QItemSelection ranges;
    const int count = model()->rowCount();
    for (int row = 0; row < count; ++row) {
        const int first = row;
        while (row < count && isWanted(row))
            ++row;
        if (row > first)
            ranges.select(model()->index(first, 0), model()->index(row - 1, model()->columnCount() - 1));
    }
    select(ranges, command);
}

} // namespace galvina
