// The HTML above and below the table, set by Qt. One px is one unit of the page.
#pragma once

#include <QImage>
#include <QTextDocument>

#include <map>

namespace reports::engine {

class HtmlBlock : private QTextDocument {
public:
    // What is wider or higher than `room` is made smaller, never cut.
    HtmlBlock(const QString& html, const std::map<QString, QImage>& pictures, QSizeF room);

    double height() const { return size().height() * scale_; }
    void paint(QPainter& painter, double top) const;

private:
    QVariant loadResource(int type, const QUrl& name) override;

    const std::map<QString, QImage>& pictures_;
    double scale_ = 1;
};

} // namespace reports::engine
