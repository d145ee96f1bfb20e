// The language of the screens: Serbian texts, alone or beside the English ones, or English alone.
#pragma once

#include <QString>

namespace settings {

struct Language {
    bool serbian = false;

    QString text(const QString& english, const QString& local) const { return serbian ? local : english; }
    QStringView text(QStringView english, QStringView local) const { return serbian ? local : english; }
};

// As stored now. A screen reads it once when it opens and builds all its texts with that value.
Language LANGUAGE_READ();

// Stores the other language and shows which one is on; false = it could not be stored (a box has shown that).
bool LANGUAGE_CHANGE();

} // namespace settings
