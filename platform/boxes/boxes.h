// Every message, question, prompt, tone and wait window of the suite. One replaceable service stands behind them
// (service.h), so that tests answer from a script and see what was shown (testing/scripted_boxes.h).
#pragma once

#include "platform/text/literals.h"

#include <QDate>
#include <QString>
#include <QStringList>

#include <memory>
#include <optional>

class QWidget;

namespace files {
class TextReport;
}

namespace boxes {

class WaitWindow;

// What boxes show beside their text: numbers in the registry of pictures.
namespace icons {
constexpr int program = 1;
constexpr int notice = 3;
constexpr int database = 5;
constexpr int information = 11;
constexpr int question = 12;
constexpr int error = 13;
constexpr int warning = 14;
constexpr int forbidden = 125;
constexpr int stop = 3333;
constexpr int programMissing = 11012;
constexpr int instructions = 11014;
} // namespace icons

// The generic box: the number of the chosen button from 1, 0 = closed without one. A missing argument takes its
// default; an empty text is not missing. Default owner: the window on top.
struct AlertOptions {
    QWidget* owner = nullptr;
    std::optional<QString> text = {}; // ";" starts a new line
    std::optional<QStringList> buttons = {};
    std::optional<int> icon = {};
    std::optional<QString> title = {};
    QString font = {};   // font code: "H", "V", "C" ...
    QString colour = {}; // colour code: "R" dark red, "B" dark blue
    std::optional<int> picture = {};
    QString pictureFile = {};               // "BMP\\xEOS.GIF", in place of a number
    bool closeBox = false;                  // a title-bar icon brings the close box with it
    std::optional<int> libraryPicture = {}; // used above 100
};
int ALERTBOX(const AlertOptions& options = {});

// Lines break at ";", at CR and at CR LF. C_PROCITAJ shows a long text, which scrolls when it needs to.
void C_GRESKA(const QString& text = u"Operacija nije uspela"_s, const QString& title = u"GREŠKA"_s);
// A setting was not stored. Whoever doesn't know the reason leaves it to this box.
void notWritten(const QString& file = u"KALDERIX.INI"_s, const QString& reason = {});
void C_PORUKA(const QString& text, const QString& title = {});
void C_PROCITAJ(const QString& text, const QString& title = {});

// The short forms of ALERTBOX with one button; lines break at ";" and at CR LF.
void C__GRESKA(std::optional<QString> text = {}, std::optional<QString> title = {}, std::optional<int> icon = {},
               std::optional<QString> font = {}, std::optional<QString> colour = {},
               std::optional<QString> button = {});
void C__PORUKA(std::optional<QString> text = {}, std::optional<QString> title = {}, std::optional<int> icon = {},
               std::optional<QString> font = {}, std::optional<QString> colour = {},
               std::optional<QString> button = {});
// A long text, which scrolls when it needs to; lines as in C_GRESKA.
void C__PROCITAJ(const QString& text, const QString& title = {}, std::optional<int> icon = {}, const QString& font = {},
                 const QString& colour = {});

// The platform's plain box with one OK button.
void confirmation(const QString& text, const QString& title, bool critical = false);

// Questions: true = go on. Lines as in C_GRESKA; the mark is "?" or, for what cannot be undone, "X".
bool C__NEDA(const QString& text, const QString& title, std::optional<int> icon = {}, const QString& font = {},
             const QString& colour = {});
bool F_ND(const QString& text, const QString& secondText = {}, const QString& mark = u"?"_s, const QString& title = {});

// One value, at most as long as the initial text and without the blanks at its end; cancelled = empty, EUPIS = 0.
QString EZADAJ(const QString& initial, const QString& prompt, const QString& secondPrompt = {});
QString EUPIS0(const QString& initial, const QString& label);
qint64 EUPIS(qint64 initial, int width, const QString& label, const QString& title);
QString ENTER_KEY(const QString& prompt, const QString& initial);
std::optional<QDate> pickDate(QDate start); // the date pop-up

struct DateRange {
    QDate from, to;
    bool operator==(const DateRange&) const = default;
};
std::optional<DateRange> PERIOD_DATUMA2(const QString& title); // keeps the range over restarts
DateRange PERIOD_IZ_TABELE();                                  // the last one confirmed, else today

enum class PrintOrView { Cancelled, Print, View };
PrintOrView STAMPA_1(const QString& title, const QString& question);

// The table is held by somebody else on the network.
void S_NET(const QString& tableTitle = {});

// A wait window around long work; closed on every way out. It appears when the work has gone on for a moment: call
// step() in every turn of a loop, which also keeps the windows painted. What the user types meanwhile is dropped.
class EC_P {
public:
    explicit EC_P(const QString& text = {});
    ~EC_P();
    EC_P(const EC_P&) = delete;
    EC_P& operator=(const EC_P&) = delete;
    void step() const;

private:
    std::unique_ptr<WaitWindow> window_;
};

// The same for a known number of steps.
class Progress {
public:
    explicit Progress(qint64 count, const QString& text = {});
    ~Progress();
    Progress(const Progress&) = delete;
    Progress& operator=(const Progress&) = delete;
    void step();

private:
    qint64 done_ = 0;
    std::unique_ptr<WaitWindow> window_;
};

// Tones: only those of errors sound; tests see all of them.
void tone(int hertz, int eighteenths = 1);
void TON_GRESKE();
void TON_PORUKE();
void C_SOUND(const QString& wavFile);

// A modal viewer for a text file, with search and print.
void LISTAJ(const QString& file);
void LISTAJ(const files::TextReport& report, const QString& heading); // through a temporary file of that name
// False = cancelled or not printed. Orientation 1 = upright, 2 = across.
bool printTextFile(const QString& file, int rows = 80, int orientation = 1, const QString& header = {},
                   const QString& footer = {}, int leftMargin = 7, int fontSize = 8); // ETXT2PRINTER1

} // namespace boxes
