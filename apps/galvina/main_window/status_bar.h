// The status bar of the main window and of the viewer: items with a picture each, and the progress of the thumbnails.
#pragma once

#include <QStatusBar>

#include <vector>

class QLabel;
class QProgressBar;

namespace galvina {

class DataLabel;

class StatusBar : public QStatusBar {
public:
    static constexpr int lastItem = 4; // of the main window; also shows the results of jobs

    explicit StatusBar(int count = lastItem + 1, int wideItem = lastItem); // takes the spare width, and shows hints

    void Status_Info(int item, const QString& text, const QString& drawing = {});
    QString text(int item) const;
    void OnHint(const QString& hint);      // empty = the wide item's own text again
    void Setprogress(int done, int count); // shown while something is left

private:
    struct Item {
        QLabel* picture;
        DataLabel* label;
        QString text;
        QString drawing;
    };
    std::vector<Item> items_;
    int wideItem_;
    QProgressBar* progress_;
};

} // namespace galvina
