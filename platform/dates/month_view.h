// As many months side by side as there is room for, with one selected day.
#pragma once

#include <QDate>
#include <QWidget>

#include <functional>
#include <map>
#include <set>

namespace dates {

class MonthView : public QWidget {
public:
    explicit MonthView(QWidget* parent);

    struct Look {
        QFont font = {};
        QColor text = {}; // a colour that is not given is the suite's
        QColor ground = {};
        QColor title = {};
        QColor titleText = Qt::white;
        int firstWeekday = -1; // 0 = Monday ... 6 = Sunday, else the user's
        bool weekNumbers = false;
        bool todayLine = true;
    };
    void setLook(const Look& look);
    void setBoldDays(std::function<std::set<QDate>(int year)> boldDays); // asked once for each year that is shown
    void setStep(int months) { step_ = months; }                         // of the arrows

    QDate selected() const { return selected_; }
    void select(QDate day);                                     // and brings it into view
    std::function<void(QDate day, bool isControlClick)> picked; // by the user

    QDate firstMonth() const { return firstMonth_; } // its first day
    int monthCount() const { return grid().width() * grid().height(); }
    void showFrom(QDate month);

    QSize monthSize() const;
    int todayLineHeight() const;
    QSize sizeHint() const override; // of one month

    struct Hit {
        enum Part { Nothing, Back, Forward, Title, DayName, WeekNumber, Day, TodayLine } part = Nothing;
        QDate month = {};
        QDate day = {};
    };
    Hit hit(QPoint point) const;
    QRect dayPlace(QDate day) const; // empty when it is not shown

protected:
    void paintEvent(QPaintEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void wheelEvent(QWheelEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;

private:
    QSize grid() const; // columns and rows of months
    QSize cellSize() const;
    QRect monthPlace(int index) const;
    QRect titlePlace(int index) const;
    QRect arrowPlace(Hit::Part arrow) const;
    QRect cellPlace(int index, int row, int column) const; // row -1 has the day names, column -1 the week numbers
    QRect todayPlace() const;
    QDate dayAt(int index, int row, int column) const; // also those of the months before and after
    bool isShown(int index, QDate day) const;
    bool isBold(QDate day);
    void paintMonth(QPainter& painter, int index);
    void pick(QDate day, bool isControlClick = false);

    Look look_;
    std::function<std::set<QDate>(int)> boldDays_;
    std::map<int, std::set<QDate>> boldByYear_;
    QDate selected_;
    QDate firstMonth_;
    int step_ = 1;
    int wheelTurn_ = 0;
};

} // namespace dates
