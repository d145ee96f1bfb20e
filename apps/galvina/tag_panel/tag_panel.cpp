#include "apps/galvina/tag_panel/tag_panel.h"

#include "apps/galvina/controls/split_panel.h"
#include "apps/galvina/dialogs/list_editor.h"
#include "apps/galvina/files/file_texts.h"
#include "apps/galvina/images/image_tags.h"
#include "apps/galvina/images/image_types.h"
#include "apps/galvina/language/language.h"
#include "apps/galvina/main_window/main_window.h"
#include "apps/galvina/tag_panel/preview.h"
#include "apps/galvina/tag_panel/summary.h"
#include "apps/galvina/tag_panel/tag_editor.h"
#include "apps/galvina/tag_panel/tag_fields.h"
#include "apps/galvina/tag_panel/tag_saving.h"

#include <QBoxLayout>
#include <QDockWidget>
#include <QFileInfo>

#include <algorithm>

namespace galvina {

namespace {

using Column = std::array<TagRow, 4>;

constexpr Column fixedColumn = {{{Tag::Title, "Title", "TE_Title"},
                                 {Tag::Author, "Author", "TE_Author"},
                                 {Tag::Description, "Descr", "TE_Descr"},
                                 {Tag::DescrWriter, "Writer", "TE_Writer"}}};

struct FoldingColumn {
    Column fields;
    const char* hint;
    QColor marker;
    bool TFullOptions::*collapsed;
    int TFullOptions::*width;
};
const FoldingColumn foldingColumns[] = {
    {{{{Tag::Contact, "Contact", "TE_Contact"},
       {Tag::City, "City", "TE_City"},
       {Tag::State, "State", "TE_State"},
       {Tag::Country, "Country", "TE_Country"}}},
     "Contact, City, State, Country",
     {113, 113, 255},
     &TFullOptions::SP_Panel_02_C,
     &TFullOptions::SP_Panel_02_W},
    {{{{Tag::Keywords, "Keys", "TE_Keys"},
       {Tag::Cat, "Category", "TE_Category"},
       {Tag::HeadLine, "Headline", "TE_Headline"},
       {Tag::Instructions, "Instruct", "TE_Instruct"}}},
     "Keywords, Category, Headline, Instructions",
     {255, 215, 51},
     &TFullOptions::SP_Panel_01_C,
     &TFullOptions::SP_Panel_01_W},
    {{{{Tag::Date, "Date", "TE_Date"},
       {Tag::Time, "Time", "TE_Time"},
       {Tag::Soft, "Soft", "TE_Soft"},
       {Tag::Copyright, "(C)", "TE_Copyright"}}},
     "Date, Time, Software, Copyright",
     {255, 255, 128},
     &TFullOptions::SP_Panel_03_C,
     &TFullOptions::SP_Panel_03_W},
};

const QString dateForm = u"yyyy.MM.dd"_s;
const QString timeForm = u"HH:mm:ss"_s;
const QString wrongDate = u"Invalid Date Format (YYYY.MM.DD)! "_s;

QString countAndSize(const QString& word, const FileEntries& entries)
{
    return u"%1: %2 (%3)"_s.arg(word, QString::number(entries.size()), MakeSizeString(totalSize(entries)));
}

class TagPanel : public QObject {
public:
    explicit TagPanel(TForm_main& window) : QObject(&window), window_(window), fields_(window.options().histories)
    {
        window.panels().Bar_Preview->setWidget(preview_);
        window.panels().viewerPage->addWidget(summary_);
        window.panels().editorPage->addWidget(editor_);
        auto* row = new QHBoxLayout(editor_);
        row->setContentsMargins(6, 6, 6, 6);
        row->setSpacing(4);
        row->addWidget(makeColumn(fixedColumn), 1);
        for (const FoldingColumn& column : foldingColumns)
            row->addWidget(makeFolding(column));
        for (HistoryCombo* combo : fields_.combos())
            combo->onCtrlDoubleClick = [this, combo] { Visual_Edit_Items(combo->objectName()); };

        window.onSelectionChanged.emplace_back([this] { Set_Viewer(); });
        window.onLanguageChanged.emplace_back([this] { UpdateEditorSize(); });
        window.files().onRenamed = [this](const QString& path, const QString& renamed) { follow(path, renamed); };
        window.handle(act_Edit_SaveTag, [this] { save(); });
        window.handle(act_Edit_DeleteTag, [&window] { deleteTags(window, window.files().selectedPaths()); });
        window.handle(act_Tag_Editor, [this] { edit(); });
        Set_Viewer_IMG({});
    }

private:
    QWidget* makeColumn(const Column& fields)
    {
        auto* widget = new QWidget;
        auto* layout = new QVBoxLayout(widget);
        layout->setContentsMargins(3, 0, 0, 0);
        layout->setSpacing(3);
        std::vector<TMTEPanel*>& rows = columns_.emplace_back();
        for (const TagRow& field : fields) {
            rows.push_back(fields_.add(field));
            layout->addWidget(rows.back());
        }
        layout->addStretch();
        return widget;
    }

    QWidget* makeFolding(const FoldingColumn& column)
    {
        TFullOptions& options = window_.options();
        auto* panel = new TTBXSplitPanel(makeColumn(column.fields), column.hint, column.marker);
        panel->setOpenWidth(options.*column.width);
        if (options.*column.collapsed)
            panel->CloseHotSpot();
        window_.onClosing.emplace_back([&options, &column, panel] {
            options.*column.collapsed = panel->HotSpotClosed();
            options.*column.width = panel->HotSpotClosed() ? 120 : panel->openWidth();
        });
        return panel;
    }

