#include "apps/galvina/controls/long_job.h"

#include "apps/galvina/controls/scanner_window.h"
#include "apps/galvina/language/language.h"
#include "apps/galvina/language/messages.h"
#include "platform/modal/input_events.h"
#include "platform/modal/modal.h"

#include <QApplication>
#include <QFileInfo>
#include <QKeyEvent>
#include <QProgressBar>
#include <QThread>
#include <QWindow>

#include <algorithm>
#include <exception>
#include <mutex>

namespace galvina {

namespace {

constexpr int showAfter = 250; // milliseconds; shorter work only makes the window flicker
constexpr int showEvery = 50;
constexpr std::chrono::milliseconds paintEvery(15);
constexpr int failuresNamed = 200;

LongJob* innermost = nullptr;

} // namespace

LongJob::LongJob(const QString& englishCaption, qsizetype count, QProgressBar* bar)
    : caption_(translated(englishCaption)), count_(count), outer_(std::exchange(innermost, this)), nextShow_(showAfter),
      bar_(bar)
{
    for (const QWidget* window : QApplication::topLevelWidgets()) {
        const bool showsProgress = dynamic_cast<const TForm_Scanner*>(window) || (bar && bar->window() == window);
        if (window->isVisible() && !showsProgress)
            blocked_.emplace_back(window->windowHandle());
    }
    stopped_ = outer_ && outer_->stopped_;
    qApp->installEventFilter(this);
    clock_.start();
}

LongJob::~LongJob()
{
    end();
}

LongJob* LongJob::running()
{
    return innermost;
}

bool LongJob::DoFileProcess(const QString& file)
{
    inHand_ = file;
    ++begun_;
    Scanner_Show(file);
    return !stopped_;
}

void LongJob::waitFor(const std::function<void(const GoOn&)>& work)
{
    std::mutex guard;
    QString text = inHand_;
    const GoOn goOn = [&](const QString& now) {
        const std::lock_guard lock(guard);
        text = now;
        return !stopped_;
    };
    const auto latest = [&] {
        const std::lock_guard lock(guard);
        return text;
    };
    // Not std::async: on Windows its thread and one of Qt that ends just then would wait for each other for ever.
    std::exception_ptr failure;
    const std::unique_ptr<QThread> worker(QThread::create([&] {
        try {
            work(goOn);
        } catch (...) {
            failure = std::current_exception();
        }
    }));
    worker->start();
    while (!worker->wait(QDeadlineTimer(paintEvery))) {
        if (clock_.elapsed() >= showAfter)
            Scanner_Show(latest());
    }
    if (failure)
        std::rethrow_exception(failure);
}

void LongJob::Scanner_Show(const QString& text)
{
    if (bar_) {
        bar_->setRange(0, int(count_));
        bar_->setValue(int(begun_) - 1);
    } else if (!stopped_ && clock_.elapsed() >= nextShow_) {
        if (!window_) {
            window_ = std::make_unique<TForm_Scanner>(windows::ModalWindow::top(), [this] { SET_STOP_BREAK(); });
            window_->SetCaption(caption_);
        }
        window_->SetInfo(text);
        window_->setProgress(begun_ - 1, count_ > 1 ? count_ : 0); // a single item would stand at nothing to its end
        window_->show();
        nextShow_ = clock_.elapsed() + showEvery;
    }
    QCoreApplication::processEvents();
}

void LongJob::failed(const QString& file, const QString& reason)
{
    const QString name = QFileInfo(file).fileName();
    failures_ += reason.isEmpty() ? name : name + u": "_s + translated(reason);
}

void LongJob::SET_STOP_BREAK()
{
    for (LongJob* job = innermost; job; job = job->outer_)
        job->stopped_ = true;
}

QString LongJob::closingLine() const
{
    QStringList parts = {translated(u"%1 done"_s).arg(done_)};
    if (!failures_.isEmpty())
        parts += translated(u"%1 failed"_s).arg(failures_.size());
    if (skipped_ > 0)
        parts += translated(u"%1 skipped"_s).arg(skipped_);
    if (stopped_)
        parts += translated(u"stopped"_s);
    return parts.join(u", "_s);
}

QString LongJob::finish()
{
    end();
    if (!failures_.isEmpty()) {
        QStringList lines = QStringList{caption_ + u": "_s + closingLine(), {}} + failures_.mid(0, failuresNamed);
        if (failures_.size() > failuresNamed)
            lines += u"..."_s;
        showError(lines.join(u'\n'));
    }
    return closingLine();
}

void LongJob::end()
{
    if (std::exchange(ended_, true))
        return;
    window_.reset();
    qApp->removeEventFilter(this);
    innermost = outer_;
    if (quitWaits_)
        QCoreApplication::postEvent(qApp, new QEvent(QEvent::Quit));
}

bool LongJob::eventFilter(QObject* object, QEvent* event)
{
    // The program is asked to end: the file in hand is finished first.
    if (object == qApp && event->type() == QEvent::Quit) {
        quitWaits_ = true;
        SET_STOP_BREAK();
        event->ignore();
        return true;
    }
    if (!object->isWindowType() || !windows::isInput(*event) || std::ranges::find(blocked_, object) == blocked_.end())
        return false;
    if (event->type() == QEvent::MouseButtonRelease)
        return false; // of the click that began the job: without it a list would go on dragging
    // While a box of the work is up, the guard of all input hands it what is typed below.
    if (dynamic_cast<windows::ModalWindow*>(windows::ModalWindow::top()))
        return false;
    if (event->type() == QEvent::KeyPress && static_cast<QKeyEvent*>(event)->key() == Qt::Key_Escape)
        SET_STOP_BREAK();
    event->setAccepted(event->type() == QEvent::ShortcutOverride); // accepted there = no action gets the key
    return true;
}

} // namespace galvina
