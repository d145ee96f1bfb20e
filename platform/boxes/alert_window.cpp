#include "platform/boxes/alert_window.h"

#include "platform/boxes/alert_layout.h"
#include "platform/boxes/box_window.h"
#include "platform/windows/look/fonts.h"
#include "platform/windows/look/palette.h"
#include "platform/windows/look/pictures.h"

#include <QKeyEvent>
#include <QLabel>
#include <QPainter>
#include <QScrollArea>
#include <QScrollBar>

namespace boxes {
namespace {

QFont messageFont(const QString& code)
{
    static const std::pair<const char*, const char*> fonts[] = {
        {"CB", "10.Courier Bold"}, {"C", "10.Courier"}, {"A", "14.Arial Bold"}, {"L", "8.Lucida Console"},
        {"HB", "10.Helv Bold"},    {"H", "9.Helv"},     {"V", "10.Verdana"},    {"VB", "12.Verdana Bold"},
        {"VV", "16.Courier Bold"},
    };
    if (code.contains(u'.')) // some callers name the font itself
        return windows::suiteFont(code);
    for (const auto& [known, font] : fonts) {
        if (code == QLatin1String(known))
            return windows::suiteFont(QString::fromLatin1(font));
    }
    return windows::suiteFont(QStringLiteral("8.Helv"));
}

QColor messageColour(const QString& code)
{
    return windows::textColour({.text = code.startsWith(u'R') ? 10 : code.startsWith(u'B') ? 9 : 1});
}

// Lines that fit on the screen stay as they are; a longer one is broken at a blank.
QStringList fitting(const QStringList& lines, const QFontMetrics& metrics, int width)
{
    QStringList result;
    for (QString line : lines) {
        while (metrics.horizontalAdvance(line) > width) {
            qsizetype fits = 1;
            while (metrics.horizontalAdvance(line.left(fits + 1)) <= width)
                ++fits;
            const qsizetype blank = line.lastIndexOf(u' ', fits);
            const qsizetype end = blank > fits / 2 ? blank + 1 : fits;
            result += line.left(end);
            line = line.mid(end);
        }
        result += line;
    }
    return result;
}

class Message : public QWidget {
public:
    Message(const QStringList& lines, const std::vector<QRect>& places, const QColor& colour)
        : lines_(lines), places_(places), colour_(colour)
    {
    }

protected:
    void paintEvent(QPaintEvent* event) override
    {
        QPainter painter(this);
        painter.setPen(colour_);
        for (size_t i = 0; i < places_.size(); ++i) {
            if (places_[i].intersects(event->rect()))
                painter.drawText(places_[i], Qt::AlignLeft | Qt::TextDontClip, lines_[qsizetype(i)]);
        }
    }

private:
    QStringList lines_;
    std::vector<QRect> places_;
    QColor colour_;
};

class AlertWindow : public BoxWindow {
public:
    explicit AlertWindow(const Alert& alert) : BoxWindow(alert.title, alert.owner, alert.closeBox)
    {
        const QFont textFont = messageFont(alert.font);
        const QFontMetrics textMetrics(textFont);
        const QFontMetrics captionMetrics(font());
        const windows::Picture picture = alert.picture ? windows::picture(*alert.picture)
                                         : alert.icon  ? windows::picture(*alert.icon)
                                                       : windows::Picture();
        AlertParts parts{.usualCaption = captionMetrics.size(0, QStringLiteral("  OK  ")), .picture = picture.size(),
                         .title = titleWidth(), .screen = room(), .linesAtLeft = alert.longText};
        const QStringList lines = fitting(alert.lines, textMetrics, room().width() - 100 - picture.size().width());
        for (const QString& line : lines)
            parts.lines.emplace_back(textMetrics.horizontalAdvance(line), textMetrics.height());
        for (const QString& caption : alert.buttons)
            parts.captions.push_back(captionMetrics.size(0, caption));
        const AlertLayout layout = layOutAlert(parts);

        setWindowSize(layout.window);
        if (!layout.picture.isEmpty()) {
            auto* image = new QLabel(this);
            image->setPixmap(picture.pixmap({}, devicePixelRatioF()));
            image->setGeometry(layout.picture);
        }

        auto* message = new Message(lines, layout.lines, messageColour(alert.colour));
        message->setFont(textFont);
        message->resize(layout.content);
        view_ = new QScrollArea(this);
        view_->setFrameShape(QFrame::NoFrame);
        view_->setFocusPolicy(Qt::NoFocus);
        view_->setWidget(message);
        view_->setGeometry(layout.view);
        view_->setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);

        for (qsizetype i = 0; i < alert.buttons.size(); ++i) {
            QPushButton* button = boxButton(alert.buttons[i], this);
            button->setGeometry(layout.buttons[size_t(i)]);
            button->installEventFilter(this);
            connect(button, &QPushButton::clicked, this, [this, i] { done(int(i) + 1); });
            buttons_.push_back(button);
        }
        if (!buttons_.empty())
            buttons_.front()->setFocus();
    }

protected:
    // Arrows move in the row of buttons; what is higher than the screen scrolls by Up, Down and the page keys.
    bool eventFilter(QObject* button, QEvent* event) override
    {
        if (event->type() != QEvent::KeyPress)
            return false;
        const int key = static_cast<QKeyEvent*>(event)->key();
        QScrollBar* bar = view_->verticalScrollBar();
        const bool scrolls = bar->maximum() > 0;
        if (key == Qt::Key_Left || (key == Qt::Key_Up && !scrolls))
            moveFocus(button, -1);
        else if (key == Qt::Key_Right || (key == Qt::Key_Down && !scrolls))
            moveFocus(button, 1);
        else if (key == Qt::Key_Up)
            bar->triggerAction(QScrollBar::SliderSingleStepSub);
        else if (key == Qt::Key_Down)
            bar->triggerAction(QScrollBar::SliderSingleStepAdd);
        else if (key == Qt::Key_PageUp)
            bar->triggerAction(QScrollBar::SliderPageStepSub);
        else if (key == Qt::Key_PageDown)
            bar->triggerAction(QScrollBar::SliderPageStepAdd);
        else if (key == Qt::Key_Home)
            bar->triggerAction(QScrollBar::SliderToMinimum);
        else if (key == Qt::Key_End)
            bar->triggerAction(QScrollBar::SliderToMaximum);
        else
            return false;
        return true;
    }

private:
    void moveFocus(QObject* from, int by)
    {
        const size_t count = buttons_.size();
        for (size_t i = 0; i < count; ++i) {
            if (buttons_[i] == from)
                return buttons_[(i + count + size_t(by)) % count]->setFocus(Qt::TabFocusReason);
        }
    }

    QScrollArea* view_ = nullptr;
    std::vector<QPushButton*> buttons_;
};

} // namespace

int showAlert(const Alert& alert)
{
    return AlertWindow(alert).run();
}

} // namespace boxes
