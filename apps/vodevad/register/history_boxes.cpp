#include "apps/vodevad/register/history_boxes.h"

#include "apps/vodevad/register/history_deletion.h"
#include "platform/boxes/boxes.h"
#include "platform/text/literals.h"
#include "platform/users/access.h"
#include "shared/database/refusal.h"

namespace register_list {

void OBRISI_KOMPLETNU_HISTORY(const session::Session& session)
{
    if (!boxes::F_ND(u"Biće obrisana kompletna history i više se ne može vratiti"_s, {}, u"X"_s, u"PAZI!"_s)
        || !users::C__SIFRA(users::itemLevel))
        return;
    tables::Result answer;
    {
        const boxes::EC_P wait;
        answer = deleteHistory(session.data.folder);
    }
    if (answer)
        boxes::C_PORUKA(u"History obrisana"_s);
    else
        database::reportRefusal(answer);
}

} // namespace register_list
