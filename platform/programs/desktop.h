// What the desktop does with other programs. Each system has a file of its own for it.
#pragma once

#include "platform/programs/starter.h"

#include <memory>

class QProcess;

namespace programs {

Outcome openOnDesktop(const QString& nativePathOrAddress, std::chrono::milliseconds patience);

void askToClose(QProcess& program); // its windows, as the user does: it may store what they hold, or ask

inline constexpr QStringView nothingOpensIt = u"Nema programa koji ovo otvara - No program on this computer opens this";

// Deleting the object would kill its program, so it is kept until that ends, even beyond the end of this one.
void letRunOn(std::unique_ptr<QProcess> process);

} // namespace programs
