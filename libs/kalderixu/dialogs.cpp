#include "libs/kalderixu/dialogs.h"

#include "platform/boxes/boxes.h"
#include "platform/text/literals.h"

#include <algorithm>

namespace kalderixu {

bool TDYESNO(libraries::Host& host, const QString& message)
{
    return host.boxes().alert({.lines = {message},
                               .title = u"PAŽNJA"_s,
                               .buttons = {u"Da - Yes"_s, u"Ne - No"_s},
                               .icon = boxes::icons::question,
                               .font = u"H"_s})
           == 1;
}

void TDMSG(libraries::Host& host, const QString& message)
{
    host.boxes().alert({.lines = {message}, .title = u"STOP"_s, .buttons = {u"  OK  "_s}, .font = u"H"_s});
}

QString PC_GETSAVEFILE(const QString& file)
{
    return file;
}

std::optional<QString> _PC_GETSAVEFILE(libraries::Host& host, const QString& suggested)
{
    const QString chosen = host.boxes().chooseFile({.kind = boxes::FileChoice::Kind::Save, .start = suggested});
    return chosen.isEmpty() ? std::nullopt : std::optional(chosen);
}

QString PC_DOTFILE(const QString& path, int width)
{
    return path.size() > std::max(width, 10) ? u"..."_s + path.right(18) : path;
}

} // namespace kalderixu
