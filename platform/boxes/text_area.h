// Shows a text that cannot be changed, in a font of fixed width. Only the lines in sight are laid out, so that a book
// of thousands of pages opens at once. The mouse marks, Ctrl+C copies.
#pragma once

#include <QAbstractScrollArea>

#include <vector>

namespace boxes {

class TextArea : public QAbstractScrollArea {
public:
    // `room`: in pixels. Where the longest line needs more, its letters are smaller, as far as they can be read.
    TextArea(const QString& text, QFont font, int room, QWidget* parent);

    int textWidth() const; // of the longest line

    // Marks and shows the next place, in any letter case; after the last comes the first. `inPlace`: the place that is
    // marked counts too. Where the mark is out of sight, the search begins with what is shown.
    bool find(const QString& wanted, bool inPlace);

    QString markedText() const;
    int markedLine() const { return lineAt(markStart()); } // from 0

protected:
    void paintEvent(QPaintEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;

private:
    struct Line {
        qsizetype start; // all places are indexes of text_
        qsizetype length;
        bool isPageBreak = false;
    };

    qsizetype markStart() const { return std::min(anchor_, cursor_); }
    qsizetype markEnd() const { return std::max(anchor_, cursor_); }
    void mark(qsizetype anchor, qsizetype cursor);
    int lineAt(qsizetype place) const;
    qsizetype placeAt(QPointF point) const;
    double leftOf(qsizetype column) const;

    const QString text_;
    std::vector<Line> lines_; // never empty
    qsizetype longest_ = 0;
    double letterWidth_ = 0;
    int lineHeight_ = 0;
    qsizetype anchor_ = 0; // the two ends of the mark
    qsizetype cursor_ = 0;
};

} // namespace boxes
