// The editor of texts that have several lines. Every window of the suite uses it in place of Qt's own.
#pragma once

#include <QMimeData>
#include <QPlainTextEdit>

namespace windows {

class TextEditor : public QPlainTextEdit {
public:
    using QPlainTextEdit::QPlainTextEdit;

protected:
    // Qt 6.4 looks at the first format of a clipboard that has none, and the program is gone with the text in it.
    void insertFromMimeData(const QMimeData* source) override
    {
        if (source && !source->formats().isEmpty())
            QPlainTextEdit::insertFromMimeData(source);
    }
};

} // namespace windows
