// Which files of the list are selected, and whether the user has chosen them.
#pragma once

#include <QItemSelectionModel>

#include <functional>

namespace galvina {

class FileSelection : public QItemSelectionModel {
public:
    using QItemSelectionModel::QItemSelectionModel;

    // A mark is what the program has selected. The next selection replaces it, also one that would add to a choice or
    // take from it.
    bool isMark() const { return isMark_; }
    void setMark(bool isMark) { isMark_ = isMark; }

    using QItemSelectionModel::select;
    void select(const QItemSelection& files, SelectionFlags command) override;
    void selectRows(const std::function<bool(int row)>& isWanted, SelectionFlags command = ClearAndSelect);

private:
    bool isMark_ = false;
};

} // namespace galvina
