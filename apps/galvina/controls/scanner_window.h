// The small window without a frame that shows the progress of a LongJob and holds its Stop button.
#pragma once

#include <QFrame>

#include <functional>

class QProgressBar;

namespace galvina {

class DataLabel;

class TForm_Scanner : public QFrame {
public:
    TForm_Scanner(QWidget* owner, const std::function<void()>& stop);

    void SetCaption(const QString& text);
    void SetInfo(const QString& text);
    void setProgress(qsizetype done, qsizetype count); // count 0 = not known

protected:
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;

private:
    DataLabel* caption_;
    DataLabel* info_;
    QProgressBar* gauge_;
    QPoint grabbed_;
};

} // namespace galvina
