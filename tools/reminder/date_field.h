// A field in which a date is typed whole, or picked from a month that drops down. Qt's own date field works section by
// section, and makes another date of "29.02.2028" typed with its points.
#pragma once

#include <QDate>
#include <QLineEdit>

namespace reminder {

class DateField : public QLineEdit {
public:
    explicit DateField(QDate date);

    QDate date() const; // invalid = what is typed is no date

private:
    void setDate(QDate date);
    void dropDown();
    void keyPressEvent(QKeyEvent* event) override;

    const QString picture_;
};

} // namespace reminder
