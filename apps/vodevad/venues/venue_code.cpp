#include "apps/vodevad/venues/venue_code.h"

#include "platform/text/code_page.h"

namespace venues {

QString OBJECTCODE(const QString& companyNumber, const QString& city, const QString& venue)
{
    int sum = 0;
    for (const QString& each : {companyNumber, city, venue})
        for (const char character : text::encode(text::upper(each.trimmed())))
            sum += static_cast<unsigned char>(character);
    return QString::number(sum);
}

} // namespace venues
