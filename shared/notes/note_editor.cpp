#include "shared/notes/note_editor.h"

#include "platform/boxes/boxes.h"
#include "platform/files/paths.h"
#include "platform/programs/starter.h"
#include "platform/text/code_page.h"
#include "platform/text/literals.h"

#include <QStringConverter>

namespace notes {

namespace {

QString withoutBlanks(QString text)
{
    return text.replace(u' ', u'=');
}

QString twoDigits(int number)
{
    return QString::number(number).rightJustified(2, u'0');
}

int leadingNumber(QStringView text)
{
    qsizetype end = 0;
    while (end < text.size() && text[end] >= u'0' && text[end] <= u'9')
        ++end;
    return text.first(end).toInt(); // 0 where there is none
}

} // namespace

QStringList toArguments(const NoteWindow& note)
{
    return {withoutBlanks(note.file),       twoDigits(note.width),
            twoDigits(note.height),         withoutBlanks(note.position),
            withoutBlanks(note.title1),     withoutBlanks(note.title2),
            withoutBlanks(note.title2Font), QString::number(note.title2Colour),
            withoutBlanks(note.textFont),   QString::number(note.textColour)};
}

NoteWindow fromArguments(const QStringList& arguments, NoteWindow note)
{
    const auto text = [&](int place, QString& value) {
        if (const QString given = arguments.value(place); !given.isEmpty())
            value = QString(given).replace(u'=', u' ');
    };
    const auto number = [&](int place, int& value) {
        if (const QString given = arguments.value(place); !given.isEmpty())
            value = leadingNumber(given);
    };
    text(0, note.file);
    number(1, note.width);
    number(2, note.height);
    text(3, note.position);
    text(4, note.title1);
    text(5, note.title2);
    text(8, note.textFont); // the heading's font and both colours are the editor's own
    number(10, note.view);
    return note;
}

bool canBeWrittenBack(const QByteArray& note)
{
    const auto marked = QStringConverter::encodingForData(note);
    const QString shown = text::decode(note, text::CodePage::Utf8);
    return (!marked || marked == QStringConverter::Utf8) && !note.contains('\0') && !note.startsWith("{\\rtf")
           && !shown.contains(QChar::ParagraphSeparator) && !shown.contains(QChar::LineSeparator);
}

void XEEDITOR1(const NoteWindow& note)
{
    const QString editor = files::GDE_EXE() + u"\\NOTEEDIT.EXE"_s;
    if (!programs::isPresent(editor)) {
        boxes::C_GRESKA(editor, u"Nema fajla:"_s);
        return;
    }
    if (note.file.contains(u'=')) { // the editor would open another file
        boxes::C_GRESKA(u"Znak = nije dozvoljen u nazivu fajla:;"_s + note.file);
        return;
    }
    if (const programs::Outcome outcome = programs::startAndWait(editor, toArguments(note)); !outcome)
        boxes::C_GRESKA(outcome.reason, editor);
}

} // namespace notes
