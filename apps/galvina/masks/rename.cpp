#include "apps/galvina/masks/rename.h"

#include "apps/galvina/files/file_operations.h"
#include "apps/galvina/files/file_texts.h"
#include "apps/galvina/files/reason.h"
#include "apps/galvina/images/image_tags.h"
#include "apps/galvina/images/image_types.h"
#include "apps/galvina/masks/mask.h"
#include "platform/files/paths.h"
#include "platform/text/literals.h"

#include <QDir>
#include <QFileInfo>
#include <QRegularExpression>

#include <algorithm>

namespace galvina {
namespace {

bool fits(const QString& text, const QString& pattern)
{
    return QRegularExpression(QRegularExpression::anchoredPattern(pattern), QRegularExpression::CaseInsensitiveOption)
        .match(text)
        .hasMatch();
}

QString withoutBadSymbols(const QString& text)
{
    return Filter_BadSymbols(text, u"<>\"?;:*|/").removeIf([](QChar c) {
        return c.category() == QChar::Other_Control;
    });
}

bool onlyDotsAndBlanks(const QString& text)
{
    return std::ranges::all_of(text, [](QChar c) { return c == u'.' || c.isSpace(); });
}

// Folders, then the name. A "\" in a tag makes a further level, but only the mask itself can lead upwards.
QStringList expandedLevels(const QStringList& maskLevels, const QString& ownName, const TTagInfo& tags)
{
    QStringList levels;
    for (const QString& maskLevel : maskLevels) {
        const bool typedParent = maskLevel.trimmed() == u"..";
        // Without its own name every photo would be called "Filename".
        const QString expanded = expandCodes(withCodeReplaced(maskLevel, u"Filename", ownName), tags);
        for (const QString& text : withoutBadSymbols(expanded).split(u'\\')) {
            const QString level = text.trimmed(); // an empty tag can leave a blank
            levels += onlyDotsAndBlanks(level) && !typedParent ? QString()
                      : files::isDeviceName(level)             ? u'_' + level
                                                               : level;
        }
    }
    if (onlyDotsAndBlanks(levels.last()))
        levels.last().clear();
    return levels;
}

std::optional<QString> renameOne(RenamePlan& plan, const QString& file, QString* reason)
{
    const std::optional<TPhotoInfo> info = LoadTagFromFile(file, reason);
    if (!info)
        return std::nullopt;
    const Renaming renaming = plan.Rename_Apply(file, info->tags);
    if (renaming.nameless)
        return nothing(reason, u"The mask gives no name for this file."_s);
    if (renaming.undated)
        return nothing(reason, u"The mask asks for the photo's date, and it has none."_s);
    return MyFile_Rename(file, renaming.target, reason) ? std::optional(renaming.target) : std::nullopt;
}

} // namespace

RenamePlan::RenamePlan(const QString& mask)
    : levels_(mask.trimmed().split(u'\\')),
      usesDate_(std::ranges::any_of(dateCodes(), [&](const DateCode& code) { return holdsCode(mask, code.name); })),
      forCounterPhotos_(fits(levels_.last(), u"[^<>]+-(<YYYY><MM><DD>|<Date>|\\d{8})"_s))
{
    if (levels_.size() > 1 && fits(levels_.first(), u"[a-z]:"_s))
        drive_ = files::native(levels_.takeFirst() + u'\\');
}

Renaming RenamePlan::Rename_Apply(const QString& path, const TTagInfo& tags)
{
    const QStringList levels = expandedLevels(levels_, QFileInfo(path).completeBaseName(), tags);
    Renaming renaming{wantedPath(path, levels), levels.last().isEmpty(), usesDate_ && !tags.Date.isValid()};
    if (renaming.nameless)
        return renaming;
    if (renaming.undated || hasItsName(path, renaming.target)) {
        renaming.target = path;
        return renaming;
    }
    renaming.target =
        forCounterPhotos_ ? names_.numberedName(renaming.target) : names_.MyFile_FreeName(renaming.target);
    return renaming;
}

Renaming RenamePlan::preview(const QString& path, const TTagInfo& tags)
{
    const Renaming renaming = Rename_Apply(path, tags);
    if (renaming.target != path && !renaming.nameless)
        names_.noteGone(path);
    return renaming;
}

QString RenamePlan::wantedPath(const QString& path, const QStringList& levels) const
{
    QString folder = drive_.isEmpty() ? QFileInfo(path).absolutePath() : drive_;
    for (const QString& level : levels.first(levels.size() - 1))
        folder = QDir::cleanPath(folder + u'/' + level);
    const QString extension = FileExt(path);
    return (folder.endsWith(u'/') ? folder : folder + u'/') + levels.last()
           + (forCounterPhotos_ && extension == u".jpeg" ? u".jpg"_s : extension);
}

// Also a file that an earlier run has numbered: it would else get a higher number at every run.
bool RenamePlan::hasItsName(const QString& path, const QString& wanted) const
{
    static const QRegularExpression copyNumber(u"_copy_\\d{3,}$"_s);
    static const QRegularExpression photoNumber(u"-\\d{1,3}$"_s);
    const QString unnumbered = withoutExtension(path).remove(forCounterPhotos_ ? photoNumber : copyNumber);
    return path.compare(wanted, Qt::CaseInsensitive) == 0
           || (unnumbered.compare(withoutExtension(wanted), Qt::CaseInsensitive) == 0 && names_.isTaken(wanted));
}

QHash<QString, QString> List_Rename(const QStringList& files, const QString& mask, FileProgress& progress)
{
    QHash<QString, QString> renamed;
    if (mask.trimmed().isEmpty())
        return renamed;
    RenamePlan plan(mask);
    for (const QString& file : files) {
        if (!progress.DoFileProcess(file))
            break;
        if (!IsSupportedFile(file)) {
            progress.skipped();
            continue;
        }
        QString reason;
        const std::optional<QString> target = renameOne(plan, file, &reason);
        if (target)
            renamed.insert(file, *target);
        progress.ended(file, target.has_value(), reason);
    }
    return renamed;
}

} // namespace galvina
