#include "apps/galvina/files/uncalled.h"

#include "apps/galvina/files/folder_walk.h"
#include "platform/files/paths.h"
#include "platform/files/write_whole.h"
#include "platform/programs/starter.h"

#include <QDir>

namespace galvina {

QString GetMyDir(const QString& subfolder, bool create)
{
    const QString folder = files::GDE_EXE() + u'/' + subfolder;
    if (create)
        files::makeFolder(folder);
    return MyFolder_Path(files::native(folder));
}

QString MyFolder_WinTemp()
{
    return MyFolder_Path(QDir::tempPath());
}

QString MyFolder_Path(const QString& folder)
{
    return folder.endsWith(u'/') ? folder : folder + u'/';
}

QString MyFile_Path(const QString& path)
{
    return path.left(path.lastIndexOf(u'/') + 1);
}

bool IsParentDir(const QString& name)
{
    return name == u"." || name == u"..";
}

QString DEL_FromBegin(const QString& text, qsizetype count)
{
    return text.mid(count);
}

qint64 MyFile_Size(const QString& path)
{
    const QFileInfo file(path);
    return file.isFile() ? file.size() : 0;
}

qint64 MyFolder_Size(const QString& folder)
{
    qint64 size = 0;
    walkFolder(folder, Subfolders::All, [&](const QFileInfo& entry) {
        size += entry.isFile() && !entry.isSymbolicLink() ? entry.size() : 0;
        return true;
    });
    return size;
}

QString MyFile_ShortName(const QString& path)
{
    return path;
}

bool GotoURL(const QString& target)
{
    return programs::DC_SPAWNURL(target).started;
}

bool MyFile_Execute(const QString& file, const QStringList& parameters, const QString& folder)
{
    return parameters.isEmpty() ? GotoURL(file) : programs::start(file, parameters, folder).started;
}

QDateTime MyFile_Date(const QString& path, int which)
{
    const QFileInfo file(path);
    return which == 1 ? file.birthTime() : which == 2 ? file.lastRead() : file.lastModified();
}

bool Text_SaveToFile(const QString& text, const QString& path)
{
    return files::exact::writeWhole(path, text.toUtf8());
}

} // namespace galvina
