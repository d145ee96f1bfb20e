#include "shared/service/service_lines.h"

#include "platform/boxes/boxes.h"
#include "platform/tables/maintenance.h"
#include "platform/text/clock.h"
#include "platform/text/code_page.h"
#include "platform/text/literals.h"
#include "shared/database/fields.h"
#include "shared/database/refusal.h"
#include "shared/notes/dossier.h"

namespace service {

using namespace database;
using namespace windows;
using tables::Access;
using tables::Row;

namespace {

bool isProtected(const MachineBook& book)
{
    return book.protect;
}

const Column<MachineBook> serviceColumns[] = {
    {.header = u"Date of   ;Datum rada",
     .tooltip = u" Datum obavljenog posla servisera ; Date of service work performed ",
     .value = field(DAT0_),
     .edited = DAT0_,
     .locked = isProtected},
    {.header = u"Description of the work service ;Opis obavljenog posla servisera",
     .tooltip = u" Opis obavljenog posla servisera ; Description of the work service ",
     .value = field(TEXT_),
     .characters = 83,
     .edited = TEXT_,
     .locked = isProtected},
    {.header = u"Code ;Job",
     .tooltip = u" Interna šifra posla ; Internal job code ",
     .value = field(FLAG_),
     .edited = FLAG_,
     .locked = isProtected},
    {.header = u"Code ;Unit", .tooltip = u" Interna šifra aparata ; Internal code Unit ", .value = field(ROBS_)},
    {.header = u"Code ;Firm",
     .tooltip = u" Registarski-Matični broj firme ; Registration number of company ",
     .value = field(VEZA_)},
};

} // namespace

ServiceLines::ServiceLines(const BookMode& mode, const MachineBook& book)
    : mode_(mode), book_(book), access_(mode.access), lines_(mode.folder, mode.table, mode.access),
      browse_(lines_, FIL(), columns(serviceColumns, book))
{
    if (mode.tellsBusy || lines_.result() != tables::Outcome::Held)
        okOrReport(lines_.result());
    browse_.onEditEnd = [this] { okOrReport(lines_.flush()); }; // the window may stay open all day
    browse_.goFirst();
}

bool ServiceLines::okOrReport(const tables::Result& result) const
{
    return database::okOrReport(result, book_.isHistory() ? u"Stop in network - History Service Card"_s
                                                          : u"Stop in network - Service Card"_s);
}

bool ServiceLines::open(Access access)
{
    if (lines_ && access == access_)
        return true;
    okOrReport(lines_.close());
    lines_ = tables::Table(mode_.folder, mode_.table, access);
    access_ = access;
    return okOrReport(lines_.result());
}

tables::Order ServiceLines::FIL() const
{
    if (!lines_)
        return {};
    if (book_.isHistory())
        return lines_.orderBy("ROBS_+DTOS(DAT3_)+DTOS(DAT0_)").range({book_.machine, book_.historyDate});
    return lines_.orderBy(byCodeAndService).range({book_.machine});
}

void ServiceLines::print()
{
    mode_.print(lines_, FIL());
    browse_.goFirst();
}

void ServiceLines::DODAJ_SLOG()
{
    Row line = lines_.blank();
    const tables::Result result = lines_.append(line, [this](Row& added) {
        added.set(ROBS_, book_.machine);
        added.set(DAT0_, text::today());
        added.set(TEXT_, QString(QString::number(lines_.count() + 1) + u".........."_s));
        added.set(VEZA_, book_.company);
        if (book_.isHistory())
            added.set(DAT3_, book_.historyDate);
        return true;
    });
    if (!okOrReport(result))
        return;
    browse_.refresh();
    browse_.go(line.record());
    boxes::tone(500);
}

void ServiceLines::IZMENI_SLOG()
{
    browse_.editCell();
}

void ServiceLines::BRISI_SLOG()
{
    if (book_.isHistory()) {
        boxes::C_GRESKA(u"Stop - History Service Card"_s);
        return;
    }
    const Row line = browse_.row();
    const qint64 position = mode_.firstLineAfterDelete ? 0 : browse_.position();
    if (!line.exists()
        || !boxes::F_ND(u"Briši stavku iz spiska:"_s, line.text(ROBS_) + u' ' + line.text(TEXT_), u"X"_s, u"BRIŠI"_s))
        return;

    // A line leaves the table for good, which nobody else may have open meanwhile. Before that another station may have
    // removed lines too, so that this number now is another line's.
    if (open(Access::Exclusive)) {
        tables::Result result = tables::Outcome::Changed;
        if (lines_.row(line.record()).bytes() == line.bytes())
            result = tables::pack(lines_, [&](const Row& row) { return row.record() == line.record(); });
        if (result == tables::Outcome::Changed)
            boxes::C_GRESKA(u"Stavka je u međuvremenu izmenjena i nije obrisana;"
                            "The item has been changed meanwhile and was not deleted"_s);
        else
            okOrReport(result);
    }
    if (open(mode_.access)) {
        const tables::Order left = FIL();
        browse_.setOrder(left);
        const std::vector<tables::RecordNumber> records = left.records();
        if (!records.empty())
            browse_.go(records[std::min(size_t(position), records.size() - 1)]);
    } else if (onLost) {
        onLost();
    }
}

void ServiceLines::NADJI_WORD()
{
    const QString word =
        boxes::EZADAJ(QString(20, u' '), u"WORD: traži po reči u opisu"_s, u"Search by word"_s).trimmed();
    if (word.isEmpty())
        return;
    bool isFound = false;
    for (const tables::RecordNumber record : FIL().records()) {
        if (!text::upper(lines_.row(record).text(TEXT_)).contains(text::upper(word)) || !browse_.go(record))
            continue;
        isFound = true;
        boxes::tone(1000);
        if (!boxes::F_ND(u"Found "_s + word + u"\rSearch continue (traži dalje)..."_s, {}, u"?"_s, u"Search Word:"_s))
            return;
    }
    if (!isFound)
        boxes::C_GRESKA(u"Not found "_s + word, u"Nije nađeno"_s);
}

void ServiceLines::showDossier()
{
    notes::DOSIJE_DOC(book_.machine, book_.name);
}

void VIDI_HELP()
{
    static constexpr QStringView lines[] = {
        u"The service card is enrolled in any intervention service.",
        u"Enter the date of intervention, job description, job code.",
        u"job code is the internal code set by the company.",
        u"",
        u"U servisnu karticu se upisuje svaka intervencija servisera.",
        u"Upisuje se datum intervencije, opis posla, šifra posla.",
        u"šifra posla je interna šifra koju propisuje firma.",
        u"",
    };
    QStringList help;
    for (const QStringView line : lines)
        help += line.toString().leftJustified(line.isEmpty() ? 1 : 61);
    boxes::C__PROCITAJ(help.join(u';'), u"SERVISNA KNJIŽICA - SERVICE CARD"_s, {}, u"H"_s);
}

} // namespace service
