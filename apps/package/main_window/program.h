// The package program from its start to its end.
#pragma once

#include "apps/package/edition/edition.h"

namespace package {

void GLAVNI_MENI(const Edition& edition);

} // namespace package
