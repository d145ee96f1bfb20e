// For functions that answer false or nothing, and tell why to whoever asks.
#pragma once

#include <QString>

#include <optional>

namespace galvina {

inline bool failure(QString* reason, const QString& text)
{
    if (reason)
        *reason = text;
    return false;
}

inline std::nullopt_t nothing(QString* reason, const QString& text)
{
    failure(reason, text);
    return std::nullopt;
}

} // namespace galvina
