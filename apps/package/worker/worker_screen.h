// The screen on which a worker spends his day: all machines of the work package, and his new readings among them.
#pragma once

#include "apps/package/edition/edition.h"
#include "platform/text/literals.h"

#include <QString>

namespace package {

// Modal. A box says why the work package cannot be shown.
void COMPANY_PACKAGE_VIEW(Edition edition, const QString& title = u"COMPANY PACKAGE"_s);

} // namespace package
