// What the special operations do with the whole history, with their questions and answers, and what each deletion there
// costs.
#pragma once

#include "shared/session/session.h"

#include <QStringView>

namespace register_list {

inline constexpr QStringView billsLoseHistory = u"Računi prošlih meseci se menjaju: objekti iz kojih su aparati\r"
                                                "otišli gube ono što je tamo zarađeno.\r \r"
                                                "The bills of past months change: objects that machines have\r"
                                                "left lose what was earned there.";

void OBRISI_KOMPLETNU_HISTORY(const session::Session& session);

} // namespace register_list
