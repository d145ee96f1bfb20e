// A column at the right side of a window that folds away with one click.
#pragma once

#include <QWidget>

#include <optional>

namespace galvina {

// Its bar lies along the left edge: dragging it changes the width, a click on it collapses the panel to the bar or
// brings it back. Collapsed, it shows its hint. It takes its width as far as the window has room.
class TTBXSplitPanel : public QWidget {
public:
    static constexpr int barWidth = 10;

    TTBXSplitPanel(QWidget* content, const QString& hint, const QColor& marker);

    bool HotSpotClosed() const { return closed_; }
    void CloseHotSpot();
    void RestoreHotSpot();

    int openWidth() const { return openWidth_; }
    void setOpenWidth(int width);

    QSize sizeHint() const override;

protected:
    bool event(QEvent* event) override;
    void paintEvent(QPaintEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;

private:
    struct Press {
        int x;
        int width;
        bool dragged;
    };
    void setClosed(bool closed);

    QWidget* content_;
    QString hint_;
    QColor marker_;
    int openWidth_ = 100;
    bool closed_ = false;
    std::optional<Press> press_;
};

} // namespace galvina
