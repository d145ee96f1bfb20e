// Numbers, names and sizes of the pictures of this program.
#include "platform/look/drawing_list.h"

namespace windows {

namespace {

constexpr DrawingEntry entries[] = {
    {"app_calendar", "app_calendar", 64, 64},
};

const DrawingList list(entries);

} // namespace

} // namespace windows
