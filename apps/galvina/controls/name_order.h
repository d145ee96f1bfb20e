// The order of file and folder names, as people read them: "photo 9" before "Photo 10".
#pragma once

#include <QCollator>

namespace galvina {

inline QCollator nameOrder()
{
    QCollator collator(QLocale().language() == QLocale::C ? QLocale(QLocale::English) : QLocale()); // C knows no order
    collator.setNumericMode(true);
    return collator;
}

} // namespace galvina
