// The long texts of the help boxes.
#pragma once

#include <QStringView>

namespace help {

extern const QStringView generalEnglish;
extern const QStringView generalSerbian;

} // namespace help
