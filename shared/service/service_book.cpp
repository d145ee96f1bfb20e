#include "shared/service/service_book.h"

#include "platform/boxes/boxes.h"
#include "platform/tables/maintenance.h"
#include "platform/text/literals.h"
#include "platform/windows/form.h"
#include "shared/database/fields.h"
#include "shared/database/refusal.h"
#include "shared/notes/dossier.h"
#include "shared/service/service_lines.h"
#include "shared/settings/language.h"

namespace service {

using namespace database;
using namespace windows;

namespace {

constexpr double barWidth = 124; // all columns stand beside each other
constexpr double buttonWidth = barWidth / 7;

QString windowTitle(const MachineBook& book)
{
    const settings::Language language = settings::LANGUAGE_READ();
    const QString zabrana = book.protect ? language.text(u"[CHANGE PROHIBITED]"_s, u"[ZABRANJEN UPIS]"_s)
                                         : language.text(u"(CHANGE ALLOWED)"_s, u"(DOZVOLJEN UPIS)"_s);
    return (book.isHistory() ? u"HISTORY "_s : QString()) + u"SERVICE CARD UNIT "_s
           + language.text(QString(), u":: SERVISNA KNJIŽICA APARATA "_s) + book.machine + u' ' + zabrana;
}

class BookWindow {
public:
    BookWindow(const MachineBook& book, ServiceLines& lines)
        : book_(book), lines_(lines), title_(windowTitle(book)), form_({.title = title_,
                                                                        .cellsWide = barWidth + 4,
                                                                        .cellsHigh = 19,
                                                                        .labelFont = u"8.Helv"_s,
                                                                        .buttonFont = u"8.Helv Bold"_s,
                                                                        .opensAt = 1.4})
    {
        form_.add(Label{
            .at = cells(0, 2), .text = title_, .font = u"10.Verdana Bold"_s, .colour = Colours{10, windowGround}});
        Place list = cells(0.1, 0.5, barWidth - 1, 14.6);
        list.inside = form_.add(Frame{.at = cells(1, 2, barWidth, 15)});
        browse_ = form_.add(list, lines_.browse());
        addToolbar();
        form_.add(Button{.keys = ".", .action = [this] {
                             form_.focus(browse_);
                             boxes::tone(100);
                         }});
        form_.focus(browse_);
    }

    void run() { form_.run(); }

private:
    template <class Run>
    Button button(QStringView caption, const char* picture, Keys keys, QStringView tooltip, Run run,
                  double width = buttonWidth)
    {
        return {.at = {.width = width},
                .caption = caption.toString(),
                .picture = QString::fromLatin1(picture),
                .keys = keys,
                .action =
                    [this, run] {
                        run();
                        if (!lines_) { // taken by another station, as the user was told
                            form_.close();
                            return;
                        }
                        form_.refresh();
                    },
                .tooltip = tooltip.toString()};
    }

    void addToolbar()
    {
        Button add = button(u"NEW", "xNEW", "Insert",
                            u" [Insert] ; Add new items in the service card ; Dodaj novu stavku u servisnu karticu",
                            [this] { lines_.DODAJ_SLOG(); });
        Button edit =
            button(u"EDIT", "xEDIT", "Tab",
                   u" [Tab] ; entry of data into service card items ; upis podataka u stavku srvisne kartice ",
                   [this] { lines_.IZMENI_SLOG(); });
        Button remove = button(u"DELETE", "xDELETE", "Delete",
                               u" [Delete] ; Deletes an item from service card ; Briši stavku iz servine kartice ",
                               [this] { lines_.BRISI_SLOG(); });
        add.enabled = edit.enabled = remove.enabled = !book_.protect;
        Button print = button(
            u"PRINT", "xPRINT", {},
            u" Print Service Card Unit ; Štampa servisne knjižice ;Još nije napravljeno - Not available yet", [] {});
        print.enabled = false;
        form_.add(Toolbar{
            .at = cells(16.6, 2, barWidth, 2),
            .buttonWidth = buttonWidth,
            .ground = {toolbarRed, toolbarRed},
            .buttons = {add, edit, remove, print,
                        button(u"DOSSIER", "xDOSSIER", "F3", u" [F3] ; DOSSIER UNIT ; DOSIJE APARATA ",
                               [this] { notes::DOSIJE_DOC(book_.machine, book_.name); }),
                        button(u"Find", "xFIND", "F", u" [F]  Nađi po reči u opisu ; Find by Words in description ",
                               [this] { lines_.NADJI_WORD(); }),
                        button(u"Help", "xINFO", "F1", u"Help [F1]", VIDI_HELP, buttonWidth / 2),
                        button(
                            u"Exit", "xEXIT", "Esc", u"Exit [Esc]", [this] { form_.close(); }, buttonWidth / 2)}});
    }

    const MachineBook& book_;
    ServiceLines& lines_;
    const QString title_;
    Form form_;
    Item browse_ = -1;
};

} // namespace

MachineBook MachineBook::of(const tables::Row& machine, Records records, bool protect)
{
    return {.machine = machine.wholeText(ROBS_),
            .name = machine.text(ROBN_),
            .company = machine.text(JMBR_),
            .records = records,
            .historyDate = machine.date(DATOTP_),
            .protect = protect};
}

bool XX_SERVISNA_KARTICA(const session::Session& session, const MachineBook& book)
{
    const QString& folder = session.data.folder;
    if (!tables::tableExists(folder, serviceTable(book.records)))
        if (!okOrReport(tables::createTable(folder, serviceTable(book.records))))
            return false;
    ServiceLines lines(folder, book);
    if (!lines)
        return false;
    BookWindow(book, lines).run();
    return true;
}

} // namespace service
