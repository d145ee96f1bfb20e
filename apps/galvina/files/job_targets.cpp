#include "apps/galvina/files/job_targets.h"

#include "apps/galvina/files/file_texts.h"
#include "apps/galvina/language/language.h"
#include "apps/galvina/language/messages.h"
#include "platform/files/write_whole.h"
#include "platform/text/code_page.h"

#include <QDir>

namespace galvina {
namespace {

// One for each file, by whatever way and in whatever letter case it is reached.
QString keyOf(const QString& path)
{
    const QFileInfo file(path);
    const QString real = file.canonicalFilePath();
    const QString folder = file.absolutePath();
    if (!real.isEmpty() || folder == file.absoluteFilePath())
        return text::upper(real.isEmpty() ? folder : real);
    return QDir(keyOf(folder)).filePath(text::upper(file.fileName())); // also the folder may not be there yet
}

bool userReplaces(const QString& path, FileProgress* job)
{
    const QString question =
        translated(u"Do you want to REPLACE file: %s"_s).replace(u"%s"_s, QDir::toNativeSeparators(path));
    const int answer = askQuestion(question, {u"Yes"_s, u"No"_s});
    if (answer == 0 && job)
        job->SET_STOP_BREAK();
    return answer == 1;
}

} // namespace

JobTargets::JobTargets(OverwriteMode mode, const QStringList& sources, FileProgress* job) : mode_(mode), job_(job)
{
    for (const QString& source : sources)
        known_[keyOf(source)] = true;
}

std::optional<Target> JobTargets::CheckOverwrite(const QString& path)
{
    Target target{path, isTaken(path)};
    if (target.replaces) {
        if (mode_ == OverwriteMode::Skip)
            return std::nullopt;
        if (mode_ == OverwriteMode::Rename || known_.contains(keyOf(path)) || QFileInfo(path).isDir())
            target = {MyFile_FreeName(path)};
        else if (mode_ == OverwriteMode::Ask && !userReplaces(path, job_))
            return std::nullopt;
    }
    known_[keyOf(target.path)] = true;
    return target;
}

bool JobTargets::isTaken(const QString& path) const
{
    const auto known = known_.find(keyOf(path));
    return known == known_.end() ? files::exact::isThere(path) : *known;
}

QString JobTargets::MyFile_FreeName(const QString& path)
{
    return firstFree(path, u"_copy_", 0, 3);
}

QString JobTargets::numberedName(const QString& path)
{
    return firstFree(path, u"-", 1, 1);
}

bool JobTargets::take(const QString& path)
{
    const bool isFree = !isTaken(path);
    known_[keyOf(path)] = true;
    return isFree;
}

QString JobTargets::firstFree(const QString& path, QStringView marker, int first, int digits)
{
    if (take(path))
        return path;
    const QString extension = path.mid(withoutExtension(path).size());
    const QString beginning = withoutExtension(path) + marker.toString();
    int& number = nextNumber_[beginning + extension];
    for (number = std::max(number, first);; ++number) {
        const QString candidate = beginning + Num_Zero_Format(number, digits) + extension;
        if (take(candidate))
            return candidate;
    }
}

void JobTargets::noteGone(const QString& path)
{
    known_[keyOf(path)] = false;
}

bool writeTo(const Target& target, const std::function<bool(const QString& path)>& write, QString* reason)
{
    return target.replaces ? write(target.path) : files::exact::writeNew(target.path, write, reason);
}

} // namespace galvina
