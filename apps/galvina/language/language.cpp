#include "apps/galvina/language/language.h"

#include "platform/files/ini.h"
#include "platform/files/paths.h"
#include "platform/files/write_whole.h"

#include <QDir>
#include <QHash>

namespace galvina {

namespace {

QHash<QString, QString>& table()
{
    static QHash<QString, QString> texts;
    return texts;
}

files::IniFile read(const QString& file)
{
    return files::IniFile(
        QString::fromUtf8(files::readWhole(file).value_or(QByteArray())).remove(QChar::ByteOrderMark));
}

} // namespace

QString translated(const QString& english)
{
    if (english.startsWith(u'[') && english.endsWith(u']')) // such a line of the file would be a section
        return u'[' + translated(english.sliced(1, english.size() - 2)) + u']';
    const QString core = english.trimmed(); // the blanks around a text belong to its place
    const auto found = table().constFind(core.toLower());
    return found == table().constEnd() ? english : QString(english).replace(english.indexOf(core), core.size(), *found);
}

std::vector<Language> languages()
{
    std::vector<Language> found;
    for (const QFileInfo& file : QDir(files::native(u"Language"_s)).entryInfoList({u"*.lng"_s}, QDir::Files)) {
        const files::IniFile ini = read(file.filePath());
        found.push_back({ini.value(u"Language"_s, u"Name"_s).value_or(file.completeBaseName()), file.filePath()});
    }
    if (!found.empty())
        found.insert(found.begin(), {u"English"_s, {}});
    return found;
}

void useLanguage(const Language& language)
{
    table().clear();
    if (language.file.isEmpty())
        return;
    const files::IniFile ini = read(language.file);
    for (const QString& english : ini.keys(u"Texts"_s)) {
        if (const QString text = ini.value(u"Texts"_s, english).value_or(QString()).trimmed(); !text.isEmpty())
            table().insert(english.toLower(), text);
    }
}

QStringList overwriteTexts()
{
    const TtxtGLV words;
    return {words.Overwrite_Ask, words.Overwrite_Rename, words.Overwrite_Replace, words.Overwrite_Skip};
}

} // namespace galvina
