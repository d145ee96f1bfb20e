// A library for library_test.cpp that uses what its host hands over.
#include "platform/libraries/host.h"
#include "platform/text/literals.h"

extern "C" Q_DECL_EXPORT void stamp(libraries::Host& host, QString& answer)
{
    if (host.boxes().alert({.lines = {u"Stamp?"_s}, .buttons = {u"Yes"_s}}) == 1
        && host.writeWhole(u"stamp.txt"_s, host.now().date().toString(Qt::ISODate).toLatin1()))
        answer = u"stamped"_s;
}
