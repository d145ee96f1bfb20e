#include "shared/help/help_text.h"

#include "platform/boxes/boxes.h"
#include "platform/files/text_report.h"
#include "platform/text/literals.h"

namespace help {

void show(QStringView text, const QString& title)
{
    files::TextReport file(0);
    for (const QStringView line : text.split(u'\n'))
        file.line(line);
    (void)file.write(u"TXT\\t.txt"_s); // the box shows the text all the same
    boxes::C_PROCITAJ(text.trimmed().toString(), title);
}

} // namespace help
