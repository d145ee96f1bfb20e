// Fonts by the text that screens use for them: "14.Verdana Bold" = points.face style.
#pragma once

#include <QFont>
#include <QSizeF>
#include <QString>

namespace windows {

// Sized in pixels, so that it matches text cells of 7 x 20 pixels times `scale`. A face that is not installed is
// replaced by one of its width; a text that says nothing usable gives the plain font of the suite.
QFont suiteFont(const QString& text, qreal scale = 1);

// The same font, made smaller until the text (lines end with '\n') fits the box; never below 6 pixels.
QFont fitted(const QFont& font, const QString& text, const QSizeF& box);

} // namespace windows
