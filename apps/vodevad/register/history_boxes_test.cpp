#include "apps/vodevad/register/history_boxes.h"

#include "platform/text/literals.h"
#include "testing/firm.h"
#include "testing/scripted_boxes.h"

using namespace database;
using register_list::OBRISI_KOMPLETNU_HISTORY;

TEST(HistoryBoxes, TheHistoryGoesOnlyAfterTheQuestionAndTheCode)
{
    Firm firm;
    const session::Session& session = firm.session;
    firm.addFor(u"00001", APSI);
    const QString question = u"Biće obrisana kompletna history"_s;
    ScriptedBoxes boxes;
    boxes.expect(question, 2);
    OBRISI_KOMPLETNU_HISTORY(session);
    boxes.expect(question);
    boxes.expectCode(1, false);
    OBRISI_KOMPLETNU_HISTORY(session);
    {
        const tables::Table held(firm.path(), APRI);
        boxes.expect(question);
        boxes.expectCode(1, true);
        boxes.expect(u"HISTORY APRI"_s);
        OBRISI_KOMPLETNU_HISTORY(session);
    }
    EXPECT_EQ(firm.rows(APSI).size(), 1u);
    boxes.expect(question);
    boxes.expectCode(1, true);
    boxes.expect(u"History obrisana"_s);
    OBRISI_KOMPLETNU_HISTORY(session);
    EXPECT_TRUE(firm.rows(APSI).empty());
}
