// Work on many files: shows its progress, can be stopped, keeps input away from the windows, and ends by saying truly
// what was done.
//
//   LongJob job(u"Resize Images"_s, files.size());
//   for (const QString& file : files) {
//       if (!job.DoFileProcess(file))
//           break;
//       if (resize(file, &reason))
//           job.done();
//       else
//           job.failed(file, reason);
//   }
//   status->setText(job.finish()); // "12 done, 2 failed", after a box that names the two
#pragma once

#include "apps/galvina/files/file_progress.h"

#include <QElapsedTimer>
#include <QObject>
#include <QPointer>
#include <QStringList>

#include <atomic>
#include <memory>
#include <vector>

class QProgressBar;
class QWindow;

namespace galvina {

class TForm_Scanner;

class LongJob : private QObject, public FileProgress {
public:
    // `count` 0 = not known. The progress window appears when the work has gone on for a moment. Windows that are
    // open now take no input until the job ends, so that no second job can be begun; Esc in them stops it. Boxes that
    // the work shows are answered as usual. A job that the work itself begins is stopped together with this one.
    // A dialog can show the progress in its own `bar`; then it takes input, and has to offer Stop.
    explicit LongJob(const QString& englishCaption, qsizetype count = 0, QProgressBar* bar = nullptr);
    ~LongJob() override;

    // Before each item: shows its name, lets the windows paint. false = stopped, leave the loop.
    [[nodiscard]] bool DoFileProcess(const QString& file) override;

    // For work that may wait long for a disk: it runs on another thread, where it may touch no window and no job, and
    // the windows paint meanwhile. What is over in a moment leaves them and their input alone. `goOn` shows a text.
    template <class Work>
    auto inBackground(const Work& work)
    {
        std::invoke_result_t<Work, const GoOn&> result{};
        waitFor([&](const GoOn& goOn) { result = work(goOn); });
        return result;
    }

    void done() override { ++done_; }
    void skipped() override { ++skipped_; }
    void failed(const QString& file, const QString& reason) override;

    const QString& caption() const { return caption_; }
    void SET_STOP_BREAK() override;
    bool wasStopped() const { return stopped_; }
    qsizetype doneCount() const { return done_; }
    bool allDone() const { return !stopped_ && skipped_ == 0 && failures_.isEmpty(); }

    // Gives the input back, tells the failures in a box, and returns the closing line.
    QString finish();
    QString closingLine() const; // "12 done, 2 failed, 1 skipped, stopped"

    static LongJob* running(); // for timers and hot keys, which must wait; nullptr = none

private:
    bool eventFilter(QObject* object, QEvent* event) override;
    void waitFor(const std::function<void(const GoOn&)>& work);
    void Scanner_Show(const QString& text);
    void end();

    QString caption_;
    qsizetype count_;
    qsizetype begun_ = 0;
    qsizetype done_ = 0;
    qsizetype skipped_ = 0;
    QStringList failures_;
    QString inHand_;
    std::atomic<bool> stopped_ = false;
    bool ended_ = false;
    bool quitWaits_ = false;
    LongJob* outer_;
    QElapsedTimer clock_;
    qint64 nextShow_; // milliseconds on the clock
    std::vector<QPointer<QWindow>> blocked_;
    std::unique_ptr<TForm_Scanner> window_;
    QProgressBar* bar_;
};

} // namespace galvina
