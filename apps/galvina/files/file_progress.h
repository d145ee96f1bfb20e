// What a job over many files tells whoever shows its progress.
#pragma once

#include <QString>

#include <functional>
#include <optional>

namespace galvina {

// Is asked at every entry of a folder; false ends the work with what has been done so far.
using GoOn = std::function<bool(const QString& path)>;

// Each file that is begun ends as done, skipped or failed.
class FileProgress {
public:
    virtual ~FileProgress() = default;

    [[nodiscard]] virtual bool DoFileProcess(const QString& file) = 0; // before a file; false = the user has stopped
    virtual void done() = 0;
    virtual void skipped() = 0; // left out on purpose
    virtual void failed(const QString& file, const QString& reason) = 0;
    virtual void SET_STOP_BREAK() = 0; // as if the user had pressed Stop

    void ended(const QString& file, std::optional<bool> worked, const QString& reason) // nothing = left out
    {
        !worked ? skipped() : *worked ? done() : failed(file, reason);
    }
};

} // namespace galvina
