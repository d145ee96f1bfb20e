// The workers' packages on their way into the office: on the server, in the transfer folder, waiting for the import.
#pragma once

#include "apps/package/edition/edition.h"
#include "platform/files/folder_list.h"

#include <optional>

namespace package {

using PackageFiles = QList<files::FolderFile>;

// Nothing after a box.
std::optional<PackageFiles> packagesOnServer(const Edition& edition, const QString& dataFolder);

void RODUZUVE_PACKAGE_DOWNLOAD_FROM_INTERNET(const Edition& edition);

// Moves the downloaded packages into the package folder, with a copy of each in the archive.
void RODUZUVE_PACKAGES_MANAGER0();

PackageFiles waitingPackages();

} // namespace package
