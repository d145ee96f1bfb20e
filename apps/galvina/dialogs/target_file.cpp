#include "apps/galvina/dialogs/target_file.h"

#include "apps/galvina/language/language.h"
#include "apps/galvina/language/messages.h"
#include "platform/boxes/file_dialogs.h"

#include <QDir>

namespace galvina {

std::optional<Target> chooseTargetFile(const QString& englishTitle, const QString& proposed, const QString& filter)
{
    const QString chosen =
        boxes::chooseFileToSave(translated(englishTitle), proposed, filter, QFileInfo(proposed).suffix());
    return chosen.isEmpty() ? std::nullopt : std::optional(Target{chosen, QFileInfo::exists(chosen)});
}

bool savePicture(const Target& target, const std::function<bool(const QString& path, QString* reason)>& write)
{
    QString reason;
    const bool isSaved = writeTo(
        target, [&](const QString& path) { return write(path, &reason); }, &reason);
    if (!isSaved)
        showNotSaved(target.path, reason);
    return isSaved;
}

void showNotSaved(const QString& path, const QString& englishReason)
{
    showError(translated(englishReason) + u'\n' + QDir::toNativeSeparators(path));
}

} // namespace galvina
