#include "platform/files/refusal.h"

#include "platform/files/paths.h"
#include "platform/files/system.h"
#include "platform/files/write_whole.h"
#include "platform/text/literals.h"

#include <QCoreApplication>

namespace files {
namespace {

QString otherProgram(const QString& path)
{
    const QString inTheWay = system::openElsewhere(path);
    return inTheWay.isEmpty()
               ? QString()
               : u"\n%1\n\nDrugi program još drži ovo otvoreno. Sačekajte malo ili ga zatvorite, pa ponovite.\n"
                 "Another program still has this open. Wait a moment or close it, then try again."_s.arg(inTheWay);
}

} // namespace

QString refusal(const QString& path, const QString& why)
{
    return why.trimmed() + otherProgram(path);
}

QString whatKeepsFromWriting(const QString& path)
{
    QString reason;
    return couldBeWritten(path, &reason) ? otherProgram(native(path)) : u'\n' + reason;
}

} // namespace files
