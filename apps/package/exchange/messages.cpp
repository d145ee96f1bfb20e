#include "apps/package/exchange/messages.h"

#include "platform/files/paths.h"
#include "platform/text/dates.h"

#include <QFileInfo>

namespace package {

QString dateOfFile(const QString& file)
{
    return text::dateText(QFileInfo(files::native(file)).lastModified().date());
}

bool showBox(const QString& text, QStringView title, const QStringList& buttons, int icon, Ink ink)
{
    return boxes::ALERTBOX({.text = text,
                            .buttons = buttons,
                            .icon = icon,
                            .title = title.toString(),
                            .font = u"HB"_s,
                            .colour = ink == Ink::Red ? u"R"_s : u"B"_s})
           == 1;
}

bool confirm(const QString& text, QStringView title, QStringView button, Ink ink)
{
    return showBox(text, title, {button.toString(), cancelButton.toString()}, boxes::icons::question, ink);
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
