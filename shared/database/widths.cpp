#include "shared/database/widths.h"

#include "platform/text/code_page.h"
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

QString companyKey(const QString& number)
{
    return text::upper(keptIn(APFIR, FMBR_, number.trimmed()));
}

bool isSameCompany(const QString& one, const QString& other)
{
    return companyKey(one) == companyKey(other);
}

QString venueKey(const QString& companyNumber, const QString& city, const QString& name)
{
    return companyKey(companyNumber) + u'\n' + text::upper(keptIn(APS, MESTO_, city.trimmed())) + u'\n'
           + text::upper(keptIn(APS, OBJEKAT_, name.trimmed()));
}

QString venueKey(const tables::Row& machine)
{
    return venueKey(machine.text(JMBR_), machine.text(MESTO_), machine.text(OBJEKAT_));
}

} // namespace database
