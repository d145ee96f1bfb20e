#include "tools/noteedit/note_form.h"

#include "platform/boxes/boxes.h"
#include "platform/boxes/file_dialogs.h"
#include "platform/files/access_files.h"
#include "platform/files/paths.h"
#include "platform/files/write_whole.h"
#include "platform/look/fonts.h"
#include "platform/look/text_editor.h"
#include "platform/modal/modal.h"
#include "platform/modal/shutdown.h"
#include "platform/text/code_page.h"
#include "platform/text/literals.h"
#include "platform/windows/form.h"

#include <QGuiApplication>
#include <QScreen>
#include <QStringDecoder>

namespace noteedit {

using namespace windows;
using text::CodePage;

namespace {

constexpr int leastWidth = 31; // the three buttons
constexpr int leastHeight = 20;
constexpr QSize cell(7, 20);
const QString headingFont = u"12.Archivo Narrow Bold"_s;
constexpr Colours headingColour{rgb(100, 30, 50), windowGround};
constexpr Colours buttonColour{readableText, darkGreen};

// Notes of the suite are in its own code page; other texts that lie beside them may be in UTF-8, and stay so.
CodePage pageOf(const QByteArray& bytes)
{
    const QString shown = text::decode(bytes, CodePage::Utf8);
    return shown.size() < bytes.size() && !shown.contains(QChar::ReplacementCharacter) ? CodePage::Utf8
                                                                                       : CodePage::Latin1250;
}

QString shownText(QByteArray bytes, CodePage page)
{
    if (page == CodePage::Latin1250)
        bytes.replace("\x8D\n", "\r\n"); // soft line breaks of older editors
    const auto marked = QStringConverter::encodingForData(bytes);
    QString shown =
        marked && marked != QStringConverter::Utf8 ? QStringDecoder(*marked)(bytes) : text::decode(bytes, page);
    return shown.replace(u"\r\n"_s, u"\n"_s).replace(u'\r', u'\n');
}

QString lineEndOf(const QByteArray& bytes)
{
    return bytes.contains('\n') && !bytes.contains('\r') ? u"\n"_s : u"\r\n"_s;
}

QString foreignLetters(const QString& written, CodePage page)
{
    QString foreign;
    for (const char32_t letter : written.toUcs4()) {
        const QString one = QString::fromUcs4(&letter, 1);
        if (!text::fits(one, page) && !foreign.contains(one))
            foreign += one;
    }
    return foreign;
}

class NoteForm {
public:
    NoteForm(const notes::NoteWindow& note, const QByteArray& content)
        : note_(note), page_(pageOf(content)), saved_(content), text_(new TextEditor(shownText(content, page_))),
          form_({.title = note.title1,
                 .cellsWide = double(note.width),
                 .cellsHigh = double(note.height),
                 .buttonFont = headingFont,
                 .shown =
                     [this](Form& form) {
                         QWidget& window = *form.window();
                         const QMargins frame = frameOf(&window);
                         const QSize outer = window.size().grownBy(frame);
                         const QPoint corner = windowPlace(note_.position, outer, window.screen()->availableGeometry());
                         window.setGeometry(QRect(corner, outer).marginsRemoved(frame));
                     },
                 .mayClose = [this] { return !isChanged() || mayClose(); }})
    {
        form_.add(Label{.at = cells(1, 2), .text = note.title2, .font = headingFont, .colour = headingColour});
        text_->setFont(suiteFont(note.textFont));
        QPalette look = text_->palette();
        look.setColor(QPalette::Text, textColour({note.textColour, white}));
        text_->setPalette(look);
        form_.focus(form_.add(cells(3, 2, note.width - 6, note.height - 9), text_));

        text_->setReadOnly(!notes::canBeWrittenBack(content));
        if (note.view == 1 && !text_->isReadOnly())
            addButton(u"OK;save"_s, "F9", [this] { CHANGED_MESSAGE(); });
        addButton(u"Help"_s, "F1", [this] { MEHLP(); });
        addButton(u"Exit"_s, "Esc", [this] { form_.close(); });
    }

    void run() { form_.run(); }

private:
    void addButton(const QString& caption, Keys keys, Action action)
    {
        form_.add(Button{.at = cells(note_.height - 9 + 3.5, 2 + 9 * buttons_++, 9, 3),
                         .caption = caption,
                         .keys = keys,
                         .action = std::move(action),
                         .font = headingFont,
                         .colour = buttonColour});
    }

