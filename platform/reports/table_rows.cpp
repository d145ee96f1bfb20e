#include "platform/reports/table_rows.h"

namespace reports {

std::optional<Rows::Field> TableRows::field(const QString& name) const
{
    const tables::Structure& structure = *table_.structure();
    const tables::Structure::Column* const found = structure.find(QByteArrayView(name.toLatin1()));
    if (!found)
        return std::nullopt;
    const Field::Kind kind = found->type == tables::FieldType::Number ? Field::Number
                             : found->type == tables::FieldType::Date ? Field::Date
                                                                      : Field::Text;
    return Field{int(found - structure.columns().data()), kind, found->decimals};
}

void TableRows::go(qint64 row)
{
    if (row >= count())
        row_ = {};
    else if (row_.record() != records_[size_t(row)])
        table_.read(records_[size_t(row)], row_);
}

} // namespace reports
