// What the special operations do with the whole history, with their questions and answers.
#pragma once

#include "shared/session/session.h"

namespace register_list {

void OBRISI_KOMPLETNU_HISTORY(const session::Session& session);

} // namespace register_list
