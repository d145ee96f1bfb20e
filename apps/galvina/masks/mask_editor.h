// Builds a rename mask or a folder-structure mask from the tree of codes, and keeps a library of masks.
#pragma once

#include "apps/galvina/controls/dialog.h"

#include <optional>

class QListWidget;
class QTreeWidget;

namespace galvina {

class TForm_Mask_Structure : public Dialog {
public:
    TForm_Mask_Structure(TFullOptions& options, QWidget* owner);

    void SetForm_Mask(const QString& mask);
    QString GetForm_Mask() const;
    void Form_SetItems(const QStringList& library);
    QStringList library() const;

private:
    QWidget* makeTagsPanel();
    QWidget* makeLibraryPanel();
    void insert(const QString& text);
    void insertSelectedCode();
    bool eventFilter(QObject* object, QEvent* event) override;

    QLineEdit* MaskEditor;
    QTreeWidget* TREE_FIELDS;
    QListWidget* LBViewer;
};

// The editor for one mask. Nothing = cancelled; else the library is changed too.
std::optional<QString> editMask(TFullOptions& options, QWidget* owner, const QString& title, const QString& mask,
                                QStringList& library);

} // namespace galvina
