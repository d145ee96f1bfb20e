#include "platform/reports/preview.h"

#include "platform/boxes/boxes.h"
#include "platform/boxes/pdf_file.h"
#include "platform/files/write_whole.h"
#include "platform/look/fonts.h"
#include "platform/look/text_editor.h"
#include "platform/reports/page_view.h"
#include "platform/reports/paper.h"
#include "platform/windows/form.h"

#include <QScopedValueRollback>
#include <QTimer>

namespace reports {

using namespace windows;

namespace {

constexpr double wide = 144;
constexpr double high = 35;
constexpr double barHeight = 1.6;

// The bar of buttons and the pages, in a form that may hold more.
class Viewer {
public:
    Viewer(Form& form, const Captions& captions, double left) : form_(form), captions_(captions), view_(new PageView)
    {
        addButtons();
        keepFocusOn(form.add(cells(barHeight + 0.3, left, wide - left, high - barHeight - 0.3), view_));
        view_->changed = [this] { guarded([this] { form_.refresh(); }); };
    }

    // The form's window is deleted later than the pages.
    ~Viewer()
    {
        view_->changed = {};
        view_->setPages(nullptr);
    }
    Viewer(const Viewer&) = delete;
    Viewer& operator=(const Viewer&) = delete;

    void show(const Pages* pages)
    {
        pages_ = pages;
        view_->setPages(pages);
    }

    // Also after a click on a button, so that the arrow keys go on scrolling.
    void keepFocusOn(Item item)
    {
        focused_ = item;
        form_.focus(item);
    }

    bool isBusy() const { return busy_; } // printing or writing the pages, which must stay meanwhile

private:
    void addButtons()
    {
        const auto hasPages = [this] { return pages_ != nullptr; };
        const auto hasBefore = [this] { return view_->page() > 0; };
        const auto hasNext = [this] { return view_->page() + 1 < view_->count(); };
        const auto turn = [this](int pages) { return [this, pages] { view_->goTo(view_->page() + pages); }; };
        double column = 0.5;
        const auto add = [&](const QString& key, double width, Button button) {
            button.at = cells(0.15, std::exchange(column, column + width + 0.4), width, barHeight);
            // A button that shows only a picture or a sign has its words in the tooltip.
            const QString words = captions_(key, button.tooltip());
            if (button.caption().isEmpty() && width > 6)
                button.caption = words;
            button.tooltip = words + (button.keys.isEmpty() ? QString() : u" [%1]"_s.arg(button.keys.name()));
            button.action = [this, action = button.action] {
                form_.focus(focused_);
                action();
            };
            form_.add(button);
        };
        add(u"print"_s, 15,
            {.picture = u"print"_s,
             .keys = {"Ctrl+P", "Alt+P"},
             .enabled = hasPages,
             .action = [this] { print(); },
             .tooltip = u"Print"_s});
        add(u"pdf"_s, 15,
            {.picture = u"pdf"_s,
             .keys = "Alt+F",
             .enabled = hasPages,
             .action = [this] { savePdf(); },
             .tooltip = u"PDF"_s});
        column += 2;
        add(u"first"_s, 5,
            {.caption = u"|<"_s,
             .keys = "Home",
             .enabled = hasBefore,
             .action = [this] { view_->goTo(0); },
             .tooltip = u"First page"_s});
        add(u"previous"_s, 5,
            {.picture = u"previous"_s,
             .keys = "PgUp",
             .enabled = hasBefore,
             .action = turn(-1),
             .tooltip = u"Previous page"_s});
        add(u"goto"_s, 17,
            {.caption = [this] { return place(); },
             .keys = "Ctrl+G",
             .enabled = hasPages,
             .action = [this] { askForPage(); },
             .tooltip = u"Go to page"_s});
        add(u"next"_s, 5,
            {.picture = u"next"_s, .keys = "PgDown", .enabled = hasNext, .action = turn(1), .tooltip = u"Next page"_s});
        add(u"last"_s, 5,
            {.caption = u">|"_s,
             .keys = "End",
             .enabled = hasNext,
             .action = [this] { view_->goTo(view_->count()); },
             .tooltip = u"Last page"_s});
        column += 2;
        add(u"smaller"_s, 5,
            {.picture = u"zoom_out"_s, .keys = "-", .action = [this] { view_->zoom(-1); }, .tooltip = u"Smaller"_s});
        form_.add(Label{.at = cells(0.45, column, 6, 1),
                        .text = [this] { return u"%1 % "_s.arg(view_->percent()); },
                        .right = true});
        column += 6.4;
        add(u"larger"_s, 5,
            {.picture = u"zoom_in"_s,
             .keys = {"+", "="},
             .action = [this] { view_->zoom(1); },
             .tooltip = u"Larger"_s});
        add(u"width"_s, 13, {.keys = "Alt+W", .action = [this] { view_->fitWidth(); }, .tooltip = u"Page width"_s});
        add(u"whole"_s, 13, {.keys = "Alt+A", .action = [this] { view_->fitPage(); }, .tooltip = u"Whole page"_s});
        column = wide - 15.5;
        add(u"close"_s, 15,
            {.picture = u"exit"_s, .keys = "Esc", .action = [this] { form_.close(); }, .tooltip = u"Close"_s});
    }

