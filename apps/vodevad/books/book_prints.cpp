#include "apps/vodevad/books/book_prints.h"

#include "apps/vodevad/books/book_pages.h"
#include "apps/vodevad/books/venue_folder.h"
#include "apps/vodevad/books/venues.h"
#include "platform/files/paths.h"
#include "shared/database/refusal.h"
#include "shared/viewer/show_page.h"

namespace books {

using enum CardKind;
using enum Format;
using enum database::Records;
using viewer::writeOrReport;

namespace {

// False = there can be no book. One that lacks the counter or stock cards is still made, but not without a word.
bool canBeRead(const BookTables& tables)
{
    if (!database::okOrReport(tables.result()))
        return false;
    database::reportRefusal(tables.cardsResult());
    return true;
}

void textBook(const QString& folder, const QString& title, QStringView file,
              bool (*write)(const QString& folder, const QString& path))
{
    printOrView(title, printFile(file), [&] { return write(folder, printFile(file)); });
}

bool STAMPAJ__REGISTAR_KNJIZICU(const QString& folder, const QString& path)
{
    return writeBook(folder, {Register, Text, Live, u"APS"}, path);
}

bool STAMPAJ__REGISTAR_KNJIZICU_HISTORY(const QString& folder, const QString& path)
{
    return writeBook(folder, {Register, Text, History, u"HISTORY APSI"}, path);
}

bool STAMPAJ__SERVISNU_KNJIZICU(const QString& folder, const QString& path)
{
    return writeBook(folder, {Service, Text, Live, u"APS register", u"APX Service card"}, path);
}

bool STAMPAJ__SERVISNU_KNJIZICU_HISTORY(const QString& folder, const QString& path)
{
    return writeBook(folder, {Service, Text, History, u"HISTORY APSI", u"HISTORY APXI"}, path);
}

bool STAMPAJ__REGISTAR_KNJIZICU_HTML(const QString& folder, database::Records records, const QString& path)
{
    return writeBook(folder, {Register, Html, records, records == Live ? u"APS"_s : u"HISTORY APSI"_s}, path);
}

bool STAMPAJ__SERVISNU_KNJIZICU_HTML(const QString& folder, database::Records records, const QString& path)
{
    const Book live{Service, Html, Live, u"REGISTER APS", u"REGISTER APX"};
    const Book history{Service, Html, History, u"HISTORY APSI", u"HISTORY APXI"};
    return writeBook(folder, records == Live ? live : history, path);
}

QString venuesFolder()
{
    return files::GDE_EXE() + u"\\SERVICE"_s;
}

bool writeVenueBooks(const QString& folder, Format format)
{
    const BookTables tables(folder, {Service, format, Live, u"Unit register", u"APX service card"});
    if (!canBeRead(tables))
        return false;
    const boxes::EC_P wait(u"Forming"_s);
    VenueFiles paths(venuesFolder(), format);
    return forEachVenue(tables.machines(), byCityVenueAndCompany, [&](const Rows& venue) {
        wait.step();
        const QString path = paths.next(venue.front());
        return format == Html ? writeOrReport(venuePage(tables, venue), path)
                              : writeOrReport(venueText(tables, venue), path);
    });
}

void SERVISER(Format format)
{
    const QString title = u"SERVICE BOOK IN OBJECTS"_s;
    if (format == Html)
        pickFiles(venuesFolder(), title, {}, viewer::showOnDesktop);
    else
        pickFiles(venuesFolder(), title, u"*.TXT"_s, [](const QString& file) { boxes::LISTAJ(file); });
}

} // namespace

bool writeBook(const QString& folder, const Book& book, const QString& path)
{
    const BookTables tables(folder, book);
    if (!canBeRead(tables))
        return false;
    const boxes::EC_P wait(book.kind == Service && book.format == Html ? u"Forming"_s : QString());
    const Step step = [&] { wait.step(); };
    return book.format == Html ? writeOrReport(bookPage(tables, path, step), path)
                               : writeOrReport(bookText(tables, path, step), path);
}

void printOrView(const QString& title, const QString& path, const std::function<bool()>& write)
{
    const boxes::PrintOrView answer = boxes::STAMPA_1(title, u"View or Print document - Pregled ili štampa"_s);
    if (answer == boxes::PrintOrView::Cancelled || !write())
        return;
    if (answer == boxes::PrintOrView::Print)
        boxes::printTextFile(path);
    else
        boxes::LISTAJ(path);
}

void serviceBooksOfVenues(const QString& folder, Format format)
{
    const Wish wish = askViewOrForming(
        u"Forming and view service book in object;Formiranje i pregled servisnih knjižica;"_s, u"Service book"_s);
    if (wish == Wish::Cancel)
        return;
    if (wish == Wish::Forming) {
        if (!writeVenueBooks(folder, format))
            return;
        boxes::C_PORUKA(u"Service Book is forming"_s, u"OK"_s);
    }
    SERVISER(format);
}

void STAMPAJ_REGISTAR_KNJIZICU(const QString& folder)
{
    textBook(folder, u"REGISTER CARD ALL"_s, u"REGISTER_CARD_ALL.txt", STAMPAJ__REGISTAR_KNJIZICU);
}

void STAMPAJ_REGISTAR_KNJIZICU_HISTORY(const QString& folder)
{
    textBook(folder, u"HISTORY REGISTER CARD ALL"_s, u"REGISTER_CARD_HISTORY_ALL.txt",
             STAMPAJ__REGISTAR_KNJIZICU_HISTORY);
}

void STAMPAJ_SERVISNU_KNJIZICU(const QString& folder)
{
    textBook(folder, u"SERVICE CARD ALL"_s, u"SERVICE_CARD_ALL.txt", STAMPAJ__SERVISNU_KNJIZICU);
}

void STAMPAJ_SERVISNU_KNJIZICU_HISTORY(const QString& folder)
{
    textBook(folder, u"HISTORY SERVICE CARD ALL"_s, u"SERVICE_CARD_HISTORY_ALL.txt",
             STAMPAJ__SERVISNU_KNJIZICU_HISTORY);
}

void STAMPAJ_REGISTAR_KNJIZICU_HTML(const QString& folder, database::Records records)
{
    const QString path = printFile(records == Live ? u"REGISTER_CARD_ALL.HTML"_s : u"REGISTER_CARD_HISTORY_ALL.HTML"_s);
    if (STAMPAJ__REGISTAR_KNJIZICU_HTML(folder, records, path))
        viewer::showOnDesktop(path);
}

void STAMPAJ_SERVISNU_KNJIZICU_HTML(const QString& folder, database::Records records)
{
    const QString path = printFile(records == Live ? u"SERVICE_CARD_ALL.HTML"_s : u"SERVICE_CARD_HISTORY_ALL.HTML"_s);
    if (STAMPAJ__SERVISNU_KNJIZICU_HTML(folder, records, path))
        viewer::showOnDesktop(path);
}

void STAMPAJ__SERVISNU_KNJIZICU_OBJEKTA_HTML(const QString& folder)
{
    serviceBooksOfVenues(folder, Html);
}

} // namespace books
