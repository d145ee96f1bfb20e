#include "platform/windows/look/pictures.h"

#include "platform/windows/look/drawing_list.h"
#include "platform/windows/look/fonts.h"

#include <QDir>
#include <QFile>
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
    explicit Drawing(const DrawingEntry& entry) : entry_(entry)
    {
        QFile file(QStringLiteral(":/pictures/%1.svg").arg(QLatin1String(entry.drawing)));
        if (!file.open(QIODevice::ReadOnly))
            return;
        // Titles are written in a face that every system replaces in its own way; ours keeps its width.
        renderer_.load(file.readAll().replace("Verdana", suiteFont(QStringLiteral("10.Verdana")).family().toUtf8()));
    }

    bool isValid() const { return renderer_.isValid(); }

    QSize size() const override { return {entry_.width, entry_.height}; }

    void paint(QPainter& painter, const QRectF& box) const override
    {
        const QString caption = QString::fromUtf8(entry_.caption);
        if (caption.isEmpty()) {
            renderer_.render(&painter, inside(box, renderer_.viewBoxF().size()));
            return;
        }
        if (box.height() > box.width() * 0.6)
            paintAbove(painter, box, caption);
        else
            paintBeside(painter, box, caption);
    }

private:
    void paintAbove(QPainter& painter, const QRectF& box, const QString& caption) const
    {
        const double side = box.height() * 0.58;
        renderer_.render(&painter, QRectF(box.center().x() - side / 2, box.top() + box.height() * 0.08, side, side));
        const QRectF below(box.left() + 3, box.top() + box.height() * 0.7, box.width() - 6, box.height() * 0.26);
        painter.setFont(fitted(suiteFont(QStringLiteral("9.Arial Bold"), box.height() / 100), caption, below.size()));
        painter.drawText(below, Qt::AlignCenter | Qt::TextDontClip, caption);
    }

    void paintBeside(QPainter& painter, const QRectF& box, const QString& caption) const
    {
        const double side = std::min(box.height() * 0.62, box.width() * 0.24);
        const double gap = side * 0.25;
        // One size for all faces of a toolbar; only a caption that has no room is written smaller.
        const bool narrow = box.width() < box.height() * 4;
        const QFont wanted = suiteFont(narrow ? QStringLiteral("8.Arial Bold") : QStringLiteral("10.Arial Bold"),
                                       std::min(box.height() / 40, 1.5));
        const QFont font = fitted(wanted, caption, {box.width() - side - 3 * gap, box.height()});
        const double textWidth = QFontMetricsF(font).horizontalAdvance(caption);
        const double left = box.left() + std::max(gap, (box.width() - side - gap - textWidth) / 2);
        renderer_.render(&painter, QRectF(left, box.center().y() - side / 2, side, side));
        painter.setFont(font);
        painter.drawText(QRectF(left + side + gap, box.top(), textWidth + 1, box.height()),
                         Qt::AlignLeft | Qt::AlignVCenter | Qt::TextDontClip, caption);
    }

    const DrawingEntry& entry_;
    mutable QSvgRenderer renderer_; // rendering is not const there
};

class Engine : public QIconEngine {
public:
    Engine(const Picture& picture, const QColor& text) : picture_(picture), text_(text) {}

    void paint(QPainter* painter, const QRect& box, QIcon::Mode mode, QIcon::State) override
    {
        painter->save();
        if (mode == QIcon::Disabled)
            painter->setOpacity(painter->opacity() * 0.35);
        painter->setPen(text_);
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
    QColor text_;
};

QString& pictureFolder()
{
    static QString folder;
    return folder;
}

// The user's files come from systems that do not tell "xnew.gif" from "xNEW.GIF".
QString existingFile(const QString& name)
{
    if (pictureFolder().isEmpty())
        return {};
    QString path = pictureFolder();
    for (const QString& part : name.split(QLatin1Char('/'), Qt::SkipEmptyParts)) {
        const QStringList entries = QDir(path).entryList(QDir::AllEntries | QDir::NoDotAndDotDot);
        const auto found = std::find_if(entries.begin(), entries.end(), [&](const QString& entry) {
            return entry.compare(part, Qt::CaseInsensitive) == 0;
        });
        if (found == entries.end())
            return {};
        path += QLatin1Char('/') + *found;
    }
    return path;
}

Picture ownPicture(const QString& name)
{
    const QString file = name.contains(QLatin1Char('/')) ? name : QStringLiteral("BMP/") + name;
    const bool hasEnding = file.lastIndexOf(QLatin1Char('.')) > file.lastIndexOf(QLatin1Char('/'));
    for (const char* ending : {"", ".GIF", ".PNG", ".BMP"}) {
        if ((*ending == 0) != hasEnding)
            continue;
        const QString path = existingFile(file + QLatin1String(ending));
        if (path.isEmpty())
            continue;
        QImageReader reader(path);
        reader.setDecideFormatFromContent(true);
        const QImage image = reader.read();
        if (!image.isNull())
            return Picture(std::make_shared<File>(image));
    }
    return {};
}

// The registry knows "BMP\xNEW.GIF" as XNEW and "DBF\1.BMP" as DBF/1, so that it is no other picture's number.
QString registryName(QString name)
{
    const qsizetype point = name.lastIndexOf(QLatin1Char('.'));
    if (point > name.lastIndexOf(QLatin1Char('/')))
        name.truncate(point);
    name = name.toUpper();
    return name.startsWith(QLatin1String("BMP/")) ? name.mid(4) : name;
}

Picture drawing(const QString& name)
{
    static QHash<QString, Picture> drawn;
    const QString key = registryName(name);
    if (const auto known = drawn.constFind(key); known != drawn.constEnd())
        return *known;
    for (const DrawingEntry& entry : drawingList()) {
        if (key.compare(QLatin1String(entry.name), Qt::CaseInsensitive) != 0)
            continue;
        const auto source = std::make_shared<Drawing>(entry);
        return *drawn.insert(key, source->isValid() ? Picture(source) : Picture());
    }
    return {};
}

} // namespace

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

QPixmap Picture::pixmap(QSize size, qreal scale, const QColor& text) const
{
    if (!source_)
        return {};
    const QSize wanted = size.isEmpty() ? source_->size() : size;
    QPixmap result(wanted * scale);
    result.setDevicePixelRatio(scale);
    result.fill(Qt::transparent);
    QPainter painter(&result);
    painter.setPen(text);
    paint(painter, QRectF(QPointF(), QSizeF(wanted)));
    return result;
}

QIcon Picture::icon(const QColor& text) const
{
    return source_ ? QIcon(new Engine(*this, text)) : QIcon();
}

Picture picture(const QString& name)
{
    QString path = name.trimmed();
    path.replace(QLatin1Char('\\'), QLatin1Char('/'));
    while (path.startsWith(QLatin1Char('/')))
        path.remove(0, 1);
    const Picture own = ownPicture(path);
    return own.isNull() ? drawing(path) : own;
}

Picture picture(int number)
{
    return drawing(QString::number(number));
}

void setPictureFolder(const QString& programFolder)
{
    pictureFolder() = programFolder;
}

} // namespace windows
