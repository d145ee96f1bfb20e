#include "platform/files/move_file.h"

#include "platform/files/paths.h"
#include "platform/files/refusal.h"
#include "platform/files/system.h"
#include "platform/text/literals.h"

#include <QFileInfo>

namespace files {
namespace {

bool move(const QString& from, const QString& to, QString* reason, int patience)
{
    const QString source = native(from), target = native(to);
    std::error_code error;
    if (!system::move(source, target, &error, patience)) {
        if (reason)
            *reason = refusal(source, qt_error_string(error.value()));
        return false;
    }
    const bool isKept = system::flushFolder(QFileInfo(target).path());
    if (!isKept && reason)
        *reason = qt_error_string();
    return isKept;
}

} // namespace

bool moveFile(const QString& from, const QString& to, QString* reason)
{
    return move(from, to, reason, 2000);
}

bool moveFolder(const QString& from, const QString& to, QString* reason)
{
    return move(from, to, reason, 10'000);
}

QString setAside(const QString& damaged, QString* reason)
{
    QString aside = damaged + u".BAD"_s;
    for (int number = 2; exists(aside); ++number)
        aside = damaged + u".BAD%1"_s.arg(number);
    return moveFile(damaged, aside, reason) ? aside : QString();
}

} // namespace files
