#include "apps/galvina/batch/format_dialogs.h"

#include "apps/galvina/images/image_types.h"
#include "apps/galvina/language/messages.h"

#include <QGroupBox>
#include <QListWidget>
#include <QPushButton>
#include <QVBoxLayout>

namespace galvina {

void Encode_Setup_Format(int format, TFullOptions& options, QWidget* owner)
{
    if (format == -1) {
        TForm_FormatsOptions(options, owner).run();
        return;
    }
    switch (GetImgTypeN(Encode_Ext(format))) {
    case ImageType::Jpeg: return showInformation(u"Show JPEG options."_s);
    case ImageType::Bmp: return showInformation(u"Show BMP options."_s);
    case ImageType::Gif: return showInformation(u"Show GIF options."_s);
    case ImageType::Png: return showInformation(u"Show PNG options."_s);
    case ImageType::Tiff:
    case ImageType::Unsupported: return showInformation(u"Unknown image format"_s);
    }
}

FormatListDialog::FormatListDialog(TFullOptions& options, const QString& name, const QString& title,
                                   const QString& groupTitle, QWidget* owner)
    : Dialog(options, name, title, owner), list_(new QListWidget)
{
    for (const ImageFormat& format : imageFormats())
        list_->addItem(u"%1 - %2"_s.arg(format.extensions, format.name));
    list_->setSpacing(2);
    list_->setCurrentIndex({}); // else the first Down would pass over the first line
    auto* settings = new QPushButton(u"Format Seting"_s);
    const auto showSettings = [this] { Encode_Setup_Format(GetForm_Format_ID(), this->options(), this); };
    connect(settings, &QPushButton::clicked, this, showSettings);
    connect(list_, &QListWidget::itemDoubleClicked, this, showSettings);

    auto* group = new QGroupBox(groupTitle);
    auto* column = new QVBoxLayout(group);
    column->addWidget(list_);
    column->addWidget(settings, 0, Qt::AlignRight);
    body().addWidget(group);
    addAcceptButton();
}

int FormatListDialog::GetForm_Format_ID() const
{
    return list_->selectedItems().isEmpty() ? -1 : list_->currentRow();
}

TForm_Converter::TForm_Converter(TFullOptions& options, QWidget* owner)
    : FormatListDialog(options, u"Form_Converter"_s, u"Convert File format"_s, u"Destination Format"_s, owner)
{
    setHeading(u"Image Converter"_s, {}, u"convert"_s);
    addCancelButton(u"Close"_s);
    setMinimumSize(320, 300);
    setMaximumSize(320, 600);
    resize(320, 330);
}

TForm_FormatsOptions::TForm_FormatsOptions(TFullOptions& options, QWidget* owner)
    : FormatListDialog(options, u"Form_FormatsOptions"_s, u"Format Options"_s, u"Supported Formats"_s, owner)
{
    setFixedSize(320, 270);
}

} // namespace galvina
