#include "platform/boxes/failure.h"
#include "platform/modal/typed_field.h"
#include "platform/tables/consent.h"
#include "platform/windows/browse.h"
#include "platform/windows/form.h"

#include <exception>
#include <optional>

namespace windows {

void guarded(const Action& work)
{
    try {
        work();
    } catch (...) {
        boxes::showFailure(std::current_exception());
    }
}

void runAction(const Action& action)
{
    guarded([&] {
        std::optional<tables::Occasion> chosen; // in the menu of the main window
        if (!tables::Occasion::isAny())
            chosen.emplace();
        BrowseView::showCursors();
        if (storeTypedFields() && action)
            action();
        BrowseView::refreshChanged();
    });
}

} // namespace windows
