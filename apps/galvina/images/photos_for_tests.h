// For tests: photos as cameras write them, and other people's programs that judge what we made of them.
#pragma once

#include "apps/galvina/files/file_progress.h"

#include <QImage>
#include <QStringList>

#include <functional>

namespace galvina::rig {

QByteArray run(const QString& program, const QStringList& arguments); // its output; a failure fails the test
QString exiftool(const QStringList& arguments);

// Red, green / blue, white in its four quarters, so that each turn looks different, with a little noise.
QImage quarters(QSize size);
QString cornersOf(const QImage& image); // "RGBW" for the above: top left, top right, bottom left, bottom right

// A JPEG file of quarters(); exiftool gives it the tags, such as "-EXIF:Make=Nadir".
void makePhoto(const QString& path, QSize size, const QStringList& tags = {});

// Keeps what a job tells. `before` runs before each file; false stops the job.
struct Progress : FileProgress {
    bool DoFileProcess(const QString& file) override { return !stopped && (!before || before(file)); }
    void SET_STOP_BREAK() override { stopped = true; }
    void done() override { ++doneCount; }
    void skipped() override { ++skippedCount; }
    void failed(const QString& file, const QString& reason) override;

    std::function<bool(const QString& file)> before;
    bool stopped = false;
    int doneCount = 0;
    int skippedCount = 0;
    QStringList failures; // names of files
};

} // namespace galvina::rig
