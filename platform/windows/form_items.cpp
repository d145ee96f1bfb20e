#include "platform/windows/form_items.h"

#include "platform/look/fonts.h"
#include "platform/look/pictures.h"
#include "platform/look/style.h"
#include "platform/text/lines.h"

#include <QFontMetricsF>
#include <QLabel>
#include <QPainter>

#include <cmath>

namespace windows {

namespace {

class LabelItem : public FormItem {
public:
    LabelItem(const Label& item, QWidget& area, const FormDefaults& form)
        : FormItem(item.at, new QLabel(&area)), item_(item), ground_(form.ground),
          font_(item.font.isEmpty() ? form.font : item.font), label_(*static_cast<QLabel*>(widget()))
    {
        label_.setTextFormat(Qt::PlainText);
        label_.setToolTip(tooltipText(item.tooltip));
        label_.setAlignment((item.right ? Qt::AlignRight : Qt::AlignLeft) | Qt::AlignVCenter);
        label_.setAttribute(Qt::WA_TransparentForMouseEvents, item.tooltip.isEmpty());
    }

    void refresh() override
    {
        const QString text = captionText(item_.text());
        const Colours colours = item_.colour();
        if (text != label_.text()) {
            label_.setText(text);
            fit();
        }
        QPalette look = label_.palette();
        const bool filled = colours.ground != windowGround;
        look.setColor(QPalette::WindowText, textColour({colours.text, filled ? colours.ground : ground_()}));
        if (filled)
            look.setColor(QPalette::Window, colour(colours.ground));
        label_.setPalette(look);
        label_.setAutoFillBackground(filled);
        label_.setIndent(filled ? 4 : 0);
        label_.setHidden(item_.hidden());
    }

    QSizeF naturalSize(double scale) const override
    {
        const QSizeF text = textSize(suiteFont(font_, scale), label_.text());
        // In rows, a text stands in the middle of its line, level with the entry field beside it.
        return {text.width() + 2 * label_.indent(),
                at.pixels ? text.height() : std::max(text.height(), std::floor(cellHeight * scale))};
    }

    void setScale(double scale) override
    {
        scale_ = scale;
        fit();
    }

private:
    void fit()
    {
        if (scale_ > 0)
            label_.setFont(fitted(suiteFont(font_, scale_), label_.text(), label_.size() - QSize(label_.indent(), 0)));
    }

    Label item_;
    std::function<int()> ground_;
    QString font_;
    QLabel& label_;
    double scale_ = 0;
};

class FrameWidget : public QWidget {
public:
    using QWidget::QWidget;
    QString caption;
    Colours colours;
    int ground = windowGround; // of what lies below

protected:
    void paintEvent(QPaintEvent*) override
    {
        QPainter painter(this);
        painter.setRenderHint(QPainter::Antialiasing);
        painter.setFont(font());
        const double top = caption.isEmpty() ? 0 : std::floor(painter.fontMetrics().height() / 2.0);
        const bool filled = colours.ground != windowGround;
        painter.setPen(filled ? QPen(colour(colours.ground).darker(115)) : QPen(borderColour()));
        if (filled)
            painter.setBrush(colour(colours.ground));
        painter.drawRoundedRect(QRectF(rect()).adjusted(0.5, top + 0.5, -0.5, -0.5), 4, 4);
        if (caption.isEmpty())
            return;
        const QRect title = painter.fontMetrics().boundingRect(caption).translated(12, painter.fontMetrics().ascent());
        painter.fillRect(title.adjusted(-4, 0, 4, 0), colour(ground));
        painter.setPen(textColour({colours.text, ground}));
        painter.drawText(QPoint(12, painter.fontMetrics().ascent()), caption);
    }
};

class FrameItem : public FormItem {
public:
    FrameItem(const Frame& item, QWidget& area, const FormDefaults& form)
        : FormItem(item.at, new FrameWidget(&area)), item_(item), ground_(form.ground),
          font_(item.font.isEmpty() ? form.font : item.font), frame_(*static_cast<FrameWidget*>(widget()))
    {
        frame_.setAttribute(Qt::WA_TransparentForMouseEvents);
    }

    void refresh() override
    {
        frame_.caption = captionText(item_.caption()).replace(u'\n', u' ');
        frame_.colours = item_.colour();
        frame_.ground = ground_();
        frame_.setAccessibleName(frame_.caption);
        frame_.update();
    }

    void setScale(double scale) override
    {
        frame_.setFont(fitted(suiteFont(font_, scale), frame_.caption, QSizeF(frame_.width() - 24, 1000)));
    }

    bool isGround() const override { return true; }
    int ground() const override { return frame_.colours.ground; }

private:
    Frame item_;
    std::function<int()> ground_;
    QString font_;
    FrameWidget& frame_;
};

class ImageWidget : public QWidget {
public:
    using QWidget::QWidget;
    Picture shown;

protected:
    void paintEvent(QPaintEvent*) override
    {
        QPainter painter(this);
        shown.paint(painter, rect());
    }
};

class ImageItem : public FormItem {
public:
    ImageItem(const Image& item, QWidget& area)
        : FormItem(item.at, new ImageWidget(&area)), item_(item), image_(*static_cast<ImageWidget*>(widget()))
    {
        image_.setAttribute(Qt::WA_TransparentForMouseEvents);
    }

    void refresh() override
    {
        image_.shown = picture(item_.name());
        image_.update();
    }

    QSizeF naturalSize(double scale) const override { return QSizeF(image_.shown.size()) * scale; }
    bool isGround() const override { return true; }

private:
    Image item_;
    ImageWidget& image_;
};

class ToolbarItem : public FormItem {
public:
    ToolbarItem(const Toolbar& item, QWidget& area) : FormItem(item.at, new QWidget(&area)), hidden_(item.hidden)
    {
        QPalette look;
        look.setColor(QPalette::Window, colour(item.ground.ground));
        widget()->setPalette(look);
        widget()->setAutoFillBackground(item.ground.ground != windowGround);
    }

    void refresh() override { widget()->setHidden(hidden_()); }
    bool isGround() const override { return true; }

private:
    Live<bool> hidden_;
};

} // namespace

QString captionText(const QString& text)
{
    return text::captionLines(text).join(u'\n');
}

QSizeF textSize(const QFont& font, const QString& text)
{
    const QFontMetricsF metrics(font);
    double width = 0;
    const QStringList all = text.split(u'\n');
    for (const QString& line : all)
        width = std::max(width, metrics.horizontalAdvance(line));
    return {std::ceil(width) + 2, std::ceil(metrics.height()) * double(all.size())};
}

QString tooltipText(const QString& text)
{
    const QString shown = captionText(text);
    return Qt::mightBeRichText(shown) ? Qt::convertFromPlainText(shown) : shown;
}

std::unique_ptr<FormItem> makeItem(const Label& item, QWidget& area, const FormDefaults& form)
{
    return std::make_unique<LabelItem>(item, area, form);
}

std::unique_ptr<FormItem> makeItem(const Frame& item, QWidget& area, const FormDefaults& form)
{
    return std::make_unique<FrameItem>(item, area, form);
}

std::unique_ptr<FormItem> makeItem(const Image& item, QWidget& area)
{
    return std::make_unique<ImageItem>(item, area);
}

std::unique_ptr<FormItem> makeItem(const Toolbar& item, QWidget& area)
{
    return std::make_unique<ToolbarItem>(item, area);
}

} // namespace windows
