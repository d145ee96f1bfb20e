// The pages of a report on the screen, one below the other. Only those in sight are painted.
#pragma once

#include "platform/reports/call.h"

#include <QAbstractScrollArea>

namespace reports {

class PageView : public QAbstractScrollArea {
public:
    PageView();

    void setPages(const Pages* pages); // nullptr = none; they must outlive the view or be taken away
    int count() const { return pages_ ? pages_->count() : 0; }
    int page() const; // from 0
    void goTo(int page);

    // Until the user zooms, a page is as wide as the view.
    int percent() const;
    void zoom(int steps);
    void fitWidth() { fit(Fit::Width); }
    void fitPage() { fit(Fit::Page); }

    std::function<void()> changed; // the page or the zoom

protected:
    void paintEvent(QPaintEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;
    void wheelEvent(QWheelEvent* event) override;
    void scrollContentsBy(int dx, int dy) override;

private:
    enum class Fit { None, Width, Page };

    void fit(Fit fit);
    void arrange();
    QSize sheet() const;
    int pitch() const;

    const Pages* pages_ = nullptr;
    Fit fit_ = Fit::Width;
    double scale_ = 1; // pixels for a unit of the page
    int arrangedPitch_ = 1;
};

} // namespace reports
