#include "platform/tables/layout.h"

#include <algorithm>

namespace tables {

std::shared_ptr<const Structure> Structure::of(const TableLayout& layout)
{
    std::vector<Column> columns;
    for (const FieldSpec& spec : layout.fields)
        columns.push_back({QByteArray(spec.field.name).toUpper(), spec.type, spec.width, spec.decimals, 0});
    return std::make_shared<const Structure>(std::move(columns));
}

Structure::Structure(std::vector<Column> columns) : columns_(std::move(columns))
{
    for (Column& column : columns_) {
        column.offset = rowLength_;
        rowLength_ += column.width;
    }
}

const Structure::Column* Structure::find(Field field) const
{
    return find(QByteArrayView(field.name));
}

const Structure::Column* Structure::find(QByteArrayView name) const
{
    const auto found = std::ranges::find_if(columns_, [&](const Column& column) {
        return QByteArrayView(column.name).compare(name, Qt::CaseInsensitive) == 0;
    });
    return found == columns_.end() ? nullptr : &*found;
}

bool Structure::operator==(const Structure& other) const
{
    return std::ranges::equal(columns_, other.columns_, [](const Column& a, const Column& b) {
        return a.name == b.name && a.type == b.type && a.width == b.width && a.decimals == b.decimals;
    });
}

} // namespace tables
