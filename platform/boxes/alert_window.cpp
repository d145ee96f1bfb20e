#include "platform/boxes/alert_window.h"

#include "platform/boxes/alert_layout.h"
#include "platform/boxes/box_window.h"
#include "platform/boxes/boxes.h"
#include "platform/files/paths.h"
#include "platform/look/fonts.h"
#include "platform/look/palette.h"
#include "platform/look/pictures.h"
#include "platform/modal/focus.h"
#include "platform/modal/typed_field.h"
#include "platform/text/lines.h"
#include "platform/text/literals.h"

#include <QApplication>
#include <QKeyEvent>
#include <QLabel>
#include <QPainter>
#include <QPointer>
#include <QScreen>
#include <QScrollArea>
#include <QScrollBar>
#include <QTimer>
#include <QToolTip>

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

    std::function<void()> painted; // the first time

protected:
    void paintEvent(QPaintEvent* event) override
    {
        QPainter painter(this);
        painter.setPen(colour_);
        for (size_t i = 0; i < places_.size(); ++i) {
            if (places_[i].intersects(event->rect()))
                painter.drawText(places_[i], Qt::AlignLeft | Qt::TextDontClip, lines_[qsizetype(i)]);
        }
        if (const auto first = std::exchange(painted, {}))
            first();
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
        // The focus comes when the message can be read: so the system itself tells apart what was pressed before.
        setAttribute(Qt::WA_ShowWithoutActivating);
        message->painted = [this] {
            QMetaObject::invokeMethod(
                this, [this] { takeFocus(); }, Qt::QueuedConnection);
        };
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
            buttons_.at(size_t(alert.focused - 1))->setFocus();
        showChoice();
    }

protected:
    // It is dropped: nobody answers what he has not seen.
    bool pressedBefore(const QKeyEvent& event) override
    {
        if (!event.isAutoRepeat())
            takeText(event);
        return true;
    }

    // Enter and blank press the button with the focus and the arrows move in the row, only Left and Right once somebody
    // has typed a text here; what is higher than the screen scrolls by Up, Down and the page keys.
    bool keyPressed(QKeyEvent& event) override
    {
        const bool endsText = takeText(event);
        if (hasText_ || (endsText && isAnswer(event)))
            return true;
        // What he meant for a list or form behind must not lead to another button.
        const bool mayMove = !typesOn_ && !mustChoose_;
        QScrollBar* bar = view_->verticalScrollBar();
        const bool scrolls = bar->maximum() > 0;
        switch (event.key()) {
        case Qt::Key_Return:
        case Qt::Key_Enter:
        case Qt::Key_Space: mustChoose_ ? askToChoose() : finish(focused() + 1); return true;
        case Qt::Key_Escape: mustChoose_ ? askToChoose() : finish(0); return true;
        case Qt::Key_Left: moveFocus(-1); return true;
        case Qt::Key_Right: moveFocus(1); return true;
        case Qt::Key_Up:
            scrolls ? bar->triggerAction(QScrollBar::SliderSingleStepSub) : moveFocus(-mayMove);
            return true;
        case Qt::Key_Down:
            scrolls ? bar->triggerAction(QScrollBar::SliderSingleStepAdd) : moveFocus(mayMove);
            return true;
        case Qt::Key_Tab:
        case Qt::Key_Backtab: return !mayMove;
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
        if (by == 0)
            return;
        const int count = int(buttons_.size());
        const int outer = by < 0 ? 0 : count - 1; // Right, Enter means the same in every box
        const int to = std::exchange(mustChoose_, false) ? outer : (focused() + count + by) % count;
        buttons_[size_t(to)]->setFocus(Qt::TabFocusReason);
    }

    void takeFocus()
    {
        setAttribute(Qt::WA_ShowWithoutActivating, false);
        if (!isRunning() || top() != this)
            return;
        windows::giveFocus(*this);
        showChoice();
    }

    // Who types a text here has not seen the box. The Enter or Esc behind it ends that text, and the next ones are for
    // fields too: from then on no button has the focus until he chooses one. True = a text has ended.
    bool takeText(const QKeyEvent& event)
    {
        const bool hadText = std::exchange(hasText_, beginsText(event));
        if (hasText_)
            typesOn_ = mustChoose_ = true;
        showChoice();
        return hadText;
    }

    void showChoice()
    {
        if (mustChoose_)
            setFocus();
    }

    void askToChoose() const
    {
        const QWidget* first = buttons_.front();
        QToolTip::showText(first->mapToGlobal(first->rect().bottomLeft()),
                           u"Izaberite dugme: ← → ili miš\nChoose a button: ← → or mouse"_s);
    }

    static bool isAnswer(const QKeyEvent& event)
    {
        return event.key() == Qt::Key_Return || event.key() == Qt::Key_Enter || event.key() == Qt::Key_Escape
               || event.key() == Qt::Key_Space;
    }

    static bool beginsText(const QKeyEvent& event)
    {
        return windows::typesText(event) || event.key() == Qt::Key_Insert;
    }

    bool hasText_ = false;              // typed last, and dropped
    bool typesOn_ = false;              // has typed a text here at all
    bool mustChoose_ = TypesOn::isOn(); // a button, since then
    QScrollArea* view_ = nullptr;
    std::vector<QPushButton*> buttons_;
};

