// "Test : Rename Files": shows the names that a mask gives, before anything is renamed.
#pragma once

#include "apps/galvina/controls/dialog.h"
#include "apps/galvina/records/photo_info.h"

#include <optional>

class QCheckBox;
class QTreeWidget;

namespace galvina {

// Accepted = the caller is to rename by the dialog's mask.
class TForm_Test_Rename : public Dialog {
public:
    TForm_Test_Rename(TFullOptions& options, QWidget* owner, const QStringList& files, const QString& mask);

    QString GetForm_Test_Rename_Mask() const;

private:
    struct File {
        QString path;
        std::optional<TTagInfo> tags;
    };

    QWidget* makeMaskGroup();
    void SetForm_Test_Rename_Mask(const QString& mask); // with the saved masks in its drop-down list
    void RefreshList();
    void showNames();
    bool eventFilter(QObject* object, QEvent* event) override;

    QStringList paths_;
    std::vector<File> files_;
    QTreeWidget* TestView;
    QComboBox* edMaskRename;
    QCheckBox* cbFull;
};

} // namespace galvina
