// How a text is opened in the note editor, a program of its own: what it is given when it starts, and which texts it
// can change.
#pragma once

#include "platform/look/colour_numbers.h"
#include "platform/text/literals.h"

#include <QString>
#include <QStringList>

namespace notes {

struct NoteWindow {
    QString file = u"TXT\\t.txt"_s;        // path of the suite
    int width = 67;                        // columns of 7 pixels
    int height = 8;                        // lines of 20 pixels
    QString position = u"centar"_s;        // goredesno, gorelevo, doledesno, dolelevo
    QString title1 = u"MERVO Systems ®"_s; // of the window
    QString title2 = u"BELEŠKA"_s;         // above the text
    QString title2Font = u"10.Courier Bold"_s;
    int title2Colour = windows::darkRed;
    QString textFont = u"10.Courier"_s;
    int textColour = windows::darkBlue;
    int view = 1; // 1 = with a button to save
};

// "=" stands for a blank, so none can be handed over. The view is the editor's own default.
QStringList toArguments(const NoteWindow& note);

// What is absent or empty is as in `defaults`.
NoteWindow fromArguments(const QStringList& arguments, NoteWindow defaults);

// Not UTF-16, not a program or a document of a word processor, and without signs that a text field takes for a line
// end.
bool canBeWrittenBack(const QByteArray& note);

// Starts the editor and returns when the user has left it. What keeps it from starting is reported.
void XEEDITOR1(const NoteWindow& note);

} // namespace notes
