#include "shared/settings/letterhead.h"

#include "platform/files/paths.h"
#include "platform/text/literals.h"

namespace settings {

namespace {

QString installed(QStringView name)
{
    for (const QString& folder : {files::GDE_EXE(), letterheadFolder.toString()}) {
        if (const QString path = u"%1\\%2"_s.arg(folder, name); files::exists(path))
            return path;
    }
    return {};
}

} // namespace

QString installedLogo()
{
    return installed(logoFile);
}

QString installedSignature()
{
    return installed(signatureFile);
}

} // namespace settings
