#include "platform/boxes/boxes.h"
#include "platform/modal/typed_field.h"
#include "platform/text/literals.h"
#include "platform/windows/browse.h"
#include "platform/windows/form.h"

#include <exception>

namespace windows {

void guarded(const Action& work)
{
    QString what;
    try {
        work();
        return;
    } catch (const std::exception& error) {
        what = QString::fromUtf8(error.what());
    } catch (...) {
        what = u"?"_s;
    }
    boxes::C_GRESKA(u"Operacija nije uspela\r"_s + what);
}

void runAction(const Action& action)
{
    guarded([&] {
        if (storeTypedField() && action)
            action();
        BrowseView::refreshChanged();
    });
}

} // namespace windows
