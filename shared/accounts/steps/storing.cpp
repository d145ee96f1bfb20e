#include "shared/accounts/steps/storing.h"

#include "platform/boxes/boxes.h"
#include "platform/text/literals.h"
#include "shared/database/refusal.h"

namespace accounts {

void tellOfChange(const QString& machine)
{
    boxes::C_GRESKA(u"Neko drugi je u međuvremenu izmenio ili obrisao ovo čitanje.\r"
                    "Ništa nije upisano. Račun sada pokazuje šta je sačuvano.\r \r"
                    "Somebody else has changed or deleted this reading meanwhile.\r"
                    "Nothing was stored. The account now shows what is there."_s,
                    machine);
}

Ending storeOrAsk(const QString& machine, const std::function<tables::Result()>& step)
{
    for (;;) {
        const tables::Result answer = step();
        if (answer)
            return Ending::Stored;
        if (answer == tables::Outcome::Changed) {
            tellOfChange(machine);
            return Ending::Lost;
        }
        database::reportRefusal(answer);
        constexpr int yes = 1, no = 2;
        const int again = boxes::ALERTBOX({.text = u"Čitanja još nisu upisana u račun. Pokušati ponovo?;"
                                                   "The readings are not stored yet. Try again?; ;"
                                                   "Ne = izmene se odbacuju | No = the changes are lost"_s,
                                           .buttons = QStringList{u"  Da | Yes  "_s, u"  Ne | No  "_s},
                                           .icon = boxes::icons::warning,
                                           .title = machine,
                                           .font = u"H"_s,
                                           .colour = u"R"_s});
        if (again != yes)
            return again == no ? Ending::GivenUp : Ending::Open;
    }
}

} // namespace accounts
