#include "platform/boxes/failure.h"
#include "platform/modal/typed_field.h"
#include "platform/windows/browse.h"
#include "platform/windows/form.h"

#include <exception>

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
<<<<<<< HEAD
        std::optional<tables::Occasion> chosen; // in the menu of the main window
        if (!tables::Occasion::isAny())
            chosen.emplace();
        BrowseView::showCursors();
=======
>>>>>>> 53a4561 (The question in a finished year is asked once in a run, where the main window opens what changes data; a closed card and codes that were in use ask nothing)
        if (storeTypedFields() && action)
            action();
        BrowseView::refreshChanged();
    });
}

} // namespace windows
