// What the main windows of both desk tools do alike: coming and going, the tray, help, and the end of the program.
#pragma once

#include "tools/desk/folders.h"

#include <QPointer>
#include <QWidget>

#include <functional>

class QMenu;
class QSystemTrayIcon;

namespace desk {

using Command = std::function<void()>;

QAction* addItem(QMenu& menu, const QString& text, const Command& command); // "&" is a character of the text
QAction* addSwitch(QMenu& menu, const QString& text, bool isOn, const Command& toggle);
void addKey(QWidget& window, const char* key, const Command& command); // "Ctrl+F"

QRect roomAt(const QRect& place);                        // the work area of the screen that the place is on
void placeOnScreen(QWidget& window, const QRect& place); // the frame's corner and the inside's size
inline QRect placeOf(const QWidget& window)
{
    return {window.pos(), window.size()};
}
void setWindowHint(QWidget& window, Qt::WindowType hint, bool on); // without hiding it

class ToolWindow : public QWidget {
public:
    void bringToFront();
    bool isAway() const { return !isVisible() || isMinimized(); }

    enum class Ending { ByUser, BySystem };
    std::function<void(Ending)> ended = [](Ending) {};

protected:
    struct Tool {
        QString name; // of its help pages
        QString title;
        QString version;
        QString icon;
    };
    ToolWindow(Tool tool, Folders folders);
    const Folders& folders() const { return folders_; }

    virtual void end(Ending ending) = 0; // saves, hides the window and calls `ended`
    virtual void saveAll() = 0;          // the session is about to end
    virtual void closeBoxPressed() = 0;
    virtual void trayClicked() = 0;

    // Where the desktop has no tray there is no icon, and so nothing must hide.
    virtual void applyTray() = 0; // calls useTray() as the settings want it
    void useTray(bool isWanted, bool dropsTitleButtons = true);
    QSystemTrayIcon* tray() const { return tray_; }
    void followTray(); // call it now and then: the panel can start after this program, and end before it

    void showHelp() const;
    struct HelpTexts {
        QString help, about, programFolder, dataFolder;
    };
    void fillHelpMenu(QMenu& menu, const HelpTexts& texts);

    void reportNotWritten(const QString& file, const QString& reason); // once, until it has been written again
    void wasWritten(const QString& file) { unwritten_.removeAll(file); }

    void closeEvent(QCloseEvent* event) override;
    bool eventFilter(QObject* object, QEvent* event) override;

private:
    void showAbout(const HelpTexts& texts);

    Tool tool_;
    Folders folders_;
    QSystemTrayIcon* tray_ = nullptr;
    bool desktopHasTray_ = false; // as it was last seen
    QStringList unwritten_;
};

} // namespace desk
