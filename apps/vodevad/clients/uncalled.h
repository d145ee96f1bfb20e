// Operations of this folder that nothing calls.
#pragma once

#include <QStringList>

#include <vector>

namespace clients {

// The first five texts of each row below one another.
void STAMPAJ(const std::vector<QStringList>& rows);

} // namespace clients
