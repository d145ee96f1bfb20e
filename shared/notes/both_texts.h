// What becomes of a text that two people have changed at the same time.
#pragma once

#include <QString>

namespace notes {

// Both began with `base`. Changes in different places are both made; of the same lines both versions stay, mine first.
QString bothTexts(const QString& base, const QString& mine, const QString& theirs);

} // namespace notes
