#include "apps/vodevad/collector_lists/lists.h"
#include "platform/files/write_whole.h"
#include "platform/text/dates.h"
#include "platform/text/literals.h"

namespace collector_lists {

bool Summary::write(const QString& path, QString* reason) const
{
    const QString lines = u" \r\n"
                          "%1\r\n"
                          "-----------------------------\r\n"
                          "TERENSKE LISTE ZA INKASATORE:\r\n"
                          "-----------------------------\r\n"
                          "Formiranje terenske liste aparata za svaki objekat,\r\n"
                          "sa upisanim podacima o zadnjem čitanju brojača aparata\r\n"
                          "preuzetim iz računa svakog aparata izvršeno je dana:\r\n"
                          "                 %1\r\n"
                          "  \r\n"
                          "Formirano:  \r\n"
                          "Ukupno mesta (fascikle-folderi).............%2\r\n"
                          "Ukupno objekata (Liste).....................%3\r\n"
                          "Ukupno aparata (stavke na listama)..........%4\r\n"
                          "  \r\n"
                          "  \r\n"
                          "  \r\n"
                          "-----------------------------\r\n"
                          "FIELD LISTS FOR INCASATORS:  \r\n"
                          "-----------------------------\r\n"
                          "The formation of field unit list for each object,\r\n"
                          "showing the data of the last counter reading unit\r\n"
                          "taken from the account of each unit was carried on:\r\n"
                          "                 %1\r\n"
                          " \r\n"
                          "Formed\r\n"
                          "Total CITY (folders) .......................%2\r\n"
                          "Total OBJECTS (lists) ......................%3\r\n"
                          "Total UNIT (items on the lists) ............%4\r\n"
                          " "_s;
    return files::writeWhole(path, text::encode(lines.arg(text::dateText(day)).arg(cities).arg(lists).arg(machines)),
                             reason);
}

} // namespace collector_lists
