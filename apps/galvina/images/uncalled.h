// Operations of this folder that nothing calls.
#pragma once

#include <QString>

namespace galvina {

bool is_Decoder_Support(const QString& path);

} // namespace galvina
