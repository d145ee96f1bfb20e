#include "apps/vodevad/control_tables/tables_window.h"

#include "apps/vodevad/control_tables/control_help.h"
#include "apps/vodevad/control_tables/control_screen.h"
#include "platform/boxes/boxes.h"
#include "platform/files/paths.h"
#include "platform/files/write_whole.h"
#include "platform/tables/remake.h"
#include "platform/text/code_page.h"
#include "platform/windows/form.h"
#include "shared/machine_tables/builders.h"
#include "shared/settings/period_dialogs.h"

#include <QFileInfo>

namespace control_tables {

using namespace windows;
using settings::Period;

namespace {

struct Offer {
    Kind kind;
    QStringView labelAtFirst; // until the table has been made
    QStringView make;
    QStringView question; // before it is made again
    QStringView missing;
    double viewRow, viewHeight, makeRow;
};

const Offer offers[] = {
    {Kind::BillingMonth, u"View Table for Bill period", u"Make Table for Bill period",
     u"The current Table for Bill Period been make:;Tabela za Obračunski period napravljena je za:",
     u"Execute operation: Make Table for Bill period\rIzvrši operaciju: Napravi Tabelu za Obračunski period", 2.4, 2.4,
     10.5},
    {Kind::Dates, u"View Table for Date Period", u"Make Table for Date period",
     u"The current Table for Period been make:;Postojeća Tabela za Period napravljena je:",
     u"Execute operation: Make Table for Period\rIzvrši operaciju: Napravi Tabelu za Period", 5.6, 2, 12.7},
    {Kind::Full, u"View Table for Full period", u"Make Table for Full period",
     u"The current Table for Full period been make:;Postojeća Tabela za Pun period napravljena je za:",
     u"Execute operation: Make Table for Full period\rIzvrši operaciju: Napravi Tabelu za pun period", 7.8, 2, 14.9},
};

QString tableFile(const Offer& offer)
{
    return machine_tables::tablesFolder() + u'/' + QString::fromLatin1(layoutOf(offer.kind).file);
}

QString storedLabel(const Offer& offer)
{
    return tables::labelOf(machine_tables::tablesFolder(), layoutOf(offer.kind));
}

QString label(const Offer& offer)
{
    const QString stored = storedLabel(offer);
    return stored.isEmpty() ? offer.labelAtFirst.toString() : stored;
}

void writeFirstLabel(const Offer& offer)
{
    if (storedLabel(offer).isEmpty() && files::makeFolder(machine_tables::tablesFolder()))
        (void)files::writeWhole(tableFile(offer).chopped(3) + "CFG",
                                text::encode(offer.labelAtFirst)); // shown all the same
}

bool mayReplace(const Offer& offer)
{
    const QFileInfo table(tableFile(offer));
    if (!table.exists())
        return true;
    const QString indent(11, u' ');
    return boxes::C__NEDA(offer.question.toString() + "; ;" + indent + label(offer) + u';' + indent
                              + table.lastModified().toString(u"dd.MM.yyyy - hh:mm")
                              + "; ;Make/Restore a Table for new data;Pravi/Obnovi Tabelu sa novim podacima;",
                          u"Renewal Table :: Obnovi Tabelu"_s);
}

std::optional<Period> askPeriod(const Offer& offer)
{
    switch (offer.kind) {
    case Kind::Full: return settings::fullPeriod();
    case Kind::Dates:
        if (const auto dates = boxes::PERIOD_DATUMA2(offer.make.toString()))
            return settings::periodOfDates(dates->from, dates->to);
        break;
    case Kind::BillingMonth:
        if (const auto bill = settings::MESEC_OBRACUNA())
            return settings::periodOfBill(*bill);
    }
    return {};
}

bool make(const session::Session& session, const Offer& offer)
{
    if (!mayReplace(offer))
        return false;
    const std::optional<Period> period = askPeriod(offer);
    if (!period || !RADNI__SPISAK_SVIH_APARATA(session.data.folder, *period))
        return false;
    boxes::C_PORUKA(u"The Control Table is make\rKontrolna Tabela je napravljena"_s, u"OK"_s);
    return true;
}

void view(const session::Session& session, const Offer& offer)
{
    if (files::exists(tableFile(offer)))
        UNIT_ALL_SPISAK1(session, offer.kind);
    else
        boxes::C_GRESKA(offer.missing.toString(), u"Table does not exist :: Nema Tabele"_s);
}

} // namespace

void UNIT_ALL_SPISAK(const session::Session& session)
{
    constexpr double left = 3, width = 30;
    Form form({.title = u"Control Tables Units"_s, .cellsWide = width + 2 * left, .cellsHigh = 19.6});
    form.add(Label{.at = cells(0.8, left, width - 6, 1), .text = u"Control tables"_s, .font = u"10.Helv Bold"_s});
    form.add(Image{.at = cells(0.5, left + width - 4.6, 4.6, 1.6), .name = u"11065"_s});

    std::vector<Item> views;
    for (const Offer& offer : offers) {
        writeFirstLabel(offer);
        views.push_back(form.add(
            Button{.at = cells(offer.viewRow, left, width, offer.viewHeight),
                   .caption = [&offer] { return label(offer).replace(u"  "_s, u";"_s); }, // a remark has its own line
                   .action = [&] { view(session, offer); },
                   .tooltip = u" View Table "_s,
                   .font = u"8.Helv Bold"_s}));
    }
    for (const Offer& offer : offers)
        form.add(Button{.at = cells(offer.makeRow, left, width, 2),
                        .caption = offer.make.toString(),
                        .action =
                            [&, viewing = views[size_t(&offer - offers)]] {
                                if (make(session, offer))
                                    form.focus(viewing);
                                form.refresh();
                            },
                        .tooltip = u" Make Table "_s});
    form.add(
        Button{.at = cells(17.1, left, 10, 2), .picture = u"b_hlp"_s, .keys = "F1", .action = TXT_UPUTSTVO_ZA_RAD});
    form.add(Button{
        .at = cells(17.1, left + 20, 10, 2), .picture = u"b_end"_s, .keys = "Esc", .action = [&] { form.close(); }});
    form.add(Button{.keys = ".", .action = [&] {
                        form.focus(views.front());
                        boxes::tone(100);
                    }});
    form.focus(views.front());
    form.run();
}

} // namespace control_tables
