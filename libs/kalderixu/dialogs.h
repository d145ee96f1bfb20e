// The few boxes that the RTF writer and the merge show.
#pragma once

#include "libs/kalderixu/export.h"
#include "platform/libraries/host.h"

namespace kalderixu {

KALDERIXU_API bool TDYESNO(libraries::Host& host, const QString& message); // true only for Yes
KALDERIXU_API void TDMSG(libraries::Host& host, const QString& message);

KALDERIXU_API QString PC_GETSAVEFILE(const QString& file); // the writer's step of choosing a name: takes it as it is
KALDERIXU_API std::optional<QString> _PC_GETSAVEFILE(libraries::Host& host, const QString& suggested);

// A path longer than the width, as "..." and its last 18 characters.
KALDERIXU_API QString PC_DOTFILE(const QString& path, int width = 25);

} // namespace kalderixu
