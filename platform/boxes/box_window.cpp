#include "platform/boxes/box_window.h"

#include "platform/boxes/wait_screen.h"
#include "platform/files/paths.h"
#include "platform/look/fonts.h"
#include "platform/text/literals.h"

#include <QApplication>
#include <QKeyEvent>
#include <QLayout>
#include <QScreen>

namespace boxes {

BoxWindow::BoxWindow(const QString& title, QWidget* owner, bool closeBox) : owner_(owner ? owner : top())
{
    setWindowFlags(Qt::Dialog | Qt::CustomizeWindowHint | Qt::WindowTitleHint
                   | (closeBox ? Qt::WindowSystemMenuHint | Qt::WindowCloseButtonHint : Qt::WindowFlags()));
    setWindowTitle(files::withPathsShown(title));
    setFont(windows::suiteFont(u"9.Helv"_s));
}

int BoxWindow::run()
{
    const PauseWaits pause;
    if (layout() && layout()->sizeConstraint() == QLayout::SetFixedSize)
        adjustSize(); // the window's place depends on it
    ModalWindow::run(owner_);
    return result_;
}

void BoxWindow::finish(int result)
{
    result_ = result;
    end();
}

bool BoxWindow::keyPressed(QKeyEvent& event)
{
    if (event.key() != Qt::Key_Escape)
        return false;
    finish(0);
    return true;
}

int BoxWindow::titleWidth() const
{
    return QFontMetrics(windows::suiteFont(u"11.Verdana Bold"_s)).horizontalAdvance(windowTitle()) + 90;
}

QSize BoxWindow::room() const
{
    const QScreen* screen = owner_ ? owner_->screen() : QApplication::primaryScreen();
    return screen->availableSize() * 0.88; // the frame with the title, and a little air
}

QPushButton* boxButton(const QString& caption, QWidget* parent)
{
    auto* button = new QPushButton(QString(caption).replace(u'&', u"&&"_s), parent);
    button->setCursor(Qt::PointingHandCursor);
    return button;
}

} // namespace boxes