    void UpdateEditorSize()
    {
        for (const auto& rows : columns_)
            TMTEPanel::alignCaptions(rows);
    }

    void Visual_Edit_Items(const QString& field)
    {
        ValueHistories& histories = window_.options().histories;
        TForm_ListEditor editor(window_.options(), &window_);
        editor.Form_Setup(u"Editor"_s, u"Edit text items"_s, TForm_ListEditor::Entries::Texts);
        editor.Form_Set_Items(histories.values(field));
        if (editor.run())
            histories.replace(field, editor.items());
    }

    // Of several files the fields show one, and none is ticked: a tick for others would write its text into these.
    void Set_Viewer()
    {
        const FileEntries selected = window_.files().selectedEntries();
        const auto focused = std::ranges::find(selected, window_.files().GetFocusedFilename(), &FileEntry::path);
        const FileEntry shown = focused != selected.end() ? *focused : selected.empty() ? FileEntry() : selected[0];
        const QStringList before = std::exchange(selected_, window_.files().selectedPaths());
        fields_.SetMultifile_mode(window_.files().GetSelectedCount() > 1);
        if (selected_ != before || shown != shown_)
            Set_Viewer_IMG(shown);

        const TtxtGLV words;
        const QString total = countAndSize(words.txtTotal, window_.files().entries());
        StatusBar& status = window_.status();
        for (int item = 0; item <= StatusBar::lastItem; ++item)
            status.Status_Info(item, {});
        if (selected.size() > 1)
            return Set_Viewer_MultiFiles(countAndSize(words.txtSelected, selected), total);
        status.Status_Info(0, total, u"photos"_s);
        if (selected.empty())
            summary_->showSeveral(QFileInfo(window_.files().folder()).fileName(), total);
        else
            showInStatusBar();
    }

    // It is still the same photo, and keeps what is typed in the fields.
    void follow(const QString& path, const QString& renamed)
    {
        std::ranges::replace(selected_, path, renamed);
        if (shown_.path != path)
            return;
        shown_.path = renamed;
        shown_.name = QFileInfo(renamed).fileName();
        summary_->showPhoto(renamed, photo_);
    }

    void Set_Viewer_MultiFiles(const QString& selected, const QString& total)
    {
        editor_->setEnabled(std::ranges::any_of(selected_, IsSupport_WriteTag));
        summary_->showSeveral(selected, total);
        window_.status().Status_Info(0, selected, u"select_invert"_s);
        window_.status().Status_Info(1, total, u"photos"_s);
    }

    void Set_Viewer_IMG(const FileEntry& entry)
    {
        shown_ = entry;
        const auto photo = entry.isImage ? LoadTagFromFile(entry.path) : std::nullopt;
        photo_ = photo.value_or(TPhotoInfo());
        editor_->setEnabled(photo && IsSupport_WriteTag(entry.path)); // else what is typed would find no place
        fields_.SetForm_PhotoInfo(photo_.tags);
        summary_->showPhoto(entry.path, photo_);
        preview_->showFile(entry.isImage ? entry.path : QString());
    }

    void showInStatusBar() const
    {
        const QDateTime written = QDateTime::fromMSecsSinceEpoch(shown_.modified);
        const bool dated = photo_.tags.Date.isValid();
        const QString date = (dated ? photo_.tags.Date : written.date()).toString(dateForm);
        const QString time = (dated ? photo_.tags.Time : written.time()).toString(timeForm);
        const TImgInfo& image = photo_.image;
        StatusBar& status = window_.status();
        status.Status_Info(1,
                           date.isEmpty() ? translated(u"Unknown"_s) : u"%1 [%2]%3"_s.arg(date, time, dated ? "" : "*"),
                           u"calendar"_s);
        status.Status_Info(2, shown_.isFolder ? QString() : MakeSizeString(shown_.size), u"floppy"_s);
        status.Status_Info(3, image.Size_X == 0 ? QString() : u"%1x%2"_s.arg(image.Size_X).arg(image.Size_Y),
                           u"dimensions"_s);
        status.Status_Info(4, shown_.name, shown_.isFolder ? u"folder"_s : shown_.isImage ? u"picture"_s : u"page"_s);
    }

    void save()
    {
        window_.files().tellChanges(); // the fields must belong to the files that are selected now
        fields_.RememberInputText();
        const QStringList files = selected_; // the list may tell of changes meanwhile
        const TTagInfo values = fields_.GetForm_PhotoInfo();
        if (fields_.Check_Valid_Save(wrongDate)
            && SaveTag_TagInfo(window_, files, values, fields_.GetForm_PhotoInfo_Bool()))
            fields_.SetForm_PhotoInfo(fields_.GetForm_PhotoInfo()); // from now on they are the photo's
    }

    void edit()
    {
        window_.files().tellChanges();
        fields_.SetForm_PhotoInfo(photo_.tags); // what was typed here would go over what is typed there
        editTags(window_, &window_, QString(shown_.path), QStringList(selected_)); // copies: it may do so here too
    }

    TForm_main& window_;
    TagFields fields_;
    Preview* preview_ = new Preview;
    Summary* summary_ = new Summary;
    QWidget* editor_ = new QWidget;
    std::vector<std::vector<TMTEPanel*>> columns_;
    FileEntry shown_;
    TPhotoInfo photo_;
    QStringList selected_;
};

} // namespace

void showInPreview(TForm_main& window, const QImage& image)
{
    if (auto* preview = dynamic_cast<Preview*>(window.panels().Bar_Preview->widget()))
        preview->showImage(image);
}

void addTagPanel(TForm_main& window)
{
    new TagPanel(window);
}

} // namespace galvina
