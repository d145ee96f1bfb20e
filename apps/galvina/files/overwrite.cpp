#include "apps/galvina/files/overwrite.h"

#include "apps/galvina/language/language.h"
#include "apps/galvina/language/messages.h"

#include <QDir>

namespace galvina {
namespace {

bool userReplaces(const QString& path)
{
    return askYesNo(translated(u"Do you want to REPLACE file: %s"_s).replace(u"%s"_s, QDir::toNativeSeparators(path)));
}

} // namespace

std::optional<QString> CheckOverwrite(OverwriteMode mode, const QString& path, TakenNames& names)
{
    const std::optional<QString> existing = names.holder(path);
    if (!existing || mode == OverwriteMode::Rename) {
        const QString free = names.MyFile_FreeName(path);
        names.add(free);
        return free;
    }
    if (mode == OverwriteMode::Skip || (mode == OverwriteMode::Ask && !userReplaces(*existing)))
        return std::nullopt;
    return existing;
}

} // namespace galvina
