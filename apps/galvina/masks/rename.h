// Renames and moves files by a mask: "<yyyy>\<Make>\<Title>". The text before the last "\" names folders below the
// file's own, or, when the mask begins with a drive, below that. The file keeps its extension, in small letters.
#pragma once

#include "apps/galvina/files/job_targets.h"
#include "apps/galvina/records/photo_info.h"

namespace galvina {

struct Renaming {
    QString target;        // the full path; the file's own when it has its name already
    bool nameless = false; // the mask gives only the extension, so the file must stay as it is
    bool undated = false;  // the mask asks for a date that the photo does not have, so it must stay as it is
};

// The new names of the files of one run, in its order. Of files that get one name the later ones are called "_copy_000"
// and so on; by a mask for counter photos ("00123-<YYYY><MM><DD>") they are called "-1", "-2", and never ".jpeg", so
// that the account screen finds them.
class RenamePlan {
public:
    explicit RenamePlan(const QString& mask);

    Renaming Rename_Apply(const QString& path, const TTagInfo& tags); // touches no file
    Renaming preview(const QString& path, const TTagInfo& tags);      // the same, and counts it as done

private:
    QString wantedPath(const QString& path, const QStringList& levels) const;
    bool hasItsName(const QString& path, const QString& wanted) const;

    QString drive_; // the folder that the mask's drive stands for; empty = it has none
    QStringList levels_;
    bool usesDate_;
    bool forCounterPhotos_;
    JobTargets names_;
};

// An empty mask does nothing. Files that are no images are skipped. Returns where the others are now, by their old
// paths.
QHash<QString, QString> List_Rename(const QStringList& files, const QString& mask, FileProgress& progress);

} // namespace galvina
