#include "platform/windows/browse_drawing.h"

#include "platform/look/fonts.h"
#include "platform/look/pictures.h"
#include "platform/text/literals.h"
#include "platform/text/numbers.h"

#include <QPainter>
#include <QPixmapCache>

#include <algorithm>
#include <exception>

namespace windows {

namespace {

const QColor ground(0xff, 0xff, 0xff);
const QColor oddGround(0xf6, 0xf8, 0xfb);
const QColor rowLine(0xdd, 0xe3, 0xeb);
const QColor headerGround(0xe6, 0xeb, 0xf2);
const QColor headerLine(0xb9, 0xc3, 0xd1);
const QColor headerText(0x1c, 0x29, 0x40);
const QColor headerSecond(0x51, 0x5e, 0x74);
const QColor headerNumber(0x1d, 0x5f, 0xd1);
const QColor cursorGround(0xcf, 0xe0, 0xfa);
const QColor idleCursorGround(0xe2, 0xe6, 0xec);

// "   12.50", "12.50" and "12.50 %" stand to the right; a code such as "00001" does not.
bool looksLikeNumber(QStringView text)
{
    const QStringView number = text.chopped(text.endsWith(u'%') ? 1 : 0).trimmed();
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
    // Away from the text, so that it reads the better.
    const QColor own = colour(cell.colours.ground);
    const QColor away = textColour({.ground = cell.colours.ground}) == colour(white) ? Qt::black : Qt::white;
    return mixed(own, away, look.cursor ? 0.25 : look.odd ? 0.08 : 0);
}

QColor cellText(const BrowseCell& cell, const QColor& on)
{
    if (cell.colours.text == windowGround)
        return textColour({.ground = rgb(on.red(), on.green(), on.blue())});
    return readable(colour(cell.colours.text), on);
}

void drawPicture(QPainter& painter, const QString& name, const QRect& box)
{
    const Picture drawing = picture(name);
    if (drawing.isNull())
        return;
    const QSize size = drawing.size().scaled(box.size(), Qt::KeepAspectRatio).boundedTo(drawing.size());
    const qreal scale = painter.device()->devicePixelRatioF();
    const QString key = u"browse/%1/%2x%3/%4"_s.arg(name).arg(size.width()).arg(size.height()).arg(scale);
    QPixmap pixmap;
    if (!QPixmapCache::find(key, &pixmap)) {
        pixmap = drawing.pixmap(size, scale);
        QPixmapCache::insert(key, pixmap);
    }
    const QSize gap = (box.size() - size) / 2;
    painter.drawPixmap(box.x() + gap.width(), box.y() + gap.height(), pixmap);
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
    const int side = cell.toTheRight ? Qt::AlignRight : Qt::AlignLeft;
    painter.drawText(box, side | Qt::AlignVCenter | Qt::TextSingleLine, text);
}

// What is in view of a number at the edge of the list would read as another one: "…" stands there in its place.
// False = it is in view whole.
bool drawCutNumber(QPainter& painter, const PlacedColumn& column, const BrowseCell& cell, const QRect& box,
                   const QRect& list)
{
    const int left = std::max(box.left(), box.right() + 1 - textWidth(column, cell));
    const bool cutRight = box.right() > list.right();
    if (!cutRight && left >= list.left())
        return false;
    painter.setFont(column.font);
    painter.drawText(box, (cutRight ? Qt::AlignLeft : Qt::AlignRight) | Qt::AlignVCenter, u"…"_s);
    return true;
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
        cell.text = u"?"_s; // a value that cannot be worked out is not shown as blank or 0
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
    for (int place = at.first; place < at.end; ++place) {
        const PlacedColumn& column = columns.placed()[size_t(place)];
        const QRect box(at.area.x() + column.left - at.offset, at.area.y(), column.width, at.area.height());
        const int side = column.isText ? Qt::AlignLeft : Qt::AlignHCenter; // a wide name begins above its texts
        const int margin = column.isText ? BrowseColumns::padding : 2;
        QRect line(box.x() + margin, box.y() + 4, box.width() - 2 * margin, columns.headerLineHeight());
        painter.setFont(column.headerFont);
        for (const QString& text : column.header) {
            // Most headers say the same in two languages, and many end in the number of their column.
            const bool second = column.header.size() == 2 && &text == &column.header.back();
            const bool number = !text.isEmpty() && text.front().isDigit() && &text == &column.header.back();
            painter.setPen(number ? headerNumber : second ? headerSecond : headerText);
            painter.drawText(line, side | Qt::AlignVCenter | Qt::TextSingleLine, text);
            line.translate(0, line.height());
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
        const bool entry = look.cursor && place == look.editable; // looks like a field to type in
        const QColor behind = entry ? ground : cellGround(cell, look);
        if (entry || cell.colours.ground != windowGround)
            painter.fillRect(box, behind);
        const QRect inner = box.adjusted(BrowseColumns::padding, 0, -BrowseColumns::padding, 0);
        if (!cell.picture.isEmpty()) {
            drawPicture(painter, cell.picture, box.adjusted(1, 1, -2, -2));
        } else if (!cell.text.isEmpty()) {
            painter.setPen(cellText(cell, behind));
            if (!cell.toTheRight || !drawCutNumber(painter, column, cell, inner, at.area))
                drawText(painter, column, cell, inner);
        }
        painter.setPen(mixed(behind, rowLine.darker(140), 0.4));
        painter.drawLine(box.right(), box.top(), box.right(), box.bottom());
    }
}

void drawCursor(QPainter& painter, const BrowseColumns& columns, const BrowseArea& at, const RowLook& look)
{
    // Dark lines with white beside them stand out from every ground.
    const QColor mark = colour(look.focus ? 1 : 8);
    const QRect row = at.area.adjusted(0, -1, 0, 1);
    painter.fillRect(row.x(), row.y() + 2, row.width(), 1, Qt::white);
    painter.fillRect(row.x(), row.bottom() - 2, row.width(), 1, Qt::white);
    painter.fillRect(row.x(), row.y(), row.width(), 2, mark);
    painter.fillRect(row.x(), row.bottom() - 1, row.width(), 2, mark);
    if (look.editable >= at.first && look.editable < at.end) {
        const PlacedColumn& column = columns.placed()[size_t(look.editable)];
        const int left = row.x() + column.left - at.offset;
        painter.fillRect(left - 1, row.y(), 2, row.height(), mark);
        painter.fillRect(left + column.width - 1, row.y(), 2, row.height(), mark);
    }
}

void drawGround(QPainter& painter, const QRect& area)
{
    painter.fillRect(area, ground);
}

} // namespace windows
