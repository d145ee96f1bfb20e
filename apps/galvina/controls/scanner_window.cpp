#include "apps/galvina/controls/scanner_window.h"

#include "apps/galvina/controls/widgets.h"
#include "apps/galvina/language/language.h"

#include <QGridLayout>
#include <QMouseEvent>
#include <QProgressBar>
#include <QScreen>
#include <QToolButton>
#include <QWindow>

namespace galvina {

TForm_Scanner::TForm_Scanner(QWidget* owner, const std::function<void()>& stop)
    : QFrame(nullptr, Qt::Tool | Qt::FramelessWindowHint | Qt::WindowDoesNotAcceptFocus),
      caption_(new DataLabel(u"lb_caption"_s)), info_(new DataLabel(u"lb_info"_s, Qt::ElideLeft)),
      gauge_(new QProgressBar)
{
    setWindowTitle(u"Search"_s);
    setAttribute(Qt::WA_ShowWithoutActivating);
    setAttribute(Qt::WA_QuitOnClose, false);
    setFrameStyle(QFrame::Box);
    setBackgroundRole(QPalette::Base);
    setAutoFillBackground(true);
    setCursor(Qt::BusyCursor);

    auto* picture = new QLabel;
    picture->setPixmap(icon(u"folder_find"_s).pixmap(40, 40));
    enlargeFont(*caption_, 1.1);
    SetCaption({});
    SetInfo(u"..."_s);
    gauge_->setTextVisible(false);
    gauge_->setFixedHeight(10);
    auto* button = new QToolButton;
    button->setText(translated(u"Stop"_s));
    button->setIcon(icon(u"stop"_s));
    button->setIconSize({28, 28});
    button->setToolButtonStyle(Qt::ToolButtonTextUnderIcon);
    button->setAutoRaise(true);
    button->setCursor(Qt::PointingHandCursor);
    connect(button, &QToolButton::clicked, this, [stop] { stop(); });

    auto* grid = new QGridLayout(this);
    grid->setContentsMargins(14, 10, 10, 10);
    grid->setHorizontalSpacing(14);
    grid->addWidget(picture, 0, 0, 3, 1);
    grid->addWidget(caption_, 0, 1);
    grid->addWidget(gauge_, 1, 1);
    grid->addWidget(info_, 2, 1);
    grid->addWidget(button, 0, 2, 3, 1);
    grid->setColumnStretch(1, 1);
    setFixedSize(475, sizeHint().height());

    // Only a window that belongs to a modal dialog takes clicks while that is open.
    winId();
    if (owner)
        windowHandle()->setTransientParent(owner->windowHandle());
    move((owner ? owner->frameGeometry() : screen()->availableGeometry()).center() - rect().center());
}

void TForm_Scanner::SetCaption(const QString& text)
{
    caption_->setData(text.isEmpty() ? translated(u"Please wait..."_s) : text);
}

void TForm_Scanner::SetInfo(const QString& text)
{
    info_->setData(text);
}

void TForm_Scanner::setProgress(qsizetype done, qsizetype count)
{
    gauge_->setMaximum(int(count));
    gauge_->setValue(int(done));
}

void TForm_Scanner::mousePressEvent(QMouseEvent* event)
{
    grabbed_ = event->pos();
}

void TForm_Scanner::mouseMoveEvent(QMouseEvent* event)
{
    if (event->buttons() & Qt::LeftButton)
        move(event->globalPosition().toPoint() - grabbed_);
}

} // namespace galvina
