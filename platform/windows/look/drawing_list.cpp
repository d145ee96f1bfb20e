#include "platform/windows/look/drawing_list.h"

namespace windows {

namespace {

constexpr DrawingEntry entries[] = {
    {"b_hlp", "help", 32, 32},
    {"b_end", "exit", 32, 32},
    {"3309", "help", 32, 32},
    {"3317", "exit", 32, 32},
    {"3345", "ok", 32, 32},
    {"11020", "new", 32, 32},
    {"11022", "edit", 32, 32},
    {"11023", "delete", 32, 32},
    {"xINFO", "help", 57, 40},
    {"xEXIT", "exit", 57, 40},
    {"xNEW", "new", 114, 40, "NEW"},
    {"xEDIT", "edit", 114, 40, "EDIT"},
    {"xDELETE", "delete", 114, 40, "DELETE"},
};

} // namespace

std::span<const DrawingEntry> drawingList()
{
    return entries;
}

} // namespace windows
