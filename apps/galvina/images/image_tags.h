// The tags of image files. Nothing here keeps state, so any thread may call it. Paths are paths of the system.
#pragma once

#include "apps/galvina/files/file_progress.h"
#include "apps/galvina/records/photo_info.h"

#include <QStringList>

#include <optional>

namespace galvina {

// Reads only the head of the file. TIFF, GIF, BMP and PNG give empty records; nothing = another type, or a JPEG file
// that cannot be read.
std::optional<TPhotoInfo> LoadTagFromFile(const QString& path, QString* reason = nullptr);

// Gives a JPEG file the flagged values. What does not change stays byte for byte; an empty text removes its tag, a null
// Date or Time leaves the file's own. False = the file is as it was, or has all but a time for which it lacks the date.
[[nodiscard]] bool SaveTagToFile(const QString& path, const TTagInfo& values, const TTagInfo_Bool& apply,
                                 QString* reason = nullptr);
// Removes the texts that SaveTagToFile can write; EXIF and pixels stay.
[[nodiscard]] bool DeleteFromFile(const QString& path, QString* reason = nullptr);

// The same over many files; those that are no JPEG files are passed over without a word.
void List_SaveMultiTag(const QStringList& files, const TTagInfo& values, const TTagInfo_Bool& apply,
                       FileProgress& progress);
void List_DeleteTags(const QStringList& files, FileProgress& progress);

// The edited keywords in place of the file's, or added to them unless they are one of them already.
QString SetKeywords(bool add, const QString& ofFile, const QString& edited);

} // namespace galvina
