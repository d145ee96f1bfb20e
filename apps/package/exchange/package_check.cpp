#include "apps/package/exchange/package_check.h"

#include "apps/package/edition/package_files.h"
#include "platform/text/literals.h"

#include <algorithm>

namespace package {

namespace {

bool isNumber(QByteArrayView stored)
{
    const QByteArrayView digits = stored.startsWith('-') ? stored.sliced(1) : stored;
    const auto points = digits.count('.');
    return points <= 1
           && std::ranges::count_if(digits, [](char c) { return c >= '0' && c <= '9'; }) + points == digits.size();
}

// Old accounts hold stars, where a number was too long, and dates that are none.
bool holdsAValue(const tables::Row& row, const tables::FieldSpec& spec)
{
    const QByteArrayView stored = row.stored(spec.field).trimmed();
    return spec.type == tables::FieldType::Text || stored.count('*') == stored.size() || isNumber(stored);
}

} // namespace

void clearDamaged(tables::Row& row, const tables::TableLayout& layout)
{
    for (const tables::FieldSpec& spec : layout.fields)
        if (spec.type != tables::FieldType::Text && !isNumber(row.stored(spec.field).trimmed()))
            row.setStored(spec.field, {});
}

tables::Result checkPackage(const tables::Table& package, const tables::TableLayout& layout)
{
    tables::Result result = checkLayout(package, layout);
    if (!result)
        return result;
    package.forEach([&](const tables::Row& row) {
        const auto wrong =
            std::ranges::find_if(layout.fields, [&](const auto& spec) { return !holdsAValue(row, spec); });
        if (wrong != layout.fields.end())
            result = {tables::Outcome::Damaged,
                      u"%1: row %2 has no value in %3"_s.arg(package.file(), QString::number(row.record()),
                                                             QLatin1String(wrong->field.name))};
        return bool(result);
    });
    return result;
}

} // namespace package
