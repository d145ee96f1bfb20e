#include "apps/galvina/tag_panel/preview.h"

#include "apps/galvina/images/image_file.h"
#include "platform/text/literals.h"

#include <QPainter>

namespace galvina {

namespace {

constexpr QMargins border(6, 6, 6, 6);

} // namespace

Preview::Preview()
{
    setObjectName(u"Viewer_IMG"_s);
    setMinimumSize(60, 60);
    pool_.setMaxThreadCount(1);
    resized_.setSingleShot(true);
    resized_.setInterval(150);
    connect(&resized_, &QTimer::timeout, this, [this] { decode(); });
}

Preview::~Preview()
{
    pool_.clear();
    pool_.waitForDone();
}

void Preview::showFile(const QString& path)
{
    if (path.isEmpty() && path_.isEmpty())
        return; // what showImage() brought stays
    path_ = path;
    image_ = {};
    update();
    decode();
}

void Preview::showImage(const QImage& image)
{
    showFile({});
    image_ = image;
    update();
}

void Preview::decode()
{
    pool_.clear();
    const int request = ++request_;
    if (path_.isEmpty() || !isVisible())
        return;
    pool_.start([this, request, path = path_, box = size().shrunkBy(border) * devicePixelRatioF()] {
        const auto picture = Get_Preview_BitMap(path, box);
        const auto take = [this, request, image = picture ? picture->image : QImage()] {
            if (request == request_)
                image_ = image;
            update();
        };
        QMetaObject::invokeMethod(this, take, Qt::QueuedConnection);
    });
}

void Preview::paintEvent(QPaintEvent*)
{
    if (image_.isNull())
        return;
    QRect place({}, image_.size().scaled(size().shrunkBy(border), Qt::KeepAspectRatio));
    place.moveCenter(rect().center());
    QPainter painter(this);
    painter.setRenderHint(QPainter::SmoothPixmapTransform);
    painter.drawImage(place, image_);
}

void Preview::resizeEvent(QResizeEvent*)
{
    resized_.start();
}

void Preview::showEvent(QShowEvent*)
{
    resized_.start();
}

} // namespace galvina
