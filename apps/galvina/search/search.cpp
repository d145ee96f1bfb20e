#include "apps/galvina/search/search.h"

#include "apps/galvina/files/folder_walk.h"
#include "apps/galvina/images/image_tags.h"
#include "apps/galvina/images/image_types.h"
#include "apps/galvina/records/fields.h"
#include "platform/text/literals.h"

#include <QRegularExpression>

namespace galvina {
namespace {

// Square brackets are plain characters here: the rename masks put them into names.
QRegularExpression namePattern(const TSearchOptions& options)
{
    const QString mask = options.use_FileMask ? options.FileMask.trimmed() : QString();
    QString pattern = mask.isEmpty() || mask == u"*.*"_s ? u"\\*"_s : QRegularExpression::escape(mask);
    pattern.replace(u"\\*"_s, u".*"_s).replace(u"\\?"_s, u"."_s);
    return QRegularExpression(QRegularExpression::anchoredPattern(pattern),
                              QRegularExpression::CaseInsensitiveOption
                                  | QRegularExpression::DotMatchesEverythingOption);
}

bool liesBetween(QDate day, QDate first, QDate last)
{
    return day.isValid() && first <= day && day <= last;
}

bool sizeFits(const TSearchOptions& options, qint64 size)
{
    switch (options.Size_Cmp) {
    case SizeComparison::Equal: return size == options.Size_Bytes;
    case SizeComparison::Greater: return size > options.Size_Bytes;
    case SizeComparison::Less: return size < options.Size_Bytes;
    }
    return false;
}

bool Search_Conditions_General(const TSearchOptions& options, const QFileInfo& file)
{
    return (!options.use_FileSize || sizeFits(options, file.size()))
           && (!options.use_FileDate
               || liesBetween(file.lastModified().date(), options.FileDate_1, options.FileDate_2));
}

bool Search_Conditions_EXIFDate(const TSearchOptions& options, const TTagInfo& tags)
{
    return !options.use_EXIFDate || liesBetween(tags.Date, options.ExifDate_1, options.ExifDate_2);
}

bool Search_TagText(const QString& wanted, const QString& ofFile, bool caseSensitive)
{
    return !wanted.isEmpty() && ofFile.contains(wanted, caseSensitive ? Qt::CaseSensitive : Qt::CaseInsensitive);
}

bool Search_Conditions_TAGS(const TSearchOptions& options, const TTagInfo& tags)
{
    int ticked = 0;
    int met = 0;
    for (const TagField& field : tagFields()) {
        if (!options.TagCheck[field.tag])
            continue;
        ++ticked;
        met += Search_TagText(options.TagText.*field.text, tags.*field.text, options.CaseSensitive);
    }
    return met == ticked || (options.AND_OR_Mode == TagMode::Or && met > 0);
}

bool isWanted(const TSearchOptions& options, const QFileInfo& file)
{
    if (!IsSupportedFile(file.fileName()) || !file.isFile() || !Search_Conditions_General(options, file))
        return false;
    if (!options.NeedTagRead())
        return true;
    const std::optional<TPhotoInfo> photo = LoadTagFromFile(file.filePath());
    return photo && Search_Conditions_EXIFDate(options, photo->tags) && Search_Conditions_TAGS(options, photo->tags);
}

} // namespace

SearchResult Search_FindFiles(const TSearchOptions& options, const std::function<bool(const SearchResult&)>& goOn)
{
    const QRegularExpression name = namePattern(options);
    SearchResult result;
    walkFolder(options.SearchPath, Subfolders::Visible, [&](const QFileInfo& entry) {
        if (!goOn(result))
            return false;
        if (!name.match(entry.fileName()).hasMatch())
            return true;
        ++result.Scanned;
        if (isWanted(options, entry))
            result.Found += entry.filePath();
        return true;
    });
    return result;
}

} // namespace galvina
