// The register of the client companies, which also leads to their venues.
#pragma once

#include <QString>

namespace companies {

void REGISTER_COMPANIES(const QString& folder);

} // namespace companies
