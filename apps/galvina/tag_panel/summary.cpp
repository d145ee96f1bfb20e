#include "apps/galvina/tag_panel/summary.h"

#include "apps/galvina/controls/widgets.h"
#include "apps/galvina/images/image_types.h"
#include "apps/galvina/language/language.h"

#include <QDir>
#include <QGridLayout>
#include <QPainter>

namespace galvina {

namespace {

constexpr QColor withCamera(106, 133, 255);
constexpr QColor withoutCamera(145, 240, 175);
constexpr QColor noSinglePhoto(255, 224, 100);

} // namespace

Summary::Summary() : picture_(new QLabel)
{
    auto* grid = new QGridLayout(this);
    grid->setContentsMargins(16, 8, 16, 8);
    grid->setHorizontalSpacing(18);
    grid->setVerticalSpacing(4);
    picture_->setFixedSize(60, 60);
    grid->addWidget(picture_, 0, 0, 5, 1);
    const Lines names = {u"lb_make"_s,     u"lb_model"_s,      u"lb_software"_s,
                         u"lb_filename"_s, u"lb_quick_info"_s, u"lb_path"_s};
    for (int i = 0; i < int(names.size()); ++i) {
        labels_[i] = new DataLabel(names[i], i < 3 ? Qt::ElideRight : Qt::ElideMiddle);
        grid->addWidget(labels_[i], 1 + i % 3, 1 + i / 3);
    }
    enlargeFont(*labels_[0], 1.5);
    enlargeFont(*labels_[1], 1);
    enlargeFont(*labels_[3], 1.2);
    for (const int row : {0, 4})
        grid->setRowStretch(row, 1);
}

void Summary::showPhoto(const QString& path, const TPhotoInfo& photo)
{
    if (path.isEmpty())
        return show(Qt::transparent, {}, {});
    const QFileInfo file(path);
    const TImgInfo& image = photo.image;
    const QString size = image.Size_X == 0
                             ? translated(u"No information"_s)
                             : u"%1x%2 %3"_s.arg(image.Size_X).arg(image.Size_Y).arg(image.ImageType).trimmed();
    const Lines lines = {photo.tags.Make,
                         photo.tags.Model,
                         photo.tags.Soft,
                         file.fileName(),
                         size,
                         QDir::toNativeSeparators(file.path())};
    if (file.isDir() || !IsSupportedFile(path))
        show(noSinglePhoto, file.isDir() ? u"folder"_s : u"page"_s, lines);
    else if (photo.tags.Make.isEmpty() || photo.tags.Model.isEmpty())
        show(withoutCamera, u"picture"_s, lines);
    else
        show(withCamera, u"camera"_s, lines);
}

void Summary::showSeveral(const QString& heading, const QString& total)
{
    show(noSinglePhoto, u"photos"_s, {heading, total});
}

void Summary::show(const QColor& colour, const QString& drawing, const Lines& lines)
{
    colour_ = colour;
    picture_->setPixmap(icon(drawing).pixmap(picture_->size()));
    for (size_t i = 0; i < lines.size(); ++i)
        labels_[i]->setData(lines[i]);
    // Without a camera the file's lines stand beside the picture.
    for (const int first : {0, 3}) {
        const bool used = !(lines[first] + lines[first + 1] + lines[first + 2]).isEmpty();
        static_cast<QGridLayout*>(layout())->setColumnStretch(1 + first / 3, used);
        for (int i = first; i < first + 3; ++i)
            labels_[i]->setVisible(used);
    }
    update();
}

// The colour is laid thinly over the ground, so that the text reads in every theme.
void Summary::paintEvent(QPaintEvent*)
{
    QColor from = colour_;
    QColor to = colour_;
    from.setAlpha(0);
    to.setAlpha(colour_.alpha() / 3);
    QLinearGradient gradient(rect().topLeft(), rect().bottomRight());
    gradient.setStops({{0, from}, {1, to}});
    QPainter painter(this);
    painter.fillRect(rect(), palette().base());
    painter.fillRect(rect(), gradient);
}

} // namespace galvina
