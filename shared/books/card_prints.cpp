#include "shared/books/card_prints.h"

#include "shared/books/card_page.h"
#include "shared/books/file_names.h"
#include "shared/database/refusal.h"
#include "shared/viewer/show_page.h"

namespace books {

using database::Records;
using tables::Row;

namespace {

void writeAndShow(const files::HtmlPage& page, const QString& path, void (*show)(const QString&))
{
    if (viewer::writeOrReport(page, path))
        show(path);
}

} // namespace

Card readCard(const QString& folder, Records records, const Row& machine, CardTables::Wanted wanted)
{
    const CardTables cards(folder, records, wanted);
    database::reportRefusal(cards.result());
    return cards.cardOf(machine);
}

void STAMPAJ_REGISTAR_KARTICU_HTML(const QString& folder, Records records, const Row& machine)
{
    files::HtmlPage page;
    registerCardPage(page, readCard(folder, records, machine, CardTables::Wanted::Counters), records);
    writeAndShow(page, cardFile(machine, u"REGISTER_CARD.HTML"), viewer::showOnDesktop);
}

void STAMPAJ_SERVISNU_HTML(const QString& folder, Records records, const Row& machine, const Rows& lines)
{
    files::HtmlPage page;
    serviceCardPage(page, readCard(folder, records, machine, CardTables::Wanted::Counters), records, lines);
    writeAndShow(page, cardFile(machine, u"SERVICE_CARD.HTML"), viewer::showOnDesktop);
}

void XSTAMPAJ_SERVISNU_HTML(const Row& machine, const Rows& lines)
{
    files::HtmlPage page(2, u"x"_s);
    serviceCardPage(page, {.machine = machine}, Records::Live, lines);
    writeAndShow(page, cardFile(machine, u"SERVICE_CARD.HTML"), viewer::showInChosenViewer);
}

} // namespace books
