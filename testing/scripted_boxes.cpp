#include "testing/scripted_boxes.h"

#include "platform/text/dates.h"

#include <algorithm>

#include <gtest/gtest.h>

namespace {

const char* kindName(ScriptedBoxes::Shown::Kind kind)
{
    static const char* const names[] = {"box",   "prompt",      "date pop-up", "operator code", "text viewer",
                                        "print", "file dialog", "wait window", "tone",          "sound"};
    return names[kind];
}

std::string describe(const ScriptedBoxes::Shown& shown)
{
    QString all = QString::fromLatin1(kindName(shown.kind)) + " \"" + shown.title + "\": " + shown.text;
    for (const boxes::Field& field : shown.fields)
        all += " [" + field.label + "]";
    if (shown.kind == ScriptedBoxes::Shown::Code)
        all += " level " + QString::number(shown.number);
    return all.toStdString();
}

bool mentions(const ScriptedBoxes::Shown& shown, const QString& part)
{
    return shown.title.contains(part) || shown.text.contains(part)
           || std::ranges::any_of(shown.fields, [&](const boxes::Field& field) { return field.label.contains(part); });
}

} // namespace

class ScriptedBoxes::Wait : public boxes::WaitWindow {
public:
    explicit Wait(ScriptedBoxes& script) : script_(script), place_(script.shown_.size() - 1) { ++script_.openWaits_; }
    ~Wait() override { --script_.openWaits_; }
    void step(qint64 done) override { script_.shown_[place_].number = int(done); }

private:
    ScriptedBoxes& script_;
    size_t place_;
};

ScriptedBoxes::ScriptedBoxes() : use_(*this) {}

ScriptedBoxes::~ScriptedBoxes()
{
    for (const Step& step : script_)
        ADD_FAILURE() << "Never came: " << kindName(step.kind) << " \"" << step.part.toStdString() << "\"";
}

void ScriptedBoxes::expect(const QString& part, int button, std::function<void()> meanwhile)
{
    script_.push_back({.kind = Shown::Alert, .part = part, .button = button, .meanwhile = std::move(meanwhile)});
}

void ScriptedBoxes::expectPrompt(const QString& part, const QStringList& typed, std::function<void()> meanwhile)
{
    script_.push_back({.kind = Shown::Prompt, .part = part, .typed = typed, .meanwhile = std::move(meanwhile)});
}

void ScriptedBoxes::cancelPrompt(const QString& part)
{
    script_.push_back({.kind = Shown::Prompt, .part = part});
}

void ScriptedBoxes::expectPeriod(const QString& part, QDate from, QDate to)
{
    expectPrompt(part, {text::dateText(from), text::dateText(to)});
}

void ScriptedBoxes::expectDate(std::optional<QDate> picked)
{
    script_.push_back({.kind = Shown::Date, .part = {}, .date = picked});
}

void ScriptedBoxes::expectFile(const QString& partOfTitleOrStart, const QString& chosen)
{
    script_.push_back({.kind = Shown::File, .part = partOfTitleOrStart, .typed = QStringList{chosen}});
}

void ScriptedBoxes::expectCode(int level, bool right)
{
    script_.push_back({.kind = Shown::Code, .part = QString::number(level), .button = right});
}

void ScriptedBoxes::expectView(const QString& partOfFileName, std::function<void()> meanwhile)
{
    script_.push_back({.kind = Shown::View, .part = partOfFileName, .meanwhile = std::move(meanwhile)});
}

void ScriptedBoxes::expectPrint(const QString& partOfFileName, bool printed)
{
    script_.push_back({.kind = Shown::Print, .part = partOfFileName, .button = printed});
}

const ScriptedBoxes::Shown& ScriptedBoxes::last() const
{
    static const Shown nothing{Shown::Alert};
    const auto found =
        std::find_if(shown_.rbegin(), shown_.rend(), [](const Shown& s) { return s.kind < Shown::Wait; });
    return found == shown_.rend() ? nothing : *found;
}

int ScriptedBoxes::count(Shown::Kind kind) const
{
    return int(std::ranges::count(shown_, kind, &Shown::kind));
}

