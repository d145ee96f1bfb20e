#include "platform/boxes/alert_window.h"

#include "platform/boxes/alert_layout.h"
#include "platform/boxes/box_window.h"
#include "platform/files/paths.h"
#include "platform/look/fonts.h"
#include "platform/look/palette.h"
#include "platform/look/pictures.h"
#include "platform/modal/focus.h"
#include "platform/text/lines.h"
#include "platform/text/literals.h"

#include <QKeyEvent>
#include <QLabel>
#include <QPainter>
#include <QScreen>
#include <QScrollArea>
#include <QScrollBar>

#include <algorithm>
#include <utility>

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

// Lines that fit on the screen stay as they are; a longer one is broken at a blank. The system's words for a failure
// may have several, whatever parts the rest of the text.
QStringList fitting(const QStringList& lines, const QFontMetrics& metrics, int width)
{
    QStringList result;
    QStringList single;
    for (const QString& each : lines)
        single += text::captionLines(files::withPathsShown(each));
    for (QString line : single) {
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

// It takes the focus when it stands on the screen, and drops what was pressed before. From then on each key is an
// answer.
class AlertWindow : public BoxWindow {
public:
    explicit AlertWindow(const Alert& alert) : BoxWindow(alert.title, alert.owner, alert.closeBox)
    {
        setFont(windows::suiteFont(u"8.Helv"_s));
        const QFont textFont = messageFont(alert.font);
        const QFontMetrics textMetrics(textFont);
        const QFontMetrics captionMetrics(font());
        const windows::Picture picture = !alert.picture.isEmpty() ? windows::picture(alert.picture)
                                         : alert.icon             ? windows::picture(*alert.icon)
                                                                  : windows::Picture();
        const auto longest = std::ranges::max_element(alert.buttons, {}, &QString::size);
        const QString caption = longest == alert.buttons.end() || longest->isEmpty() ? u"  OK  "_s : *longest;
        AlertParts parts{.buttons = int(alert.buttons.size()),
                         .caption = captionMetrics.size(0, caption),
                         .captionLength = int(caption.size()),
                         .picture = picture.size(),
                         .screen = room()};
        const QStringList lines = fitting(alert.lines, textMetrics, room().width() - 40 - textLeft(picture.size()));
        for (const QString& line : lines)
            parts.lines.emplace_back(textMetrics.horizontalAdvance(line), textMetrics.height());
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
        setAttribute(Qt::WA_ShowWithoutActivating);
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

protected:
    void paintEvent(QPaintEvent* event) override
    {
        BoxWindow::paintEvent(event);
        if (testAttribute(Qt::WA_ShowWithoutActivating))
            QMetaObject::invokeMethod(
                this, [this] { takeFocus(); }, Qt::QueuedConnection);
    }

    bool dropsEarlierKeys() const override { return true; }

    // Enter and blank press the button with the focus and the arrows move in the row; what is higher than the screen
    // scrolls by Up, Down and the page keys.
    bool keyPressed(QKeyEvent& event) override
    {
        QScrollBar* bar = view_->verticalScrollBar();
        const bool scrolls = bar->maximum() > 0;
        switch (event.key()) {
        case Qt::Key_Return:
        case Qt::Key_Enter:
        case Qt::Key_Space: finish(focused() + 1); return true;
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

    void takeFocus()
    {
        setAttribute(Qt::WA_ShowWithoutActivating, false);
        if (isRunning() && top() == this)
            windows::giveFocus(*this);
    }

    QScrollArea* view_ = nullptr;
    std::vector<QPushButton*> buttons_;
};

} // namespace

int showAlert(const Alert& alert)
{
    const Box<AlertWindow> box(new AlertWindow(alert));
    return box->run();
}

} // namespace boxes
