#include "shared/database/widths.h"

#include "shared/database/fields.h"
#include "shared/database/layouts.h"

#include <stdexcept>

namespace database {

QString keptIn(const tables::TableLayout& layout, tables::Field field, const QString& text)
{
    for (const tables::FieldSpec& spec : layout.fields)
        if (qstrcmp(spec.field.name, field.name) == 0)
            return text.left(spec.width).trimmed();
    throw std::logic_error("the width of a field that the layout does not have");
}

bool holds(const tables::Row& row, tables::Field field, const QString& text)
{
    const qsizetype width = row.stored(field).size(); // 0 in an old table without the field, which holds no text
    const QString wanted = text.trimmed();
    return row.text(field).trimmed() == (width == 0 ? wanted : wanted.left(width).trimmed());
}

bool isSameCompany(const QString& one, const QString& other)
{
    const QString first = one.trimmed(), second = other.trimmed();
    return first == second || keptIn(APFIR, FMBR_, first) == second || first == keptIn(APFIR, FMBR_, second);
}

} // namespace database
