#include "platform/dates/user_dates.h"
#include "platform/look/style.h"
#include "platform/programs/starter.h"
#include "tools/calendar/main_window.h"
#include "tools/calendar/texts.h"
#include "tools/desk/appearance.h"

#include <QActionGroup>
#include <QApplication>
#include <QClipboard>
#include <QFileInfo>

#include <span>

namespace calendar {
namespace {

using desk::addItem;
using desk::addSwitch;

constexpr size_t longestMenu = 1000; // lines

// So that it always shows the present state.
void fillWhenShown(QMenu& menu, const std::function<void(QMenu&)>& fill)
{
    QObject::connect(&menu, &QMenu::aboutToShow, [&menu, fill] {
        menu.clear();
        qDeleteAll(menu.findChildren<QMenu*>(Qt::FindDirectChildrenOnly));
        fill(menu);
    });
}

} // namespace

void MainWindow::makeMenuBar()
{
    menuBar_.setAutoFillBackground(true);
    fillWhenShown(*menuBar_.addMenu(texts_[say::View]), [this](QMenu& menu) { fillViewMenu(menu); });
    fillWhenShown(*menuBar_.addMenu(texts_[say::Options]), [this](QMenu& menu) { fillOptionsMenu(menu); });
    fillWhenShown(*menuBar_.addMenu(u"::"_s), [this](QMenu& menu) { fillHolidayMenu(menu); });
    fillHelpMenu(*menuBar_.addMenu(u"?"_s), {texts_[say::Help] + u"\t F1"_s, texts_[say::Info],
                                             texts_[say::ProgramFolder], texts_[say::DataFolder]});
    fillWhenShown(trayMenu_, [this](QMenu& menu) { fillTrayMenu(menu); });
    fillTrayMenu(trayMenu_); // some desktops never open an empty one
}

void MainWindow::fillViewMenu(QMenu& menu)
{
    addSwitch(menu, texts_[say::FullYear] + u"?\tF2"_s, isFullYear_, [this] { toggleFullYear(); });
    addSwitch(menu, texts_[say::WeekNumbers] + u'?', settings_.WeekNumbers, [this] { toggle(settings_.WeekNumbers); });
    addSwitch(menu, texts_[say::TodayLine] + u'?', !settings_.HideToday, [this] { toggle(settings_.HideToday); });
    addSwitch(menu, texts_[say::CopyButtons] + u"?\tF3"_s, settings_.withButtons,
              [this] { toggle(settings_.withButtons); });
    menu.addSeparator();
    addItem(menu, texts_[say::Exit], [this] { end(Ending::ByUser); });
}

void MainWindow::fillOptionsMenu(QMenu& menu)
{
    const auto addSetting = [&](int text, bool& setting) {
        addSwitch(menu, texts_[text] + u'?', setting, [this, &setting] { toggle(setting); });
    };
    addSetting(say::StartWithFullYear, settings_.StartFullYear);
    addSetting(say::AlwaysOnTop, settings_.AlwaysOnTop);
    addSwitch(menu, texts_[say::KeepInTray] + u'?', settings_.SystemTray, [this] {
        settings_.SystemTray ^= true;
        applyTray();
    });
    addSetting(say::CloseWhenCopy, settings_.CloseWhenCopy);
    for (const List list : {SelectedDay, PresentMoment})
        fillFormatMenu(*menu.addMenu(u"%1 [%2]"_s.arg(texts_[say::Copy]).arg(list + 1)), list);
    if (!settings_.LaunchExternal.isEmpty()) {
        menu.addSeparator();
        const QString name = QFileInfo(settings_.LaunchExternal).fileName();
        addItem(menu, name.isEmpty() ? u"Launch external"_s : name, [this] { launchExternal(); });
    }
    menu.addSeparator();
    addSetting(say::ClassicLook, settings_.XPstyle);
    addItem(menu, texts_[say::Font], [this] {
        settings_.CalFont = desk::chooseFont(this, texts_[say::Font], settings_.CalFont).value_or(settings_.CalFont);
        applyLook();
    })->setEnabled(settings_.XPstyle);

    QMenu& colours = *menu.addMenu(texts_[say::BackgroundColor]);
    const auto addColour = [&](int text, int& setting, const QColor& usual) {
        return addItem(colours, texts_[text], [this, text, &setting, usual] {
            setting =
                desk::chooseColour(this, texts_[text], setting < 0 ? usual : desk::colourOf(setting)).value_or(setting);
            applyLook();
        });
    };
    addColour(say::Title, settings_.BGcolorTitle, windows::accentColour())->setEnabled(settings_.XPstyle);
    addColour(say::Main, settings_.BGcolorMain, Qt::white);
}

void MainWindow::fillFormatMenu(QMenu& menu, List list)
{
    CopyFormats& formats = settings_.formats[list];
    auto* choice = new QActionGroup(&menu);
    for (size_t format = 0; format < formats.pictures.size(); ++format)
        if (!formats.pictures[format].isEmpty())
            choice->addAction(
                addSwitch(menu, formatted(list, format), format == formats.current, [this, &formats, format] {
                    formats.current = format;
                    renewCopyFields();
                }));
}

void MainWindow::fillTrayMenu(QMenu& menu)
{
    addItem(menu, texts_[say::ShowHide], [this] { trayClicked(); });
    for (const List list : {SelectedDay, PresentMoment}) {
        QAction* item = addItem(menu, formatted(list, settings_.formats[list].current), [this, list] { copy(list); });
        item->setText(u"[&%1] "_s.arg(list + 1) + item->text());
    }
    addItem(menu, texts_[say::Exit], [this] { end(Ending::ByUser); });
}

void MainWindow::launchExternal()
{
    const QFileInfo program(settings_.LaunchExternal);
    if (programs::start(program.filePath(), {}, program.path()) || programs::DC_SPAWNURL(program.filePath()))
        hasStartedReminder_ |= program.completeBaseName().compare(desk::reminderTool, Qt::CaseInsensitive) == 0;
}

void MainWindow::showDayCount(QDate day)
{
    const auto written = [](QDate date) { return dates::formatDate(date, dates::shortDatePicture()); };
    QMenu menu(this);
    if (day != reference_)
        addItem(menu, written(reference_) + u" ..."_s, [this] { goTo(reference_); });
    addItem(menu,
            day == reference_ ? u"%1: #%2"_s.arg(written(day)).arg(day.dayOfYear())
                              : u"%1: %2 %3"_s.arg(written(day)).arg(reference_.daysTo(day)).arg(texts_[say::Days]),
            [this, day] { goTo(day); });
    menu.exec(months_.mapToGlobal(months_.dayPlace(day).bottomRight()));
}

// -- holidays

void MainWindow::fillHolidayMenu(QMenu& menu)
{
    for (int file = 0; file < holidays_.names().size(); ++file)
        addSwitch(menu, holidays_.names()[file], holidays_.isOn(file), [this, file] {
            holidays_.toggle(file, QGuiApplication::keyboardModifiers() & Qt::ControlModifier);
            const QStringList names = holidays_.namesOn();
            settings_.HolidayFile = names.isEmpty() ? QString() : names.join(u';') + u';';
            renewHolidays();
        });
    if (menu.isEmpty())
        menu.addAction(texts_[say::Holidays])->setEnabled(false);
}

void MainWindow::renewHolidays()
{
    months_.setBoldDays([this](int year) {
        std::set<QDate> days;
        for (const Holiday& holiday : holidays_.in(year))
            days.insert(holiday.date);
        return days;
    });
}

void MainWindow::showHolidays(int year, int month, QPoint place)
{
    if (holidays_.namesOn().isEmpty())
        return;
    const HolidayFiles::List list = holidays_.list(year, month);
    QMenu menu(this);
    addItem(menu, list.heading, [&list] {
        QString all = list.heading + u'\n';
        for (const Holiday& line : list.lines)
            all += line.text + u'\n';
        QGuiApplication::clipboard()->setText(all);
    });
    menu.addSeparator();
    for (const Holiday& line : std::span(list.lines).first(std::min(list.lines.size(), longestMenu)))
        addItem(menu, month == 0 ? line.text : line.text.section(u'/', 1), [this, &line] { goTo(line.date); });
    menu.exec(place);
}

} // namespace calendar
