#include "apps/galvina/files/free_names.h"

#include "apps/galvina/files/file_texts.h"
#include "platform/text/code_page.h"
#include "platform/text/literals.h"

#include <QDirIterator>
#include <QFileInfo>
#include <QThreadPool>

namespace galvina {

TakenNames::Folder& TakenNames::folderOf(const QString& path)
{
    const QString folderPath = QDir::cleanPath(QFileInfo(path).absolutePath());
    if (const auto known = folders_.find(folderPath); known != folders_.end())
        return *known;
    Folder& folder = folders_[folderPath];
    QDirIterator entries(folderPath, QDir::AllEntries | QDir::Hidden | QDir::System | QDir::NoDotAndDotDot);
    while (entries.hasNext()) {
        const QFileInfo entry = entries.nextFileInfo();
        folder.names.insert(text::upper(entry.fileName()), entry.fileName());
        folder.found.insert(entry.fileName(), files::exact::Stamp::of(entry));
    }
    return folder;
}

std::optional<QString> TakenNames::holder(const QString& path)
{
    const QString name = MyFile_Name(path);
    const QStringList spellings = folderOf(path).names.values(text::upper(name));
    if (spellings.contains(name))
        return path;
    if (spellings.isEmpty())
        return std::nullopt;
    return path.chopped(name.size()) + spellings.first();
}

std::optional<files::exact::Stamp> TakenNames::found(const QString& path)
{
    const auto& found = folderOf(path).found;
    const auto stamp = found.find(MyFile_Name(path));
    return stamp == found.end() ? std::nullopt : std::optional(*stamp);
}

void TakenNames::add(const QString& path)
{
    const QString name = MyFile_Name(path);
    auto& names = folderOf(path).names;
    if (!names.contains(text::upper(name), name))
        names.insert(text::upper(name), name);
}

void TakenNames::remove(const QString& path)
{
    const QString name = MyFile_Name(path);
    folderOf(path).names.remove(text::upper(name), name);
}

QString TakenNames::MyFile_FreeName(const QString& path)
{
    return firstFree(path, u"_copy_", 0, 3);
}

QString TakenNames::numberedName(const QString& path)
{
    return firstFree(path, u"-", 1, 1);
}

QString TakenNames::firstFree(const QString& path, QStringView marker, int first, int digits)
{
    if (!holder(path))
        return path;
    const QString extension = path.mid(withoutExtension(path).size());
    const QString beginning = withoutExtension(path) + marker.toString();
    const QString series = text::upper(MyFile_Name(beginning) + extension);
    for (int number = folderOf(path).nextNumber.value(series, first);; ++number) {
        const QString candidate = beginning + Num_Zero_Format(number, digits) + extension;
        if (!holder(candidate)) {
            folderOf(path).nextNumber[series] = number;
            return candidate;
        }
    }
}

void ChosenFolder::list(const std::function<QString()>& folder)
{
    listing_ = std::make_shared<std::packaged_task<TakenNames()>>([folder] {
        TakenNames names;
        names.holder(QDir(folder()).filePath(u"any"_s));
        return names;
    });
    // One whose name was still being typed is no longer wanted when its turn comes.
    QThreadPool::globalInstance()->start([listing = std::weak_ptr(listing_)] {
        if (const auto wanted = listing.lock())
            (*wanted)();
    });
}

} // namespace galvina
