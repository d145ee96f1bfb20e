// "Select Folder": from the tree, the favourites or the history, or typed.
#pragma once

#include "apps/galvina/controls/dialog.h"

#include <optional>

class QGroupBox;

namespace galvina {

class FolderTree;

class TForm_DestFolder : public Dialog {
public:
    TForm_DestFolder(TFullOptions& options, QWidget* owner);

    // With `showOptions` the folder can be typed, and the user says what happens to files that exist.
    void Form_Setup(const QString& caption, bool showOptions, const QString& folder);

    QString GetForm_DestFolder() const; // as it stands in the field: it need not exist
    int overwriteMode() const;          // 0 ask, 1 rename, 2 replace, 3 skip

private:
    QWidget* folderList(const QStringList& folders, const QString& drawing);

    FolderTree* tree_;
    QGroupBox* group_;
    QComboBox* folder_;
    QComboBox* overwrite_;
};

std::optional<QString> SelectFolderMy(TFullOptions& options, QWidget* owner, const QString& start,
                                      const QString& caption = {});

} // namespace galvina
