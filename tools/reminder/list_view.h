// The list of occurrences in the reminder's window.
#pragma once

#include "tools/desk/language_table.h"
#include "tools/reminder/rows.h"

#include <QTableView>

#include <functional>

namespace reminder {

class ListView : public QTableView {
public:
    enum Column { Check, Date, Days, Group, Text };

    ListView(const Settings& settings, const desk::LanguageTable& texts, QWidget* parent);

    void fill(Rows rows, Day today, View view, Order order); // nothing is selected afterwards
    const Rows& rows() const;
    void renew(const ReminderEntry& entry); // in the rows that it has

    int selectedRow() const; // -1 = none
    const Occurrence* selected() const;
    const Occurrence* selectedInSight(); // for a command: after a turn of the wheel it may be far away
    void select(int row, ScrollHint scroll = EnsureVisible);

    std::function<void()> selectionMoved;
    std::function<void(const Occurrence& row, bool isChecked)> checked;

protected:
    void selectionChanged(const QItemSelection& now, const QItemSelection& before) override;
    void keyPressEvent(QKeyEvent* event) override;
    void mouseDoubleClickEvent(QMouseEvent* event) override;

private:
    class Model;
    const Settings& settings_;
    Model* model_;
};

} // namespace reminder
