// Numbers, names and sizes of the pictures that only the main program shows.
#include "platform/look/drawing_list.h"

namespace windows {

namespace {

constexpr DrawingEntry entries[] = {
    // Main window
    {"LIST_FULLCOMPANY", "list", 98, 100, "Full list"},
    {"LIST_RANGCOMPANY", "rank_list", 98, 100, "Rank list"},
    {"LIST_SERVICEBOOK", "service_card", 98, 100, "Service book"},
    {"LIST_RODUZUVEBOOK", "collect", 98, 100, "Roduzuve list"},
    {"UNIT_REGISTRY", "machine", 255, 70, "Unit register"},
    {"UNIT_HISTORY", "archive", 255, 70, "Unit history"},
    {"UNITS_COMPANY", "firm", 255, 70, "Units in company"},
    {"UNITS_CONTROL", "analysis", 255, 70, "Units analyses"},
};

const DrawingList list(entries);

} // namespace

} // namespace windows
