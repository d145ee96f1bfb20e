#include "tools/snapview/photo_viewer.h"

#include "platform/boxes/boxes.h"
#include "platform/files/folder_list.h"
#include "platform/files/paths.h"
#include "platform/look/fonts.h"
#include "platform/modal/modal.h"
#include "platform/text/literals.h"

#include <QFileInfo>
#include <QImageReader>
#include <QKeyEvent>
#include <QPainter>
#include <QRegularExpression>

#include <algorithm>

namespace snapview {

namespace {

// Qt refuses pictures of more than 33 million points, and phones take larger ones. A smaller reading still shows
// every digit on the largest screen.
QPixmap read(const QString& photo)
{
    constexpr QSize enough(4096, 4096);
    QImageReader reader(photo);
    if (reader.format().startsWith("svg")) // a drawing: it can take minutes and all memory
        return {};
    reader.setAutoTransform(true); // cameras note how they were held
    if (const QSize size = reader.size(); size != size.boundedTo(enough))
        reader.setScaledSize(size.scaled(enough, Qt::KeepAspectRatio));
    return QPixmap::fromImageReader(&reader);
}

class PhotoWindow : public windows::ModalWindow {
public:
    PhotoWindow(const QStringList& photos, QSize size) : photos_(photos)
    {
        setAttribute(Qt::WA_OpaquePaintEvent);
        resize(size);
        go(0);
    }

private:
    void go(qsizetype to)
    {
        at_ = std::clamp<qsizetype>(to, 0, photos_.size() - 1);
        photo_ = read(photos_[at_]);
        setWindowTitle(u"Foto %1 / %2   [Enter] [Backspace] [Space] [Esc]"_s.arg(at_ + 1).arg(photos_.size()));
        update();
    }

    bool keyPressed(QKeyEvent& event) override
    {
        switch (event.key()) {
        case Qt::Key_Return:
        case Qt::Key_Enter: go(at_ + 1); return true;
        case Qt::Key_Backspace: go(at_ - 1); return true;
        case Qt::Key_Space:
            isNamed_ = !isNamed_;
            update();
            return true;
        case Qt::Key_Escape: end(); return true;
        default: return false;
        }
    }

    void paintEvent(QPaintEvent*) override
    {
        QPainter painter(this);
        painter.fillRect(rect(), Qt::black);
        painter.setRenderHint(QPainter::SmoothPixmapTransform);
        painter.setFont(windows::suiteFont(u"12.Arial Bold"_s));
        painter.setPen(Qt::white);
        if (photo_.isNull()) {
            painter.drawText(rect(), Qt::AlignCenter,
                             u"Fotografija ne može da se prikaže\n"
                             "The photo cannot be shown"_s);
        } else {
            QRect box(QPoint(), photo_.size().scaled(size(), Qt::KeepAspectRatio));
            box.moveCenter(rect().center());
            painter.drawPixmap(box, photo_);
        }
        if (!isNamed_ && !photo_.isNull())
            return;
        const QRect below(0, height() - 32, width(), 32);
        painter.fillRect(below, QColor(0, 0, 0, 160));
        painter.drawText(below, Qt::AlignCenter, QFileInfo(photos_[at_]).fileName());
    }

    const QStringList photos_;
    qsizetype at_ = 0;
    QPixmap photo_;
    bool isNamed_ = false;
};

} // namespace

Wish fromArguments(const QStringList& arguments)
{
    static const QRegularExpression size(u"^/(\\d{2,5})x(\\d{2,5})$"_s);
    Wish wish;
    for (const QString& argument : arguments) {
        if (const auto found = size.match(argument); found.hasMatch())
            wish.size = {found.captured(1).toInt(), found.captured(2).toInt()};
        else if (argument != u"/win" && wish.pattern.isEmpty())
            wish.pattern = argument;
    }
    return wish;
}

QStringList photosFor(const QString& pattern)
{
    const qsizetype end = std::max(pattern.lastIndexOf(u'\\'), pattern.lastIndexOf(u'/')) + 1;
    const QString folder = pattern.first(end);
    const QString wish = pattern.sliced(end);
    const QString beginning = wish.section(u'?', 0, 0) + u'*'; // the others, many thousands, are not looked at
    QString name = QRegularExpression::escape(wish);
    name.replace(u"\\?"_s, u".?"_s).replace(u"\\*"_s, u".*"_s);
    const QRegularExpression wanted(QRegularExpression::anchoredPattern(name),
                                    QRegularExpression::CaseInsensitiveOption);
    QStringList photos;
    for (const files::FolderFile& file : files::folderList(folder, beginning))
        if (wanted.match(file.name).hasMatch())
            photos += files::native(folder + file.name);
    // Without the ending, since "-" comes before ".": the first photo of a day has no number, the second one "-1".
    std::ranges::stable_sort(photos, {},
                             [](const QString& photo) { return QFileInfo(photo).completeBaseName().toUpper(); });
    return photos;
}

void show(const Wish& wish)
{
    const QStringList photos = photosFor(wish.pattern);
    if (photos.isEmpty())
        return boxes::C_GRESKA(u"Nema fotografije - There is no photo:\r"_s + wish.pattern);
    PhotoWindow(photos, wish.size).run(nullptr);
}

} // namespace snapview
