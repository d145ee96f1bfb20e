// A push button with a picture, a caption of one or more lines, or both as its face.
#pragma once

#include "platform/look/palette.h"
#include "platform/look/pictures.h"

#include <QPushButton>

namespace windows {

class FaceButton : public QPushButton {
public:
    explicit FaceButton(QWidget* parent);

    void setCaption(const QString& lines);    // "&" is a character
    void setPictureName(const QString& name); // an unknown one leaves the caption
    void setColours(Colours colours);         // {} = the style's own
    void setBaseFont(const QFont& font, const QFont& focused);
    void setLeft(bool left) { left_ = left; } // where the caption begins
    void setPlain(bool plain); // a caption that only looks like a button: nothing happens when it is pressed
    void ignoreDoubleClick() { ignoresDoubleClick_ = true; } // its second half presses the button no second time

    QString caption() const { return caption_; }

protected:
    void paintEvent(QPaintEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void mouseDoubleClickEvent(QMouseEvent* event) override;
    void focusInEvent(QFocusEvent* event) override;
    void focusOutEvent(QFocusEvent* event) override;

private:
    void fit();
    QRectF face() const; // of the caption
    bool hasBoth() const;
    QRectF pictureBox() const;

    QString caption_;
    QString picture_;
    Picture drawing_;
    QFont font_, focusedFont_;
    Colours colours_;
    bool plain_ = false;
    bool left_ = false;
    bool ignoresDoubleClick_ = false;
};

} // namespace windows
