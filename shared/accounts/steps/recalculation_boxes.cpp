#include "shared/accounts/steps/recalculation_boxes.h"

#include "platform/boxes/boxes.h"
#include "platform/text/literals.h"
#include "platform/users/access.h"
#include "shared/accounts/steps/recalculation.h"
#include "shared/database/refusal.h"

namespace accounts {

void PRERACUNAJ_SVE_RACUNE(const QString& folder)
{
    const QString title = u"Rebuild accounts :: Preračunavanje računa"_s;
    if (!boxes::F_ND(u"Računi svih aparata u registru aparata i u History aparata\r\n"
                     "biće ponovo preračunati i to od prve do zadnje stavke računa\r\n"
                     "Ovim se otklanjaju eventualne greške u podacima nekih računa"_s,
                     {}, u"X"_s, title)
        || !users::C__SIFRA(users::maintenanceLevel))
        return;

    QString text = title;
    const struct {
        QString wait;
        tables::Result (*recalculate)(const QString&, const std::function<void()>&);
    } parts[] = {{u"PRERAČUNAVANJE R A Č U N A"_s, OBRACUNAJ_RADNE_RACUNE},
                 {u"PRERAČUNAVANJE H I S T O R Y"_s, OBRACUNAJ_HISTORY_RACUNE}};
    for (const auto& part : parts) {
        tables::Result answer;
        {
            const boxes::EC_P wait(part.wait);
            answer = part.recalculate(folder, [&] { wait.step(); });
        }
        if (answer)
            continue;
        database::reportRefusal(answer);
        text += u"\rNot recalculated - Nije preračunato: "_s + answer.title()
                + u"\r(none of these accounts - nijedan od tih računa)"_s;
    }
    if (text == title)
        boxes::C_PORUKA(text, u"Completed:"_s);
    else
        boxes::C_GRESKA(text, u"Not completed - Nije završeno:"_s);
}

} // namespace accounts
