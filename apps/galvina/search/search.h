// Finds the image files in and below a folder that meet all conditions that are switched on.
#pragma once

#include "apps/galvina/records/photo_info.h"

#include <QStringList>

#include <functional>

namespace galvina {

enum class SizeComparison { Equal, Greater, Less };
enum class TagMode { And, Or };

struct TSearchOptions {
    QString SearchPath; // a path of the system

    bool use_FileMask = false;
    QString FileMask; // "*home*.jpg", in any letter case; only "*" and "?" are special

    bool use_FileSize = false;
    SizeComparison Size_Cmp = SizeComparison::Greater;
    qint64 Size_Bytes = 0;

    // Both days of a range belong to it.
    bool use_FileDate = false;
    QDate FileDate_1, FileDate_2;
    bool use_EXIFDate = false;
    QDate ExifDate_1, ExifDate_2;

    // A ticked tag must hold its text somewhere. An empty text is found in nothing.
    TTagInfo_Bool TagCheck;
    TTagInfo TagText;
    TagMode AND_OR_Mode = TagMode::And;
    bool CaseSensitive = false;

    bool NeedTagRead() const { return use_EXIFDate || TagCheck.any(); }
};

struct SearchResult {
    QStringList Found;
    qint64 Scanned = 0; // entries whose name fits the mask
};

// Hidden folders are left out. `goOn` is asked before each entry; false ends the search with what has been found.
SearchResult Search_FindFiles(const TSearchOptions& options,
                              const std::function<bool(const SearchResult& soFar)>& goOn);

} // namespace galvina
