// The status bar of the main window: five items with a picture each, and the progress of the thumbnails.
#pragma once

#include <QStatusBar>

#include <array>

class QLabel;
class QProgressBar;

namespace galvina {

class DataLabel;

class StatusBar : public QStatusBar {
public:
    static constexpr int lastItem = 4; // takes the spare width; also shows hints and the results of jobs

    StatusBar();

    void Status_Info(int item, const QString& text, const QString& drawing = {});
    QString text(int item) const;
    void OnHint(const QString& hint);      // empty = the last item's own text again
    void Setprogress(int done, int count); // shown while something is left

private:
    struct Item {
        QLabel* picture;
        DataLabel* label;
        QString text;
    };
    std::array<Item, lastItem + 1> items_{};
    QProgressBar* progress_;
};

} // namespace galvina
