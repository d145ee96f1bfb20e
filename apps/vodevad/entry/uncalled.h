// Operations of this folder that nothing calls.
#pragma once

#include <QString>

namespace entry {

// The list of the companies, opened on that of the first machine.
void VIDI_LISTU_FIRMI_REGISTER(const QString& folder);
void VIDI_LISTU_FIRMI_HISTORY(const QString& folder);

} // namespace entry
