#include "platform/tables/consent.h"

#include "platform/tables/engine/folder.h"

#include <utility>

namespace tables {

namespace {

ConsentRule rule;
Occasion* innermost = nullptr;
int upkeeps = 0;

} // namespace

struct Consent {
    static std::set<QString>& agreed()
    {
        static std::set<QString> withoutWindow;
        return innermost != nullptr ? innermost->agreed_ : withoutWindow;
    }
};

void askBeforeChanges(ConsentRule next)
{
    rule = std::move(next);
}

Occasion::Occasion() : before_(std::exchange(innermost, this)) {}

Occasion::~Occasion()
{
    innermost = before_;
}

bool Occasion::isAny()
{
    return innermost != nullptr;
}

Upkeep::Upkeep()
{
    ++upkeeps;
}

Upkeep::~Upkeep()
{
    --upkeeps;
}

Result Folder::consent(const std::function<std::optional<bool>()>& ask)
{
    if (!rule.isNeeded || upkeeps > 0 || needsNoConsent_ || Consent::agreed().contains(path_))
        return Outcome::Ok;
    needsNoConsent_ = !rule.isNeeded(path_);
    if (needsNoConsent_)
        return Outcome::Ok;
    if (stillness() != 0) // others wait for the folder: it is asked when the turn is over
        return Outcome::Unanswered;
    const Agreed answer = ask ? ask() : rule.ask(path_);
    if (!answer)
        return Outcome::Unanswered;
    if (!*answer)
        return Outcome::NotWanted;
    Consent::agreed().insert(path_);
    return Outcome::Ok;
}

Result consentTo(const QString& folder, const std::function<Agreed()>& ask)
{
    return Folder::of(usedStorage(), usedStorage().locate(folder))->consent(ask);
}

} // namespace tables
