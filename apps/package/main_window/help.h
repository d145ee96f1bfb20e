// The help boxes of the package program's main window.
#pragma once

#include "apps/package/edition/edition.h"

namespace package {

void GENERALNI_HELP(const Edition& edition); // how the packages travel
void HELP1(const Edition& edition);          // the files and folders that it needs
void XC_LICENCA1();

} // namespace package
