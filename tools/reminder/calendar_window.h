// The reminder's own small calendar, for those who do not use the program Calendar.
#pragma once

#include "platform/dates/month_view.h"
#include "tools/desk/language_table.h"
#include "tools/reminder/settings.h"

namespace reminder {

class CalendarWindow : public QWidget {
public:
    CalendarWindow(Settings& settings, const desk::LanguageTable& texts, QWidget& owner);

    void open();
    void applySettings();
    void rememberPlace();
    dates::MonthView& months() { return months_; }

protected:
    void contextMenuEvent(QContextMenuEvent* event) override;
    void closeEvent(QCloseEvent* event) override;

private:
    Settings& settings_;
    const desk::LanguageTable& texts_;
    dates::MonthView months_;
};

} // namespace reminder
