#include "apps/vodevad/register/history_boxes.h"

#include "apps/vodevad/register/history_deletion.h"
#include "platform/boxes/boxes.h"
#include "platform/text/literals.h"
#include "platform/users/access.h"

namespace register_list {

namespace {

void tell(const HistoryAnswer& refused)
{
    if (refused.result == tables::Outcome::Held)
        boxes::S_NET(refused.table);
    else
        boxes::C_GRESKA(refused.table + u'\r' + refused.result.detail());
}

} // namespace

void OBRISI_KOMPLETNU_HISTORY(const session::Session& session)
{
    if (!boxes::F_ND(u"Biće obrisana kompletna history i više se ne može vratiti"_s, {}, u"X"_s, u"PAZI!"_s)
        || !users::C__SIFRA(u"1"_s))
        return;
    HistoryAnswer answer;
    {
        const boxes::EC_P wait;
        answer = deleteHistory(session.data.folder);
    }
    if (answer)
        boxes::C_PORUKA(u"History obrisana"_s);
    else
        tell(answer);
}

void KONTROLA_HISTORY(const session::Session& session, const QString& sifra_history, QDate datum_history)
{
    QString counts;
    if (const HistoryAnswer answer = countHistory(session.data.folder, sifra_history, datum_history, counts); !answer)
        return tell(answer);
    boxes::C__PROCITAJ(counts, u"test"_s, {}, u"C"_s);
}

} // namespace register_list
