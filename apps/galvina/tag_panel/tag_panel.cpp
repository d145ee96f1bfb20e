#include "apps/galvina/tag_panel/tag_panel.h"

#include "apps/galvina/controls/split_panel.h"
#include "apps/galvina/dialogs/list_editor.h"
#include "apps/galvina/files/file_texts.h"
#include "apps/galvina/images/image_tags.h"
#include "apps/galvina/images/image_types.h"
#include "apps/galvina/language/language.h"
#include "apps/galvina/language/messages.h"
#include "apps/galvina/main_window/main_window.h"
#include "apps/galvina/tag_panel/preview.h"
#include "apps/galvina/tag_panel/summary.h"
#include "apps/galvina/tag_panel/tag_fields.h"
#include "apps/galvina/tag_panel/tag_saving.h"

#include <QBoxLayout>
#include <QDockWidget>
#include <QFileInfo>
#include <QGuiApplication>
#include <QTimer>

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
        window.beforeWork.emplace_back([this] { settle(); });
        window.onClosing.emplace_back([this] { settle(); });
        window.onLanguageChanged.emplace_back([this] { UpdateEditorSize(); });
        window.handle(act_Edit_SaveTag, [this] { save(); });
        window.handleSelected(act_Edit_DeleteTag, [this](const QStringList& paths) { deleteTags(window_, paths); });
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

    void Set_Viewer()
    {
        const bool areOthers = window_.files().selectedPaths() != editedFor_;
        // A box that opens now would keep the release of the mouse from the list.
        if (areOthers && fields_.typed().any() && QGuiApplication::mouseButtons() != Qt::NoButton)
            return QTimer::singleShot(50, this, [this] { Set_Viewer(); });
        if (areOthers)
            settle();
        const FileEntries selected = window_.files().selectedEntries();
        editedFor_ = window_.files().selectedPaths();
        const TtxtGLV words;
        const QString total = countAndSize(words.txtTotal, window_.files().entries());
        StatusBar& status = window_.status();
        for (int item = 0; item <= StatusBar::lastItem; ++item)
            status.Status_Info(item, {});
        fields_.SetMultifile_mode(selected.size() > 1);
        if (selected.size() > 1) {
            // The picture and the texts are those with which the viewer, the search and the Tag Editor begin.
            const auto focused = std::ranges::find(selected, window_.files().GetFocusedFilename(), &FileEntry::path);
            const FileEntry& shown = focused == selected.end() ? selected.front() : *focused;
            if (shown != shown_ && !fields_.GetForm_PhotoInfo_Bool().any())
                Set_Viewer_IMG(shown);
            return Set_Viewer_MultiFiles(countAndSize(words.txtSelected, selected), total);
        }
        // What is being typed stays while the file does, also when somebody else changes that.
        if (selected.empty() || areOthers || (selected.front() != shown_ && !fields_.typed().any()))
            Set_Viewer_IMG(selected.empty() ? FileEntry() : selected.front());
        status.Status_Info(0, total, u"photos"_s);
        if (selected.empty())
            summary_->showSeveral(QFileInfo(window_.files().folder()).fileName(), total);
        else
            showInStatusBar();
    }

    void Set_Viewer_MultiFiles(const QString& selected, const QString& total)
    {
        editor_->setEnabled(std::ranges::any_of(window_.files().selectedPaths(), IsSupport_WriteTag));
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
        TTagInfo_Bool apply = fields_.GetForm_PhotoInfo_Bool();
        if (!fields_.Check_Valid_Save(apply, wrongDate))
            return;
        fields_.setSaved(apply, true); // the list tells at once that the photo has changed, which is then shown anew
        if (!SaveTag_TagInfo(window_, editedFor_, fields_.GetForm_PhotoInfo(), apply))
            fields_.setSaved(apply, false);
    }

    // What was typed for photos is saved or given up before others are selected, or a tool takes them.
    void settle()
    {
        if (fields_.typed().any() && QFileInfo::exists(editedFor_.value(0)))
            offerToSave();
        // A tick left here would write its text into other files, or over what a tool writes into these.
        fields_.SetForm_PhotoInfo_Bool(TTagInfo_Bool());
    }

    void offerToSave()
    {
        const QStringList files = editedFor_;
        const TTagInfo values = fields_.GetForm_PhotoInfo();
        TTagInfo_Bool apply = fields_.typed(); // a tick alone is for SaveTags
        fields_.setSaved(apply, true);         // while the question stands, the list may ask for it again
        if (askQuestion(u"Save Changes?"_s, {u"OK"_s, u"Cancel"_s}) != 1)
            return fields_.SetForm_PhotoInfo(photo_.tags);
        fields_.RememberInputText();
        fields_.Check_Valid_Save(apply, wrongDate);            // it is told, and the texts beside it are saved
        SaveTag_TagInfo(window_, files, values, apply, false); // what is selected now is for something else
    }

    TForm_main& window_;
    TagFields fields_;
    Preview* preview_ = new Preview;
    Summary* summary_ = new Summary;
    QWidget* editor_ = new QWidget;
    std::vector<std::vector<TMTEPanel*>> columns_;
    FileEntry shown_;
    TPhotoInfo photo_;
    QStringList editedFor_;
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
