// The two dialogs that list the formats which can be written.
#pragma once

#include "apps/galvina/controls/dialog.h"

class QListWidget;

namespace galvina {

// The settings of a row of imageFormats(); no format has any so far. -1 opens the list of the formats.
void Encode_Setup_Format(int format, TFullOptions& options, QWidget* owner);

class FormatListDialog : public Dialog {
public:
    int GetForm_Format_ID() const; // -1 = none is selected

protected:
    FormatListDialog(TFullOptions& options, const QString& name, const QString& title, const QString& groupTitle,
                     QWidget* owner);

private:
    QListWidget* list_;
};

class TForm_Converter : public FormatListDialog {
public:
    TForm_Converter(TFullOptions& options, QWidget* owner);
};

class TForm_FormatsOptions : public FormatListDialog {
public:
    TForm_FormatsOptions(TFullOptions& options, QWidget* owner);
};

} // namespace galvina
