#include "apps/galvina/images/image_tags.h"

#include "apps/galvina/files/reason.h"
#include "apps/galvina/images/image_types.h"
#include "apps/galvina/images/jpeg_file.h"
#include "apps/galvina/jpeg/jpeg_tags.h"
#include "apps/galvina/records/fields.h"
#include "platform/text/literals.h"

#include <QFileInfo>

#include <algorithm>

namespace galvina {
namespace {

TTagInfo edited(TTagInfo tags, const TTagInfo& values, const TTagInfo_Bool& apply)
{
    for (const TagField& field : tagFields()) {
        if (!apply[field.tag])
            continue;
        tags.*field.text = field.tag == Tag::Keywords
                               ? SetKeywords(apply[Tag::KeywordsAdd], tags.Keywords, values.Keywords)
                               : values.*field.text;
    }
    if (apply[Tag::Date])
        tags.Date = values.Date;
    if (apply[Tag::Time])
        tags.Time = values.Time;
    return tags;
}

TTagInfo_Bool everyField()
{
    TTagInfo_Bool all(true);
    all[Tag::KeywordsAdd] = false;
    return all;
}

} // namespace

std::optional<TPhotoInfo> LoadTagFromFile(const QString& path, QString* reason)
{
    if (!IsSupportedFile(path))
        return nothing(reason, u"Unknown image format"_s);
    if (!Is_Jpeg_Image(path))
        return TPhotoInfo();
    const std::optional<jpeg::Segments> segments = readJpegHead(path, reason);
    if (!segments)
        return std::nullopt;
    TPhotoInfo info = jpeg::photoInfo(*segments);
    const QFileInfo file(path);
    info.image.FileName = path;
    info.image.FileSize = file.size();
    if (!info.image.ImageType.isEmpty())
        info.image.FileDate = file.lastModified();
    return info;
}

bool SaveTagToFile(const QString& path, const TTagInfo& values, const TTagInfo_Bool& apply, QString* reason)
{
    if (!IsSupport_WriteTag(path))
        return failure(reason, u"Only JPEG files take tags."_s);
    const std::optional<jpeg::File> file = readJpegFile(path, reason);
    if (!file)
        return false;
    const TTagInfo wanted = edited(jpeg::photoInfo(file->segments).tags, values, apply);
    const std::optional<jpeg::Segments> segments = jpeg::withTags(file->segments, wanted, reason);
    if (!segments)
        return false;
    if (*segments != file->segments && !writePhoto(path, jpeg::File{*segments, file->rest}.bytes(), path, reason))
        return false;
    return !wanted.Time.isValid() || wanted.Date.isValid()
           || failure(reason, u"A time cannot be stored without a date."_s);
}

bool DeleteFromFile(const QString& path, QString* reason)
{
    return SaveTagToFile(path, {}, everyField(), reason);
}

void List_SaveMultiTag(const QStringList& files, const TTagInfo& values, const TTagInfo_Bool& apply,
                       FileProgress& progress)
{
    for (const QString& file : files) {
        if (!IsSupport_WriteTag(file))
            continue;
        if (!progress.DoFileProcess(file))
            return;
        QString reason;
        const bool saved = SaveTagToFile(file, values, apply, &reason);
        progress.ended(file, saved, reason);
    }
}

void List_DeleteTags(const QStringList& files, FileProgress& progress)
{
    List_SaveMultiTag(files, {}, everyField(), progress);
}

QString SetKeywords(bool add, const QString& ofFile, const QString& edited)
{
    QStringList keywords = (add ? ofFile : edited).trimmed().split(u',', Qt::SkipEmptyParts);
    const QString added = add ? edited.trimmed() : QString();
    if (!added.isEmpty() && !keywords.contains(added, Qt::CaseInsensitive))
        keywords += added;
    return keywords.join(u',');
}

} // namespace galvina
