#include "apps/galvina/controls/widgets.h"

#include "apps/galvina/language/language.h"
#include "platform/look/pictures.h"

#include <QAbstractButton>
#include <QAction>
#include <QDockWidget>
#include <QGroupBox>
#include <QGuiApplication>
#include <QKeyEvent>
#include <QListWidget>
#include <QScreen>
#include <QTabWidget>
#include <QToolButton>

#include <algorithm>

namespace galvina {

namespace {

// The English text is kept with the object, for the next language. A text that was changed since counts as English.
QString translatedAgain(QObject& object, const QByteArray& part, const QString& shown)
{
    const QByteArray key = "translation of " + part;
    const QStringList kept = object.property(key.constData()).toStringList();
    const QString english = kept.size() == 2 && kept[1] == shown ? kept[0] : shown;
    const QString text = translated(english);
    if (text != english || !kept.isEmpty())
        object.setProperty(key.constData(), QStringList{english, text});
    return text;
}

void translateProperty(QObject& object, const char* name)
{
    const QString shown = object.property(name).toString();
    if (const QString text = translatedAgain(object, name, shown); text != shown)
        object.setProperty(name, text);
}

void translateObject(QObject& object)
{
    if (object.objectName().startsWith(u"lb_"_s) || dynamic_cast<DataLabel*>(&object))
        return;
    if (const auto* button = qobject_cast<QToolButton*>(&object); button && button->defaultAction())
        return;
    if (qobject_cast<QAction*>(&object) || qobject_cast<QLabel*>(&object) || qobject_cast<QAbstractButton*>(&object))
        translateProperty(object, "text");
    if (qobject_cast<QGroupBox*>(&object))
        translateProperty(object, "title");
    if (qobject_cast<QDockWidget*>(&object))
        translateProperty(object, "windowTitle");
    if (auto* tabs = qobject_cast<QTabWidget*>(&object)) {
        for (int i = 0; i < tabs->count(); ++i)
            tabs->setTabText(i, translatedAgain(*tabs->widget(i), "tab", tabs->tabText(i)));
    }
    translateProperty(object, "toolTip");
    translateProperty(object, "statusTip");
}

} // namespace

QIcon icon(const QString& drawing)
{
    return windows::picture(drawing).icon();
}

void translateWindow(QWidget& window)
{
    translateProperty(window, "windowTitle");
    for (QObject* child : window.findChildren<QObject*>())
        translateObject(*child);
}

void placeOnScreen(QWidget& window, QRect place)
{
    constexpr int titleBar = 30;
    const QScreen* screen = QGuiApplication::screenAt(place.center());
    const QRect room = (screen ? screen : window.screen())->availableGeometry().adjusted(0, titleBar, 0, 0);
    place.setSize(place.size().expandedTo(window.minimumSizeHint()).boundedTo(room.size()));
    place.moveLeft(std::clamp(place.left(), room.left(), room.right() + 1 - place.width()));
    place.moveTop(std::clamp(place.top(), room.top(), room.bottom() + 1 - place.height()));
    window.setGeometry(place);
}

void enlargeFont(QWidget& widget, double factor, bool bold)
{
    QFont font = widget.font();
    font.setPixelSize(qRound(widget.fontInfo().pixelSize() * factor));
    font.setBold(bold);
    widget.setFont(font);
}

bool isEnterPress(const QEvent& event)
{
    const int key = event.type() == QEvent::KeyPress ? static_cast<const QKeyEvent&>(event).key() : 0;
    return key == Qt::Key_Return || key == Qt::Key_Enter;
}

QStringList itemTexts(const QListWidget& list)
{
    QStringList texts;
    for (int i = 0; i < list.count(); ++i)
        texts += list.item(i)->text();
    return texts;
}

void moveCurrentItem(QListWidget& list, int by)
{
    const int row = list.currentRow();
    const int count = list.count();
    if (row < 0 || count < 2)
        return;
    QListWidgetItem* item = list.takeItem(row);
    list.insertItem((row + by + count) % count, item);
    list.setCurrentItem(item);
    list.setFocus();
}

DataLabel::DataLabel(const QString& name, Qt::TextElideMode cut) : cut_(cut)
{
    setObjectName(name);
    setTextFormat(Qt::PlainText);
}

void DataLabel::setData(const QString& text)
{
    data_ = text;
    resizeEvent(nullptr);
    updateGeometry();
}

QSize DataLabel::sizeHint() const
{
    return {fontMetrics().horizontalAdvance(data_) + 4, fontMetrics().height()};
}

QSize DataLabel::minimumSizeHint() const
{
    return {0, fontMetrics().height()};
}

void DataLabel::resizeEvent(QResizeEvent*)
{
    setText(fontMetrics().elidedText(QString(data_).replace(u'\n', u' '), cut_, width()));
}

} // namespace galvina
