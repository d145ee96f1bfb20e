#include "tools/desk/appearance.h"

#include "platform/look/fonts.h"
#include "platform/text/literals.h"
#include "tools/desk/ini_store.h"

#include <QColorDialog>
#include <QDialogButtonBox>
#include <QFontDialog>
#include <QPushButton>

namespace desk {
namespace {

int numberOf(const QColor& colour)
{
    return colour.red() | colour.green() << 8 | colour.blue() << 16;
}

int pointsOf(const QString& setting)
{
    const int points = leadingNumber(setting.section(u',', 1, 1));
    return points > 0 ? std::min(points, 72) : 8;
}

void putFirstAmongCustomColours(const QColor& colour)
{
    int at = 0;
    while (at < QColorDialog::customCount() - 1 && QColorDialog::customColor(at) != colour)
        ++at;
    for (; at > 0; --at)
        QColorDialog::setCustomColor(at, QColorDialog::customColor(at - 1));
    QColorDialog::setCustomColor(0, colour);
}

} // namespace

QColor colourOf(int number)
{
    return number < 0 ? QColor() : QColor(number & 0xFF, number >> 8 & 0xFF, number >> 16 & 0xFF);
}

TextStyle styleOf(const QString& setting)
{
    QFont font = windows::suiteFont(u"%1.%2"_s.arg(pointsOf(setting)).arg(setting.section(u',', 0, 0)));
    const int style = leadingNumber(setting.section(u',', 2, 2));
    font.setBold(style & 1);
    font.setItalic(style & 2);
    return {font, colourOf(leadingNumber(setting.section(u',', 3, 3)) & 0xFFFFFF)};
}

std::optional<int> chooseColour(QWidget* owner, const QString& title, const QColor& current)
{
    putFirstAmongCustomColours(current);
    const QColor chosen = QColorDialog::getColor(current, owner, title);
    return chosen.isValid() ? std::optional(numberOf(chosen)) : std::nullopt;
}

std::optional<QString> chooseFont(QWidget* owner, const QString& title, const QString& setting)
{
    auto [font, colour] = styleOf(setting);
    font.setPointSize(pointsOf(setting));
    QFontDialog dialog(owner);
    dialog.setOption(QFontDialog::DontUseNativeDialog); // only Qt's own takes a further button
    dialog.setWindowTitle(title);
    dialog.setCurrentFont(font);

    QPushButton* button = dialog.findChild<QDialogButtonBox*>()->addButton(QString(), QDialogButtonBox::ResetRole);
    const auto useColour = [button, chosen = &colour](const QColor& next) {
        QPixmap sample(48, 14);
        sample.fill(*chosen = next);
        button->setIcon(sample);
        button->setIconSize(sample.size());
    };
    useColour(colour);
    QObject::connect(button, &QPushButton::clicked, [&, current = &colour] {
        if (const std::optional<int> number = chooseColour(&dialog, title, *current))
            useColour(colourOf(*number));
    });
    if (dialog.exec() != QDialog::Accepted)
        return std::nullopt;
    font = dialog.selectedFont();
    return QStringList{font.family().remove(u','), QString::number(font.pointSize()),
                       QString::number(font.bold() + 2 * font.italic()), hexNumber(numberOf(colour))}
        .join(u',');
}

} // namespace desk
