#include "platform/boxes/boxes.h"

#include "platform/boxes/service.h"
#include "platform/files/refusal.h"
#include "platform/files/temporary.h"
#include "platform/files/text_report.h"
#include "platform/text/blanks.h"
#include "platform/text/lines.h"
#include "platform/text/literals.h"

namespace boxes {
namespace {

const QString goOn = u" Nastavi - Continue "_s;
const QString shortGoOn = u" Nastavi "_s;
const QStringList yesNo = {u"  Da - Yes  "_s, u"  Ne - No  "_s};
const QString readMessage = u"Pročitaj poruku:"_s;

QStringList messageLines(const QString& text)
{
    QStringList lines = text::captionLines(text);
    while (!lines.isEmpty() && lines.last().trimmed().isEmpty())
        lines.removeLast();
    return lines;
}

void message(const QString& text, const QString& title, int icon, const QString& colour)
{
    service().alert({.lines = messageLines(text),
                     .title = title,
                     .buttons = {goOn},
                     .icon = icon,
                     .font = u"H"_s,
                     .colour = colour});
}

bool yes(const QStringList& lines, const QString& title, int icon, const QString& font, const QString& colour)
{
    return service().alert(
               {.lines = lines, .title = title, .buttons = yesNo, .icon = icon, .font = font, .colour = colour})
           == 1;
}

QString oneValue(const QString& title, const QStringList& lines, const Field& field)
{
    const auto values = service().ask({.title = title, .lines = lines, .fields = {field}});
    if (!values)
        return {};
    return text::withoutTrailingBlanks(values->value(0));
}

} // namespace

int ALERTBOX(const AlertOptions& options)
{
    Alert alert{.owner = options.owner,
                .lines =
                    text::alertLines(options.text.value_or(u"Funkcija AlertBox();ĐŠĆČŽđšćčž;NEMA GREŠKE SVE JE OK"_s)),
                .title = options.title.value_or(u"MERVO Systems"_s),
                .buttons = options.buttons.value_or(QStringList()).mid(0, 5),
                .icon = options.picture ? options.picture : options.icon,
                .picture = options.pictureFile,
                .font = options.font,
                .colour = options.colour,
                .closeBox = options.closeBox};
    if (alert.buttons.isEmpty())
        alert.buttons = {u"  OK  "_s};
    if (options.libraryPicture.value_or(0) > 100)
        alert.icon = options.libraryPicture;
    return service().alert(alert);
}

void C_GRESKA(const QString& text, const QString& title)
{
    message(text, title, icons::error, u"R"_s);
}

void notWritten(const QString& file, const QString& reason)
{
    C_GRESKA(file + (reason.isEmpty() ? files::whatKeepsFromWriting(file) : u'\n' + reason), u"Nije upisan fajl:"_s);
}

void C_PORUKA(const QString& text, const QString& title)
{
    message(text, title.isNull() ? readMessage : title, icons::information, u"B"_s);
}

void C_PROCITAJ(const QString& text, const QString& title)
{
    C__PROCITAJ(text, title, {}, u"H"_s, u"B"_s);
}

void C__GRESKA(std::optional<QString> text, std::optional<QString> title, std::optional<int> icon,
               std::optional<QString> font, std::optional<QString> colour, std::optional<QString> button)
{
    ALERTBOX({.text = text::alertText(text.value_or(u"Izvršenje operacije nije moguće"_s)),
              .buttons = QStringList{button.value_or(shortGoOn)},
              .icon = icon.value_or(icons::error),
              .title = title.value_or(u"STOP greška:"_s),
              .font = font.value_or(u"H"_s),
              .colour = colour.value_or(u"R"_s)});
}

void C__PORUKA(std::optional<QString> text, std::optional<QString> title, std::optional<int> icon,
               std::optional<QString> font, std::optional<QString> colour, std::optional<QString> button)
{
    ALERTBOX({.text = text::alertText(text.value_or(u"Operacija je završena"_s)),
              .buttons = QStringList{button.value_or(shortGoOn)},
              .icon = icon.value_or(icons::information),
              .title = title.value_or(readMessage),
              .font = font.value_or(u"H"_s),
              .colour = colour.value_or(u"B"_s)});
}

void C__PROCITAJ(const QString& text, const QString& title, std::optional<int> icon, const QString& font,
                 const QString& colour)
{
    service().alert({.lines = messageLines(text),
                     .title = title.isNull() ? readMessage : title,
                     .buttons = {goOn},
                     .icon = icon.value_or(icons::information),
                     .font = font,
                     .colour = colour});
}

void confirmation(const QString& text, const QString& title, bool critical)
{
    service().alert({.lines = messageLines(text),
                     .title = title,
                     .buttons = {u"  OK  "_s},
                     .icon = critical ? icons::error : icons::information,
                     .font = u"H"_s,
                     .colour = {}});
}

bool C__NEDA(const QString& text, const QString& title, std::optional<int> icon, const QString& font,
             const QString& colour)
{
    return yes(messageLines(text), title, icon.value_or(icons::question), font, colour);
}

bool F_ND(const QString& text, const QString& secondText, const QString& mark, const QString& title)
{
    QStringList lines = messageLines(text);
    if (!secondText.trimmed().isEmpty())
        lines += messageLines(secondText);
    const bool final = mark == u'X';
    return yes(lines, title, final ? icons::warning : icons::question, u"H"_s, final ? u"R"_s : u"B"_s);
}

QString EZADAJ(const QString& initial, const QString& prompt, const QString& secondPrompt)
{
    QStringList lines = messageLines(prompt);
    lines += messageLines(secondPrompt);
    return oneValue(lines.value(0), lines, {.initial = initial, .width = int(initial.size())});
}

QString EUPIS0(const QString& initial, const QString& label)
{
    return oneValue(label, {}, {.label = label, .initial = initial, .width = int(initial.size())});
}

qint64 EUPIS(qint64 initial, int width, const QString& label, const QString& title)
{
    return oneValue(title, {},
                    {.label = label,
                     .initial = initial ? QString::number(initial) : QString(),
                     .width = width,
                     .kind = Field::Kind::Number})
        .toLongLong();
}

QString ENTER_KEY(const QString& prompt, const QString& initial)
{
    return oneValue(prompt, messageLines(prompt), {.initial = initial, .width = int(initial.size())});
}

std::optional<QDate> pickDate(QDate start)
{
    return service().pickDate(start);
}

PrintOrView STAMPA_1(const QString& title, const QString& question)
{
    const int button = service().alert({.lines = messageLines(question),
                                        .title = title,
                                        .buttons = {u"Print - Štampa"_s, u"View - Pregled"_s, u"Cancel - Odustani"_s},
                                        .icon = icons::question,
                                        .font = u"H"_s,
                                        .colour = u"B"_s});
    return button == 1 ? PrintOrView::Print : button == 2 ? PrintOrView::View : PrintOrView::Cancelled;
}

void S_NET(const QString& tableTitle)
{
    QStringList lines = messageLines(tableTitle);
    lines += u"Tabelu koristi drugi korisnik u mreži."_s;
    lines += u"Pokušaj ponovo kada je oslobodi."_s;
    lines += u"Another user is using the table. Try again when it is free."_s;
    service().alert({.lines = lines,
                     .title = u"Zauzet u mreži::"_s,
                     .buttons = {goOn},
                     .icon = icons::error,
                     .font = u"H"_s,
                     .colour = u"R"_s});
}

EC_P::EC_P(const QString& text) : window_(service().wait(text, 0)) {}
EC_P::~EC_P() = default;

void EC_P::step() const
{
    window_->step(0);
}

Progress::Progress(qint64 count, const QString& text) : window_(service().wait(text, count)) {}
Progress::~Progress() = default;

void Progress::step()
{
    window_->step(++done_);
}

void tone(int hertz, int eighteenths)
{
    service().tone(hertz, eighteenths, false);
}

void TON_GRESKE()
{
    service().tone(100, 3, true);
}

void TON_PORUKE()
{
    service().tone(1000, 2, false);
}

void C_SOUND(const QString& wavFile)
{
    service().sound(wavFile);
}

void LISTAJ(const QString& file)
{
    service().view(file);
}

void LISTAJ(const files::TextReport& report, const QString& heading)
{
    const QString file = files::CTXT(heading);
    QString reason;
    if (report.write(file, &reason))
        LISTAJ(file);
    else
        C_GRESKA(reason);
}

bool printTextFile(const QString& file, int rows, int orientation, const QString& header, const QString& footer,
                   int leftMargin, int fontSize)
{
    return service().print({.file = file,
                            .rows = rows,
                            .landscape = orientation == 2,
                            .header = header,
                            .footer = footer,
                            .leftMargin = leftMargin,
                            .fontSize = fontSize});
}

} // namespace boxes
