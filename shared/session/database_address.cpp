#include "shared/session/database_address.h"

#include "platform/text/code_page.h"
#include "platform/text/literals.h"

namespace session {
namespace {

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

// The address as it would be if it had moved with the program folder; empty = it did not lie in there, or that has not
// moved.
QString carriedAlong(const DatabaseAddress& address, const ProgramPlace& program)
{
    const QString now = DatabaseAddress(program.now).text();
    QString before = DatabaseAddress(program.before).text();
    if (address.isNetwork() || address.text().isEmpty())
        return {};
    const bool isForeign = hasDrive(address.text()) && !hasDrive(now); // the data came from another system
    if (isForeign && !hasDrive(before))
        return DatabaseAddress::under(now, address.firm(), address.year()).text();
    if (before.isEmpty() && hasDrive(now) && hasDrive(address.text()))
        before = address.text().first(1) + now.sliced(1); // the same folder on another drive
    const bool layInside = !before.isEmpty() && before != now
                           && address.text().startsWith(before + (before.contains(u'/') ? u'/' : u'\\'),
                                                        hasDrive(before) ? Qt::CaseInsensitive : Qt::CaseSensitive);
    return layInside ? DatabaseAddress(now + address.text().sliced(before.size()).replace(u'\\', u'/')).text()
                     : QString();
}

} // namespace

DatabaseAddress::DatabaseAddress(const QString& text) : text_(text.trimmed())
{
    while (text_.size() > 1 && (text_.endsWith(u'\\') || text_.endsWith(u'/')))
        text_.chop(1);
    if (hasDrive(text_) || text_.startsWith(u"//"_s))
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

QString FI_SERVER_PARSIRAJ(const QString& part, const QString& text)
{
    const DatabaseAddress address(text);
    const QString above = withoutLastComponent(address.baseFolder());
    const QString name = part.toUpper();
    const QString value = name == u"GODINA"     ? address.year()
                          : name == u"FIRMA"    ? address.firm()
                          : name == u"DIRFIRME" ? address.firmFolder()
                          : name == u"DIRFIRMI" ? address.firmsFolder()
                          : name == u"DIRBAZE"  ? address.baseFolder()
                          : name == u"DIR"      ? above
                          : name == u"DRAJV"    ? above.first(qMin<qsizetype>(1, above.size()))
                                                : address.text();
    return text::upper(value);
}

Repointed repoint(const QString& stored, const ProgramPlace& program,
                  const std::function<bool(const QString& folder)>& exists)
{
    const DatabaseAddress address(stored);
    const QString startDrive = hasDrive(program.now) ? program.now.first(1) : program.now;
    Repointed result{.address = address.text(), .location = {}, .formerDrive = {}};

    if (const QString carried = carriedAlong(address, program); !carried.isEmpty()) {
        // A copied program folder goes on with the original's data while it reaches them; one on a drive does not.
        if (hasDrive(program.now) || (!exists(address.text()) && exists(carried)))
            result.address = carried;
        if (result.address != address.text())
            result.formerDrive = hasDrive(address.text()) ? address.text().first(1) : address.baseFolder();
    }

    const QString header = address.isNetwork()            ? u"Work in network:"_s
                           : result.formerDrive.isEmpty() ? u"Work in local:"_s
                                                          : u"Change drive:"_s;
    result.location =
        header + ";Start program is to drive " + startDrive + ";Database on the location: ;" + result.address;
    return result;
}

} // namespace session
