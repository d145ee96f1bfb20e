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
        BrowseView::showCursors();
        if (storeTypedFields() && action)
            action();
        BrowseView::refreshChanged();
    });
}

} // namespace windows
