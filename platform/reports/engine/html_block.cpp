#include "platform/reports/engine/html_block.h"

#include "platform/reports/engine/typeface.h"
#include "platform/text/literals.h"

#include <QAbstractTextDocumentLayout>
#include <QPainter>

#include <algorithm>

namespace reports::engine {

HtmlBlock::HtmlBlock(const QString& html, const std::map<QString, QImage>& pictures, QSizeF room) : pictures_(pictures)
{
    setUndoRedoEnabled(false);
    setDefaultFont(reportFont(32));
    setUseDesignMetrics(true);
    setDocumentMargin(0);
    setDefaultStyleSheet(u"h1, h2, h3, h4, p { margin-top: 0; margin-bottom: 10px }"_s);
    setTextWidth(room.width());
    setHtml(html);
    scale_ = std::min({1.0, room.width() / size().width(), room.height() / std::max(1.0, size().height())});
}

void HtmlBlock::paint(QPainter& painter, double top) const
{
    QAbstractTextDocumentLayout::PaintContext context;
    context.palette.setColor(QPalette::Text, Qt::black); // whatever the desktop's colours are
    painter.save();
    painter.translate(0, top);
    painter.scale(scale_, scale_);
    documentLayout()->draw(&painter, context);
    painter.restore();
}

QVariant HtmlBlock::loadResource(int, const QUrl& name)
{
    if (const auto found = pictures_.find(name.toString()); found != pictures_.end())
        return found->second;
    // Given nothing, Qt would open the file of that name itself.
    QImage clear(1, 1, QImage::Format_ARGB32);
    clear.fill(Qt::transparent);
    return clear;
}

} // namespace reports::engine
