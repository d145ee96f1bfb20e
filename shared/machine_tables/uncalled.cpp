#include "shared/machine_tables/uncalled.h"

#include "platform/text/numbers.h"
#include "shared/machine_tables/layouts.h"
#include "shared/machine_tables/rows.h"

namespace machine_tables {

using tables::Row;

namespace {

Row blankRow(const tables::TableLayout& layout)
{
    Row row(tables::Structure::of(layout));
    zeroBlankNumbers(row);
    return row;
}

void addNumbers(const Row& row, std::vector<qint64>& sums)
{
    const auto fields = database::VODEVAD_A.fields;
    sums.resize(fields.size());
    for (size_t i = 0; i < fields.size(); ++i)
        if (fields[i].type == tables::FieldType::Number)
            sums[i] = text::add(sums[i], row.hundredths(fields[i].field));
}

} // namespace

tables::TableLayout VODEVAD_DBF(const char* file)
{
    return {file, database::VODEVAD_A.fields};
}

Row VODEVAD__VARIJABLE_POLJA()
{
    return blankRow(database::VODEVAD_A);
}

Row ZUDUVEZE__VARIJABLE_POLJA()
{
    return blankRow(database::ZUDUVEZE);
}

void VODEVAD__POLJA_PRAZNI(Row& row)
{
    row.copyFrom(VODEVAD__VARIJABLE_POLJA());
}

void ZUDUVEZE__POLJA_PRAZNI(Row& row)
{
    row.copyFrom(ZUDUVEZE__VARIJABLE_POLJA());
}

bool VODEVAD__VARIJABLE_PUNIIZ_POLJA(const Row& row, Row& values, std::vector<qint64>& sums)
{
    addNumbers(row, sums);
    return values.copyFrom(row);
}

bool ZUDUVEZE__VARIJABLE_PUNIIZ_POLJA(const Row& row, Row& values)
{
    return values.copyFrom(row);
}

bool VODEVAD__POLJA_PUNIIZ_VARIJABLI(const Row& values, Row& row)
{
    return row.copyFrom(values);
}

bool ZUDUVEZE__POLJA_PUNIIZ_VARIJABLI(const Row& values, Row& row)
{
    return row.copyFrom(values);
}

std::vector<qint64> VODEVAD__VARIJABLE_SUME_POLJA(const tables::Table& table)
{
    std::vector<qint64> sums(database::VODEVAD_A.fields.size());
    table.forEach([&](const Row& row) {
        addNumbers(row, sums);
        return true;
    });
    return sums;
}

} // namespace machine_tables
