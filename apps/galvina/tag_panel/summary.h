// The page "Viewer" at the foot of the main window: camera, size and name of the selected photo.
#pragma once

#include "apps/galvina/records/photo_info.h"

#include <QWidget>

#include <array>

class QLabel;

namespace galvina {

class DataLabel;

class Summary : public QWidget {
public:
    Summary();

    void showPhoto(const QString& path, const TPhotoInfo& photo); // no path = nothing is selected
    void showSeveral(const QString& heading, const QString& total);

protected:
    void paintEvent(QPaintEvent* event) override;

private:
    using Lines = std::array<QString, 6>;
    void show(const QColor& colour, const QString& drawing, const Lines& lines);

    QColor colour_;
    QLabel* picture_;
    std::array<DataLabel*, 6> labels_{};
};

} // namespace galvina
