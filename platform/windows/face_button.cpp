#include "platform/windows/face_button.h"

#include "platform/look/fonts.h"
#include "platform/text/literals.h"

#include <QFocusEvent>
#include <QKeyEvent>
#include <QStyleOptionButton>
#include <QStylePainter>

#include <algorithm>

namespace windows {

FaceButton::FaceButton(QWidget* parent) : QPushButton(parent)
{
    // The typed value is stored before the focus goes to the button; the form moves it then.
    setFocusPolicy(Qt::TabFocus);
    setAutoDefault(false);
    setCursor(Qt::PointingHandCursor);
}

void FaceButton::setCaption(const QString& lines)
{
    if (caption_ == lines)
        return;
    caption_ = lines;
    setText(picture_.isEmpty() ? QString(lines).replace(u'&', u"&&"_s) : QString());
    setAccessibleName(lines.isEmpty() ? picture_ : lines);
    fit();
}

void FaceButton::setPictureName(const QString& name)
{
    drawing_ = picture(name);
    picture_ = drawing_.isNull() ? QString() : name;
    if (caption_.isEmpty())
        setAccessibleName(name);
}

void FaceButton::setColours(Colours colours)
{
    if (colours_ == colours)
        return;
    colours_ = colours;
    QPalette look;
    if (colours.ground != windowGround)
        look.setColor(QPalette::Button, colour(colours.ground));
    if (colours != Colours{})
        look.setColor(QPalette::Active, QPalette::ButtonText, textColour(colours));
    look.setColor(QPalette::Inactive, QPalette::ButtonText, look.color(QPalette::Active, QPalette::ButtonText));
    setPalette(look);
}

void FaceButton::setBaseFont(const QFont& font, const QFont& focused)
{
    font_ = font;
    focusedFont_ = focused;
    fit();
}

void FaceButton::setPlain(bool plain)
{
    plain_ = plain;
    if (plain) {
        setFocusPolicy(Qt::NoFocus);
        unsetCursor();
    }
}

QRectF FaceButton::face() const
{
    return QRectF(rect()).adjusted(hasBoth() ? pictureBox().right() + 2 : left_ ? 10 : 3, 1, -3, -1);
}

void FaceButton::fit()
{
    if (font_.pixelSize() > 0)
        setFont(fitted(hasFocus() ? focusedFont_ : font_, caption_, face().size()));
}

void FaceButton::paintEvent(QPaintEvent*)
{
    QStylePainter painter(this);
    QStyleOptionButton option;
    initStyleOption(&option);
    if (plain_)
        option.state &= ~(QStyle::State_MouseOver | QStyle::State_Sunken);
    painter.drawPrimitive(QStyle::PE_PanelButtonCommand, option);

    painter.setPen(palette().color(isEnabled() ? QPalette::Active : QPalette::Disabled, QPalette::ButtonText));
    painter.setFont(font());
    // On a wide button picture and caption stand together in the middle.
    const double spare = hasBoth() && !left_ ? face().width() - fontMetrics().size(0, caption_).width() : 0;
    const double shift = std::max(0.0, spare / 2 - 6);
    if (!picture_.isEmpty()) {
        const QRectF box = hasBoth() ? pictureBox().translated(shift, 0) : QRectF(rect()).adjusted(2, 2, -2, -2);
        painter.save();
        painter.setOpacity(isEnabled() ? 1 : 0.45);
        painter.setPen(palette().color(QPalette::Active, QPalette::ButtonText)); // for words in the picture
        drawing_.paint(painter, box);
        painter.restore();
        if (!hasBoth())
            return;
    }
    painter.drawText(face(), (left_ ? Qt::AlignLeft | Qt::AlignVCenter : Qt::AlignCenter) | Qt::TextDontClip, caption_);
}

// A picture without words leaves room for the caption on a wide button.
bool FaceButton::hasBoth() const
{
    if (picture_.isEmpty() || caption_.isEmpty())
        return false;
    const QSize picture = drawing_.size();
    return picture.width() <= picture.height() * 4 / 3 && width() >= pictureBox().right() + 40;
}

QRectF FaceButton::pictureBox() const
{
    const double side = std::min(height() - 6, 40);
    return {6, (height() - side) / 2, side, side};
}

void FaceButton::resizeEvent(QResizeEvent* event)
{
    QPushButton::resizeEvent(event);
    fit();
}

void FaceButton::focusInEvent(QFocusEvent* event)
{
    QPushButton::focusInEvent(event);
    fit();
}

void FaceButton::focusOutEvent(QFocusEvent* event)
{
    QPushButton::focusOutEvent(event);
    fit();
}

void FaceButton::keyPressEvent(QKeyEvent* event)
{
    if (event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter) {
        if (!event->isAutoRepeat())
            click();
        return;
    }
    QPushButton::keyPressEvent(event);
}

void FaceButton::mouseDoubleClickEvent(QMouseEvent* event)
{
    if (!ignoresDoubleClick_)
        QPushButton::mouseDoubleClickEvent(event);
}

} // namespace windows
