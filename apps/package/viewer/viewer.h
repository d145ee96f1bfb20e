// Shows a package: the one that the company has formed, or one with readings that a worker has sent.
#pragma once

#include "platform/text/literals.h"

#include <QString>

namespace package {

// Modal; nothing in the package is changed. A box says why a file cannot be shown.
void PACKAGE_VIEW(const QString& file, const QString& title = u"RODUZUVE PACKAGE"_s);

} // namespace package
