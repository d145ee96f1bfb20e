#include "apps/package/exchange/messages.h"

namespace package {

namespace {

int chosenButton(const QString& text, QStringView title, const QStringList& buttons, int icon, Ink ink)
{
    return boxes::ALERTBOX({.text = text,
                            .buttons = buttons,
                            .icon = icon,
                            .title = title.toString(),
                            .font = u"HB"_s,
                            .colour = ink == Ink::Red ? u"R"_s : u"B"_s});
}

} // namespace

bool showBox(const QString& text, QStringView title, const QStringList& buttons, int icon, Ink ink)
{
    return chosenButton(text, title, buttons, icon, ink) == 1;
}

bool confirm(const QString& text, QStringView title, QStringView button, Ink ink)
{
    return showBox(text, title, {button.toString(), cancelButton.toString()}, boxes::icons::question, ink);
}

bool confirmRisk(const QString& text, QStringView title, QStringView button, QStringView other)
{
    return chosenButton(text, title, {other.toString(), button.toString()}, boxes::icons::warning, Ink::Red) == 2;
}

void showSuccess(const QString& text, QStringView title)
{
    showBox(text, title, {okButton.toString()}, boxes::icons::information, Ink::Blue);
}

void showFailure(const QString& text, QStringView title, QStringView button)
{
    showBox(text, title, {button.toString()}, boxes::icons::error, Ink::Red);
}

} // namespace package
