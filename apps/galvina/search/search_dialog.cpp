#include "apps/galvina/search/search_dialog.h"

#include "apps/galvina/controls/widgets.h"
#include "apps/galvina/dialogs/dest_folder.h"
#include "apps/galvina/language/messages.h"
#include "platform/text/clock.h"

#include <QCheckBox>
#include <QDir>
#include <QGridLayout>
#include <QGroupBox>
#include <QPushButton>
#include <QRadioButton>
#include <QScreen>
#include <QShowEvent>
#include <QSpinBox>
#include <QTabWidget>

namespace galvina {
namespace {

constexpr TagRow descriptionPage[] = {{Tag::Title, "Title", "TE_Title", 64},
                                      {Tag::Author, "Author", "TE_Author", 32},
                                      {Tag::ByLineTitle, "By Line Title", "TE_ByLineTitle", 32},
                                      {Tag::Contact, "Contact", "TE_Contact", 390},
                                      {Tag::DescrWriter, "Descr Writer", "TE_Writer", 32},
                                      {Tag::Description, "Description", "TE_Descr", 64},
                                      {Tag::Keywords, "Keywords", "TE_Keys", 64},
                                      {Tag::Cat, "Category", "TE_Category", 32},
                                      {Tag::CatCode, "Cat code", "TE_CatCode", 3},
                                      {Tag::Soft, "Program", "TE_Soft", 32},
                                      {Tag::SoftVer, "Version", "TE_SoftVer", 10},
                                      {Tag::Copyright, "Copyright", "TE_Copyright", 390}};

constexpr TagRow originPage[] = {{Tag::Urgency, "Urgency", "TE_Urgency", 1},
                                 {Tag::City, "City", "TE_City", 32},
                                 {Tag::State, "State", "TE_State", 32},
                                 {Tag::Country, "Country", "TE_Country", 64},
                                 {Tag::HeadLine, "Headline", "TE_Headline", 256},
                                 {Tag::Instructions, "Instructions", "TE_Instruct", 256},
                                 {Tag::Credit, "Credit", "TE_Credit", 32},
                                 {Tag::Source, "Source", "TE_Source", 32},
                                 {Tag::TransRef, "Tr. Reference", "TE_TransRef", 32}};

QWidget* pageOf(const std::vector<QWidget*>& parts, int spacing = 8)
{
    auto* page = new QWidget;
    auto* column = new QVBoxLayout(page);
    column->setSpacing(spacing);
    for (QWidget* part : parts)
        column->addWidget(part);
    column->addStretch();
    return page;
}

QWidget* tagPage(TagFields& fields, std::span<const TagRow> rows)
{
    std::vector<QWidget*> panels;
    for (const TagRow& row : rows)
        panels.push_back(fields.add(row));
    return pageOf(panels, 5);
}

QGroupBox* rowGroup(const QString& title, std::initializer_list<QWidget*> parts)
{
    auto* group = new QGroupBox(title);
    auto* row = new QHBoxLayout(group);
    for (QWidget* part : parts)
        row->addWidget(part);
    return group;
}

// The editors are enabled only while their box is ticked.
QCheckBox* switchFor(const QString& caption, std::initializer_list<QWidget*> editors)
{
    auto* box = new QCheckBox(caption);
    for (QWidget* editor : editors) {
        editor->setEnabled(false);
        QObject::connect(box, &QCheckBox::toggled, editor, &QWidget::setEnabled);
    }
    return box;
}

QComboBox* choiceOf(const QStringList& items, int first)
{
    auto* box = new QComboBox;
    box->addItems(items);
    box->setCurrentIndex(first);
    return box;
}

} // namespace

TFormSearch::TFormSearch(TFullOptions& options, QWidget* owner)
    : Dialog(options, u"FormSearch"_s, u"Search"_s, owner), fields_(options.histories, TagFields::ForSearching)
{
    setHeading(u"Search"_s, {}, u"find"_s);
    auto* pages = new QTabWidget;
    pages->addTab(makeGeneralPage(), u"General"_s);
    pages->addTab(tagPage(fields_, descriptionPage), u"Description"_s);
    pages->addTab(tagPage(fields_, originPage), u"Origin"_s);
    pages->addTab(makeOptionsPage(), u"Options"_s);
    body().addWidget(pages);
    addAcceptButton(u"Start Search"_s);
    addCancelButton(u"Close"_s);
    fields_.SetMultifile_mode(true);
    translateWindow(*this);
    TMTEPanel::alignCaptions(fields_.panels());
    layout()->setSizeConstraint(QLayout::SetFixedSize);

    keep(u"ActiveTabIndex"_s, *pages);
    keep(u"UseCaseSensitive"_s, *caseSensitive_);
    keep(u"use_FileMask"_s, *useMask_);
    keep(u"use_FileDate"_s, *fileDate_.use);
    keep(u"use_EXIFDate"_s, *exifDate_.use);
    keep(u"use_FileSize"_s, *useSize_);
    keep(u"search_mask"_s, *mask_);
    keep(u"search_cmp_ind"_s, *comparison_);
    keep(u"search_size_ind"_s, *unit_);
    keep(u"search_size_num"_s, *size_);
    keep(u"Index_AND_OR"_s, *or_);
}

QWidget* TFormSearch::makeGeneralPage()
{
    path_ = new HistoryCombo(options().histories, u"ed_SearchPath"_s);
    auto* browse = new QPushButton(u"Browise.."_s);
    browse->setAutoDefault(false);
    connect(browse, &QPushButton::clicked, this, [this] {
        if (const auto folder = SelectFolderMy(options(), this, QDir::fromNativeSeparators(path_->text()), u"Search"_s))
            SetStartFolder(*folder);
    });
    mask_ = new HistoryCombo(options().histories, u"ed_FileMask"_s);
    useMask_ = switchFor(u"File mask"_s, {mask_});
    QWidget* where = rowGroup(u"Search in (Drive, Folder)"_s, {path_, browse});
    QWidget* what = rowGroup(u"Search for (file mask, example: *home*.jpg)"_s, {useMask_, mask_});
    return pageOf({where, what, makeConditions()});
}

QWidget* TFormSearch::makeConditions()
{
    auto* group = new QGroupBox(u"Search options"_s);
    auto* grid = new QGridLayout(group);
    fileDate_ = addDateRange(*grid, u"File Date between"_s);
    exifDate_ = addDateRange(*grid, u"EXIF Date between"_s);
    for (const auto& [one, other] : {std::pair{fileDate_.use, exifDate_.use}, {exifDate_.use, fileDate_.use}}) {
        connect(one, &QCheckBox::toggled, other, [other = other](bool ticked) {
            if (ticked)
                other->setChecked(false);
        });
    }

    comparison_ = choiceOf({u"="_s, u">"_s, u"<"_s}, int(SizeComparison::Greater));
    size_ = new QSpinBox;
    size_->setRange(0, std::numeric_limits<int>::max());
    size_->setValue(100);
    unit_ = choiceOf({u"Bytes"_s, u"Kbytes"_s, u"Mbytes"_s}, 1);
    useSize_ = switchFor(u"File Size"_s, {size_, comparison_, unit_});
    auto* size = new QHBoxLayout;
    size->addWidget(comparison_);
    size->addWidget(size_, 1);
    size->addWidget(unit_);
    const int row = grid->rowCount();
    grid->addWidget(useSize_, row, 0);
    grid->addLayout(size, row, 1);
    return group;
}

TFormSearch::DateRange TFormSearch::addDateRange(QGridLayout& grid, const QString& caption)
{
    const auto picker = [] { return new dates::DateField(text::today(), dates::DateField::Shown::Long); };
    DateRange range{nullptr, picker(), picker()};
    range.use = switchFor(caption, {range.from, range.to});
    const int row = grid.rowCount();
    grid.addWidget(range.use, row, 0);
    grid.addWidget(range.from, row, 1);
    grid.addWidget(new QLabel(u"AND"_s), row, 2);
    grid.addWidget(range.to, row, 3);
    return range;
}

QWidget* TFormSearch::makeOptionsPage()
{
    auto* group = new QGroupBox(u"Tags Search (Description and Origin)"_s);
    auto* column = new QVBoxLayout(group);
    auto* all = new QRadioButton(u"AND"_s);
    column->addWidget(caseSensitive_ = new QCheckBox(u"Case Sencitive"_s));
    column->addWidget(all);
    column->addWidget(or_ = new QRadioButton(u"OR"_s));
    all->setChecked(true);
    return pageOf({group});
}

void TFormSearch::SetStartFolder(const QString& folder)
{
    path_->setText(QDir::toNativeSeparators(folder));
}

void TFormSearch::SetForm_SearchOptions(const TSearchOptions& search)
{
    fields_.SetForm_PhotoInfo(search.TagText);
    fields_.SetForm_PhotoInfo_Bool(search.TagCheck);
    const std::pair<dates::DateField*, QDate> days[] = {{fileDate_.from, search.FileDate_1},
                                                        {fileDate_.to, search.FileDate_2},
                                                        {exifDate_.from, search.ExifDate_1},
                                                        {exifDate_.to, search.ExifDate_2}};
    for (const auto& [picker, day] : days)
        picker->setDate(day);
}

TSearchOptions TFormSearch::GetForm_SearchOptions() const
{
    return {.SearchPath = path_->text(),
            .use_FileMask = useMask_->isChecked(),
            .FileMask = mask_->text(),
            .use_FileSize = useSize_->isChecked(),
            .Size_Cmp = SizeComparison(comparison_->currentIndex()),
            .Size_Bytes = qint64(size_->value()) << (10 * unit_->currentIndex()),
            .use_FileDate = fileDate_.use->isChecked(),
            .FileDate_1 = fileDate_.from->date(),
            .FileDate_2 = fileDate_.to->date(),
            .use_EXIFDate = exifDate_.use->isChecked(),
            .ExifDate_1 = exifDate_.from->date(),
            .ExifDate_2 = exifDate_.to->date(),
            .TagCheck = fields_.GetForm_PhotoInfo_Bool(),
            .TagText = fields_.GetForm_PhotoInfo(),
            .AND_OR_Mode = or_->isChecked() ? TagMode::Or : TagMode::And,
            .CaseSensitive = caseSensitive_->isChecked()};
}

void TFormSearch::accept()
{
    if (path_->text().trimmed().isEmpty())
        return showWarning(u"Bad Search Path. "_s);
    for (const DateRange& range : {fileDate_, exifDate_}) {
        if (range.use->isChecked() && !(range.from->date().isValid() && range.to->date().isValid()))
            return showWarning(u"There is no such date."_s);
    }
    path_->RememberText();
    mask_->RememberText();
    fields_.RememberInputText();
    Dialog::accept();
}

void TFormSearch::showEvent(QShowEvent* event)
{
    if (!event->spontaneous())
        move(screen()->availableGeometry().center() - rect().center());
    Dialog::showEvent(event);
}

} // namespace galvina
