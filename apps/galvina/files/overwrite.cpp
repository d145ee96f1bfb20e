#include "apps/galvina/files/overwrite.h"

#include "apps/galvina/language/language.h"
#include "apps/galvina/language/messages.h"

#include <QDir>

namespace galvina {

using namespace files::exact;

namespace {

bool userReplaces(const QString& path, FileProgress* job)
{
    const QString question =
        translated(u"Do you want to REPLACE file: %s"_s).replace(u"%s"_s, QDir::toNativeSeparators(path));
    const int answer = askQuestion(question, {u"Yes"_s, u"No"_s}, Loss::ForGood);
    if (answer == 0 && job)
        job->SET_STOP_BREAK();
    return answer == 1;
}

} // namespace

std::optional<Place> CheckOverwrite(OverwriteMode mode, const QString& path, TakenNames& names, FileProgress* job)
{
    // The folder was listed when the job began; others may have put files there since, or taken some away.
    if (isThere(path))
        names.add(path);
    std::optional<QString> existing = names.holder(path);
    for (; existing && !isThere(*existing); existing = names.holder(path))
        names.remove(*existing);
    const Stamp present = Stamp::of(QFileInfo(existing.value_or(path))); // a question is about this one alone
    // "Replace" was said of what lay there when the job began. What has come since stays.
    const bool isNew = mode == OverwriteMode::Replace && existing && names.found(*existing) != present;
    if (!existing || mode == OverwriteMode::Rename || isNew) {
        QString free;
        do {
            free = names.MyFile_FreeName(path);
            names.add(free);
        } while (isThere(free));
        return Place{free};
    }
    if (mode == OverwriteMode::Skip || (mode == OverwriteMode::Ask && !userReplaces(*existing, job)))
        return std::nullopt;
    return Place{*existing, present};
}

std::optional<bool> putByRule(OverwriteMode mode, const QString& path, TakenNames& names, FileProgress* job,
                              const Put& put)
{
    while (const std::optional<Place> place = CheckOverwrite(mode, path, names, job)) {
        if (const Placed placed = put(*place); placed != Placed::Taken)
            return placed == Placed::Yes;
    }
    return std::nullopt;
}

} // namespace galvina
