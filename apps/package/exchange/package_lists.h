// The two lists of the workers' packages: those on the server, and those that wait for the import.
#pragma once

#include "apps/package/edition/edition.h"

#include <QString>

namespace package {

void RODUZUVE_PACKAGES_SHOW_FTP(const Edition& edition, const QString& dataFolder);
void RODUZUVE_PACKAGES_MANAGER(const QString& dataFolder);

} // namespace package
