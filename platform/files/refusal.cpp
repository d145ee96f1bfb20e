#include "platform/files/refusal.h"

#include "platform/files/system.h"
#include "platform/text/literals.h"

#include <QCoreApplication>

namespace files {

QString refusal(const QString& path, int systemError)
{
    const QString why = qt_error_string(systemError).trimmed(), inTheWay = system::openElsewhere(path);
    if (inTheWay.isEmpty())
        return why;
    return u"%1\n%2\n\nDrugi program još drži ovo otvoreno. Sačekajte malo ili ga zatvorite, pa ponovite.\n"
           "Another program still has this open. Wait a moment or close it, then try again."_s.arg(why, inTheWay);
}

} // namespace files
