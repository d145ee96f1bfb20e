#include "libs/kalderixu/cover_page.h"

#include "libs/kalderixu/letters.h"
#include "platform/text/code_page.h"

#include <QRegularExpression>

namespace kalderixu {

RichText SETUP_RTF(libraries::Host& host, const QString& path, const QByteArray& SERBIANCYRILIC)
{
    RichText document = RICHTEXT(host, {.cFile = path,
                                        .aFonts = {"Verdana", "Arial", "Consolas", "Archivo Narrow", "Courier New"},
                                        .lAskOverwrite = true,
                                        .lPickFile = true,
                                        .SERBIANCYRILIC = SERBIANCYRILIC});
    document.lTrimSpaces = true;
    document.PageSetup(
        {.left = 1.75, .right = 1.75, .top = 1, .bottom = 1, .tabWidth = 0.5, .verticalAlignment = "CENTER"});
    return document;
}

QString inCyrillic(QStringView latin)
{
    static const QRegularExpression serbianOrOther(u"([A-Za-zŠĐČĆŽšđčćž]*)([^A-Za-zŠĐČĆŽšđčćž]*)"_s);
    QString result;
    for (const QRegularExpressionMatch& run : serbianOrOther.globalMatch(latin.toString())) {
        result += text::decode(LATIN1250_TO_CYRILIC1251(text::encode(run.captured(1))), text::CodePage::Cyrillic1251);
        result += run.captured(2);
    }
    return result;
}

} // namespace kalderixu
