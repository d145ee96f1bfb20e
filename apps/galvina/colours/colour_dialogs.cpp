#include "apps/galvina/colours/colour_dialogs.h"

#include "apps/galvina/colours/adjustments.h"

#include <QGridLayout>
#include <QKeyEvent>
#include <QLabel>
#include <QPushButton>
#include <QSlider>
#include <QSpinBox>
#include <QTabWidget>

namespace galvina {

namespace {

// Enter shows the effect of a number that was typed; the next one closes the dialog.
class Number : public QSpinBox {
protected:
    void keyPressEvent(QKeyEvent* event) override
    {
        const int shown = value();
        QSpinBox::keyPressEvent(event);
        if (value() != shown)
            event->accept();
    }
};

} // namespace

ColourDialog::ColourDialog(TFullOptions& options, const QString& name, const QString& title, QWidget* owner)
    : Dialog(options, name, title, owner)
{
    previewSoon_.setSingleShot(true);
    connect(&previewSoon_, &QTimer::timeout, this, [this] { preview_(adjusted()); });
}

void ColourDialog::Setup_form(const QImage& picture, std::function<void(const QImage&)> preview)
{
    SourceBitmap = WorkBitmap = picture;
    preview_ = std::move(preview);
}

const QImage& ColourDialog::adjusted()
{
    if (pending_) {
        WorkBitmap = SourceBitmap;
        std::exchange(pending_, {})(WorkBitmap);
    }
    return WorkBitmap;
}

QWidget* ColourDialog::makeSliders(std::initializer_list<Slider> sliders, Numbers numbers, Routine routine)
{
    auto* group = new QWidget;
    auto* grid = new QGridLayout(group);
    grid->setColumnMinimumWidth(1, 220);
    grid->setColumnStretch(1, 1);
    grid->setSpacing(10);
    const auto moved = [this, group, routine] {
        std::vector<int> positions;
        for (const QSlider* bar : group->findChildren<QSlider*>())
            positions.push_back(bar->value());
        pending_ = [routine, positions](QImage& picture) { routine(picture, positions); };
        previewSoon_.start();
    };
    int row = 0;
    for (const Slider& slider : sliders) {
        auto* bar = new QSlider(Qt::Horizontal);
        bar->setRange(slider.lowest, slider.highest);
        bar->setValue(slider.start);
        bar->setTickInterval(slider.tick);
        bar->setTickPosition(QSlider::TicksBelow);
        auto* number = new Number;
        number->setRange(slider.lowest, slider.highest);
        number->setValue(slider.start);
        number->setButtonSymbols(QSpinBox::NoButtons);
        number->setAlignment(Qt::AlignRight);
        number->setKeyboardTracking(false);
        if (numbers == Numbers::OnlyShown) {
            number->setReadOnly(true);
            number->setFocusPolicy(Qt::NoFocus);
        }
        connect(bar, &QSlider::valueChanged, number, &QSpinBox::setValue);
        connect(number, &QSpinBox::valueChanged, bar, &QSlider::setValue);
        connect(bar, &QSlider::valueChanged, this, moved);
        grid->addWidget(new QLabel(slider.label), row, 0);
        grid->addWidget(bar, row, 1);
        grid->addWidget(number, row++, 2);
    }
    grid->setRowStretch(row, 1);
    return group;
}

TForm_ed_Brightness::TForm_ed_Brightness(TFullOptions& options, QWidget* owner)
    : ColourDialog(options, u"Form_ed_Brightness"_s, u"Brightness Contrast"_s, owner)
{
    body().addWidget(
        makeSliders({{"Contrast", -100, 100, 10}, {"Brightness", -100, 100, 10}, {"Gamma", 0, 500, 25, 100}},
                    Numbers::Typed, [](QImage& picture, std::span<const int> at) {
                        contrast(picture, at[0] / 100.0);
                        brightness(picture, at[1] / 100.0);
                        gammaCurve(picture, at[2] / 100.0);
                    }));
    addAcceptButton();
    addCancelButton(u"Close"_s);
}

TForm_ed_HueSaturation::TForm_ed_HueSaturation(TFullOptions& options, QWidget* owner)
    : ColourDialog(options, u"Form_ed_HueSaturation"_s, u"Hue - Saturation"_s, owner)
{
    body().addWidget(makeSliders(
        {{"Hue", -255, 255, 10}, {"Saturation", -255, 255, 10}, {"Lightness", -255, 255, 25}}, Numbers::Typed,
        [](QImage& picture, std::span<const int> at) { Effect_IncDecHSL(picture, at[0], at[1], at[2]); }));
    addAcceptButton();
    addCancelButton(u"Close"_s);
}

TForm_ed_Colorize::TForm_ed_Colorize(TFullOptions& options, QWidget* owner)
    : ColourDialog(options, u"Form_ed_Colorize"_s, u"Adjust Color"_s, owner)
{
    QWidget* light =
        makeSliders({{"Red", -255, 255, 10}, {"Green", -255, 255, 10}, {"Blue", -255, 255, 25}}, Numbers::OnlyShown,
                    [](QImage& picture, std::span<const int> at) { Effect_IncDecRGB(picture, at[0], at[1], at[2]); });
    QWidget* ink = makeSliders(
        {{"Cyan", -255, 255, 10}, {"Magenta", -255, 255, 10}, {"Yellow", -255, 255, 25}, {"Black", -255, 255, 25}},
        Numbers::OnlyShown,
        [](QImage& picture, std::span<const int> at) { Effect_IncDecCMYK(picture, at[0], at[1], at[2], at[3]); });
    auto* pages = new QTabWidget;
    pages->addTab(light, u"RGB"_s);
    pages->addTab(ink, u"CMYK"_s);
    body().addWidget(pages);
    addAcceptButton(u"Ok"_s);
    addCancelButton();
}

} // namespace galvina
