#include "apps/galvina/dialogs/target_file.h"

#include "apps/galvina/files/overwrite.h"
#include "apps/galvina/language/language.h"
#include "apps/galvina/language/messages.h"
#include "platform/boxes/file_dialogs.h"

#include <QDir>

namespace galvina {

QString chooseTargetFile(const QString& englishTitle, const QString& proposed, const QString& filter)
{
    const QString chosen =
        boxes::chooseFileToSave(translated(englishTitle), proposed, filter, QFileInfo(proposed).suffix());
    if (chosen.isEmpty() || QFileInfo::exists(chosen)) // about this very name the dialog has asked
        return chosen;
    TakenNames names;
    return CheckOverwrite(OverwriteMode::Ask, chosen, names).value_or(QString());
}

void showNotSaved(const QString& path, const QString& englishReason)
{
    showError(translated(englishReason) + u'\n' + QDir::toNativeSeparators(path));
}

} // namespace galvina
