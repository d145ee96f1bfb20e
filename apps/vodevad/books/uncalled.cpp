#include "apps/vodevad/books/uncalled.h"

#include "apps/vodevad/books/book_prints.h"
#include "apps/vodevad/books/card_text.h"
#include "shared/books/card_prints.h"
#include "shared/viewer/show_page.h"

namespace books {

using database::Records;
using tables::Row;

namespace {

void printCard(const QString& folder, Records records, const Row& machine, CardKind kind, const Rows& lines)
{
    const bool service = kind == CardKind::Service;
    const QString title = (service ? u"SERVICE CARD "_s : u"REGISTER CARD "_s) + machine.wholeText(database::ROBS_);
    const QString path = cardFile(machine, service ? u"SERVICE_CARD.txt"_s : u"REGISTER_CARD.txt"_s);
    printOrView(title, path, [&] {
        files::TextReport report;
        if (records == Records::History)
            report.line(historyMark(machine));
        cardText(report, readCard(folder, records, machine, CardTables::Wanted::CountersAndStock), kind, lines);
        separator(report);
        report.line(u" ");
        return viewer::writeOrReport(report, path);
    });
}

} // namespace

void STAMPAJ_REGISTAR_KARTICU(const QString& folder, Records records, const Row& machine)
{
    printCard(folder, records, machine, CardKind::Register, {});
}

void STAMPAJ_SERVISNU(const QString& folder, Records records, const Row& machine, const Rows& lines)
{
    printCard(folder, records, machine, CardKind::Service, lines);
}

void STAMPAJ__SERVISNU_KNJIZICU_OBJEKTA(const QString& folder)
{
    serviceBooksOfVenues(folder, Format::Text);
}

} // namespace books
