#include "platform/boxes/alert_window.h"

#include "platform/boxes/alert_layout.h"
#include "platform/boxes/box_window.h"
#include "platform/look/fonts.h"
#include "platform/look/palette.h"
#include "platform/look/pictures.h"
#include "platform/text/literals.h"

#include <QElapsedTimer>
#include <QKeyEvent>
#include <QLabel>
#include <QPainter>
#include <QScrollArea>
#include <QScrollBar>
#include <QTimer>

#include <algorithm>

namespace boxes {
namespace {

QFont messageFont(const QString& code)
{
    static const std::pair<const char*, const char*> fonts[] = {
        {"CB", "10.Courier Bold"}, {"C", "10.Courier"},       {"A", "14.Arial Bold"},
        {"L", "8.Lucida Console"}, {"HB", "10.Helv Bold"},    {"H", "9.Helv"},
        {"V", "10.Verdana"},       {"VB", "12.Verdana Bold"}, {"VV", "16.Courier Bold"},
    };
    if (code.contains(u'.')) // some callers name the font itself
        return windows::suiteFont(code);
    for (const auto& [known, font] : fonts) {
        if (code == QLatin1String(known))
            return windows::suiteFont(QString::fromLatin1(font));
    }
    return windows::suiteFont(u"8.Helv"_s);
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
    explicit AlertWindow(const Alert& alert)
        : BoxWindow(alert.title, alert.owner, alert.closeBox), typingGoesOn_(alert.typingGoesOn)
    {
        const QFont textFont = messageFont(alert.font);
        const QFontMetrics textMetrics(textFont);
        const QFontMetrics captionMetrics(font());
        const windows::Picture picture = !alert.picture.isEmpty() ? windows::picture(alert.picture)
                                         : alert.icon             ? windows::picture(*alert.icon)
                                                                  : windows::Picture();
        AlertParts parts{.usualCaption = captionMetrics.size(0, u"  OK  "_s),
                         .picture = picture.size(),
                         .title = titleWidth(),
                         .screen = room(),
                         .linesAtLeft = alert.longText};
        const QStringList lines = fitting(alert.lines, textMetrics, room().width() - 100 - picture.size().width());
        for (const QString& line : lines)
            parts.lines.emplace_back(textMetrics.horizontalAdvance(line), textMetrics.height());
        for (const QString& caption : alert.buttons)
            parts.captions.push_back(captionMetrics.size(0, caption));
        const AlertLayout layout = layOutAlert(parts);

        setFixedSize(layout.window);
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
            connect(button, &QPushButton::clicked, this, [this, i] { finish(int(i) + 1); });
            buttons_.push_back(button);
        }
        if (!buttons_.empty())
            buttons_.front()->setFocus();
    }

    windows::TypedKeys takeTyped() { return std::move(typed_); }

protected:
    bool takesEarlyKeys() const override { return typingGoesOn_; }

    void showEvent(QShowEvent* event) override
    {
        BoxWindow::showEvent(event);
        shown_.start();
    }

    // Enter presses the button with the focus and the arrows move in the row; what is higher than the screen scrolls by
    // Up, Down and the page keys.
    bool keyPressed(QKeyEvent& event) override
    {
        if (typingGoesOn_ && isTypedAhead(event)) {
            if (typed_.empty())
                QTimer::singleShot(std::max(0, timeToRead - int(shown_.elapsed())), this, [this] { finish(0); });
            typed_.emplace_back(event.clone());
            return true;
        }
        if (isTypedBlindly(event)) {
            blindly_.start();
            return true;
        }
        QScrollBar* bar = view_->verticalScrollBar();
        const bool scrolls = bar->maximum() > 0;
        switch (event.key()) {
        case Qt::Key_Return:
        case Qt::Key_Enter: finish(focused() + 1); return true;
        case Qt::Key_Left: moveFocus(-1); return true;
        case Qt::Key_Right: moveFocus(1); return true;
        case Qt::Key_Up: scrolls ? bar->triggerAction(QScrollBar::SliderSingleStepSub) : moveFocus(-1); return true;
        case Qt::Key_Down: scrolls ? bar->triggerAction(QScrollBar::SliderSingleStepAdd) : moveFocus(1); return true;
        case Qt::Key_PageUp: bar->triggerAction(QScrollBar::SliderPageStepSub); return true;
        case Qt::Key_PageDown: bar->triggerAction(QScrollBar::SliderPageStepAdd); return true;
        case Qt::Key_Home: bar->triggerAction(QScrollBar::SliderToMinimum); return true;
        case Qt::Key_End: bar->triggerAction(QScrollBar::SliderToMaximum); return true;
        default: return BoxWindow::keyPressed(event);
        }
    }

private:
    int focused() const
    {
        const auto button = std::ranges::find_if(buttons_, &QWidget::hasFocus);
        return button == buttons_.end() ? 0 : int(button - buttons_.begin());
    }

    void moveFocus(int by)
    {
        const int count = int(buttons_.size());
        buttons_[size_t((focused() + count + by) % count)]->setFocus(Qt::TabFocusReason);
    }

    // Before anybody can have read the message and moved a hand, or a text that it has no use for; what follows it
    // belongs to it. Esc behind a number that is not finished is for the message: it would drop the number.
    bool isTypedAhead(const QKeyEvent& event) const
    {
        if (typed_.empty())
            return isText(event) || shown_.elapsed() < timeToSee;
        return event.key() != Qt::Key_Escape || !isText(*typed_.back());
    }

    // Who types text or a number here has not seen the box: Enter and Esc right behind it are no answer.
    bool isTypedBlindly(const QKeyEvent& event) const
    {
        const bool answer =
            event.key() == Qt::Key_Return || event.key() == Qt::Key_Enter || event.key() == Qt::Key_Escape;
        return isText(event) || event.key() == Qt::Key_Insert
               || (answer && blindly_.isValid() && blindly_.elapsed() < timeToSee);
    }

    static bool isText(const QKeyEvent& event) { return event.text() > u" " && event.text() != u"\x7f"; }

    static constexpr int timeToSee = 600, timeToRead = 1500; // milliseconds

    const bool typingGoesOn_;
    QElapsedTimer shown_, blindly_;
    windows::TypedKeys typed_;
    QScrollArea* view_ = nullptr;
    std::vector<QPushButton*> buttons_;
};

} // namespace

int showAlert(const Alert& alert)
{
    const Box<AlertWindow> window(new AlertWindow(alert));
    const int button = window->run();
    if (windows::TypedKeys typed = window->takeTyped(); !typed.empty())
        windows::typeAgain(std::move(typed));
    return button;
}

} // namespace boxes
