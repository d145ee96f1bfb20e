#include "apps/galvina/tag_panel/tag_editor.h"

#include "apps/galvina/controls/dialog.h"
#include "apps/galvina/controls/widgets.h"
#include "apps/galvina/files/file_texts.h"
#include "apps/galvina/images/image_tags.h"
#include "apps/galvina/images/image_types.h"
#include "apps/galvina/language/language.h"
#include "apps/galvina/main_window/main_window.h"
#include "apps/galvina/tag_panel/tag_fields.h"
#include "apps/galvina/tag_panel/tag_saving.h"
#include "platform/dates/date_field.h"

#include <QBoxLayout>
#include <QDir>
#include <QGroupBox>
#include <QPushButton>
#include <QTabWidget>

namespace galvina {

namespace {

constexpr TagRow descriptionPage[] = {{Tag::Title, "Title", "TE_Title", 64},
                                      {Tag::Author, "Author", "TE_Author", 32},
                                      {Tag::ByLineTitle, "By Line Title", "TE_ByLineTitle", 32},
                                      {Tag::Contact, "Contact", "TE_Contact", 390},
                                      {Tag::DescrWriter, "Descr Writer", "TE_Writer", 32},
                                      {Tag::Description, "Description"},
                                      {Tag::Keywords, "Keywords", "TE_Keys", 64},
                                      {Tag::Cat, "Category", "TE_Cat", 32},
                                      {Tag::CatCode, "Cat code", "TE_CatCode", 3},
                                      {Tag::Soft, "Program", "TE_Soft", 32},
                                      {Tag::SoftVer, "Version", "TE_SoftVer", 10},
                                      {Tag::Copyright, "Copyright", "TE_Copyright", 390}};

constexpr TagRow originPage[] = {{Tag::Date, "Create Date"},
                                 {Tag::Time, "Create Time", "TE_Time"},
                                 {Tag::City, "City", "TE_City", 32},
                                 {Tag::State, "State", "TE_State", 32},
                                 {Tag::Country, "Country", "TE_Country", 64},
                                 {Tag::HeadLine, "Headline", "TE_Headline", 256},
                                 {Tag::Instructions, "Instructions", "TE_Instruct", 256},
                                 {Tag::Credit, "Credit", "TE_Credit", 32},
                                 {Tag::Source, "Source", "TE_Source", 32},
                                 {Tag::TransRef, "Tr. Reference", "TE_TransRef", 32},
                                 {Tag::Urgency, "Urgency", "TE_Urgency", 1}};

QWidget* factsBox(const QString& title, const QString& drawing, const QStringList& lines)
{
    auto* box = new QGroupBox(title);
    auto* row = new QHBoxLayout(box);
    row->setSpacing(14);
    auto* picture = new QLabel;
    picture->setPixmap(icon(drawing).pixmap(48, 48));
    row->addWidget(picture);
    auto* column = new QVBoxLayout;
    column->setSpacing(4);
    row->addLayout(column, 1);
    for (const QString& line : lines) {
        auto* label = new DataLabel({});
        if (column->isEmpty())
            enlargeFont(*label, 1.15);
        label->setData(line);
        column->addWidget(label);
    }
    return box;
}

QWidget* cameraPage(const QFileInfo& file, const TPhotoInfo& photo)
{
    const TImgInfo& image = photo.image;
    const QString size = image.Size_X == 0 ? translated(u"No information"_s)
                                           : u"%1x%2 - %3"_s.arg(image.Size_X).arg(image.Size_Y).arg(image.ImageType);
    const QString written = QLocale().toString(file.lastModified(), u"yyyy, MMMM dd (dddd) [HH:mm:ss]"_s)
                            + translated(u" Size:"_s) + MakeSizeString(file.size());
    auto* page = new QWidget;
    auto* column = new QVBoxLayout(page);
    column->addWidget(factsBox(u"File"_s, u"picture"_s, {file.fileName(), image.ImageType, size, written}));
    column->addWidget(factsBox(u"Camera"_s, u"camera"_s, {photo.tags.Make, photo.tags.Model, photo.tags.Soft, size}));
    column->addStretch();
    return page;
}

class TForm_TagEditor : public Dialog {
public:
    TForm_TagEditor(TFullOptions& options, QWidget* owner, const QString& path, const QStringList& files)
        : Dialog(options, u"Form_TagEditor"_s, u"Tag Editor"_s, owner), fields_(options.histories)
    {
        const QFileInfo file(path);
        const bool multi = files.size() > 1;
        const auto photo = IsSupport_WriteTag(file.filePath()) ? LoadTagFromFile(file.filePath()) : std::nullopt;
        const TPhotoInfo shown = photo.value_or(TPhotoInfo());
        const QString name = multi ? u"%1: %2"_s.arg(TXT().txtSelected).arg(files.size()) : file.fileName();
        const QString folder = QDir::toNativeSeparators(file.path());
        setHeading(multi ? u"Multifile Tag Editor"_s : u"Tag Editor"_s,
                   path.isEmpty() ? path : fontMetrics().elidedText(name + u"  -  "_s + folder, Qt::ElideRight, 440),
                   u"tag"_s);

        date_->setObjectName(u"TE_Date"_s);
        pages_->addTab(cameraPage(file, shown), u"Camera"_s);
        pages_->addTab(makePage(descriptionPage), u"Description"_s);
        pages_->addTab(makePage(originPage), u"Origin"_s);
        pages_->setCurrentIndex(options.Tag_Editor_ADV_TabIndex);
        body().addWidget(pages_);
        addAcceptButton(u"Save"_s)->setEnabled(multi || photo);
        addCancelButton();
        translateWindow(*this);
        TMTEPanel::alignCaptions(rows_);
        setMinimumWidth(540);

        fields_.SetForm_PhotoInfo(shown.tags);
        fields_.SetMultifile_mode(multi);
        for (TMTEPanel* row : rows_)
            row->setEnabled(multi || photo);
    }

    const TagFields& fields() const { return fields_; }

    void accept() override
    {
        if (!fields_.Check_Valid_Save(u"There is no such date."_s))
            return;
        fields_.RememberInputText();
        Dialog::accept();
    }

private:
    QWidget* makePage(std::span<const TagRow> fields)
    {
        auto* page = new QWidget;
        auto* column = new QVBoxLayout(page);
        column->setSpacing(5);
        bool hasMemo = false;
        for (const TagRow& field : fields) {
            const bool isMemo = field.tag == Tag::Description;
            rows_.push_back(field.tag == Tag::Date ? fields_.addDate(field.caption, date_) : fields_.add(field));
            column->addWidget(rows_.back(), isMemo);
            hasMemo = hasMemo || isMemo;
        }
        if (!hasMemo)
            column->addStretch();
        return page;
    }

    void Options_Save() override
    {
        options().Tag_Editor_ADV_TabIndex = pages_->currentIndex();
        saveValue(u"ActiveTabIndex"_s, pages_->currentIndex());
    }

    TagFields fields_;
    QTabWidget* pages_ = new QTabWidget;
    dates::DateField* date_ = new dates::DateField({}, dates::DateField::Shown::Long);
    std::vector<TMTEPanel*> rows_;
};

} // namespace

void editTags(TForm_main& window, QWidget* owner, const QString& shown, const QStringList& files)
{
    TForm_TagEditor editor(window.options(), owner, shown, files);
    if (editor.run())
        SaveTag_TagInfo(window, files, editor.fields().GetForm_PhotoInfo(), editor.fields().GetForm_PhotoInfo_Bool());
}

} // namespace galvina
