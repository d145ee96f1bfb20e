#include "tools/desk/tool_window.h"

#include "platform/boxes/boxes.h"
#include "platform/dates/user_dates.h"
#include "platform/look/pictures.h"
#include "platform/modal/open_windows.h"
#include "platform/programs/starter.h"

#include <QApplication>
#include <QCloseEvent>
#include <QDir>
#include <QGridLayout>
#include <QLabel>
#include <QMenu>
#include <QScreen>
#include <QSessionManager>
#include <QShortcut>
#include <QSystemTrayIcon>
#include <QWindow>

namespace desk {
namespace {

// Any key or click closes it.
class AboutBox : public QFrame {
public:
    explicit AboutBox(QWidget* owner) : QFrame(owner, Qt::Popup)
    {
        setAttribute(Qt::WA_DeleteOnClose);
        setFrameShape(QFrame::StyledPanel);
    }

protected:
    void keyPressEvent(QKeyEvent*) override { close(); }
    void mousePressEvent(QMouseEvent*) override { close(); }
};

} // namespace

QAction* addItem(QMenu& menu, const QString& text, const Command& command)
{
    return menu.addAction(QString(text).replace(u'&', u"&&"_s), command);
}

QAction* addSwitch(QMenu& menu, const QString& text, bool isOn, const Command& toggle)
{
    QAction* item = addItem(menu, text, toggle);
    item->setCheckable(true);
    item->setChecked(isOn);
    return item;
}

void addKey(QWidget& window, const char* key, const Command& command)
{
    QObject::connect(new QShortcut(QKeySequence(QString::fromLatin1(key)), &window), &QShortcut::activated, command);
}

QRect roomAt(const QRect& place)
{
    const QScreen* screen = QGuiApplication::screenAt(place.center());
    return (screen ? screen : QGuiApplication::primaryScreen())->availableGeometry();
}

void placeOnScreen(QWidget& window, const QRect& place)
{
    const QRect room = roomAt(place);
    const QSize frame = window.isVisible() ? window.frameSize() - window.size() : QSize(8, 34); // else not known yet
    window.resize(place.size().boundedTo(room.size() - frame));
    const QSize spare = (room.size() - frame - window.size()).expandedTo({0, 0});
    window.move(std::clamp(place.x(), room.x(), room.x() + spare.width()),
                std::clamp(place.y(), room.y(), room.y() + spare.height()));
}

void setWindowHint(QWidget& window, Qt::WindowType hint, bool on)
{
    if (window.windowFlags().testFlag(hint) == on)
        return;
    window.overrideWindowFlags(window.windowFlags().setFlag(hint, on));
    if (window.windowHandle())
        window.windowHandle()->setFlags(window.windowFlags());
}

ToolWindow::ToolWindow(Tool tool, Folders folders)
    : QWidget(nullptr, Qt::Window | Qt::CustomizeWindowHint | Qt::WindowTitleHint | Qt::WindowSystemMenuHint
                           | Qt::WindowMinMaxButtonsHint | Qt::WindowCloseButtonHint),
      tool_(std::move(tool)), folders_(std::move(folders))
{
    setWindowTitle(tool_.title);
    QApplication::setQuitOnLastWindowClosed(false);
    qApp->installEventFilter(this);
    connect(
        qApp, &QGuiApplication::commitDataRequest, this, [this] { saveAll(); }, Qt::DirectConnection);
    addKey(*this, "F1", [this] { showHelp(); });
    addKey(*this, "Alt+F4", [this] { end(Ending::ByUser); });
}

void ToolWindow::bringToFront()
{
    setWindowState(windowState() & ~Qt::WindowMinimized);
    show();
    raise();
    activateWindow();
}

void ToolWindow::closeEvent(QCloseEvent* event)
{
    event->ignore();
    // A window manager keeps Alt+F4 to itself and sends the same as for the close box.
    if (QGuiApplication::queryKeyboardModifiers() & Qt::AltModifier)
        end(Ending::ByUser);
    else
        closeBoxPressed();
}

bool ToolWindow::eventFilter(QObject* object, QEvent* event)
{
    // Qt would only close the window, which may mean hiding it. Open boxes are closed first, by the guard of all input.
    if (event->type() != QEvent::Quit || object != qApp || !windows::running().empty())
        return false;
    end(Ending::BySystem);
    return true;
}

void ToolWindow::useTray(bool isWanted, bool dropsTitleButtons)
{
    if (tray_) {
        tray_->hide();
        std::exchange(tray_, nullptr)->deleteLater(); // this may be its own menu at work
    }
    desktopHasTray_ = QSystemTrayIcon::isSystemTrayAvailable();
    if (isWanted && desktopHasTray_) {
        tray_ = new QSystemTrayIcon(windows::picture(tool_.icon).icon(), this);
        tray_->setToolTip(tool_.title);
        connect(tray_, &QSystemTrayIcon::activated, this, [this](QSystemTrayIcon::ActivationReason reason) {
            if (reason == QSystemTrayIcon::Trigger)
                trayClicked();
        });
        tray_->show();
    }
    setWindowHint(*this, Qt::WindowMinMaxButtonsHint, !tray_ || !dropsTitleButtons);
}

void ToolWindow::followTray()
{
    if (QSystemTrayIcon::isSystemTrayAvailable() == desktopHasTray_)
        return;
    const bool hadIcon = tray_;
    applyTray();
    if (hadIcon && !tray_ && !isVisible())
        bringToFront();
}

void ToolWindow::showHelp() const
{
    const QString language = dates::userLocale().language() == QLocale::German ? u"de"_s : u"en"_s;
    programs::DC_SPAWNURL(u"%1/%2-%3.html"_s.arg(folders_.program, tool_.name, language));
}

void ToolWindow::fillHelpMenu(QMenu& menu, const HelpTexts& texts)
{
    addItem(menu, texts.help, [this] { showHelp(); });
    addItem(menu, texts.about, [this, texts] { showAbout(texts); });
    const auto addFolder = [&](const QString& name, const QString& shown, const QString& folder) {
        addItem(*menu.addMenu(name), QDir::toNativeSeparators(shown), [folder] { programs::DC_SPAWNURL(folder); });
    };
    addFolder(texts.programFolder, folders_.program, folders_.program);
    addFolder(texts.dataFolder, folders_.data == folders_.program ? u"= "_s + texts.programFolder : folders_.data,
              folders_.data);
}

void ToolWindow::showAbout(const HelpTexts& texts)
{
    auto* box = new AboutBox(this);
    auto* grid = new QGridLayout(box);
    grid->setContentsMargins(15, 12, 15, 12);
    grid->setHorizontalSpacing(18);
    grid->setColumnStretch(1, 1);
    auto* icon = new QLabel;
    icon->setPixmap(windows::picture(tool_.icon).pixmap({32, 32}, devicePixelRatio()));
    grid->addWidget(icon, 0, 0, 2, 1);
    grid->addWidget(new QLabel(tool_.version), 0, 1);
    grid->addWidget(new QLabel(u"VODEVAD"_s), 1, 1);
    auto* line = new QFrame;
    line->setFrameShape(QFrame::HLine);
    line->setEnabled(false);
    grid->addWidget(line, 2, 0, 1, 2);
    const auto addLink = [&](const QString& text, const Command& open) {
        auto* link = new QLabel(uR"(<a href="-">%1</a>)"_s.arg(text.section(u'\t', 0, 0).toHtmlEscaped()));
        connect(link, &QLabel::linkActivated, box, [box, open] {
            open();
            box->close();
        });
        grid->addWidget(link, grid->rowCount(), 1);
    };
    addLink(texts.help, [this] { showHelp(); });
    addLink(texts.programFolder, [this] { programs::DC_SPAWNURL(folders_.program); });
    box->resize(box->sizeHint().expandedTo({300, 115}));
    box->move(geometry().center() - box->rect().center());
    box->show();
}

void ToolWindow::reportNotWritten(const QString& file, const QString& reason)
{
    if (unwritten_.contains(file))
        return;
    unwritten_ += file;
    boxes::notWritten(QDir::toNativeSeparators(file), reason);
}

} // namespace desk
