#include "apps/vodevad/register/uncalled.h"

#include "apps/vodevad/register/history_deletion.h"
#include "platform/boxes/boxes.h"
#include "shared/database/refusal.h"

namespace register_list {

void KONTROLA_HISTORY(const session::Session& session, const QString& sifra_history, QDate datum_history)
{
    QString counts;
    if (const tables::Result answer = countHistory(session.data.folder, sifra_history, datum_history, counts); !answer)
        return database::reportRefusal(answer);
    boxes::C__PROCITAJ(counts, u"test"_s, {}, u"C"_s);
}

} // namespace register_list
