#include "apps/galvina/files/overwrite.h"

#include "apps/galvina/language/language.h"
#include "apps/galvina/language/messages.h"

#include <QDir>

namespace galvina {
namespace {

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

std::optional<QString> CheckOverwrite(OverwriteMode mode, const QString& path, TakenNames& names, FileProgress* job)
{
    // The folder was listed when the job began; somebody else may have put a file there since.
    if (QFileInfo::exists(path) && !names.holder(path))
        names.add(path);
    const std::optional<QString> existing = names.holder(path);
    if (!existing || mode == OverwriteMode::Rename) {
        QString free;
        do {
            free = names.MyFile_FreeName(path);
            names.add(free);
        } while (QFileInfo::exists(free));
        return free;
    }
    if (mode == OverwriteMode::Skip || (mode == OverwriteMode::Ask && !userReplaces(*existing, job)))
        return std::nullopt;
    return existing;
}

} // namespace galvina
