// Shows all boxes as windows. application::run() keeps one for as long as the program runs.
#pragma once

#include "platform/boxes/service.h"

namespace boxes {

class Windows : private Service {
public:
    Windows() : use_(*this) {}

private:
    int alert(const Alert& alert) override;
    std::optional<QStringList> ask(const Prompt& prompt) override;
    std::optional<QDate> pickDate(QDate start) override;
    QString chooseFile(const FileChoice& choice) override;
    std::unique_ptr<WaitWindow> wait(const QString& text, qint64 count) override;
    void tone(int hertz, int eighteenths, bool audible) override;
    void sound(const QString& wavFile) override;
    void view(const QString& textFile) override;
    bool print(const TextPrint& print) override;
    bool operatorCode(int level, const QString& prompt, const std::function<bool()>& check) override;

    UseService use_;
};

} // namespace boxes
