#include "testing/fits.h"

#include "platform/text/literals.h"

#include <QAbstractButton>
#include <QAbstractScrollArea>
#include <QApplication>
#include <QCheckBox>
#include <QFontMetricsF>
#include <QGroupBox>
#include <QLabel>
#include <QLineEdit>
#include <QMenuBar>
#include <QRadioButton>
#include <QStringList>
#include <QWidget>

#include <cmath>

namespace {

constexpr int smallestFont = 8;              // pixels
constexpr QSize smallScreen(1024, 768 - 36); // less the title bar

struct Item {
    const QWidget* widget;
    QString name; // for the message
    QRect solid;  // what nothing else may cover, in the window
};

QString shownText(const QWidget& widget)
{
    if (const auto* label = qobject_cast<const QLabel*>(&widget))
        return label->text();
    if (const auto* button = qobject_cast<const QAbstractButton*>(&widget))
        return button->text().replace(u"&&"_s, u"&"_s);
    if (const auto* edit = qobject_cast<const QLineEdit*>(&widget))
        return edit->displayText();
    return {};
}

QSizeF sizeOf(const QString& text, const QWidget& widget, double room)
{
    const QFontMetricsF metrics(widget.font());
    if (const auto* label = qobject_cast<const QLabel*>(&widget); label && label->wordWrap())
        return metrics.boundingRect({0, 0, room, 0}, Qt::TextWordWrap, text).size();
    QSizeF size;
    const QStringList lines = text.split(u'\n');
    for (const QString& line : lines)
        size = {std::max(size.width(), metrics.horizontalAdvance(line)), size.height() + metrics.height()};
    return size;
}

// What is written in a widget, without the ground around it.
QRect textPlace(const QWidget& widget, const QString& text)
{
    const auto* label = qobject_cast<const QLabel*>(&widget);
    if (!label || widget.autoFillBackground())
        return widget.rect();
    const QFontMetrics metrics(widget.font());
    const QRect ink = metrics.boundingRect(widget.rect(), int(label->alignment()), text);
    const int air = std::max(0, (metrics.height() - metrics.ascent()) / 2);
    return ink.adjusted(0, air, 0, -air);
}

bool isSolid(const QWidget& widget)
{
    return !shownText(widget).isEmpty() || qobject_cast<const QAbstractButton*>(&widget)
           || qobject_cast<const QLineEdit*>(&widget) || qobject_cast<const QAbstractScrollArea*>(&widget)
           || widget.focusPolicy() != Qt::NoFocus;
}

void collect(const QWidget& window, const QWidget& parent, std::vector<Item>& items)
{
    for (const QObject* child : parent.children()) {
        const auto* widget = qobject_cast<const QWidget*>(child);
        if (!widget || widget->isWindow() || !widget->isVisibleTo(&window) || qobject_cast<const QMenuBar*>(widget))
            continue;
        if (!isSolid(*widget)) {
            collect(window, *widget, items);
            continue;
        }
        const QString text = shownText(*widget);
        const QString name = !text.isEmpty() ? text
                             : !widget->accessibleName().isEmpty()
                                 ? widget->accessibleName()
                                 : QString::fromLatin1(widget->metaObject()->className());
        const QRect place = textPlace(*widget, text);
        items.push_back({widget, name, QRect(widget->mapTo(&window, place.topLeft()), place.size())});
    }
}

void look(const QWidget& window, const QString& when, QStringList& faults)
{
    std::vector<Item> items;
    collect(window, window, items);
    const auto say = [&](const Item& item, const QString& what) {
        faults += u"%1: \"%2\" %3"_s.arg(when, QString(item.name).replace(u'\n', u'/'), what);
    };
    for (const Item& item : items) {
        const QString text = shownText(*item.widget);
        const bool marked =
            qobject_cast<const QCheckBox*>(item.widget) || qobject_cast<const QRadioButton*>(item.widget);
        const double room = item.widget->contentsRect().width() - (marked ? 18 : 0);
        const QSizeF needs = sizeOf(text, *item.widget, room);
        if (!text.isEmpty() && needs.width() > room + 1)
            say(item, u"is %1 wide in a place of %2"_s.arg(std::ceil(needs.width())).arg(room));
        if (!text.isEmpty() && needs.height() > item.widget->height() + 4)
            say(item, u"is %1 high in a place of %2"_s.arg(std::ceil(needs.height())).arg(item.widget->height()));
        if (!text.trimmed().isEmpty() && item.widget->fontInfo().pixelSize() < smallestFont)
            say(item, u"is written too small: %1 pixels"_s.arg(item.widget->fontInfo().pixelSize()));
        if (!window.rect().adjusted(-1, -1, 1, 1).contains(item.solid))
            say(item, u"reaches out of the window"_s);
    }
    for (size_t i = 0; i < items.size(); ++i)
        for (size_t j = i + 1; j < items.size(); ++j) {
            const QRect both = items[i].solid & items[j].solid;
            if (both.width() > 1 && both.height() > 1)
                say(items[i], u"overlaps \"%1\" by %2 x %3"_s.arg(QString(items[j].name).replace(u'\n', u'/'))
                                  .arg(both.width())
                                  .arg(both.height()));
        }
}

} // namespace

testing::AssertionResult fitsAndReads(QWidget& window)
{
    QStringList faults;
    const QSize size = window.size();
    const QSize least = window.minimumSize();
    const QSize most = window.maximumSize();
    const bool fillsScreen = window.isMaximized();
    if (!fillsScreen && (size.width() > smallScreen.width() || size.height() > smallScreen.height()))
        faults += u"the window is %1 x %2"_s.arg(size.width()).arg(size.height());
    look(window, u"as it stands"_s, faults);

    window.setMaximumSize(QWIDGETSIZE_MAX, QWIDGETSIZE_MAX);
    window.resize(size * 2);
    QCoreApplication::sendPostedEvents(nullptr, QEvent::LayoutRequest);
    look(window, u"at double size"_s, faults);
    window.setMinimumSize(least);
    window.setMaximumSize(most);
    window.resize(size);
    if (fillsScreen)
        window.setWindowState(Qt::WindowMaximized);
    QCoreApplication::sendPostedEvents(nullptr, QEvent::LayoutRequest);

    if (faults.isEmpty())
        return testing::AssertionSuccess();
    return testing::AssertionFailure() << qPrintable(window.windowTitle()) << "\n  "
                                       << qPrintable(faults.join(u"\n  "));
}
