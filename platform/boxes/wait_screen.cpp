#include "platform/boxes/wait_screen.h"

#include "platform/files/long_work.h"
#include "platform/look/fonts.h"
#include "platform/modal/modal.h"
#include "platform/text/literals.h"

#include <QApplication>
#include <QElapsedTimer>
#include <QFrame>
#include <QLabel>
#include <QPointer>
#include <QProgressBar>
#include <QScreen>
#include <QTimer>
#include <QVBoxLayout>

#include <algorithm>

namespace boxes {
namespace {

constexpr int shortWork = 250; // milliseconds that pass without a window
constexpr int betweenPaints = 60;
constexpr int narrowest = 260, margin = 28; // pixels of the panel

class Panel : public QFrame {
public:
    Panel(const QString& text, qint64 count, QWidget* owner)
        : QFrame(owner, Qt::Dialog | Qt::FramelessWindowHint | Qt::WindowDoesNotAcceptFocus)
    {
        setAttribute(Qt::WA_ShowWithoutActivating);
        setFrameShape(QFrame::StyledPanel);
        setFont(windows::suiteFont(u"9.Helv"_s));
        setCursor(Qt::WaitCursor);
        auto* layout = new QVBoxLayout(this);
        layout->setContentsMargins(margin, 20, margin, 20);
        layout->setSpacing(12);
        auto* label = new QLabel(text.isEmpty() ? u"Sačekajte trenutak - Please wait ..."_s : text, this);
        label->setTextFormat(Qt::PlainText);
        label->setAlignment(Qt::AlignCenter);
        layout->addWidget(label);
        bar_ = new QProgressBar(this);
        bar_->setRange(0, count > 0 ? 1000 : 0);
        bar_->setTextVisible(count > 0);
        bar_->setMinimumWidth(narrowest - 2 * margin);
        layout->addWidget(bar_);
        adjustSize();
        if (owner && width() > owner->width() && narrowest <= owner->width()) {
            label->setWordWrap(true);
            layout->activate(); // else the long line is still the least width
            resize(owner->width(), layout->totalHeightForWidth(owner->width()));
        }
        // Where it has room it lies in its owner: a window of its own would cover a program that is waited for.
        if (owner && owner->isVisible() && owner->rect().contains(rect())) {
            setWindowFlags(Qt::Widget);
            setAutoFillBackground(true);
            move(owner->rect().center() - rect().center());
            return;
        }
        const QRect area = owner ? owner->frameGeometry() : QApplication::primaryScreen()->availableGeometry();
        move(area.center() - rect().center());
    }

    void show(qint64 done, qint64 count)
    {
        if (count > 0)
            bar_->setValue(int(std::min(done, count) * 1000 / count));
        setVisible(true);
    }

private:
    QProgressBar* bar_;
};

class WaitOnScreen : public WaitWindow {
public:
    WaitOnScreen(const QString& text, qint64 count) : text_(text), count_(count)
    {
        open().push_back(this);
        QApplication::setOverrideCursor(Qt::WaitCursor);
        clock_.start();
        // Work that runs an event loop of its own, such as a started program, takes no steps.
        timer_.setSingleShot(true);
        QObject::connect(&timer_, &QTimer::timeout, [this] { show(); });
        timer_.start(shortWork);
    }

    ~WaitOnScreen() override
    {
        std::erase(open(), this);
        pauses_ = 1;   // no more steps
        timer_.stop(); // else it might open the window again below, for good
        delete panel_;
        if (pause_)
            QApplication::processEvents(); // clicks made meanwhile hit nothing; keys go where the work goes on
        QApplication::restoreOverrideCursor();
        // The window manager does not always hand the keyboard back when the window of a started program goes.
        QWidget* top = windows::ModalWindow::top();
        if (pause_ && !hasStepped_ && top && !QApplication::activeWindow())
            top->activateWindow();
    }

    void step(qint64 done) override
    {
        hasStepped_ = true;
        done_ = done;
        if (pauses_ || clock_.elapsed() < next_)
            return;
        show();
        QApplication::processEvents();
        next_ = clock_.elapsed() + betweenPaints;
    }

    void pause(int by)
    {
        pauses_ += by;
        if (pauses_ == 0 && panel_)
            return show();
        pause_.reset();
        if (panel_)
            panel_->hide();
    }

    static std::vector<WaitOnScreen*>& open()
    {
        static std::vector<WaitOnScreen*> waits;
        return waits;
    }

private:
    void show()
    {
        if (pauses_)
            return;
        if (!pause_)
            pause_ = std::make_unique<windows::InputPause>();
        if (!panel_)
            panel_ = new Panel(text_, count_, windows::ModalWindow::top());
        panel_->show(done_, count_);
    }

    const QString text_;
    const qint64 count_;
    qint64 done_ = 0;
    bool hasStepped_ = false;
    qint64 next_ = shortWork;
    int pauses_ = 0; // boxes in front of it
    QElapsedTimer clock_;
    QTimer timer_;
    std::unique_ptr<windows::InputPause> pause_;
    QPointer<Panel> panel_; // goes with its owner
    const files::WatchWork watch_{[this] { step(done_); }};
};

} // namespace

std::unique_ptr<WaitWindow> showWait(const QString& text, qint64 count)
{
    return std::make_unique<WaitOnScreen>(text, count);
}

PauseWaits::PauseWaits() : any_(!WaitOnScreen::open().empty())
{
    for (WaitOnScreen* wait : WaitOnScreen::open())
        wait->pause(1);
    if (any_)
        QApplication::setOverrideCursor(Qt::ArrowCursor);
}

PauseWaits::~PauseWaits()
{
    for (WaitOnScreen* wait : WaitOnScreen::open())
        wait->pause(-1);
    if (any_)
        QApplication::restoreOverrideCursor();
}

} // namespace boxes
