#include "tools/reminder/main_window.h"

#include "platform/boxes/boxes.h"
#include "platform/dates/user_dates.h"
#include "platform/files/paths.h"
#include "platform/files/write_whole.h"
#include "platform/text/clock.h"
#include "tools/desk/sounds.h"
#include "tools/reminder/edit_dialog.h"
#include "tools/reminder/texts.h"

#include <QApplication>
#include <QLabel>
#include <QScopedValueRollback>
#include <QVBoxLayout>
#include <QWindowStateChangeEvent>

namespace reminder {
namespace {

constexpr int longestPause = 30; // seconds between two ticks; after a longer one the computer has slept

} // namespace

MainWindow::MainWindow(const desk::Folders& folders, const CommandLine& commandLine)
    : ToolWindow({desk::reminderTool, title, u"Memorant - ver. 3.27 (Unicode)"_s, u"app_reminder"_s}, folders),
      commandLine_(commandLine), store_(folders.data + u"/Reminder.ini"_s), today_(desk::dayOf(text::today())),
      settings_(store_, folders.data, today_), texts_(englishTexts()), file_(folders.data + u"/Reminder.lst"_s),
      list_(settings_, texts_, this), calendar_(settings_, texts_, folders, *this)
{
    texts_.load(folders.program, desk::reminderTool, settings_.Language);
    auto* layout = new QVBoxLayout(this);
    layout->setContentsMargins(3, 3, 3, 3);
    layout->setSpacing(3);
    layout->addLayout(makeToolStrip());
    layout->addWidget(&list_);
    layout->addLayout(makeStatusBar());
    addKeys();
    connectList();
    MainWindow::applyTray();

    QRect place = settings_.place;
    if (place.y() == -place.x())
        place.moveCenter(desk::roomAt(place).center());
    desk::placeOnScreen(*this, place);
    timer_.callOnTimeout([this] { tick(); });
}

bool MainWindow::start()
{
    if (QString reason; !file_.read(&reason))
        boxes::C_GRESKA(file_.path() + u';' + reason, texts_[say::Error]);
    const bool isShown = startDay() || !commandLine_.isCheck;
    if (!isShown && !settings_.SysTray)
        return false;
    if (isShown) {
        desk::setWindowHint(*this, Qt::WindowStaysOnTopHint, commandLine_.isTopmost);
        bringToFront();
        if (settings_.Calendar)
            calendar_.open();
    }
    saveList();
    lastTick_ = text::now();
    timer_.start(1000);
    return true;
}

void MainWindow::tick()
{
    followTray();
    const QDateTime now = text::now();
    if (desk::dayOf(now.date()) != today_ || lastTick_.secsTo(now) > longestPause) {
        if (startDay())
            bringToFront();
        saveList();
    }
    lastTick_ = text::now(); // a box may have been open for long
}

bool MainWindow::startDay()
{
    today_ = desk::dayOf(text::today());
    settings_.runsOn(today_);
    todayText_->setText(dates::formatDate(desk::dateOf(today_), dates::longDatePicture()));
    calendar_.builtIn().update();
    showView(commandLine_.isCheck && !settings_.StartAlertListAll ? View::Alerts : View::Full);

    const int alarm = alarmOf(list_.rows(), today_);
    if (alarm == 2 && files::exists(settings_.SoundFile))
        boxes::C_SOUND(settings_.SoundFile);
    else if (alarm > 0)
        desk::play(desk::Sound::Beep);
    else if (alarm < 0 && view_ != View::Full)
        showView(View::Full);
    return alarm >= 0;
}

void MainWindow::fill(int selectedRow)
{
    const Day historyStart = settings_.historyStart();
    file_.forget([&](const ReminderEntry& entry) { return isOver(entry, historyStart); });
    list_.fill(rowsOf(file_.entries(), today_, historyStart, view_, order_), today_, view_, order_);
    list_.select(selectedRow);
}

void MainWindow::showView(View view)
{
    view_ = view;
    order_ = {};
    fill();
}

void MainWindow::showUsualView()
{
    if (settings_.KeepList)
        fill(list_.selectedRow());
    else
        showView(View::Full);
}

void MainWindow::sortBy(Order::By by)
{
    order_ = order_.afterChoosing(by);
    fill();
}

// -- changes of the list

void MainWindow::newReminder()
{
    editReminder({.BaseDate = today_ + 1, .RepeatUnit = u'Y', .Sound = 2});
}

void MainWindow::editSelected()
{
    if (const Occurrence* row = list_.selectedInSight())
        editReminder(ReminderEntry(row->entry)); // the rows are made anew if the day changes meanwhile
}

void MainWindow::editReminder(const ReminderEntry& entry)
{
    const std::optional<ReminderEntry> edited =
        edit(entry, {*this, list_.columnWidth(ListView::Text), settings_, texts_, [this] { showHelp(); }});
    activateWindow();
    if (!edited)
        return;
    const int id = file_.put(*edited);
    saveList();
    showUsualView();
    const Rows& rows = list_.rows();
    if (const auto row = std::ranges::find(rows, id, [](const Occurrence& one) { return one.entry.id; });
        row != rows.end())
        list_.select(int(row - rows.begin()));
}

void MainWindow::deleteSelected()
{
    const Occurrence* selected = list_.selectedInSight();
    if (!selected)
        return;
    const int row = list_.selectedRow(), id = selected->entry.id;
    if (boxes::ALERTBOX({.owner = this,
                         .text = texts_[say::DeleteReminder] + u'?',
                         .buttons = texts_.either(u"  Yes  ;  No  "_s, u"  Da  ;  Ne  "_s).split(u';'),
                         .icon = boxes::icons::question,
                         .title = title,
                         .font = u"H"_s})
        != 1)
        return;
    file_.remove(id);
    saveList();
    showUsualView();
    list_.select(row);
}

// The row stays until the next fill, so that a slip of the hand can be undone.
void MainWindow::check(const Occurrence& row, bool isChecked)
{
    ReminderEntry entry = row.entry;
    entry.DoneUntil = doneUntilAfterChecking(row, isChecked);
    file_.put(entry);
    list_.renew(entry);
    saveList();
}

void MainWindow::saveList()
{
    if (!file_.isChanged() || isSaving_)
        return;
    const QScopedValueRollback saving(isSaving_, true); // the clock ticks on behind a box
    QString reason;
    if (file_.save(&reason))
        wasWritten(file_.path());
    else
        reportNotWritten(file_.path(), reason);
}

// -- coming and going

void MainWindow::restore()
{
    if (isAway())
        showUsualView();
    bringToFront();
}

void MainWindow::changeEvent(QEvent* event)
{
    // Only when the user has restored it: a window that comes up with its alerts keeps them.
    if (event->type() == QEvent::WindowStateChange && event->spontaneous() && !isMinimized()
        && static_cast<QWindowStateChangeEvent*>(event)->oldState() & Qt::WindowMinimized)
        showUsualView();
    ToolWindow::changeEvent(event);
}

void MainWindow::rememberPlace()
{
    if (!isAway() && !isMaximized())
        settings_.place = desk::placeOf(*this);
}

void MainWindow::applyTray()
{
    useTray(settings_.SysTray);
}

void MainWindow::trayClicked()
{
    if (isAway() || QApplication::activeModalWidget())
        return restore();
    saveAll();
    calendar_.builtIn().close();
    hide();
    desk::setWindowHint(*this, Qt::WindowStaysOnTopHint, false);
}

void MainWindow::closeBoxPressed()
{
    followTray();
    if (tray())
        trayClicked();
    else
        end(Ending::ByUser);
}

void MainWindow::saveAll()
{
    saveList();
    rememberPlace();
    for (size_t column = 0; column < settings_.Cols.size(); ++column)
        settings_.Cols[column] = list_.columnWidth(int(column));
    if (isVisible())
        settings_.Calendar = calendar_.isOpen();
    calendar_.builtIn().rememberPlace();
    store_.reload();
    settings_.writeTo(store_, folders().data);
    QString reason;
    if (!store_.save(&reason))
        reportNotWritten(store_.path(), reason);

    if (settings_.reminderlist.isEmpty())
        return;
    const QString exported = desk::fullPath(settings_.reminderlist, folders().data);
    const Rows rows = rowsOf(file_.entries(), today_, settings_.historyStart(), View::Full);
    if (!files::writeWhole(exported, text::encodeMarked(exportText(rows, today_, settings_), file_.encoding()),
                           &reason))
        reportNotWritten(exported, reason);
}

void MainWindow::end(Ending ending)
{
    saveAll();
    timer_.stop();
    useTray(false);
    calendar_.closeAtExit();
    hide();
    ended(ending);
}

} // namespace reminder
