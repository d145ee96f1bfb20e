// The company package, every machine with its last reading, on its way from the office to the workers.
#pragma once

#include "apps/package/edition/edition.h"

#include <QString>

namespace package {

void COMPANY_PACKAGE_MAKE(const QString& dataFolder);
bool COMPANY_PACKAGE_MAKE1(const QString& dataFolder); // without its first question; false after a box
void COMPANY_PACKAGE_UPLOAD_TO_INTERNET(const Edition& edition);

} // namespace package
