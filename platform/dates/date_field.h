// A field in which a date is typed whole, or picked from a month that drops down. Qt's own date field works section by
// section, and makes another date of "29.02.2028" typed with its points.
#pragma once

#include <QDate>
#include <QLineEdit>

namespace dates {

class DateField : public QLineEdit {
public:
    enum class Shown { Short, Long }; // while the field lacks the focus; it is always typed in the short form

    explicit DateField(QDate date, Shown shown = Shown::Short); // an invalid date leaves it empty

    QDate date() const;       // invalid = empty, or what is typed is no date
    void setDate(QDate date); // an invalid one changes nothing

private:
    void dropDown();
    void keyPressEvent(QKeyEvent* event) override;
    void focusInEvent(QFocusEvent* event) override;
    void focusOutEvent(QFocusEvent* event) override;

    const QString picture_;
    const Shown shown_;
    QDate lastSet_;
};

} // namespace dates
