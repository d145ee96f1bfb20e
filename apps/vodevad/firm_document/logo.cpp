#include "apps/vodevad/firm_document/logo.h"

#include "platform/files/paths.h"
#include "platform/files/write_whole.h"
#include "platform/text/blanks.h"
#include "platform/text/literals.h"

namespace firm_document {

namespace {

bool opensADocument(const QByteArray& logo)
{
    int depth = 0;
    for (qsizetype at = 0; at < logo.size(); ++at) {
        if (logo[at] == '\\')
            ++at; // an escaped brace is no group
        else if (logo[at] == '{')
            ++depth;
        else if (logo[at] == '}' && --depth == 0)
            return false;
    }
    return depth == 1 && logo.startsWith("{\\rtf");
}

} // namespace

void UBACI_LOGO(const QString& document)
{
    files::makeFolder(u"RTF"_s);
    QByteArray logo = text::withoutTrailingBlanks(files::readWhole(u"RTF\\LOGORTF.RTF"_s).value_or(""));
    while (logo.startsWith(' '))
        logo.remove(0, 1);
    const std::optional<QByteArray> text = files::readWhole(document);
    if (!text || !opensADocument(logo))
        return;
    const qsizetype colours = text->indexOf("blue"); // the colour table ends the opening
    const qsizetype end = colours < 0 ? -1 : text->indexOf('}', colours);
    if (end >= 0 || text->isEmpty())
        std::ignore = files::writeWhole(document, logo + "\r\n" + text->mid(end + 1));
}

} // namespace firm_document
