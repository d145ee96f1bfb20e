#include "tools/desk/language_table.h"

#include "platform/dates/user_dates.h"
#include "platform/files/originals.h"
#include "platform/files/paths.h"
#include "platform/files/write_whole.h"
#include "platform/text/literals.h"
#include "tools/desk/ini_store.h"

namespace desk {

void LanguageTable::load(const QString& programFolder, const QString& tool, const QString& language)
{
    const QLocale user = dates::userLocale();
    for (const QString& name : {language.isEmpty() ? QLocale::languageToString(user.language()) : language.left(64),
                                user.nativeLanguageName()})
        for (const QString& folder : {u"/Languages/"_s + tool + u'/', u"/Languages/"_s})
            if (const auto file = files::readWhole(
                    files::ownOrOriginal(programFolder + folder + files::safeName(name) + u".lng"_s))) {
                isSerbian_ = name.startsWith(u"Serbian", Qt::CaseInsensitive);
                return replaceFrom(text::decodeMarked(*file).text);
            }
}

void LanguageTable::replaceFrom(const QString& languageFile)
{
    int lineNumber = 0;
    for (const QString& line : trimmedLines(languageFile)) {
        ++lineNumber;
        if (line.startsWith(u';'))
            continue;
        const QString first = line.section(u'=', 0, 0);
        QString text = line.section(u'=', 1, 1);
        int number = first.trimmed().toInt(); // whole, since "1st" is a text
        if (number == 0 && text.isEmpty()) {
            number = lineNumber;
            text = first;
        }
        if (number >= 1 && number <= texts_.size() && !text.isEmpty())
            texts_[number - 1] = text;
    }
}

} // namespace desk
