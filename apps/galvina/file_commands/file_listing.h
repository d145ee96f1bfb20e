// The texts that are made from a list of files.
#pragma once

#include "apps/galvina/file_list/file_entries.h"

#include <QDateTime>

namespace galvina {

QString fileListing(const QString& folder, const FileEntries& entries, const QDateTime& now); // "Generate Filelist"
QString deleteQuestion(const FileEntries& entries, bool permanently);

} // namespace galvina
