// What stands behind every box, question, prompt, tone and wait window. Programs show windows (windows.h); tests
// answer from a script (testing/scripted_boxes.h).
#pragma once

#include <QDate>
#include <QString>
#include <QStringList>

#include <functional>
#include <memory>
#include <optional>
#include <vector>

class QWidget;

namespace boxes {

struct Alert {                // a message with buttons
    QWidget* owner = nullptr; // default: the window on top
    QStringList lines = {};
    QString title = {};
    QStringList buttons = {};
    std::optional<int> icon = {}; // number in the registry of pictures
    QString picture = {};         // in place of the icon, by name
    QString font = {};            // font code, or a font by its name
    QString colour = {};          // colour code
    bool closeBox = false;
};

struct Field {
    enum class Kind { Text, Number, Secret, Date, Tick };
    QString label = {};
    QString initial = {}; // a date as "31.12.2024", a tick as "1" or ""
    int width = 20;       // characters that fit in
    Kind kind = Kind::Text;
    QString heading = {}; // a line above it
};

struct Prompt { // one or a few values to fill in
    QString title = {};
    QStringList lines = {}; // above the fields
    std::vector<Field> fields = {};
    // What is wrong with the values, shown below the fields; empty = accepted.
    std::function<QString(const QStringList& values)> refuse = {};
    // Stores the accepted values. Not empty = why that failed: the window stays open, so that nothing typed is lost.
    std::function<QString(const QStringList& values)> store = {};
    QStringList buttons = {}; // accept, cancel; empty = the usual two
};

struct TextPrint {
    QString file = {};
    std::optional<QString> text = {}; // what a window shows of the file, which may have changed since
    int rows = 80;                    // on a page, or as many as fit
    bool landscape = false;
    QString header = {};
    QString footer = {};
    int leftMargin = 7; // characters
    int fontSize = 8;   // points
};

struct FileChoice {
    enum class Kind { Open, Save, Folder };
    Kind kind = Kind::Open;
    QString title = {};
    QString start = {};  // a folder, or a file to propose
    QString filter = {}; // "Pages (*.html *.htm);;All (*)"
    QString ending = {}; // for a name that is typed without one
};

class WaitWindow { // open as long as it lives
public:
    virtual ~WaitWindow() = default;
    virtual void step(qint64 done) = 0;
};

class Service {
public:
    virtual ~Service() = default;

    virtual int alert(const Alert& alert) = 0;                        // number of the button, 0 = closed
    virtual std::optional<QStringList> ask(const Prompt& prompt) = 0; // one value for each field; nullopt = cancelled
    virtual std::optional<QDate> pickDate(QDate start) = 0;
    virtual QString chooseFile(const FileChoice& choice) = 0;                        // empty = cancelled
    virtual std::unique_ptr<WaitWindow> wait(const QString& text, qint64 count) = 0; // count 0 = unknown
    virtual void tone(int hertz, int eighteenths, bool audible) = 0;
    virtual void sound(const QString& wavFile) = 0;
    virtual void view(const QString& textFile) = 0;
    virtual bool print(const TextPrint& print) = 0; // false = not printed

    // Asks for the operator code of a level by running `check`, which shows its own prompts.
    virtual bool operatorCode(int level, const QString& prompt, const std::function<bool()>& check) = 0;
};

Service& service(); // the one installed last

// Puts a service in place for as long as it lives.
class UseService {
public:
    explicit UseService(Service& service);
    ~UseService();
    UseService(const UseService&) = delete;
    UseService& operator=(const UseService&) = delete;

private:
    Service* before_;
};

} // namespace boxes
