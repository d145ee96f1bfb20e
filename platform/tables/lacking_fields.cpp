#include "platform/tables/lacking_fields.h"

#include "platform/text/literals.h"

#include <QFileInfo>

namespace tables {
namespace {

Result hasFields(const Table& table, const Structure& wanted,
                 const std::function<bool(const Structure::Column&)>& isNeeded)
{
    QStringList lacking;
    for (const Structure::Column& column : wanted.columns())
        if (!table.structure()->find(QByteArrayView(column.name)) && isNeeded(column))
            lacking += QString::fromLatin1(column.name);
    if (lacking.isEmpty())
        return Outcome::Ok;
    return {Outcome::DoesNotFit,
            u"%1 nema polje - has no field: %2\r"_s.arg(QFileInfo(table.file()).fileName(), lacking.join(u", "_s))
                + u"Te vrednosti se ne čuvaju - These values are not stored\r"
                  "Menjaj strukturu baze podataka - Change the structure of the database\r"
                  "Data > Special Operations"_s};
}

} // namespace

Result hasAllFields(const Table& table, const TableLayout& layout)
{
    return hasFields(table, *Structure::of(layout), [](const Structure::Column&) { return true; });
}

Result hasFieldsFor(const Table& table, const Row& values)
{
    return hasFields(table, *values.structure(), [&](const Structure::Column& column) {
        const Field field{column.name.constData()};
        return column.type == FieldType::Number ? values.scaled(field, column.decimals) != 0 : !values.isBlank(field);
    });
}

} // namespace tables
