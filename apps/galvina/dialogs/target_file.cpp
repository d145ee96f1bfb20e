#include "apps/galvina/dialogs/target_file.h"

#include "apps/galvina/files/overwrite.h"
#include "apps/galvina/language/language.h"
#include "apps/galvina/language/messages.h"
#include "platform/boxes/file_dialogs.h"

#include <QDir>

namespace galvina {

using namespace files::exact;

std::optional<Place> chooseTargetFile(const QString& englishTitle, const QString& proposed, const QString& filter)
{
    const QString chosen =
        boxes::chooseFileToSave(translated(englishTitle), proposed, filter, QFileInfo(proposed).suffix());
    if (chosen.isEmpty())
        return std::nullopt;
    TakenNames names;
    // About this very name the dialog has asked.
    return CheckOverwrite(QFileInfo::exists(chosen) ? OverwriteMode::Replace : OverwriteMode::Ask, chosen, names);
}

bool savePicture(const Place& chosen, const std::function<bool(const QString& path, QString* reason)>& write)
{
    TakenNames names;
    Placed saved = Placed::Taken;
    for (std::optional<Place> place = chosen; place && saved == Placed::Taken;) {
        QString reason;
        saved = placeNew(
            *place, [&](const QString& path) { return write(path, &reason); }, &reason);
        if (saved == Placed::Taken)
            place = CheckOverwrite(OverwriteMode::Ask, chosen.path, names);
        else if (saved != Placed::Yes)
            showNotSaved(place->path, reason);
    }
    return saved == Placed::Yes;
}

void showNotSaved(const QString& path, const QString& englishReason)
{
    showError(translated(englishReason) + u'\n' + QDir::toNativeSeparators(path));
}

} // namespace galvina