// The step that answers this box, taken off the script.
std::optional<ScriptedBoxes::Step> ScriptedBoxes::next(Shown shown)
{
    const bool fits = !script_.empty() && script_.front().kind == shown.kind && mentions(shown, script_.front().part);
    shown_.push_back(shown);
    if (!fits) {
        ADD_FAILURE() << "Not expected: " << describe(shown) << "\n  next in the script: "
                      << (script_.empty()
                              ? std::string("nothing")
                              : kindName(script_.front().kind) + (" \"" + script_.front().part.toStdString() + "\""));
        if (++unexpected_ == 50) // a loop that closing the box does not end
            qFatal("The same test has shown 50 boxes that its script does not expect.");
        return {};
    }
    Step step = std::move(script_.front());
    script_.pop_front();
    if (step.meanwhile)
        step.meanwhile();
    return step;
}

int ScriptedBoxes::alert(const boxes::Alert& alert)
{
    const auto step = next({.kind = Shown::Alert,
                            .title = alert.title,
                            .text = alert.lines.join(u'\n'),
                            .buttons = alert.buttons,
                            .icon = alert.icon,
                            .font = alert.font,
                            .colour = alert.colour});
    if (step && step->button > alert.buttons.size())
        ADD_FAILURE() << "The box has no button " << step->button << ": " << alert.title.toStdString();
    return step ? step->button : 0;
}

std::optional<QStringList> ScriptedBoxes::ask(const boxes::Prompt& prompt)
{
    for (;;) {
        const auto step = next(
            {.kind = Shown::Prompt, .title = prompt.title, .text = prompt.lines.join(u'\n'), .fields = prompt.fields});
        if (!step || !step->typed)
            return {};
        QStringList values = *step->typed;
        for (qsizetype i = values.size(); i < qsizetype(prompt.fields.size()); ++i)
            values += prompt.fields[i].initial;
        for (size_t i = 0; i < prompt.fields.size(); ++i) {
            if (values[qsizetype(i)].size() > prompt.fields[i].width)
                ADD_FAILURE() << "Too long for its field: " << values[qsizetype(i)].toStdString();
        }
        QString refused = prompt.refuse ? prompt.refuse(values) : QString();
        if (refused.isEmpty() && prompt.store)
            refused = prompt.store(values);
        if (refused.isEmpty())
            return values;
        shown_.back().text += u'\n' + refused; // the prompt stays open and takes the next answer of the script
    }
}

std::optional<QDate> ScriptedBoxes::pickDate(QDate start)
{
    const auto step = next({.kind = Shown::Date, .text = text::dateText(start)});
    return step ? step->date : std::nullopt;
}

QString ScriptedBoxes::chooseFile(const boxes::FileChoice& choice)
{
    const auto step = next({.kind = Shown::File, .title = choice.title, .text = choice.start + u'\n' + choice.filter});
    return step ? step->typed->first() : QString();
}

std::unique_ptr<boxes::WaitWindow> ScriptedBoxes::wait(const QString& text, qint64)
{
    shown_.push_back({.kind = Shown::Wait, .text = text});
    return std::make_unique<Wait>(*this);
}

void ScriptedBoxes::tone(int hertz, int, bool)
{
    shown_.push_back({.kind = Shown::Tone, .number = hertz});
}

void ScriptedBoxes::sound(const QString& wavFile)
{
    shown_.push_back({.kind = Shown::Sound, .text = wavFile});
}

void ScriptedBoxes::view(const QString& textFile)
{
    next({.kind = Shown::View, .text = textFile});
}

bool ScriptedBoxes::print(const boxes::TextPrint& print)
{
    const auto step = next({.kind = Shown::Print, .text = print.file});
    return step && step->button;
}

bool ScriptedBoxes::operatorCode(int level, const QString& prompt, const std::function<bool()>& check)
{
    if (realCodes_)
        return check();
    const auto step = next({.kind = Shown::Code, .title = QString::number(level), .text = prompt, .number = level});
    return step && step->button;
}
