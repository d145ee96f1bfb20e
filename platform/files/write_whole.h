// Whole files at once: whoever reads, or finds the file after a power cut, sees the old content or the new one,
// never a part. Paths are paths of the suite, except in files::exact.
#pragma once

#include <QByteArray>
#include <QDateTime>
#include <QString>

#include <functional>
#include <memory>
#include <optional>

namespace files {

class FileBeside;

// Who may read the file, as far as the system can tell people apart. Where a group shares the folder, it is the owner.
enum class For { Everyone, Owner };

// Writes beside the file, waits for the disk and renames. false = the old file is as it was; the reason can be shown.
[[nodiscard]] bool writeWhole(const QString& path, QByteArrayView content, QString* reason = nullptr,
                              For readers = For::Everyone);

// The same for a copy, which keeps the date and time of the original.
[[nodiscard]] bool copyFile(const QString& from, const QString& to, QString* reason = nullptr);

// The same for a long content that comes piece by piece. Without finish() the old file stays.
class GrowingFile {
public:
    explicit GrowingFile(const QString& path);
    ~GrowingFile();

    void add(QByteArrayView piece);
    [[nodiscard]] bool finish(QString* reason = nullptr); // false also when an earlier piece was not written

private:
    std::unique_ptr<FileBeside> file_;
    bool isWhole_;
};

// Whether writeWhole() would go well now, as far as an attempt beside the file shows; the file stays as it is.
[[nodiscard]] bool couldBeWritten(const QString& path, QString* reason);

// Nothing = missing or not readable; exists() tells these two apart.
std::optional<QByteArray> readWhole(const QString& path, QString* reason = nullptr);

// The same for paths of the system, taken as they are: "a.jpg" is not "A.JPG", and "\" may be a letter of a name.
namespace exact {

bool isThere(const QString& path); // also a link that leads nowhere, for it has the name

// With a date, the file seems to have been changed then.
[[nodiscard]] bool writeWhole(const QString& path, QByteArrayView content, QString* reason = nullptr,
                              For readers = For::Everyone, const QDateTime& changed = {});
[[nodiscard]] bool copyFile(const QString& from, const QString& to, QString* reason = nullptr);
std::optional<QByteArray> readWhole(const QString& path, QString* reason = nullptr);
bool mayBeReplaced(const QString& path, QString* reason = nullptr); // also when nothing is there

// For a new name, which replaces nothing, whoever takes it meanwhile: `write` makes the file under another name in that
// folder, with the same extension.
[[nodiscard]] bool writeNew(const QString& path, const std::function<bool(const QString& path)>& write,
                            QString* reason = nullptr);

} // namespace exact

} // namespace files