    QString place() const { return u"%1 / %2"_s.arg(std::min(view_->page() + 1, view_->count())).arg(view_->count()); }

    void askForPage()
    {
        const QString title = captions_(u"goto"_s, u"Go to page"_s);
        if (const qint64 page = boxes::EUPIS(view_->page() + 1, 6, title, title); page > 0)
            view_->goTo(int(page) - 1);
    }

    void print()
    {
        const QScopedValueRollback busy(busy_, true);
        if (QString reason; !printWithDialog(*pages_, reason))
            reportNotPrinted(reason);
    }

    void savePdf()
    {
        const QScopedValueRollback busy(busy_, true);
        const QString file = boxes::choosePdf(u"PDF"_s, boxes::pdfOf(pages_->title()));
        if (QString reason; !file.isEmpty() && !writePdf(*pages_, file, reason))
            boxes::C_GRESKA(reason, u"PDF nije upisan - PDF is not written"_s);
    }

    Form& form_;
    const Captions& captions_;
    PageView* const view_;
    const Pages* pages_ = nullptr;
    Item focused_ = 0;
    bool busy_ = false;
};

class Designer {
public:
    Designer(const Draft& draft, const Captions& captions)
        : draft_(draft), editor_(new TextEditor(draft.text)), saved_(editor_->toPlainText()),
          form_({.title = captions(u"designer"_s, u"Report template"_s) + u" - "_s + draft.file,
                 .cellsWide = wide,
                 .cellsHigh = high,
                 .opensAt = 1.5,
                 .mayClose = [this] { return mayClose(); }}),
          viewer_(form_, captions, editorWidth)
    {
        editor_->setFont(suiteFont(u"9.Courier"_s));
        viewer_.keepFocusOn(form_.add(cells(barHeight + 0.3, 0, editorWidth - 0.5, high - barHeight - 4.5), editor_));
        form_.add(Memo{.at = cells(high - 4, 0, editorWidth - 17, 4),
                       .value = {.read = [this] { return error_; }},
                       .font = u"9.Helv"_s});
        form_.add(Button{.at = cells(high - 4, editorWidth - 16, 15.5, barHeight),
                         .caption = captions(u"save"_s, u"Save"_s),
                         .picture = u"save"_s,
                         .keys = "Ctrl+S",
                         .enabled = [this] { return isChanged(); },
                         .action = [this] { save(); },
                         .tooltip = u"Ctrl+S"_s});
        pause_.setSingleShot(true);
        pause_.setInterval(300);
        QObject::connect(&pause_, &QTimer::timeout, [this] {
            if (viewer_.isBusy())
                pause_.start();
            else
                guarded([this] { layOut(); });
        });
        QObject::connect(editor_, &TextEditor::textChanged, &pause_, [this] {
            pause_.start();
            guarded([this] { form_.refresh(); });
        });
    }

    void run()
    {
        layOut();
        form_.run();
    }

private:
    static constexpr double editorWidth = 62;

    bool isChanged() const { return editor_->toPlainText() != saved_; }

    // While the text is broken the last good pages stay.
    void layOut()
    {
        error_.clear();
        if (std::unique_ptr<Pages> pages = draft_.layOut(editor_->toPlainText(), error_)) {
            viewer_.show(pages.get());
            pages_ = std::move(pages);
        }
        form_.refresh();
    }

    bool save()
    {
        const QString text = editor_->toPlainText();
        if (QString reason; !files::writeWhole(draft_.file, text.toUtf8(), &reason)) {
            boxes::C_GRESKA(draft_.file + u'\r' + reason);
            return false;
        }
        saved_ = text;
        form_.refresh();
        return true;
    }

    bool mayClose()
    {
        if (!isChanged())
            return true;
        const int answer = boxes::ALERTBOX({.text = u"Sačuvati izmene?;Save the changes?"_s,
                                            .buttons = QStringList{u"Save"_s, u"Discard"_s, u"Cancel"_s},
                                            .title = u"Report template"_s});
        return answer == 2 || (answer == 1 && save());
    }

    const Draft& draft_;
    TextEditor* const editor_;
    QString saved_;
    QString error_;
    std::unique_ptr<Pages> pages_;
    Form form_;
    Viewer viewer_;
    QTimer pause_; // in the typing
};

} // namespace

void showPreview(const Pages& pages, const Captions& captions)
{
    Form form({.title = captions(u"preview"_s, u"Preview"_s) + u" - "_s + pages.title(),
               .cellsWide = wide,
               .cellsHigh = high,
               .opensAt = 1.5});
    Viewer viewer(form, captions, 0);
    viewer.show(&pages);
    form.run();
}

void showDesigner(const Draft& draft, const Captions& captions)
{
    Designer(draft, captions).run();
}

void reportNotPrinted(const QString& reason)
{
    if (!reason.isEmpty())
        boxes::C_GRESKA(reason, u"Štampanje nije uspelo:"_s);
}

} // namespace reports
