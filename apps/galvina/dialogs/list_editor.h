// Edits a list of texts or of folders.
#pragma once

#include "apps/galvina/controls/dialog.h"

class QListWidget;
class QToolBar;

namespace galvina {

class TForm_ListEditor : public Dialog {
public:
    enum class Entries { Texts, Folders }; // what "New" asks for

    TForm_ListEditor(TFullOptions& options, QWidget* owner);

    void Form_Setup(const QString& title, const QString& description, Entries entries);
    void Form_Set_Items(const QStringList& items);
    QStringList items() const;

private:
    void addItem();
    void editItem();
    void enableCommands();

    QListWidget* list_;
    Entries entries_ = Entries::Texts;
    QList<QAction*> needSelection_;
    QList<QAction*> needEntries_;
};

} // namespace galvina
