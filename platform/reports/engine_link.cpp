#include "platform/reports/engine_link.h"

#include <stdexcept>

namespace reports {

bool EngineLink::load(const QString& libraryFile)
{
    release();
    if (!library_.emplace(libraryFile))
        library_.reset();
    return library_.has_value();
}

void EngineLink::release()
{
    state_.reset();
    library_.reset();
}

EngineLink::Answer EngineLink::operator()(const char* entry, Value::List arguments, NamedValues named)
{
    Entry* const function = library_ ? library_->entry<Entry>(entry) : nullptr;
    if (!function)
        throw std::runtime_error(std::string("the report engine has no entry ") + entry);
    Call call{host_, state_, std::move(arguments), std::move(named)};
    const int value = function(call);
    return {value, std::move(call.named)};
}

} // namespace reports
