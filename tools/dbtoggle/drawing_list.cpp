// Numbers, names and sizes of the pictures of this program.
#include "platform/look/drawing_list.h"

namespace windows {

namespace {

constexpr DrawingEntry entries[] = {
    {"app_dbtoggle_on", "app_dbtoggle_on", 64, 64},
    {"app_dbtoggle_off", "app_dbtoggle_off", 64, 64},

    {"33001", "app_dbtoggle_on", 48, 48},
    {"33002", "app_dbtoggle_off", 48, 48},
};

const DrawingList list(entries);

} // namespace

} // namespace windows
