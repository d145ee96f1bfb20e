// The boxes of the exchange, which all have one look. ";" starts a new line.
#pragma once

#include "platform/boxes/boxes.h"
#include "platform/text/literals.h"

namespace package {

inline constexpr QStringView okButton = u"    OK    ";
inline constexpr QStringView cancelButton = u"Cancel";

enum class Ink { Blue, Red };

QString dateOfFile(const QString& file);

// True for the first button.
bool showBox(const QString& text, QStringView title, const QStringList& buttons, int icon, Ink ink);

bool confirm(const QString& text, QStringView title, QStringView button, Ink ink = Ink::Blue); // the other is Cancel
void showSuccess(const QString& text, QStringView title);
void showFailure(const QString& text, QStringView title, QStringView button = okButton);

} // namespace package
