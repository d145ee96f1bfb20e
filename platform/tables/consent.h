// A program may want its user to agree before rows of some folder change. Every change of rows asks here, so no screen
// has to think of it.
#pragma once

#include "platform/tables/result.h"

#include <functional>
#include <optional>
#include <set>

namespace tables {

using Agreed = std::optional<bool>; // nothing = the question was closed without an answer

struct ConsentRule {
    std::function<bool(const QString& folder)> isNeeded; // may look at the disk, and is asked seldom
    std::function<Agreed(const QString& folder)> ask;    // shows a box
};
void askBeforeChanges(ConsentRule rule);

// Ok = the rows may change. A "Yes" holds as long as the window in which it was given. Only to ask early, before long
// work or with a question of one's own: each change asks by itself, and is else refused as NotWanted or Unanswered.
Result consentTo(const QString& folder, const std::function<Agreed()>& ask = {});

// A window, or what was chosen in the menu of the program: it has answers of its own while it lives. The innermost
// counts.
class Occasion {
public:
    Occasion();
    ~Occasion();
    Occasion(const Occasion&) = delete;
    Occasion& operator=(const Occasion&) = delete;

    static bool isAny();

private:
    friend struct Consent;
    std::set<QString> agreed_; // folders
    Occasion* before_;
};

// While it lives nobody is asked: for work that leaves all that people have entered as it is.
class Upkeep {
public:
    Upkeep();
    ~Upkeep();
    Upkeep(const Upkeep&) = delete;
    Upkeep& operator=(const Upkeep&) = delete;
};

} // namespace tables
