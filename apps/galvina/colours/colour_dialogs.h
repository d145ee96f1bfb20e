// The three dialogs whose sliders change the colours of a picture.
#pragma once

#include "apps/galvina/controls/dialog.h"

#include <QImage>
#include <QTimer>

#include <span>

namespace galvina {

class ColourDialog : public Dialog {
public:
    // `preview` gets the picture anew whenever a slider has moved.
    void Setup_form(const QImage& picture, std::function<void(const QImage&)> preview);
    const QImage& adjusted(); // the picture as the sliders make it

protected:
    ColourDialog(TFullOptions& options, const QString& name, const QString& title, QWidget* owner);

    struct Slider {
        const char* label;
        int lowest, highest, tick;
        int start = 0;
    };
    using Routine = void (*)(QImage& picture, std::span<const int> positions);
    enum class Numbers { Typed, OnlyShown };

    // Of several groups only the one that was moved last has an effect.
    QWidget* makeSliders(std::initializer_list<Slider> sliders, Numbers numbers, Routine routine);

private:
    QImage SourceBitmap;
    QImage WorkBitmap;
    std::function<void(QImage&)> pending_; // what WorkBitmap does not show yet
    std::function<void(const QImage&)> preview_;
    QTimer previewSoon_; // a large photo takes longer than the mouse: only the last of several moves is computed
};

class TForm_ed_Brightness : public ColourDialog {
public:
    TForm_ed_Brightness(TFullOptions& options, QWidget* owner);
};

class TForm_ed_HueSaturation : public ColourDialog {
public:
    TForm_ed_HueSaturation(TFullOptions& options, QWidget* owner);
};

class TForm_ed_Colorize : public ColourDialog {
public:
    TForm_ed_Colorize(TFullOptions& options, QWidget* owner);
};

} // namespace galvina
