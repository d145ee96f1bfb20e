#include "platform/boxes/windows.h"

#include "platform/boxes/alert_window.h"
#include "platform/boxes/file_window.h"
#include "platform/boxes/prompt_window.h"
#include "platform/boxes/sound.h"
#include "platform/boxes/text_printer.h"
#include "platform/boxes/text_viewer.h"
#include "platform/boxes/wait_screen.h"

#include <QApplication>

namespace boxes {

int Windows::alert(const Alert& alert)
{
    return showAlert(alert);
}

std::optional<QStringList> Windows::ask(const Prompt& prompt)
{
    return showPrompt(prompt);
}

std::optional<QDate> Windows::pickDate(QDate start)
{
    return showCalendar(start);
}

QString Windows::chooseFile(const FileChoice& choice)
{
    return showFileDialog(choice);
}

std::unique_ptr<WaitWindow> Windows::wait(const QString& text, qint64 count)
{
    return showWait(text, count);
}

void Windows::tone(int, int, bool audible)
{
    if (audible)
        QApplication::beep();
}

void Windows::sound(const QString& wavFile)
{
    playSound(wavFile);
}

void Windows::view(const QString& textFile)
{
    showTextFile(textFile);
}

bool Windows::print(const TextPrint& print)
{
    return printWithDialog(print);
}

bool Windows::operatorCode(int, const QString&, const std::function<bool()>& check)
{
    return check();
}

} // namespace boxes
