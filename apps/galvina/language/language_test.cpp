#include "apps/galvina/language/language.h"

#include <QFile>
#include <QRegularExpression>

#include <gtest/gtest.h>

using namespace galvina;

// A line that is read as a section, or a second line for one text, would silently leave texts untranslated.
TEST(PhotoLanguage, EveryLineOfTheSerbianFileTakesEffectAndKeepsItsPlaceholders)
{
    QFile file(SERBIAN_FILE);
    ASSERT_TRUE(file.open(QIODevice::ReadOnly));
    useLanguage({u"Srpski"_s, file.fileName()});
    const QStringList lines = QString::fromUtf8(file.readAll()).section(u"[Texts]"_s, 1).split(u'\n');
    static const QRegularExpression placeholder(u"%[sd1-9]"_s);
    for (const QString& line : lines) {
        if (line.isEmpty() || line.startsWith(u';'))
            continue;
        const QString english = line.section(u'=', 0, 0);
        EXPECT_EQ(translated(english), line.section(u'=', 1).trimmed()) << qPrintable(line);
        for (const QRegularExpressionMatch& match : placeholder.globalMatch(english))
            EXPECT_TRUE(translated(english).contains(match.captured())) << qPrintable(line);
    }
    EXPECT_EQ(translated(u"[Files]"_s) + translated(u" Size:"_s), u"[Datoteke] Veličina:"_s);
    useLanguage({});
}