// A message that refuses nothing, above the window that it belongs to. It takes no key and no focus, so whoever types
// on without looking loses nothing, and can still read it when he looks up.
class Notice : public QLabel {
public:
    Notice(QWidget* window, const Alert& alert, const QString& before)
        : QLabel(window, Qt::ToolTip), picture_(windows::picture(alert.icon.value_or(0))), field_(window->focusWidget())
    {
        setText(before + u"<b>"_s + alert.title.toHtmlEscaped() + u"</b><br>"_s
                + alert.lines.join(u'\n').toHtmlEscaped().replace(u'\n', u"<br>"_s));
        setFont(messageFont(alert.font));
        setStyleSheet(u"color: %1; background: %2; border: 2px solid %1; padding: 4px 10px 4px 50px"_s.arg(
            messageColour(alert.colour).name(), windows::colour(windows::white).name()));
        setWindowTitle(alert.title);
        adjustSize();
        place(field_);
        setVisible(QGuiApplication::applicationState() == Qt::ApplicationActive);
        connect(qApp, &QApplication::focusChanged, this, &Notice::follow);
        QTimer::singleShot(std::chrono::minutes(5), this, &QObject::deleteLater); // some windows stay open all day
    }

    // Nobody has gone on since: what comes now joins it. Later messages take its place.
    bool isNew(const QWidget* window) const { return window == parentWidget() && !hasGoneOn_; }

protected:
    void paintEvent(QPaintEvent* event) override
    {
        QLabel::paintEvent(event);
        QPainter painter(this);
        picture_.paint(painter, {10, 8, 32, 32});
    }

    void mousePressEvent(QMouseEvent*) override { end(); }

private:
    // Above the window, as far as the screen has room; below it while somebody types there or in the next row.
    void place(const QWidget* focus)
    {
        const QRect window = parentWidget()->frameGeometry(), screen = parentWidget()->screen()->availableGeometry();
        int top = std::max(window.top() - height(), screen.top());
        if (dynamic_cast<const windows::TypedField*>(focus)
            && focus->mapToGlobal(QPoint()).y() < top + height() + rowOfFields)
            top = std::min(window.bottom(), screen.bottom() - height()) + 1;
        move(std::max(std::min(window.center().x() - width() / 2, screen.right() + 1 - width()), screen.left()), top);
    }

    // It is seen only with its window, never over another one or another program. After another window what it says may
    // have been put right there.
    void follow(const QWidget* from, const QWidget* to)
    {
        const auto* own = dynamic_cast<windows::ModalWindow*>(parentWidget());
        if (to && own && !own->isRunning())
            return stayOver(to->window());
        const bool isThere = to && to->window() == parentWidget(), isStep = from && from->window() == parentWidget();
        setVisible(isThere);
        wasElsewhere_ |= to && !isThere;
        if (!isThere)
            return;
        const bool isBack = field_ ? isStep && to == field_ : dynamic_cast<const windows::TypedField*>(to) != nullptr;
        if (wasElsewhere_ || isBack)
            return end(); // who goes back to put it right has read it
        hasGoneOn_ |= isStep;
        place(to);
    }

    void end()
    {
        disconnect(qApp, nullptr, this, nullptr);
        hide();
        deleteLater(); // the windows may be telling each other of the focus
    }

    // Its own window has closed just as it came.
    void stayOver(QWidget* next)
    {
        disconnect(qApp, nullptr, this, nullptr);
        setParent(next, windowFlags());
        place(nullptr);
        show();
        connect(qApp, &QApplication::focusChanged, this, &Notice::end); // he goes on with something else
        QTimer::singleShot(std::chrono::seconds(20), this, &QObject::deleteLater);
    }

    static constexpr int rowOfFields = 70; // pixels
    const windows::Picture picture_;
    const QPointer<QWidget> field_; // of which it speaks; in a list it is gone when it closes
    bool hasGoneOn_ = false, wasElsewhere_ = false;
};

} // namespace

int showAlert(const Alert& alert)
{
    QWidget* const window = windows::ModalWindow::top();
    if (alert.typingGoesOn && window) {
        static QPointer<Notice> last;
        const QString before = last && last->isNew(window) ? last->text() + u"<br><br>"_s : QString();
        delete last;
        last = new Notice(window, alert, before);
        return 0;
    }
    const Box<AlertWindow> box(new AlertWindow(alert));
    return box->run();
}

} // namespace boxes
