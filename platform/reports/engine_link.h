// The loaded report engine, and the forms in which arguments travel to its entries.
#pragma once

#include "platform/libraries/library.h"
#include "platform/reports/call.h"

namespace reports {

using Switch = std::optional<bool>;

inline Value sent(Switch on, int whenAbsent = 0)
{
    return on ? int(*on) : whenAbsent;
}

class EngineLink {
public:
    struct Answer {
        int value = 0;
        NamedValues named; // as the entry left them

        bool isDone() const { return value == 1; }
    };

    explicit EngineLink(Host& host) : host_(host) {}

    bool load(const QString& libraryFile);
    void release();
    explicit operator bool() const { return library_.has_value(); }

    // Throws when the engine is not loaded or lacks the entry.
    Answer operator()(const char* entry, Value::List arguments = {}, NamedValues named = {});

private:
    Host& host_;
    std::optional<libraries::Library> library_;
    std::unique_ptr<EngineState> state_;
};

} // namespace reports
