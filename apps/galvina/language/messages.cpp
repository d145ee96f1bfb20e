#include "apps/galvina/language/messages.h"

#include "apps/galvina/language/language.h"
#include "platform/boxes/service.h"

namespace galvina {

namespace {

enum Icon { information = 11, question = 12, error = 13, warning = 14 };

int show(const QString& text, const QString& title, Icon icon, const QStringList& buttons = {u"OK"_s})
{
    const QStringList lines = translated(text).split(u'\n');
    boxes::Alert alert{.lines = lines, .title = translated(title), .icon = icon, .closeBox = true};
    for (const QString& button : buttons)
        alert.buttons += translated(button);
    return boxes::service().alert(alert);
}

} // namespace

void showError(const QString& text)
{
    show(text, u"Error"_s, error);
}

void showWarning(const QString& text)
{
    show(text, u"Warning"_s, warning);
}

void showInformation(const QString& text)
{
    show(text, u"Information"_s, information);
}

bool askYesNo(const QString& text)
{
    return askQuestion(text, {u"Yes"_s, u"No"_s}) == 1;
}

int askQuestion(const QString& text, const QStringList& englishButtons)
{
    return show(text, u"Confirm"_s, question, englishButtons);
}

std::optional<QString> askText(const QString& prompt, const QString& initial)
{
    constexpr int longest = 2000;
    const auto values =
        boxes::service().ask({.title = translated(u"Input Box"_s),
                              .fields = {{.label = translated(prompt), .initial = initial, .width = longest}},
                              .buttons = {translated(u"OK"_s), translated(u"Cancel"_s)}});
    return values ? std::optional(values->value(0)) : std::nullopt;
}

} // namespace galvina
