#include "platform/look/pictures.h"

#include "platform/files/paths.h"
#include "platform/look/drawing_list.h"
#include "platform/look/fonts.h"
#include "platform/text/literals.h"

#include <QFile>
#include <QFileInfo>
#include <QHash>
#include <QIconEngine>
#include <QImageReader>
#include <QPainter>
#include <QSvgRenderer>

#include <algorithm>

namespace windows {

class PictureSource {
public:
    virtual ~PictureSource() = default;
    virtual QSize size() const = 0;
    virtual void paint(QPainter& painter, const QRectF& box) const = 0;
};

namespace {

constexpr QSize halfFace(56, 40);   // of the buttons of a list
constexpr double signOfFace = 0.62; // of its height

QRectF inside(const QRectF& box, const QSizeF& size)
{
    QRectF result(QPointF(), size.scaled(box.size(), Qt::KeepAspectRatio));
    result.moveCenter(box.center());
    return result;
}

class File : public PictureSource {
public:
    explicit File(const QImage& image) : image_(image) {}

    QSize size() const override { return image_.size(); }

    void paint(QPainter& painter, const QRectF& box) const override
    {
        painter.setRenderHint(QPainter::SmoothPixmapTransform);
        painter.drawImage(inside(box, image_.size()), image_);
    }

private:
    QImage image_;
};

class Drawing : public PictureSource {
public:
    Drawing(QByteArray drawing, QSize size, const QString& caption = {}) : size_(size), caption_(caption)
    {
        // Titles are written in a face that every system replaces in its own way; ours keeps its width.
        renderer_.load(drawing.replace("Verdana", suiteFont(u"10.Verdana"_s).family().toUtf8()));
    }

    bool isValid() const { return renderer_.isValid(); }

    QSize size() const override { return size_; }

    void paint(QPainter& painter, const QRectF& box) const override
    {
        // A half face has words only on a wide button. Its sign is as large as those of the faces beside it.
        const bool isHalfFace = size_ == halfFace;
        if (caption_.isEmpty() || (isHalfFace && box.width() < box.height() * 2.2)) {
            const double spare = isHalfFace ? box.height() * (1 - signOfFace) / 2 : 0;
            renderer_.render(&painter, inside(box.adjusted(0, spare, 0, -spare), renderer_.viewBoxF().size()));
            return;
        }
        if (box.height() > box.width() * 0.6)
            paintAbove(painter, box);
        else
            paintBeside(painter, box);
    }

private:
    void paintAbove(QPainter& painter, const QRectF& box) const
    {
        const double side = box.height() * 0.58;
        renderer_.render(&painter, QRectF(box.center().x() - side / 2, box.top() + box.height() * 0.08, side, side));
        const QRectF below(box.left() + 3, box.top() + box.height() * 0.7, box.width() - 6, box.height() * 0.26);
        painter.setFont(fitted(suiteFont(u"9.Arial Bold"_s, box.height() / 100), caption_, below.size()));
        painter.drawText(below, Qt::AlignCenter | Qt::TextDontClip, caption_);
    }

    void paintBeside(QPainter& painter, const QRectF& box) const
    {
        // One size for all faces of a toolbar; only a caption that has no room is written smaller.
        const bool narrow = box.width() < box.height() * 4;
        const double side = std::min(box.height() * signOfFace, box.width() * (narrow ? 0.2 : 0.24));
        const double gap = side * (narrow ? 0.18 : 0.25);
        const QFont wanted =
            suiteFont(narrow ? u"9.Arial Bold"_s : u"10.Arial Bold"_s, std::min(box.height() / 38, 1.5));
        const QFont font = fitted(wanted, caption_, {box.width() - side - 3 * gap, box.height()});
        const double textWidth = QFontMetricsF(font).horizontalAdvance(caption_);
        const double left = box.left() + std::max(gap, (box.width() - side - gap - textWidth) / 2);
        renderer_.render(&painter, QRectF(left, box.center().y() - side / 2, side, side));
        painter.setFont(font);
        painter.drawText(QRectF(left + side + gap, box.top(), textWidth + 1, box.height()),
                         Qt::AlignLeft | Qt::AlignVCenter | Qt::TextDontClip, caption_);
    }

    QSize size_;
    QString caption_;
    mutable QSvgRenderer renderer_; // rendering is not const there
};

class Engine : public QIconEngine {
public:
    explicit Engine(const Picture& picture) : picture_(picture) {}

    void paint(QPainter* painter, const QRect& box, QIcon::Mode mode, QIcon::State) override
    {
        painter->save();
        if (mode == QIcon::Disabled)
            painter->setOpacity(painter->opacity() * 0.35);
        painter->setPen(Qt::black);
        picture_.paint(*painter, box);
        painter->restore();
    }

    QPixmap pixmap(const QSize& size, QIcon::Mode mode, QIcon::State state) override
    {
        QPixmap result(size);
        result.fill(Qt::transparent);
        QPainter painter(&result);
        paint(&painter, QRect(QPoint(), size), mode, state);
        return result;
    }

