#include "shared/service/service_book.h"

#include "platform/boxes/boxes.h"
#include "platform/tables/maintenance.h"
#include "platform/text/literals.h"
#include "platform/windows/commands.h"
#include "shared/books/card_prints.h"
#include "shared/database/fields.h"
#include "shared/database/refusal.h"
#include "shared/machines/machine_rows.h"
#include "shared/service/service_lines.h"
#include "shared/settings/language.h"

namespace service {

using namespace database;
using namespace windows;

namespace {

constexpr double barWidth = 112.7;

const Command<ServiceLines> buttons[] = {
    {.caption = u"NEW",
     .picture = "xNEW",
     .tooltip = u" [Insert] ; Add new items in the service card ; Dodaj novu stavku u servisnu karticu",
     .keys = "Insert",
     .run = &ServiceLines::DODAJ_SLOG,
     .enabled = &ServiceLines::mayChange},
    {.caption = u"EDIT",
     .picture = "xEDIT",
     .tooltip = u" [Tab] ; entry of data into service card items ; upis podataka u stavku srvisne kartice ",
     .keys = "Tab",
     .run = &ServiceLines::IZMENI_SLOG,
     .enabled = &ServiceLines::mayChange,
     .onRow = true},
    {.caption = u"DELETE",
     .picture = "xDELETE",
     .tooltip = u" [Delete] ; Deletes an item from service card ; Briši stavku iz servine kartice ",
     .keys = "Delete",
     .run = &ServiceLines::BRISI_SLOG,
     .enabled = &ServiceLines::mayChange},
    {.caption = u"PRINT",
     .picture = "xPRINT1",
     .tooltip = u" Print Service Card Unit ; Štampa servisne knjižice ",
     .run = &ServiceLines::print,
     .enabled = &ServiceLines::mayPrint},
    {.caption = u"DOSSIER",
     .picture = "xDOSSIER",
     .tooltip = u" [F3] ; DOSSIER UNIT ; DOSIJE APARATA ",
     .keys = "F3",
     .run = &ServiceLines::showDossier},
    {.caption = u"Find",
     .picture = "xFIND",
     .tooltip = u" [F]  Nađi po reči u opisu ; Find by Words in description ",
     .keys = "F",
     .run = &ServiceLines::NADJI_WORD},
    {.caption = u"Help",
     .picture = "xINFO",
     .tooltip = u"Help [F1]",
     .keys = "F1",
     .share = 0.5,
     .run = [](ServiceLines&) { VIDI_HELP(); }},
    {.caption = u"Exit", .picture = "xEXIT", .tooltip = u"Exit [Esc]", .keys = "Esc", .share = 0.5, .closes = true},
};

const Command<ServiceLines> bareKeys[] = {{.keys = ".", .run = [](ServiceLines&) { boxes::tone(100); }}};

QString windowTitle(const MachineBook& book)
{
    const settings::Language language = settings::LANGUAGE_READ();
    const QString zabrana = book.protect ? language.text(u"[CHANGE PROHIBITED]"_s, u"[ZABRANJEN UPIS]"_s)
                                         : language.text(u"(CHANGE ALLOWED)"_s, u"(DOZVOLJEN UPIS)"_s);
    return (book.isHistory() ? u"HISTORY "_s : QString()) + u"SERVICE CARD UNIT "_s
           + language.text(QString(), u":: SERVISNA KNJIŽICA APARATA "_s) + book.machine + u' ' + zabrana;
}

void runWindow(const BookMode& mode, ServiceLines& lines)
{
    Form form({.title = mode.title,
               .cellsWide = barWidth + 4,
               .cellsHigh = 19,
               .labelFont = u"8.Helv"_s,
               .buttonFont = u"8.Helv Bold"_s,
               .opensAt = 1.4});
    form.add(Label{
        .at = cells(0, 2), .text = mode.title, .font = mode.headingFont, .colour = Colours{darkRed, windowGround}});
    Place list = cells(0.1, 0.5, barWidth - 1, 14.6);
    list.inside = form.add(Frame{.at = cells(1, 2, barWidth, 15)});
    Commands commands(form, lines);
    commands.addList(list, lines.browse());
    commands.addToolbar({.at = cells(16.6, 2, barWidth, 2)}, buttons);
    commands.addKeys(bareKeys);
    lines.onLost = [&form] { form.close(); };
    form.run();
}

void printInOffice(const QString& folder, const MachineBook& book, const books::Rows& lines)
{
    const tables::Table table(folder, machineTable(book.records), tables::Access::Reading);
    if (!okOrReport(table.result(), book.isHistory() ? u"HISTORY APSI"_s : u"REGISTER APS"_s))
        return;
    tables::Row machine = table.blank(); // all that is known of one that has left the register meanwhile
    machine.set(ROBS_, book.machine);
    machine.set(ROBN_, book.name);
    machine.set(DATOTP_, book.historyDate);
    if (const tables::RecordNumber record = machines::machineRow(table, machine, book.records))
        machine = table.row(record);
    books::STAMPAJ_SERVISNU_HTML(folder, book.records, machine, lines);
}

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

bool showBook(const BookMode& mode, const MachineBook& book)
{
    if (!tables::tableExists(mode.folder, mode.table) && !okOrReport(tables::createTable(mode.folder, mode.table)))
        return false;
    ServiceLines lines(mode, book);
    if (!lines)
        return false;
    runWindow(mode, lines);
    return true;
}

bool XX_SERVISNA_KARTICA(const session::Session& session, const MachineBook& book)
{
    const auto print = [&](const tables::Table& lines, const tables::Order& order) {
        printInOffice(session.data.folder, book, books::rowsOf(lines, order));
    };
    return showBook({.folder = session.data.folder,
                     .table = serviceTable(book.records),
                     .title = windowTitle(book),
                     .headingFont = u"10.Verdana Bold"_s,
                     .access = tables::Access::Shared,
                     .firstLineAfterDelete = true,
                     .print = print},
                    book);
}

} // namespace service
