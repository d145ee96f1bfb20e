// The windows that stand on a screen, each by its number there. `Desktop` works with it.
#pragma once

#include "platform/text/literals.h"

#include <QRect>
#include <QStringList>

#include <functional>
#include <vector>

class Screen {
public:
    virtual ~Screen() = default;
    virtual QStringList windows(const QString& title) = 0; // that can be seen and have this in their title
    virtual QString focus() = 0;
    virtual QString title(const QString& window) = 0;
    virtual QRect place(const QString& window) = 0; // of its inside
    virtual void activate(const QString& window) = 0;
    virtual void minimize(const QString& window) = 0;
};

QRect placeOf(const QString& xdotoolGeometry);

class XScreen : public Screen {
public:
    using Tool = std::function<QString(const QStringList& arguments)>;

    explicit XScreen(Tool xdotool) : xdotool_(std::move(xdotool)) {}
    QStringList windows(const QString& title) override;
    QString focus() override { return xdotool_({u"getwindowfocus"_s}); }
    QString title(const QString& window) override { return xdotool_({u"getwindowname"_s, window}); }
    QRect place(const QString& window) override;
    void activate(const QString& window) override { xdotool_({u"windowactivate"_s, window}); }
    void minimize(const QString& window) override { xdotool_({u"windowminimize"_s, window}); }

private:
    Tool xdotool_;
};

// The screen of a computer with Windows, which is one window of X. So it isn't X that hands the keyboard from one
// window to the next, and loses keys by it, but wine, as Windows does.
class WindowsScreen : public Screen {
public:
    static inline const QString fileName = u"windows.txt"_s; // window_list.exe keeps it

    using Tool = std::function<void(const QString& window, const QString& action)>;

    WindowsScreen(const QString& folder, Tool windowList);
    bool isKnown() const;
    QStringList windows(const QString& title) override;
    QString focus() override;
    QString title(const QString& window) override;
    QRect place(const QString& window) override;
    void activate(const QString& window) override { windowList_(window, u"to-front"_s); }
    void minimize(const QString& window) override { windowList_(window, u"minimize"_s); }

private:
    struct Window {
        bool hasFocus;
        QString number;
        QRect place;
        QString title;
    };
    std::vector<Window> list() const;
    Window find(const std::function<bool(const Window&)>& isIt) const;

    QString file_;
    Tool windowList_;
};
