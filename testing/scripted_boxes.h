// Answers every box of the suite from a script, and keeps what was shown.
//
//   ScriptedBoxes boxes;                            // from here to the end of the test
//   boxes.expect("Obrisati stavku?", 1);            // button 1: yes, OK; 2: no; 0: closed
//   boxes.expectCode(3, true);                      // the operator code is entered right
//   boxes.expectPrompt("New Company", {"0007"});    // what is typed into the fields; {} = as they stand
//   boxes.cancelPrompt("Protocol period");
//   ... press keys in the screen ...
//   EXPECT_EQ(boxes.last().text, "Šifra već postoji");
//
// Boxes must come in the order of the script. A box that it does not expect fails the test at once and is closed
// without an answer; one that never came fails the test at its end. Tones and wait windows need no script.
#pragma once

#include "platform/boxes/boxes.h"
#include "platform/boxes/service.h"

#include <deque>
#include <vector>

class ScriptedBoxes : private boxes::Service {
public:
    struct Shown {
        enum Kind { Alert, Prompt, Date, Code, View, Print, File, Wait, Tone, Sound } kind;
        QString title = {};
        QString text = {}; // lines parted by '\n'; the file of View, Print and Sound; start and filter of File
        QStringList buttons = {};
        std::optional<int> icon = {};
        QString font = {};
        QString colour = {};
        std::vector<boxes::Field> fields = {};
        int number = 0; // level of a code, hertz of a tone, steps of a wait window
    };

    ScriptedBoxes();
    ~ScriptedBoxes() override;

    // `part` stands somewhere in the title, the text or a label; empty = anything. `meanwhile` runs while the box is
    // up.
    void expect(const QString& part, int button = 1, std::function<void()> meanwhile = {});
    void expectPrompt(const QString& part, const QStringList& typed, std::function<void()> meanwhile = {});
    void cancelPrompt(const QString& part);
    void expectPeriod(const QString& part, QDate from, QDate to); // PERIOD_DATUMA2
    void expectDate(std::optional<QDate> picked);
    void expectFile(const QString& partOfTitleOrStart, const QString& chosen); // or a folder; empty = cancelled
    void expectCode(int level, bool right);
    void askRealCodes() { realCodes_ = true; } // C__SIFRA then shows its prompts, and the script answers those
    void expectView(const QString& partOfFileName, std::function<void()> meanwhile = {}); // LISTAJ
    void expectPrint(const QString& partOfFileName, bool printed = true);

    const std::vector<Shown>& shown() const { return shown_; } // with tones and wait windows
    const Shown& last() const;                                 // the last box that needed an answer
    int count(Shown::Kind kind) const;
    int openWaitWindows() const { return openWaits_; }
    bool finished() const { return script_.empty(); } // every expected box has come

private:
    struct Step {
        Shown::Kind kind = Shown::Alert;
        QString part = {};
        int button = 0;
        std::optional<QStringList> typed = {};
        std::optional<QDate> date = {};
        std::function<void()> meanwhile = {};
    };
    class Wait;

    int alert(const boxes::Alert& alert) override;
    std::optional<QStringList> ask(const boxes::Prompt& prompt) override;
    std::optional<QDate> pickDate(QDate start) override;
    QString chooseFile(const boxes::FileChoice& choice) override;
    std::unique_ptr<boxes::WaitWindow> wait(const QString& text, qint64 count) override;
    void tone(int hertz, int eighteenths, bool audible) override;
    void sound(const QString& wavFile) override;
    void view(const QString& textFile) override;
    bool print(const boxes::TextPrint& print) override;
    bool operatorCode(int level, const QString& prompt, const std::function<bool()>& check) override;

    std::optional<Step> next(Shown shown);

    std::deque<Step> script_;
    std::vector<Shown> shown_;
    int openWaits_ = 0;
    bool realCodes_ = false;
    int unexpected_ = 0;
    boxes::UseService use_;
};
