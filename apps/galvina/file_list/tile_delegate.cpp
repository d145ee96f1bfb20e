#include "apps/galvina/file_list/tile_delegate.h"

#include "apps/galvina/file_list/file_model.h"
#include "apps/galvina/file_list/thumbnails.h"
#include "platform/text/literals.h"

#include <QMouseEvent>
#include <QPainter>

namespace galvina {

namespace {

constexpr int margin = 7;

QColor faded(QColor colour, float opacity)
{
    colour.setAlphaF(opacity);
    return colour;
}

QRect namePlace(const QStyleOptionViewItem& option)
{
    const int height = option.fontMetrics.height() + 6;
    return {option.rect.left() + 3, option.rect.bottom() - height - 1, option.rect.width() - 6, height};
}

} // namespace

// Wide enough for the whole name of a counter photo.
QSize TileDelegate::sizeHint(const QStyleOptionViewItem& option, const QModelIndex&) const
{
    return {std::max(side_ + 2 * margin, option.fontMetrics.horizontalAdvance(u"00000-00000000.JPG"_s) + 8),
            margin + side_ + option.fontMetrics.height() + 10};
}

void TileDelegate::paint(QPainter* painter, const QStyleOptionViewItem& option, const QModelIndex& index) const
{
    const FileEntry& entry = model_.entries()[index.row()];
    const QColor accent = option.palette.color(QPalette::Active, QPalette::Highlight);
    const QColor text = option.palette.color(QPalette::Text);
    const bool selected = option.state & QStyle::State_Selected;
    painter->save();
    painter->setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    painter->setPen(selected ? accent : option.state & QStyle::State_HasFocus ? faded(text, 0.3F) : Qt::transparent);
    painter->setBrush(selected ? faded(accent, 0.18F)
                               : faded(text, option.state & QStyle::State_MouseOver ? 0.07F : 0));
    painter->drawRoundedRect(QRectF(option.rect).adjusted(0.5, 0.5, -0.5, -0.5), 6, 6);

    if (model_.isCut(entry))
        painter->setOpacity(0.45);
    const QRect frame(option.rect.center().x() - side_ / 2 + 1, option.rect.top() + margin, side_, side_);
    const QPixmap thumbnail = thumbnails_.shown(entry);
    const int iconSide = std::min(side_, 36 + side_ / 4);
    QRect place({}, thumbnail.isNull() ? QSize(iconSide, iconSide)
                                       : thumbnail.size() / painter->device()->devicePixelRatioF());
    place.moveCenter(frame.center());
    if (thumbnail.isNull()) {
        model_.iconOf(entry).paint(painter, place, Qt::AlignCenter, entry.isImage ? QIcon::Disabled : QIcon::Normal);
    } else {
        painter->fillRect(place.adjusted(-1, -1, 1, 2), faded(text, 0.16F));
        painter->drawPixmap(place, thumbnail);
    }

    const QRect name = namePlace(option);
    painter->setPen(text);
    painter->setFont(option.font);
    painter->drawText(name, Qt::AlignCenter | Qt::TextSingleLine,
                      option.fontMetrics.elidedText(entry.name, Qt::ElideMiddle, name.width()));
    painter->restore();
}

// A click on the name of a selected file changes the name, one on its picture does not.
bool TileDelegate::editorEvent(QEvent* event, QAbstractItemModel*, const QStyleOptionViewItem& option,
                               const QModelIndex&)
{
    return event->type() == QEvent::MouseButtonRelease
           && !namePlace(option).contains(static_cast<QMouseEvent*>(event)->pos());
}

void TileDelegate::updateEditorGeometry(QWidget* editor, const QStyleOptionViewItem& option, const QModelIndex&) const
{
    editor->setGeometry(namePlace(option));
}

} // namespace galvina
