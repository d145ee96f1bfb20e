#include "apps/vodevad/collector_lists/collector_lists.h"

#include "apps/vodevad/books/venues.h"
#include "apps/vodevad/collector_lists/lists.h"
#include "platform/boxes/file_boxes.h"
#include "platform/files/paths.h"
#include "platform/text/clock.h"
#include "platform/text/dates.h"
#include "shared/books/file_names.h"
#include "shared/database/refusal.h"
#include "shared/machine_tables/builders.h"
#include "shared/viewer/show_page.h"

namespace collector_lists {

using namespace database;
using viewer::writeOrReport;

namespace {

constexpr const char* byCityCompanyAndVenue = "MESTO_+FIRMA_+JMBR_+OBJEKAT_+ADRESA_+ROBN_";

// Each city folder has its own, so that it can be handed to a collector as it is.
bool layLogo(const QString& cityFolder)
{
    const QString file = u"\\LOG.BMP"_s;
    const QString logo = files::GDE_EXE() + file;
    return !files::exists(logo) || boxes::copyOrReport(logo, cityFolder + file);
}

bool writeList(ListForm form, const books::Rows& venue, const QString& path)
{
    if (form == ListForm::Text)
        return writeOrReport(textList(venue), path);
    return writeOrReport(form == ListForm::WithLogo ? logoPage(venue) : plainPage(venue), path);
}

bool formLists(const tables::Table& table, ListForm form)
{
    if (!boxes::makeFolderOrReport(listsFolder()))
        return false;

    const boxes::EC_P wait;
    const bool asText = form == ListForm::Text;
    books::VenueFiles paths(listsFolder(), asText ? books::Format::Text : books::Format::Html);
    Summary summary{.day = text::today()};
    QString city;
    const auto writeVenue = [&](const books::Rows& venue) {
        wait.step();
        const tables::Row& first = venue.front();
        if (!writeList(form, venue, paths.next(first)))
            return false;
        ++summary.lists;
        summary.machines += std::ssize(venue);
        if (city == first.wholeText(MESTO_))
            return true;
        city = first.wholeText(MESTO_);
        ++summary.cities;
        return form != ListForm::WithLogo || layLogo(paths.cityFolder(first));
    };
    return books::forEachVenue(table, asText ? books::byCityVenueAndCompany : byCityCompanyAndVenue, writeVenue)
           && writeOrReport(summary, listsFolder() + u"\\Formed_"_s + text::DTOS(summary.day) + u".txt"_s);
}

void INCASATOR()
{
    books::pickFiles(listsFolder(), u"LISTS FOR INCASATORS :: Select HTML file and [Open] or [Cancel] for END"_s, {},
                     viewer::showOnDesktop);
}

void viewOrFormPages(const QString& folder, ListForm form)
{
    viewOrForm({.form = form,
                .makeTable = [&] { return machine_tables::RADNI__SPISAK_SVIH_APARATA_ZUDUVEZE(folder); },
                .table = ZUDUVEZE,
                .INCASATOR = INCASATOR});
}

} // namespace

QString listsFolder()
{
    return files::GDE_EXE() + u"\\RODUZUVE"_s;
}

void viewOrForm(const Forming& forming)
{
    const books::Wish wish = books::askViewOrForming(
        u"Forming and view a list for incasators;Formiranje i pregled listi za zuduvezea;"_s, u"Lists for roduzuve"_s);
    if (wish == books::Wish::Cancel)
        return;
    if ((wish == books::Wish::Forming || !files::exists(listsFolder())) && !forming.makeTable())
        return;
    if (wish == books::Wish::Forming) {
        // The table serves all firms: held from here on, no other station puts its own in the place of it.
        const tables::Table table(machine_tables::tablesFolder(), forming.table, tables::Access::Reading);
        if (!okOrReport(table.result(), QString::fromLatin1(forming.table.file)))
            return;
        boxes::C_PORUKA(u"List is forming"_s, u"OK"_s);
        if (!formLists(table, forming.form))
            return;
    }
    forming.INCASATOR();
}

void RODUZUVE_SPISAK_APARATA_OBJEKTA_HTML1(const QString& folder)
{
    viewOrFormPages(folder, ListForm::WithLogo);
}

void RODUZUVE_SPISAK_APARATA_OBJEKTA_HTML2(const QString& folder)
{
    viewOrFormPages(folder, ListForm::Plain);
}

} // namespace collector_lists
