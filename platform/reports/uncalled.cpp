#include "platform/reports/uncalled.h"

#include "platform/text/literals.h"

namespace reports {

QString FNDBSTRUCT(const tables::Structure& structure)
{
    QString text;
    for (const tables::Structure::Column& column : structure.columns())
        text += QString::fromLatin1(column.name + ',' + char(column.type))
                + u",%1,%2;"_s.arg(column.width).arg(column.decimals);
    return text;
}

bool CHECKDBELOADED(const QString& driver, const QStringList& loadedDrivers)
{
    return loadedDrivers.contains(driver, Qt::CaseSensitive);
}

} // namespace reports
