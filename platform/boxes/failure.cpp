#include "platform/boxes/failure.h"

#include "platform/boxes/boxes.h"
#include "platform/text/literals.h"

namespace boxes {

void showFailure(const std::exception_ptr& failure)
{
    QString what;
    try {
        std::rethrow_exception(failure);
    } catch (const std::exception& error) {
        what = QString::fromUtf8(error.what());
    } catch (...) {
        what = u"?"_s;
    }
    C_GRESKA(u"Operacija nije uspela\r"_s + what);
}

} // namespace boxes
