// Small functions of the bridge that nothing in the suite calls.
#pragma once

#include "platform/tables/layout.h"

#include <QStringList>

namespace reports {

QString FNDBSTRUCT(const tables::Structure& structure); // "A,C,10,0;B,N,12,2;"
bool CHECKDBELOADED(const QString& driver, const QStringList& loadedDrivers);
inline void DONOTHING() {}

} // namespace reports