    QString typed() const
    {
        QString text = text_->document()->toRawText(); // the plain text has blanks for hard spaces
        return text.replace(QChar::ParagraphSeparator, u'\n').replace(QChar::LineSeparator, u'\n');
    }

    bool isChanged() const { return note_.view == 1 && !text_->isReadOnly() && typed() != shownText(saved_, page_); }

    void CHANGED_MESSAGE()
    {
        if (const QString done = save(); !done.isEmpty())
            boxes::confirmation(done, u"OK"_s);
        text_->setFocus();
    }

    // What there is to say about it; empty = not saved, and a box has said why.
    QString save()
    {
        QString written = typed();
        if (const QString foreign = foreignLetters(written, page_); !foreign.isEmpty())
            return unsaved(u"Ova slova ne mogu da se snime - These letters cannot be saved:;"_s + foreign);

        const bool isChanged = written != shownText(saved_, page_);
        const QByteArray bytes = isChanged ? text::encode(written.replace(u'\n', lineEndOf(saved_)), page_) : saved_;
        QString reason;
        if (!files::writeWhole(note_.file, bytes, &reason))
            return unsaved(reason);
        saved_ = bytes;
        return isChanged ? u"Saved with changes\rSnimljeno sa izmenama"_s : u"Saved unchanged\rSnimljeno bez izmena"_s;
    }

    static QString unsaved(const QString& reason)
    {
        boxes::C__GRESKA(u"Tekst nije snimljen - The text is not saved;"_s + reason);
        return {};
    }

    // Esc leads back to the text.
    bool mayClose()
    {
        if (Shutdown::isClosing())
            return !save().isEmpty();
        const int answer = boxes::ALERTBOX({.text = u"Snimiti izmene?;Save the changes?"_s,
                                            .buttons = QStringList{u"Snimi - Save"_s, u"Ne snimaj - Don't save"_s},
                                            .icon = boxes::icons::question,
                                            .title = u"INFO"_s,
                                            .font = u"HB"_s});
        return answer == 2 || (answer == 1 && !save().isEmpty());
    }

    void MEHLP()
    {
        boxes::C__PORUKA(u"The user enters their own Text;Save any text changes.; ;"
                         "Korisnik sam upisuje svoj Tekst;Svaku izmenu teksta snimiti;"_s,
                         u"INFO"_s, {}, u"G1"_s);
        text_->setFocus();
    }

    const notes::NoteWindow& note_;
    const CodePage page_;
    QByteArray saved_; // as the file has it
    TextEditor* text_; // the form's
    Form form_;
    int buttons_ = 0;
};

} // namespace

QPoint windowPlace(const QString& position, QSize window, QRect area)
{
    const int right = area.x() + area.width() - window.width();
    const int bottom = area.y() + area.height() - window.height();
    if (position == u"centar")
        return {(area.x() + right) / 2, (area.y() + bottom) / 2};
    return {position == u"goredesno" || position == u"doledesno" ? right : area.x(),
            position == u"goredesno" || position == u"gorelevo" ? area.y() : bottom};
}

void EEDITOR1(const notes::NoteWindow& asked)
{
    notes::NoteWindow note = asked;
    note.width = std::max(note.width, leastWidth);
    note.height = std::max(note.height, leastHeight);

    if (files::isAccessFile(note.file))
        return boxes::refuseAccessFile(note.file);
    if (!files::exists(note.file))
        (void)files::writeWhole(note.file, text::encode(note.title1));
    if (!files::exists(note.file)) {
        boxes::C__GRESKA(u"Nema tekst fajla:;"_s + note.file + u';', u"GREŠKA"_s, {}, u"V"_s);
        return;
    }
    const QSize screen = QGuiApplication::primaryScreen()->size();
    if (note.width > screen.width() / cell.width() || note.height > screen.height() / cell.height()) {
        boxes::C__GRESKA(u"Programer: Velike cifre za x,y prozora"_s);
        return;
    }
    QString reason;
    const std::optional<QByteArray> content = files::readWhole(note.file, &reason);
    if (!content) { // an empty window could be saved over it
        boxes::C__GRESKA(reason);
        return;
    }
    if (!notes::canBeWrittenBack(*content))
        note.title2 += u"  (samo za čitanje - read only)"_s;
    NoteForm(note, *content).run();
}

} // namespace noteedit
