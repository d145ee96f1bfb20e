#include "shared/accounts/recalculation_boxes.h"

#include "platform/boxes/boxes.h"
#include "platform/text/literals.h"
#include "platform/users/access.h"
#include "shared/accounts/recalculation.h"

namespace accounts {

void PRERACUNAJ_SVE_RACUNE(const QString& folder)
{
    const QString title = u"Rebuild accounts :: Preračunavanje računa"_s;
    if (!boxes::F_ND(u"Računi svih aparata u registru aparata i u History aparata\r\n"
                     "biće ponovo preračunati i to od prve do zadnje stavke računa\r\n"
                     "Ovim se otklanjaju eventualne greške u podacima nekih računa"_s,
                     {}, u"X"_s, title)
        || !users::C__SIFRA(7))
        return;

    QString text = title;
    const struct {
        QString wait;
        ArchiveAnswer (*recalculate)(const QString&, const std::function<void()>&);
    } parts[] = {{u"PRERAČUNAVANJE R A Č U N A"_s, OBRACUNAJ_RADNE_RACUNE},
                 {u"PRERAČUNAVANJE H I S T O R Y"_s, OBRACUNAJ_HISTORY_RACUNE}};
    for (const auto& part : parts) {
        ArchiveAnswer answer;
        {
            const boxes::EC_P wait(part.wait);
            answer = part.recalculate(folder, [&] { wait.step(); });
        }
        if (answer)
            continue;
        answer.kind == ArchiveAnswer::TableBusy ? boxes::S_NET(answer.text) : boxes::C_GRESKA(answer.text);
        text += u"\rNot recalculated - Nije preračunato: "_s + answer.text;
    }
    boxes::C_PORUKA(text, u"Completed:"_s);
}

} // namespace accounts
