// Small helpers for all windows of the photo organizer.
#pragma once

#include <QIcon>
#include <QLabel>

class QListWidget;

namespace galvina {

QIcon icon(const QString& drawing); // by the name of its file in drawings/, here or in platform/look

// Puts the title, the captions and the hints of a window into the language in use, also after a change of language.
// Labels and actions whose name begins with "lb_" hold data and stay as they are.
void translateWindow(QWidget& window);

// Moves and shrinks the place as far as needed to lie on a screen.
void placeOnScreen(QWidget& window, QRect place);

void enlargeFont(QWidget& widget, double factor, bool bold = true);

bool isEnterPress(const QEvent& event); // of either Enter key

QStringList itemTexts(const QListWidget& list);
void moveCurrentItem(QListWidget& list, int by); // beyond one end it goes on at the other

// Shows data, never markup. A text that has no room ends in "..." and never makes its window wider.
class DataLabel : public QLabel {
public:
    explicit DataLabel(const QString& name, Qt::TextElideMode cut = Qt::ElideRight);

    void setData(const QString& text);
    const QString& data() const { return data_; }

    QSize sizeHint() const override;
    QSize minimumSizeHint() const override;

protected:
    void resizeEvent(QResizeEvent* event) override;

private:
    QString data_;
    Qt::TextElideMode cut_;
};

} // namespace galvina
