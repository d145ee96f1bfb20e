#include "platform/boxes/boxes.h"
#include "platform/boxes/file_dialogs.h"
#include "platform/files/paths.h"
#include "platform/look/pictures.h"
#include "tools/desk/appearance.h"
#include "tools/desk/sounds.h"
#include "tools/reminder/autostart.h"
#include "tools/reminder/launch.h"
#include "tools/reminder/main_window.h"
#include "tools/reminder/texts.h"

#include <QApplication>
#include <QContextMenuEvent>
#include <QDialog>
#include <QFile>
#include <QHBoxLayout>
#include <QHeaderView>
#include <QLabel>
#include <QLineEdit>
#include <QMenu>
#include <QPushButton>
#include <QScopedValueRollback>
#include <QToolButton>

namespace reminder {
namespace {

QPoint menuPlace(const QWidget& button)
{
    return button.mapToGlobal(QPoint(15, 15));
}

QLabel* plainLabel()
{
    auto* label = new QLabel;
    label->setTextFormat(Qt::PlainText);
    label->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Preferred); // a long text does not widen the window
    return label;
}

} // namespace

QLayout* MainWindow::makeToolStrip()
{
    auto* strip = new QHBoxLayout;
    strip->setSpacing(0);
    QFont bold = font();
    bold.setBold(true);
    const auto add = [&](const char* picture, int tip, const desk::Command& command) {
        auto* button = new QToolButton;
        button->setFixedSize(26, 26);
        button->setIconSize({20, 20});
        button->setAutoRaise(true);
        button->setFocusPolicy(Qt::NoFocus);
        button->setIcon(windows::picture(QString::fromLatin1(picture)).icon());
        button->setToolTip(texts_[tip]);
        button->setAccessibleName(texts_[tip]);
        connect(button, &QToolButton::clicked, this, command);
        strip->addWidget(button);
        return button;
    };
    add("history", say::ViewHistory, [this] { showView(View::History); });
    add("bell", say::ViewAlerts, [this] { showView(View::Alerts); });
    add("list", say::ViewAll, [this] { showView(View::Full); });
    strip->addSpacing(10);
    add("new", say::NewReminder, [this] { newReminder(); });
    add("edit", say::EditReminder, [this] { editSelected(); });
    add("delete", say::DeleteReminder, [this] { deleteSelected(); });
    strip->addSpacing(10);
    add("find", say::Find, [this] { toggleFind(); });
    add("calendar", say::Calendar, [this] { calendar_.isOpen() ? calendar_.close() : calendar_.open(); });
    optionsButton_ = add("gear", say::Options, [this] { showOptionsMenu(); });
    QToolButton* help = add("", say::Help, [this] {
        QMenu menu(this);
        fillHelpMenu(menu, {texts_[say::Help] + u"\tF1"_s, texts_[say::About], texts_[say::ProgramFolder],
                            texts_[say::DataFolder]});
        menu.exec(menuPlace(*optionsButton_) + QPoint(optionsButton_->width(), 0));
    });
    help->setText(u"?"_s);
    help->setFont(bold);
    add("exit", say::Close, [this] { end(Ending::ByUser); });
    strip->addSpacing(25);
    strip->addWidget(todayText_ = plainLabel(), 1);
    todayText_->setFont(bold);
    return strip;
}

QLayout* MainWindow::makeStatusBar()
{
    auto* bar = new QHBoxLayout;
    bar->addWidget(repeatMark_ = new QLabel);
    repeatMark_->setFixedWidth(18);
    repeatMark_->setAlignment(Qt::AlignCenter);
    bar->addWidget(launchText_ = plainLabel(), 1);
    return bar;
}

void MainWindow::addKeys()
{
    const std::pair<std::vector<const char*>, desk::Command> keys[] = {
        {{"Ins"}, [this] { newReminder(); }},
        {{"Return", "Enter"}, [this] { editSelected(); }},
        {{"Del"}, [this] { deleteSelected(); }},
        {{"Backspace"}, [this] { showView(View::History); }},
        {{"F2"}, [this] { showView(view_ == View::Alerts ? View::Full : View::Alerts); }},
        {{"F3"}, [this] { findNext(); }},
        {{"Ctrl+F"}, [this] { toggleFind(); }},
        {{"F4"}, [this] { calendar_.open(); }},
        {{"F5"}, [this] { sortBy(Order::Text); }},
        {{"F6", "Ctrl+Return", "Ctrl+Enter"}, [this] { launchSelected(); }},
        {{"F10"}, [this] { showOptionsMenu(); }},
        {{"Esc"}, [this] { escape(); }}};
    for (const auto& [names, command] : keys)
        for (const char* name : names)
            desk::addKey(*this, name, command);
}

void MainWindow::connectList()
{
    list_.setFocus();
    list_.selectionMoved = [this] { showSelection(); };
    list_.checked = [this](const Occurrence& row, bool isChecked) { check(row, isChecked); };
    connect(
        &list_, &ListView::doubleClicked, this, [this] { editSelected(); }, Qt::QueuedConnection);
    connect(list_.horizontalHeader(), &QHeaderView::sectionClicked, this, [this](int column) {
        if (column == ListView::Check)
            fill(list_.selectedRow()); // puts the sort arrow back
        else
            sortBy(column == ListView::Text ? Order::Text : column == ListView::Group ? Order::Group : Order::Date);
    });
    calendar_.picked = [this](Day day) { selectDay(day); };
}

