#include "platform/windows/browse_drawing.h"

#include "platform/text/numbers.h"
#include "platform/windows/look/fonts.h"
#include "platform/windows/look/pictures.h"

#include <QPainter>
#include <QPixmapCache>

#include <exception>

namespace windows {

namespace {

const QColor ground(0xff, 0xff, 0xff);
const QColor oddGround(0xf6, 0xf8, 0xfb);
const QColor line(0xdd, 0xe3, 0xeb);
const QColor headerGround(0xe6, 0xeb, 0xf2);
const QColor headerLine(0xb9, 0xc3, 0xd1);
const QColor headerText(0x25, 0x33, 0x4a);
const QColor cursorGround(0xcf, 0xe0, 0xfa);
const QColor idleCursorGround(0xe2, 0xe6, 0xec);
constexpr int cursorBar = 4;

// "   12.50" and "12.50" stand to the right; a code such as "00001" does not.
bool looksLikeNumber(QStringView text)
{
    const QStringView number = text.trimmed();
    return !number.isEmpty() && (text.front() == QLatin1Char(' ') || number.contains(QLatin1Char('.')))
        && text::writtenNumber(number, 4).has_value();
}

QColor cellGround(const BrowseCell& cell, const RowLook& look)
{
    if (cell.colours.ground == windowGround) {
        if (look.cursor)
            return look.focus ? cursorGround : idleCursorGround;
        return look.odd ? oddGround : ground;
    }
    const QColor own = colour(cell.colours.ground);
    if (look.cursor)
        return mixed(own, look.focus ? cursorGround : idleCursorGround, 0.25);
    return look.odd ? mixed(own, own.lightness() < 128 ? Qt::white : Qt::black, 0.05) : own;
}

QColor cellText(const BrowseCell& cell, const QColor& on)
{
    if (cell.colours.text == windowGround)
        return textColour({.text = 0, .ground = rgb(on.red(), on.green(), on.blue())});
    return readable(colour(cell.colours.text), on);
}

void drawPicture(QPainter& painter, const QString& name, const QRect& box)
{
    const Picture drawing = picture(name);
    if (drawing.isNull())
        return;
    const QSize size = drawing.size().scaled(box.size(), Qt::KeepAspectRatio).boundedTo(drawing.size());
    const qreal scale = painter.device()->devicePixelRatioF();
    const QString key = QStringLiteral("browse/%1/%2x%3/%4").arg(name).arg(size.width()).arg(size.height()).arg(scale);
    QPixmap pixmap;
    if (!QPixmapCache::find(key, &pixmap)) {
        pixmap = drawing.pixmap(size, scale);
        QPixmapCache::insert(key, pixmap);
    }
    painter.drawPixmap(box.x() + (box.width() - size.width()) / 2, box.y() + (box.height() - size.height()) / 2, pixmap);
}

// A number is never cut: it would read as another one. A text may end in "…"; the whole text is its tooltip.
void drawText(QPainter& painter, const PlacedColumn& column, const BrowseCell& cell, const QRect& box)
{
    const int wide = textWidth(column, cell);
    QFont font = column.font;
    QString text = cell.text;
    if (wide > box.width()) {
        font = fitted(font, text, QSizeF(box.width(), box.height()));
        if (!cell.toTheRight && font.pixelSize() < column.font.pixelSize() - 2) {
            font.setPixelSize(column.font.pixelSize() - 2);
            text = QFontMetrics(font).elidedText(text, Qt::ElideRight, box.width());
        }
    }
    painter.setFont(font);
    painter.drawText(box, int(Qt::AlignVCenter | Qt::TextSingleLine | (cell.toTheRight ? Qt::AlignRight : Qt::AlignLeft)),
                     text);
}

} // namespace

BrowseCell browseCell(const PlacedColumn& column, const tables::Row& row)
{
    BrowseCell cell;
    const BrowseColumn& spec = *column.spec;
    try {
        if (spec.colour)
            cell.colours = spec.colour(row);
        if (spec.picture)
            cell.picture = spec.picture(row);
        else if (spec.value)
            cell.text = spec.value(row);
    } catch (const std::exception&) {
        cell.text = QStringLiteral("?"); // a value that cannot be worked out is not shown as blank or 0
    }
    while (cell.text.endsWith(QLatin1Char(' ')))
        cell.text.chop(1);
    cell.toTheRight = column.isNumber || looksLikeNumber(cell.text);
    if (cell.toTheRight)
        cell.text = cell.text.trimmed();
    return cell;
}

int textWidth(const PlacedColumn& column, const BrowseCell& cell)
{
    return cell.text.isEmpty() ? 0 : QFontMetrics(column.font).horizontalAdvance(cell.text);
}

void drawHeader(QPainter& painter, const BrowseColumns& columns, const BrowseArea& at)
{
    painter.fillRect(at.area, headerGround);
    const int height = QFontMetrics(columns.headerFont()).height();
    for (int place = at.first; place < at.end; ++place) {
        const PlacedColumn& column = columns.placed()[size_t(place)];
        const QRect box(at.area.x() + column.left - at.offset, at.area.y(), column.width, at.area.height());
        const int side = column.isText ? Qt::AlignLeft : Qt::AlignHCenter; // a wide name begins above its texts
        const int margin = column.isText ? BrowseColumns::padding : 2;
        int top = box.y() + 4;
        painter.setPen(headerText);
        painter.setFont(fitted(columns.headerFont(), column.header.join(QLatin1Char('\n')),
                               QSizeF(box.width() - 4, box.height())));
        for (const QString& text : column.header) {
            const QRect row(box.x() + margin, top, box.width() - 2 * margin, height);
            painter.drawText(row, side | Qt::AlignVCenter | Qt::TextSingleLine, text);
            top += height;
        }
        painter.setPen(headerLine);
        painter.drawLine(box.right(), box.top(), box.right(), box.bottom());
    }
    painter.setPen(headerLine);
    painter.drawLine(at.area.bottomLeft(), at.area.bottomRight());
}

void drawRow(QPainter& painter, const BrowseColumns& columns, std::span<const BrowseCell> cells, const BrowseArea& at,
             const RowLook& look)
{
    painter.fillRect(at.area, cellGround({}, look));
    for (int place = at.first; place < at.end; ++place) {
        const PlacedColumn& column = columns.placed()[size_t(place)];
        const BrowseCell& cell = cells[size_t(place - at.first)];
        const QRect box(at.area.x() + column.left - at.offset, at.area.y(), column.width, at.area.height());
        const QColor behind = cellGround(cell, look);
        if (cell.colours.ground != windowGround)
            painter.fillRect(box, behind);
        const QRect inner = box.adjusted(BrowseColumns::padding, 0, -BrowseColumns::padding, 0);
        if (!cell.picture.isEmpty()) {
            drawPicture(painter, cell.picture, box.adjusted(1, 1, -2, -2));
        } else if (!cell.text.isEmpty()) {
            painter.setPen(cellText(cell, behind));
            drawText(painter, column, cell, inner);
        }
        painter.setPen(mixed(behind, line.darker(140), 0.4));
        painter.drawLine(box.right(), box.top(), box.right(), box.bottom());
    }
    if (!look.cursor)
        return;

    // Dark lines with white beside them stand out from every ground.
    const QColor mark = colour(look.focus ? 1 : 8);
    const QRect row = at.area;
    painter.fillRect(row.x(), row.y(), row.width(), 2, mark);
    painter.fillRect(row.x(), row.bottom() - 1, row.width(), 2, mark);
    if (look.editable >= at.first && look.editable < at.end) {
        const PlacedColumn& column = columns.placed()[size_t(look.editable)];
        const QRect box(row.x() + column.left - at.offset, row.y(), column.width, row.height());
        painter.setPen(QPen(mark, 2));
        painter.drawRect(box.adjusted(1, 1, -1, -1));
    }
}

void drawGround(QPainter& painter, const QRect& area)
{
    painter.fillRect(area, ground);
}

} // namespace windows
