#include "apps/galvina/capture/capture_dialog.h"

#include "apps/galvina/controls/widgets.h"
#include "apps/galvina/language/messages.h"

#include <QBoxLayout>
#include <QButtonGroup>
#include <QGroupBox>
#include <QKeyEvent>
#include <QLineEdit>
#include <QPushButton>
#include <QRadioButton>

namespace galvina {
namespace {

const QStringList extensions = {u".bmp"_s, u".jpg"_s}; // in the order of their buttons

// Buttons are numbered from 1.
void choose(const QButtonGroup& group, qsizetype number)
{
    if (QAbstractButton* button = group.button(int(number)))
        button->setChecked(true);
}

} // namespace

TForm_ScreenCapture::TForm_ScreenCapture(TFullOptions& options, const SystemHotKey& system, QWidget* owner)
    : Dialog(options, u"Form_ScreenCapture"_s, u"Screen capture"_s, owner), system_(system),
      destination_(new QButtonGroup(this)), format_(new QButtonGroup(this)), keyField_(new QLineEdit)
{
    setHeading(u"Screen Capture"_s,
               system.isAvailable() ? QString() : u"This desktop allows no hot key and no screen capture."_s,
               u"capture"_s);
    layout()->setSizeConstraint(QLayout::SetFixedSize);
    addChoice(u"Destination"_s, *destination_, u"File"_s, u"Clipboard"_s);
    QWidget* format = addChoice(u"Format"_s, *format_, u"BMP (Windows BitMap)"_s, u"Jpeg image"_s);
    format->hide();
    connect(destination_->button(1), &QAbstractButton::toggled, format, &QWidget::setVisible);

    keyField_->setReadOnly(true);
    keyField_->setMinimumWidth(210);
    keyField_->installEventFilter(this);
    auto* usual = new QPushButton(u"Default"_s);
    usual->setFlat(true);
    usual->setAutoDefault(false);
    connect(usual, &QPushButton::clicked, this, [this] { setHotKey(HotKey_Default_Capture); });
    auto* group = new QGroupBox(u"Options"_s);
    auto* row = new QHBoxLayout(group);
    row->addWidget(new QLabel(u"Hotkey:"_s));
    row->addWidget(keyField_, 1);
    row->addWidget(usual);
    body().addWidget(group);
    addAcceptButton();
    addCancelButton();
}

QWidget* TForm_ScreenCapture::addChoice(const QString& title, QButtonGroup& group, const QString& first,
                                        const QString& second)
{
    auto* box = new QGroupBox(title);
    auto* row = new QHBoxLayout(box);
    for (int number = 1; const QString& caption : {first, second}) {
        auto* button = new QRadioButton(caption);
        group.addButton(button, number++);
        row->addWidget(button, 1, Qt::AlignLeft);
    }
    body().addWidget(box);
    return box;
}

void TForm_ScreenCapture::SetForm_SC_Options(const TOptionsScreenCapture& capture)
{
    choose(*destination_, capture.Destination);
    choose(*format_, extensions.indexOf(capture.FileExt.toLower()) + 1);
    setHotKey(StrToHotKey(capture.HotKey));
}

void TForm_ScreenCapture::GetForm_SC_Options(TOptionsScreenCapture& capture) const
{
    if (destination_->checkedButton())
        capture.Destination = destination_->checkedId();
    capture.FileExt = extensions.value(format_->checkedId() - 1, capture.FileExt);
    capture.HotKey = HotKeyToStr(hotKey_);
}

void TForm_ScreenCapture::setHotKey(HotKey hotKey)
{
    hotKey_ = hotKey;
    keyField_->setText(ShowHotKey(hotKey));
}

void TForm_ScreenCapture::accept()
{
    if (isUsable(hotKey_))
        return Dialog::accept();
    showWarning(u"A hot key needs Ctrl or Alt, unless it is a function key."_s);
    keyField_->setFocus();
}

// Esc, Tab and Enter work as everywhere in the dialog, and leave the hot key as it is.
bool TForm_ScreenCapture::eventFilter(QObject* object, QEvent* event)
{
    if (object != keyField_ || event->type() != QEvent::KeyPress)
        return Dialog::eventFilter(object, event);
    const auto& press = static_cast<const QKeyEvent&>(*event);
    if (isEnterPress(press) || press.key() == Qt::Key_Escape || press.key() == Qt::Key_Tab
        || press.key() == Qt::Key_Backtab)
        return false;
    const int key = system_.keyOf(press);
    setHotKey({.shift = press.modifiers().testFlag(Qt::ShiftModifier),
               .alt = press.modifiers().testFlag(Qt::AltModifier),
               .ctrl = press.modifiers().testFlag(Qt::ControlModifier),
               .key = key != 0 ? key : hotKey_.key});
    return true;
}

} // namespace galvina
