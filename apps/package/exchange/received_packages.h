// The workers' packages on their way into the office: on the server, and waiting for the import.
#pragma once

#include "apps/package/edition/edition.h"
#include "platform/files/folder_list.h"

#include <optional>

namespace package {

using PackageFiles = QList<files::FolderFile>;

// Nothing after a box.
std::optional<PackageFiles> packagesOnServer(const Edition& edition, const QString& dataFolder);

void RODUZUVE_PACKAGE_DOWNLOAD_FROM_INTERNET(const Edition& edition);

// Takes in what lies in the transfer folder, unless another program works there.
void RODUZUVE_PACKAGES_MANAGER0();

PackageFiles waitingPackages();

} // namespace package
