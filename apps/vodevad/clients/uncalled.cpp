#include "apps/vodevad/clients/uncalled.h"

#include "platform/boxes/boxes.h"
#include "platform/files/text_report.h"

namespace clients {

void STAMPAJ(const std::vector<QStringList>& rows)
{
    files::TextReport report;
    for (const QStringList& row : rows) {
        report.line(u" ");
        for (const QString& text : row.first(std::min<qsizetype>(5, row.size())))
            report.line(text);
        report.line(u" ");
    }
    boxes::LISTAJ(report, u"LIST"_s);
}

} // namespace clients
