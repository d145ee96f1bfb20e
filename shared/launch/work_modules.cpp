#include "shared/launch/work_modules.h"

#include "platform/boxes/boxes.h"
#include "platform/files/write_whole.h"
#include "platform/tables/table.h"
#include "platform/text/code_page.h"
#include "platform/text/literals.h"
#include "shared/session/session_row.h"

#include <algorithm>

namespace launch {
namespace {

using tables::Field;
using tables::FieldType;
using tables::Outcome;

constexpr Field OZNAK_{"OZNAK_"};   // kind
constexpr Field SIFRA_{"SIFRA_"};   // code; "*" = not to be used
constexpr Field NAZIV1_{"NAZIV1_"}; // name

constexpr tables::FieldSpec fields[] = {
    {OZNAK_, FieldType::Text, 2}, {SIFRA_, FieldType::Text, 2}, {NAZIV1_, FieldType::Text, 50}};
constexpr tables::TableLayout SP_OB{.file = "SP_OB.DBF", .fields = fields};

const QString OBJEKATCFG = u"DBF\\OBJEKAT.CFG"_s;

struct Kinds {
    QStringView kinds;
    QStringView name;
};
constexpr Kinds names[] = {
    {u"R0", u"PRODAVNICA ROBE U MALOPRODAJI"},
    {u"P6", u"PRODAVNICA SOPSTVENIH PROIZVODA U MALOPRODAJI"},
    {u"K1", u"KOMISION ROBA U MALOPRODAJI"},
    {u"K3", u"KONSIGNACIJA ROBA U MALOPRODAJI"},
    {u"U1", u"SERVIS-BIRO-AGENCIJA USLUGE PO CENI SA PDV"},
    {u"K2", u"KOMISION ROBA U VELIKOPRODAJI"},
    {u"K4", u"KONSIGNACIJA ROBA U VELIKOPRODAJI"},
    {u"U2", u"SERVIS-BIRO-AGENCIJA USLUGE PO CENI BEZ PDV"},
    {u"R1,R2,R3,R4,R5", u"MAGACIN ROBE U VELIKOPRODAJI"},
    {u"R6,R7,R8,R9", u"MAGACIN ROBE PO PROSEČNOJ NABAVNOJ CENI"},
    {u"M1", u"MAGACIN MATERIJALA I SIROVINA ZA PROIZVODNJU"},
    {u"M2,M3,M4,M5,M6,M7", u"MAGACIN MATERIJALA"},
    {u"M8", u"MAGACIN MATERIJALA NAMENJENOG ZA PRODAJU"},
    {u"PJ", u"PROIZVODNI POGON PROIZVODNA JEDINICA"},
    {u"P1,P2,P3,P4,P5", u"MAGACIN GOTOVIH PROIZVODA"},
    {u"**", u"POINT OF SALE - FISKALNA KASA"}, // these two have no venue of their own
    {u"00", u"CENTRALNI ŠIFARNIK ARTIKALA FIRME"},
};

const Kinds* findKind(const QString& kind)
{
    const auto row = std::ranges::find_if(names, [&](const Kinds& each) { return each.kinds.contains(kind); });
    return kind.trimmed().isEmpty() || row == std::end(names) ? nullptr : row;
}

} // namespace

Venue OBJEKAT___OTIP()
{
    const auto content = files::readWhole(OBJEKATCFG);
    if (!content)
        return {};
    const QString line = text::decode(*content).trimmed();
    return {.code = line.mid(0, 2), .name = line.mid(3, 25).trimmed(), .kind = line.mid(29, 2).trimmed()};
}

QString USERNAME_OBJEKTA(const QString& kind)
{
    const Kinds* found = findKind(kind);
    return found ? found->name.toString() : u"Greška u proceduri: USERNAME_OBJEKTA"_s;
}

VenueCheck REFERAT_OTVARA_OBJEKAT(session::Session& session, const QString& kind, const QString& shownName)
{
    if (kind.isEmpty() || OBJEKAT___OTIP().kind.toUpper() == kind.toUpper())
        return VenueCheck::Fits;
    if (kind.size() != 2 || findKind(kind) == nullptr || kind == u"**" || kind == u"00")
        return VenueCheck::UnknownKind;

    const tables::Table list(session.data.folder, SP_OB, tables::Access::Reading);
    if (list.result() == Outcome::Missing) {
        boxes::C_GRESKA(u"Nema Spiska objekata"_s, u"Oštećenje podataka"_s);
        return VenueCheck::NoList;
    }
    if (!list) {
        boxes::C_GRESKA(u"Spisak objekata zauzet"_s, u"Mreža"_s);
        return VenueCheck::ListHeld;
    }
    tables::Cursor venue(list);
    const bool isListed = venue.locate([&](const tables::Row& row) { return row.text(OZNAK_) == kind; });
    if (!isListed || venue.row().text(SIFRA_) == u"*") {
        boxes::ALERTBOX({.text = QStringList{u"Ne može se aktivirati referat:"_s, shownName.toUpper(), u"jer"_s,
                                             u"Firma nema u Registru Objekata objekat :"_s, USERNAME_OBJEKTA(kind)}
                                     .join(u';'),
                         .buttons = QStringList{u"Prekid rada"_s},
                         .icon = boxes::icons::forbidden,
                         .title = shownName});
        return VenueCheck::NoVenue;
    }
    const tables::Row row = venue.row();
    const QString line =
        row.text(SIFRA_).leftJustified(2) + ' ' + row.text(NAZIV1_).leftJustified(25, u' ', true) + ' ' + kind;
    QString reason;
    if (!files::writeWhole(OBJEKATCFG, text::encode(line), &reason)) {
        boxes::C_GRESKA(reason);
        return VenueCheck::NoVenue;
    }
    session.data.venue = row.text(SIFRA_);
    (void)storeSessionRow(session.data); // the file above is what the modules read
    return VenueCheck::Fits;
}

} // namespace launch
