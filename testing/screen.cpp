#include "testing/screen.h"

#include <QFile>
#include <QFileInfo>
#include <QRegularExpression>

#include <algorithm>

#include <gtest/gtest.h>

QRect placeOf(const QString& xdotoolGeometry)
{
    const auto value = [&](const QString& name) {
        return QRegularExpression(u"^%1=(-?\\d+)"_s.arg(name), QRegularExpression::MultilineOption)
            .match(xdotoolGeometry)
            .captured(1)
            .toInt();
    };
    return {value(u"X"_s), value(u"Y"_s), value(u"WIDTH"_s), value(u"HEIGHT"_s)};
}

QStringList XScreen::windows(const QString& title)
{
    QString pattern = title;
    pattern.replace(QRegularExpression(uR"([.\[\]()*+?{}|^$\\])"_s), uR"(.)"_s);
    QStringList found =
        xdotool_({u"search"_s, u"--onlyvisible"_s, u"--name"_s, u"--"_s, pattern}).split(u'\n', Qt::SkipEmptyParts);
    // The search knows no letter case.
    found.removeIf([&](const QString& window) { return !this->title(window).contains(title); });
    return found;
}

QRect XScreen::place(const QString& window)
{
    // The position that xdotool tells counts the frame twice; where it puts the pointer is right.
    const QPoint before = placeOf(xdotool_({u"getmouselocation"_s, u"--shell"_s})).topLeft();
    return placeOf(xdotool_({u"mousemove"_s, u"--window"_s, window, u"0"_s, u"0"_s, u"getmouselocation"_s, u"--shell"_s,
                             u"getwindowgeometry"_s, u"--shell"_s, window, u"mousemove"_s, QString::number(before.x()),
                             QString::number(before.y())}));
}

WindowsScreen::WindowsScreen(const QString& folder, Tool windowList)
    : file_(folder + u'/' + fileName), windowList_(std::move(windowList))
{
    EXPECT_TRUE(QFile(file_).open(QIODevice::WriteOnly));
}

bool WindowsScreen::isKnown() const
{
    return QFileInfo(file_).size() > 0;
}

std::vector<WindowsScreen::Window> WindowsScreen::list() const
{
    QFile file(file_);
    if (!file.open(QIODevice::ReadOnly))
        return {};
    std::vector<Window> windows;
    for (const QString& line : QString::fromUtf8(file.readAll()).split(u'\n', Qt::SkipEmptyParts).mid(1)) {
        const QStringList parts = line.split(u' ');
        const auto number = [&](int index) { return parts.value(index).toInt(); };
        windows.push_back(
            {number(0) == 1, parts.value(1), {number(2), number(3), number(4), number(5)}, parts.sliced(6).join(u' ')});
    }
    return windows;
}

WindowsScreen::Window WindowsScreen::find(const std::function<bool(const Window&)>& isIt) const
{
    const std::vector<Window> all = list();
    const auto found = std::ranges::find_if(all, isIt);
    return found != all.end() ? *found : Window{};
}

QStringList WindowsScreen::windows(const QString& title)
{
    QStringList found;
    for (const Window& window : list())
        if (window.title.contains(title))
            found += window.number;
    return found;
}

QString WindowsScreen::focus()
{
    return find(&Window::hasFocus).number;
}

QString WindowsScreen::title(const QString& window)
{
    return find([&](const Window& each) { return each.number == window; }).title;
}

QRect WindowsScreen::place(const QString& window)
{
    return find([&](const Window& each) { return each.number == window; }).place;
}