bool MainWindow::eventFilter(QObject* object, QEvent* event)
{
    if (event->type() == QEvent::MouseButtonDblClick && (object == launchText_ || object == repeatMark_))
        launchSelected();
    else if (event->type() == QEvent::ContextMenu && (object == &list_ || object == list_.viewport()))
        showListMenu(static_cast<QContextMenuEvent*>(event)->reason() == QContextMenuEvent::Mouse);
    else
        return ToolWindow::eventFilter(object, event);
    return true;
}

void MainWindow::showSelection()
{
    const Occurrence* row = list_.selected();
    repeatMark_->setText(row && row->entry.repeats() ? u"+"_s : QString());
    launchText_->setText(row ? u' ' + row->entry.LaunchText.left(260) : QString());
    if (row && !isFollowingCalendar_)
        calendar_.showDay(row->day);
}

void MainWindow::selectDay(Day day)
{
    const QScopedValueRollback following(isFollowingCalendar_, true); // the calendar keeps the day that was picked
    const Rows& rows = list_.rows();
    const auto row = std::ranges::find_if(rows, [day](const Occurrence& one) { return one.day >= day; });
    list_.select(order_.by == Order::Date && row != rows.end() ? int(row - rows.begin()) : -1,
                 ListView::PositionAtCenter);
}

void MainWindow::launchSelected()
{
    if (const Occurrence* row = list_.selectedInSight())
        launch(row->entry.LaunchText, settings_, folders().data);
}

void MainWindow::escape()
{
    if (findField_ && findField_->isVisible())
        toggleFind();
    else if (calendar_.isOpen())
        calendar_.close();
    else
        closeBoxPressed();
}

// -- finding

void MainWindow::toggleFind()
{
    if (!findField_) {
        auto* window = new QDialog(this);
        window->setWindowTitle(texts_[say::Find]);
        auto* line = new QHBoxLayout(window);
        line->setContentsMargins(4, 4, 4, 4);
        line->setSizeConstraint(QLayout::SetFixedSize);
        line->addWidget(findField_ = new QLineEdit);
        findField_->setFixedWidth(150);
        auto* next = new QPushButton(u">"_s);
        next->setFixedWidth(26);
        line->addWidget(next);
        next->setDefault(true);
        connect(next, &QPushButton::clicked, this, [this] { findNext(); });
    }
    QWidget& window = *findField_->window();
    if (window.isVisible() || list_.rows().empty())
        return window.hide();
    desk::placeOnScreen(window, {frameGeometry().topRight() + QPoint(-195, 30), window.sizeHint()});
    window.show();
    window.activateWindow();
    findField_->setFocus();
    findField_->selectAll();
}

void MainWindow::findNext()
{
    if (!findField_ || findField_->text().isEmpty())
        return;
    const int row = findRow(list_.rows(), findField_->text(), list_.selectedRow());
    if (row < 0)
        return desk::play(desk::Sound::Error);
    if (row <= list_.selectedRow())
        desk::play(desk::Sound::Information);
    list_.select(row);
    activateWindow();
}

// -- menus

void MainWindow::showListMenu(bool isByMouse)
{
    const bool hasRow = list_.selected();
    QMenu menu(this);
    desk::addItem(menu, texts_[say::NewReminder], [this] { newReminder(); });
    desk::addItem(menu, texts_[say::EditReminder], [this] { editSelected(); })->setEnabled(hasRow);
    desk::addItem(menu, texts_[say::DeleteReminder], [this] { deleteSelected(); })->setEnabled(hasRow);
    QPoint place = geometry().center();
    if (hasRow)
        place.setY(list_.viewport()->mapToGlobal(QPoint(0, list_.rowViewportPosition(list_.selectedRow()))).y());
    menu.exec(isByMouse ? QCursor::pos() : place);
}

void MainWindow::showOptionsMenu()
{
    QMenu menu(this);
    desk::addItem(menu, texts_[say::WavFile], [this] { chooseSound(); });
    desk::addItem(menu, texts_[say::Background], [this] {
        const auto colour = desk::chooseColour(this, texts_[say::Background], list_.palette().color(QPalette::Base));
        if (colour.value_or(0) == 0) // black is not taken
            return;
        settings_.BGcolor = *colour;
        fill(list_.selectedRow());
        calendar_.builtIn().applySettings();
    });
    desk::addItem(menu, texts_[say::Font], [this] {
        settings_.ListFont = desk::chooseFont(this, texts_[say::Font], settings_.ListFont).value_or(settings_.ListFont);
        fill(list_.selectedRow());
    });
    desk::addSwitch(menu, texts_[say::SystemTray] + u'?', settings_.SysTray, [this] {
        settings_.SysTray ^= true;
        applyTray();
    });
    desk::addSwitch(menu, texts_[say::AutoStart] + u'?', startsAtLogin(), [this] { toggleAutostart(); });
    menu.exec(menuPlace(*optionsButton_));
}

void MainWindow::chooseSound()
{
    const QString file =
        boxes::chooseFileToOpen(u"Sound"_s, settings_.SoundFile.isEmpty() ? folders().data : settings_.SoundFile,
                                texts_[say::WavFile] + u" (*.wav)"_s);
    if (file.isEmpty())
        return;
    settings_.SoundFile = file;
    boxes::C_SOUND(file);
}

void MainWindow::toggleAutostart()
{
    const QString entry = autostartFile();
    if (startsAtLogin() ? !QFile::remove(entry)
                        : !makeAutostart(files::native(folders().program + u"/Reminder.exe"_s), folders().data))
        boxes::notWritten(entry);
}

} // namespace reminder
