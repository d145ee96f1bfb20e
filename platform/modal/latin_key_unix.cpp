#include "platform/modal/latin_key.h"

namespace windows {

int letterAtPlace(const QKeyEvent& event)
{
    struct Row {
        quint32 first; // scan code of its first letter
        QLatin1StringView letters;
    };
    static constexpr Row rows[] = {{24, QLatin1StringView("QWERTZUIOP")},
                                   {38, QLatin1StringView("ASDFGHJKL")},
                                   {52, QLatin1StringView("YXCVBNM")}};
    for (const Row& row : rows)
        if (const quint32 place = event.nativeScanCode() - row.first; place < quint32(row.letters.size()))
            return row.letters[place].unicode();
    return 0;
}

} // namespace windows
