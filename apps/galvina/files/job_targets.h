// Where the files of one job go.
#pragma once

#include "apps/galvina/files/file_progress.h"

#include <QHash>
#include <QStringList>

namespace galvina {

enum class OverwriteMode { Ask, Rename, Replace, Skip }; // stored in the settings as 0 to 3

struct Target {
    QString path;
    bool replaces = false; // else the name is new, and whoever takes it meanwhile keeps it
};

// What the job reads or has written is never replaced, nor is a folder: beside these a file gets a free name. All else
// that is there follows the mode.
class JobTargets {
public:
    explicit JobTargets(OverwriteMode mode = OverwriteMode::Rename, const QStringList& sources = {},
                        FileProgress* job = nullptr);

    // Nothing = the file is left out. Who closes the question without an answer stops the job, whose Stop cannot be
    // reached between one question and the next.
    std::optional<Target> CheckOverwrite(const QString& path);

    // The path itself while it is free, else name_copy_000.ext, name_copy_001.ext ... It is taken from now on.
    QString MyFile_FreeName(const QString& path);
    QString numberedName(const QString& path); // the same with name-1.ext, name-2.ext ...
    bool isTaken(const QString& path) const;

    void noteGone(const QString& path); // a preview says so, since it touches no file

private:
    bool take(const QString& path); // false = somebody has it
    QString firstFree(const QString& path, QStringView marker, int first, int digits);

    OverwriteMode mode_;
    FileProgress* job_;
    QHash<QString, bool> known_;     // whether a name is taken, where the job knows it better than the disk
    QHash<QString, int> nextNumber_; // so that a thousand files of one name don't try a million
};

// Has the file written at its target; `write` gets the path for it.
[[nodiscard]] bool writeTo(const Target& target, const std::function<bool(const QString& path)>& write,
                           QString* reason);

} // namespace galvina