    QSize actualSize(const QSize& size, QIcon::Mode, QIcon::State) override { return size; }
    QIconEngine* clone() const override { return new Engine(*this); }

private:
    Picture picture_;
};

// Pictures of older systems know no transparency; there the ground is white or light grey.
QImage withoutGround(const QImage& image)
{
    const QRgb corner = image.pixel(0, 0);
    if (image.hasAlphaChannel() || (corner != qRgb(255, 255, 255) && corner != qRgb(192, 192, 192)))
        return image;
    QImage result = image.convertToFormat(QImage::Format_ARGB32);
    for (int y = 0; y < result.height(); ++y) {
        const auto line = reinterpret_cast<QRgb*>(result.scanLine(y));
        std::replace(line, line + result.width(), corner, QRgb(0));
    }
    return result;
}

QStringList possibleFiles(const QString& name)
{
    const bool hasEnding = name.lastIndexOf(QLatin1Char('.')) > name.lastIndexOf(QLatin1Char('/'));
    const QString file = name.contains(QLatin1Char('/')) ? name : u"BMP/"_s + name;
    if (!hasEnding)
        return {file + u".GIF"_s, file + u".PNG"_s, file + u".BMP"_s};
    if (name.startsWith(QLatin1Char('/'))) // a full path, or one below the program folder
        return {name, name.mid(1)};
    return {file, name};
}

Picture ownPicture(const QString& name)
{
    for (const QString& file : possibleFiles(name)) {
        const QString path = files::native(file);
        if (!QFileInfo(path).isFile())
            continue;
        QImageReader reader(path);
        reader.setDecideFormatFromContent(true);
        reader.setAutoTransform(true);
        const QImage image = reader.read();
        if (!image.isNull())
            return Picture(std::make_shared<File>(withoutGround(image)));
    }
    return {};
}

// "BMP\xNEW.GIF" is registered as XNEW, but "DBF\1.BMP" as DBF/1, so that it is no other picture's number. What lies
// in any other folder has no drawing.
QString registryName(const QString& path)
{
    QStringList parts = path.toUpper().split(QLatin1Char('/'), Qt::SkipEmptyParts);
    if (parts.isEmpty())
        return {};
    QString name = parts.takeLast();
    if (const qsizetype point = name.lastIndexOf(QLatin1Char('.')); point >= 0)
        name.truncate(point);
    const QString folder = parts.isEmpty() ? QString() : parts.last();
    if (folder == QLatin1String("DBF"))
        return u"DBF/"_s + name;
    return folder.isEmpty() || folder == QLatin1String("BMP") ? name : QString();
}

Picture drawn(const QString& key, const char* name, QSize size, const char* caption)
{
    static QHash<QString, Picture> drawings;
    if (const auto known = drawings.constFind(key); known != drawings.constEnd())
        return *known;
    QFile file(u":/pictures/%1.svg"_s.arg(QLatin1String(name)));
    if (!file.open(QIODevice::ReadOnly))
        return {};
    const auto source = std::make_shared<Drawing>(file.readAll(), size, QString::fromUtf8(caption));
    return *drawings.insert(key, source->isValid() ? Picture(source) : Picture());
}

std::vector<DrawingEntry>& registered()
{
    static std::vector<DrawingEntry> entries;
    return entries;
}

Picture drawing(const QString& key)
{
    for (const DrawingEntry& entry : drawingList()) {
        if (key.compare(QLatin1String(entry.name), Qt::CaseInsensitive) != 0)
            continue;
        return drawn(key, entry.drawing, {entry.width, entry.height}, entry.caption);
    }
    return drawn(key, key.toLower().toLatin1(), {32, 32}, "");
}

} // namespace

DrawingList::DrawingList(std::span<const DrawingEntry> entries)
{
    registered().insert(registered().end(), entries.begin(), entries.end());
}

const std::vector<DrawingEntry>& drawingList()
{
    return registered();
}

QSize Picture::size() const
{
    return source_ ? source_->size() : QSize(0, 0);
}

void Picture::paint(QPainter& painter, const QRectF& box) const
{
    if (!source_ || box.isEmpty())
        return;
    painter.save();
    painter.setRenderHint(QPainter::Antialiasing);
    source_->paint(painter, box);
    painter.restore();
}

QPixmap Picture::pixmap(QSize size, qreal scale) const
{
    if (!source_)
        return {};
    const QSize wanted = size.isEmpty() ? source_->size() : size;
    QPixmap result(wanted * scale);
    result.setDevicePixelRatio(scale);
    result.fill(Qt::transparent);
    QPainter painter(&result);
    paint(painter, QRectF(QPointF(), QSizeF(wanted)));
    return result;
}

QIcon Picture::icon() const
{
    return source_ ? QIcon(new Engine(*this)) : QIcon();
}

Picture picture(const QString& name)
{
    QString path = name.trimmed();
    if (bool isNumber = false; path.toInt(&isNumber), isNumber) // asked for in every cell of a list
        return drawing(path);
    path.replace(QLatin1Char('\\'), QLatin1Char('/'));
    if (path.isEmpty())
        return {};
    const Picture own = ownPicture(path);
    return own.isNull() ? drawing(registryName(path)) : own;
}

Picture picture(int number)
{
    return drawing(QString::number(number));
}

Picture drawnPicture(const QByteArray& svg, QSize size)
{
    const auto source = std::make_shared<Drawing>(svg, size);
    return source->isValid() ? Picture(source) : Picture();
}

} // namespace windows
