#include "shared/accounts/recalculation_boxes.h"

#include "platform/access/access.h"
#include "platform/boxes/boxes.h"
#include "shared/accounts/recalculation.h"

namespace accounts {

void PRERACUNAJ_SVE_RACUNE(const QString& folder)
{
    const QString title = QStringLiteral("Rebuild accounts :: Preračunavanje računa");
    if (!boxes::F_ND(QStringLiteral("Računi svih aparata u registru aparata i u History aparata\r\n"
                                    "biće ponovo preračunati i to od prve do zadnje stavke računa\r\n"
                                    "Ovim se otklanjaju eventualne greške u podacima nekih računa"),
                     {}, QStringLiteral("X"), title)
        || !users::C__SIFRA(7))
        return;

    QString text = title;
    const struct {
        QString wait;
        ArchiveAnswer (*recalculate)(const QString&, const std::function<void()>&);
    } parts[] = {{QStringLiteral("PRERAČUNAVANJE R A Č U N A"), OBRACUNAJ_RADNE_RACUNE},
                 {QStringLiteral("PRERAČUNAVANJE H I S T O R Y"), OBRACUNAJ_HISTORY_RACUNE}};
    for (const auto& part : parts) {
        ArchiveAnswer answer;
        {
            const boxes::EC_P wait(part.wait);
            answer = part.recalculate(folder, [&] { wait.step(); });
        }
        if (answer)
            continue;
        answer.kind == ArchiveAnswer::TableBusy ? boxes::S_NET(answer.text) : boxes::C_GRESKA(answer.text);
        text += QStringLiteral("\rNot recalculated - Nije preračunato: ") + answer.text;
    }
    boxes::C_PORUKA(text, QStringLiteral("Completed:"));
}

} // namespace accounts
