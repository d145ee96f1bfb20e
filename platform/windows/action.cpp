#include "platform/boxes/boxes.h"
#include "platform/windows/browse.h"
#include "platform/windows/form.h"
#include "platform/windows/modal/typed_field.h"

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
        what = QStringLiteral("?");
    }
    boxes::C_GRESKA(QStringLiteral("Operacija nije uspela\r") + what);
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
