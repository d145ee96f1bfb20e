// The picture of the selected photo, fitted into its panel. It is decoded in the background.
#pragma once

#include <QThreadPool>
#include <QTimer>
#include <QWidget>

namespace galvina {

class Preview : public QWidget {
public:
    Preview();
    ~Preview() override;

    void showFile(const QString& path); // empty = nothing
    void showImage(const QImage& image);

    QSize sizeHint() const override { return {240, 180}; }

protected:
    void paintEvent(QPaintEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;
    void showEvent(QShowEvent* event) override;

private:
    void decode();

    QString path_;
    QImage image_;
    int request_ = 0; // what an earlier one brings is dropped
    QTimer resized_;
    QThreadPool pool_;
};

} // namespace galvina
