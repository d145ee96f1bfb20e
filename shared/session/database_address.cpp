#include "shared/session/database_address.h"

#include "platform/text/literals.h"

namespace session {
namespace {

bool isSeparator(QChar c)
{
    return c == u'\\' || c == u'/';
}

qsizetype lastSeparator(const QString& path)
{
    return qMax(path.lastIndexOf(u'\\'), path.lastIndexOf(u'/'));
}

QString lastComponent(const QString& path)
{
    return path.sliced(lastSeparator(path) + 1);
}

QString withoutLastComponent(const QString& path)
{
    const qsizetype cut = lastSeparator(path);
    return cut < 0 ? path : path.first(cut);
}

bool hasDrive(const QString& path)
{
    return path.size() >= 2 && path[0].isLetter() && path[1] == u':';
}

QString joined(const QString& folder, const QString& name)
{
    return folder + QChar(folder.isEmpty() || folder.contains(u'/') ? u'/' : u'\\') + name;
}

} // namespace

DatabaseAddress::DatabaseAddress(const QString& text) : text_(text.trimmed())
{
    while (text_.size() > 1 && (text_.endsWith(u'\\') || text_.endsWith(u'/')))
        text_.chop(1);
    if (hasDrive(text_) || text_.startsWith(u"//"_s) || text_.startsWith(u"\\\\"_s))
        text_.replace(u'/', u'\\'); // the form that other programs of the suite expect
}

DatabaseAddress DatabaseAddress::under(const QString& programFolder, const QString& firm, const QString& year)
{
    return DatabaseAddress(joined(joined(joined(programFolder, u"FIRME"_s), "FIRMA-" + firm), year));
}

QString DatabaseAddress::year() const
{
    return lastComponent(text_);
}

QString DatabaseAddress::firmFolder() const
{
    return withoutLastComponent(text_);
}

QString DatabaseAddress::firm() const
{
    const QString folder = lastComponent(firmFolder());
    return folder.sliced(folder.lastIndexOf(u'-') + 1);
}

QString DatabaseAddress::firmsFolder() const
{
    const QString folder = firmFolder();
    const bool isFirm = lastComponent(folder).startsWith(u"FIRMA-"_s, Qt::CaseInsensitive);
    return isFirm ? withoutLastComponent(folder) : folder;
}

QString DatabaseAddress::baseFolder() const
{
    return withoutLastComponent(firmsFolder());
}

bool DatabaseAddress::isNetwork() const
{
    return text_.contains(u"\\\\"_s);
}

DatabaseAddress DatabaseAddress::withYear(const QString& year) const
{
    return DatabaseAddress(joined(firmFolder(), year));
}

QString partBelow(const QString& folder, const DatabaseAddress& address)
{
    const QString above = DatabaseAddress(folder).text();
    const QString& path = address.text();
    const bool isWindows = hasDrive(path) || address.isNetwork();
    const bool isBelow = !above.isEmpty() && path.size() > above.size() && isSeparator(path[above.size()])
                         && path.startsWith(above, isWindows ? Qt::CaseInsensitive : Qt::CaseSensitive);
    return isBelow ? path.sliced(above.size() + 1) : QString();
}

DatabaseAddress addressNow(const QString& stored, const QString& before, const QString& now)
{
    const DatabaseAddress address(stored);
    const bool isRelative = !stored.isEmpty() && !hasDrive(stored) && !isSeparator(stored.front());
    const QString here = partBelow(now, address), carried = partBelow(before, address);
    // One of the folders may lie in the other, as a backup does. The data belong to the inner one.
    const bool hasMoved = !carried.isEmpty() && (here.isEmpty() || carried.size() < here.size());
    QString part = isRelative ? stored : hasMoved ? carried : QString();
    return part.isEmpty() ? address : DatabaseAddress(joined(DatabaseAddress(now).text(), part.replace(u'\\', u'/')));
}

QString driveOf(const QString& path)
{
    return hasDrive(path) ? path.first(1) : path;
}

QString locationText(const DatabaseAddress& address, const QString& programFolder, bool isCarried)
{
    const QString header = address.isNetwork() ? u"Work in network:"_s
                           : isCarried         ? u"Change drive:"_s
                                               : u"Work in local:"_s;
    return header + u";Start program is to drive "_s + driveOf(programFolder) + u";Database on the location: ;"_s
           + address.text();
}

} // namespace session
