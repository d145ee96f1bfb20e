#include "platform/windows/browse_columns.h"

#include "platform/look/fonts.h"
#include "platform/text/lines.h"
#include "platform/text/literals.h"

#include <QFontMetrics>

#include <algorithm>
#include <cmath>

namespace windows {

namespace {

constexpr int dateWidth = 10;
constexpr int rowAir = 5;        // above and below the text of a row
constexpr int enoughRows = 5000; // to know how long texts are; a longer one widens its column when it is drawn

QStringList headerOf(const BrowseColumn& column)
{
    QStringList lines = text::captionLines(column.header).mid(0, BrowseColumns::headerLines);
    for (QString& line : lines)
        line = line.trimmed();
    return lines;
}

int widestLine(const QStringList& lines, const QFont& font)
{
    const QFontMetrics metrics(font);
    int widest = 0;
    for (const QString& line : lines)
        widest = std::max(widest, metrics.horizontalAdvance(line));
    return widest;
}

QFont headerFont(const PlacedColumn& column, double scale)
{
    const QFont plain = suiteFont(u"9.Helv"_s, scale);
    const int room = column.width - 4;
    if (widestLine(column.header, plain) <= room)
        return plain;
    const QFont narrow = suiteFont(u"9.Archivo Narrow"_s, scale);
    return fitted(narrow, column.header.join(QLatin1Char('\n')), QSizeF(room, QWIDGETSIZE_MAX));
}

int charactersOf(const tables::Structure::Column* field)
{
    if (!field)
        return 0;
    return field->type == tables::FieldType::Date ? dateWidth : field->width;
}

} // namespace

void BrowseColumns::set(std::vector<BrowseColumn> columns)
{
    placed_.clear();
    columns_ = std::move(columns);
    longest_.assign(columns_.size(), 0);
    widest_.assign(columns_.size(), 0);
}

void BrowseColumns::measure(const tables::Table& table)
{
    std::vector<size_t> measured;
    for (size_t number = 0; number < columns_.size(); ++number) {
        const BrowseColumn& column = columns_[number];
        const auto* field = column.sizedBy.name ? table.structure()->find(column.sizedBy) : nullptr;
        const bool isNumber = field && field->type == tables::FieldType::Number;
        if ((isNumber || (field && field->type == tables::FieldType::Text)) && !column.edited.name)
            measured.push_back(number);
        if (isNumber)
            longest_[number] = 1; // an empty list is filled while it is open: numbers widen their columns then
    }
    int rows = 0;
    table.forEach([&](const tables::Row& row) {
        for (const size_t number : measured) {
            const QByteArrayView text = row.stored(columns_[number].sizedBy).trimmed();
            longest_[number] = std::max({longest_[number], int(text.size()), 1});
        }
        return ++rows < enoughRows;
    });
}

void BrowseColumns::place(const tables::Structure* structure, double scale)
{
    scale_ = scale;
    const QFont font = suiteFont(u"10.Courier"_s, scale);
    const QFont captions = suiteFont(u"9.Helv"_s, scale);
    const QFont narrow = suiteFont(u"9.Archivo Narrow"_s, scale);
    rowHeight_ = QFontMetrics(font).height() + rowAir;
    qsizetype lines = 1;
    placed_.clear();
    for (size_t number = 0; number < columns_.size(); ++number) {
        const BrowseColumn& column = columns_[number];
        if (column.shown && !column.shown())
            continue;
        const auto* field = structure && column.sizedBy.name ? structure->find(column.sizedBy) : nullptr;
        PlacedColumn place{.number = int(number),
                           .spec = &column,
                           .font = column.font.isEmpty() ? font : suiteFont(column.font, scale),
                           .header = headerOf(column),
                           .isText = field && field->type == tables::FieldType::Text,
                           .isNumber = field && field->type == tables::FieldType::Number,
                           .grows = column.pixels <= 0 && column.characters <= 0};
        const QFontMetrics metrics(place.font);
        const int character = metrics.horizontalAdvance(QLatin1Char('0'));
        if (column.pixels > 0) {
            place.width = int(std::lround(column.pixels * scale));
        } else if (column.characters > 0) {
            place.width = int(std::ceil(column.characters * character)) + 2 * padding;
        } else {
            const int characters = longest_[number] > 0 ? longest_[number] : charactersOf(field);
            const int text = std::max(characters * character, int(std::ceil(widest_[number] * scale)));
            const QFont& heading = place.isNumber ? narrow : captions; // so that money stands in view
            place.width = std::max(text, widestLine(place.header, heading)) + 2 * padding;
        }
        place.headerFont = headerFont(place, scale);
        rowHeight_ = std::max(rowHeight_, metrics.height() + rowAir);
        for (qsizetype line = 0; line < place.header.size(); ++line) {
            if (!place.header[line].isEmpty())
                lines = std::max(lines, line + 1);
        }
        placed_.push_back(std::move(place));
    }
    headerLineHeight_ = QFontMetrics(captions).height();
    headerHeight_ = int(lines) * headerLineHeight_ + 8;
    moveUp();
}

bool BrowseColumns::widen(size_t place, int textWidth)
{
    PlacedColumn& column = placed_[place];
    if (!column.grows || textWidth + 2 * padding <= column.width)
        return false;
    widest_[size_t(column.number)] = textWidth / scale_;
    column.width = textWidth + 2 * padding;
    moveUp();
    return true;
}

void BrowseColumns::moveUp()
{
    int left = 0;
    for (PlacedColumn& column : placed_) {
        column.left = left;
        left += column.width;
    }
}

int BrowseColumns::width() const
{
    return placed_.empty() ? 0 : placed_.back().left + placed_.back().width;
}

int BrowseColumns::at(int x) const
{
    for (size_t place = 0; place < placed_.size(); ++place) {
        if (x >= placed_[place].left && x < placed_[place].left + placed_[place].width)
            return int(place);
    }
    return -1;
}

bool BrowseColumns::isEditable(int place) const
{
    if (place < 0 || place >= int(placed_.size()))
        return false;
    const BrowseColumn& column = *placed_[size_t(place)].spec;
    return column.edited.name && !(column.locked && column.locked());
}

int BrowseColumns::nextEditable(int place, int step) const
{
    for (place += step; place >= 0 && place < int(placed_.size()); place += step) {
        if (isEditable(place))
            return place;
    }
    return -1;
}

} // namespace windows
