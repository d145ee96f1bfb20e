// Numbers, names and sizes of the pictures that the main program and the package program share.
#include "platform/look/drawing_list.h"

namespace windows {

namespace {

constexpr DrawingEntry entries[] = {
    // Programs of the suite, for title bars and desktop menus
    {"app_vodevad", "app_vodevad", 64, 64},
    {"app_package", "app_package", 64, 64},
    {"app_exchange", "app_exchange", 64, 64},

    // Buttons that every window has
    {"11050", "venue", 32, 32},
    {"11065", "account", 32, 32},

    // Message boxes
    {"1", "app_vodevad", 32, 32},

    // Menus
    {"217", "package_add", 13, 13},

    // Toolbars of the lists, the account and the register card
    {"xUNIT_REGISTER_CARD", "register_card", 228, 40, "Unit register card"},
    {"xUNIT_INOUT_COUNTERS", "counters", 228, 40, "Unit IN-OUT counters"},
    {"xUNIT_TRANSFER_HISTORY", "archive", 228, 40, "Transfer in history"},
    {"xSERVICECARD1", "service_card", 228, 40, "Service book"},
    {"xNAME", "name", 112, 40, "Find name"},
    {"xCODE", "code", 112, 40, "Find code"},
    {"xSERVICE", "service_card", 56, 40, "Servis"},
    {"xNTX", "index", 56, 40, "Dbase"},
    {"x001", "sum", 112, 40, "View sum"},
    {"x002", "sum_print", 112, 40, "Print sum"},
    {"x003", "machine_list", 112, 40, "Unit list"},
    {"xCALCULATION", "calculation", 112, 40, "Calculation"},
    {"xACCOUNT", "account", 112, 40, "Account"},
    {"xFOTO", "camera", 112, 40, "Foto"},
    {"xPRINT1", "print", 112, 40, "Print"},
    {"xPRINT2", "print_period", 112, 40, "Period"},
    {"xPRINT3", "print_month", 112, 40, "Billing"},
    {"xDOSSIER", "dossier", 112, 40, "Dossier"},
    {"xSERVICECARD", "service_card", 112, 40, "Service card"},
    {"xREGISTERCARD", "register_card", 112, 40, "Register card"},
    {"xCOMPONENTS", "components", 112, 40, "Components"},
    {"xMONITORS", "monitor", 112, 40, "Monitors"},
    {"xDEVICES", "devices", 112, 40, "Devices"},
    {"xSEALS", "seals", 112, 40, "Seals"},
    {"xCOUNTERS", "counters", 112, 40, "Counters"},
    {"xSTOCK", "stock", 112, 40, "Stock"},
    {"xDOCUMENTS", "documents", 112, 40, "Documents"},
    {"xRELATIONSHIP", "relationship", 448, 40, "Relationship between mechanical and electronic counters"},

    {"9918", "logo", 150, 52},
    {"1056", "database_local", 70, 81},
    {"1057", "database_local_on", 70, 81},
    {"1058", "database_server", 70, 81},
    {"1059", "database_server_on", 70, 81},

    // Tree of companies, cities, venues and machines; 2 = marked
    {"icofirma1", "firm", 16, 16},
    {"icofirma2", "firm_marked", 16, 16},
    {"icomesto1", "city", 16, 16},
    {"icomesto2", "city_marked", 16, 16},
    {"icoobject1", "venue", 16, 16},
    {"icoobject2", "venue_marked", 16, 16},
    {"icounit1", "machine", 16, 16},
    {"icounit2", "machine_marked", 16, 16},

    // Packages
    {"223", "cancel", 56, 40},
    {"224", "thumb_up", 56, 40},
    {"225", "tools", 56, 40},
    {"226", "folder_find", 56, 40},
    {"banner_company", "banner_company", 253, 50},
    {"banner_roduzuve", "banner_roduzuve", 253, 50},
    {"banner_service", "banner_service", 253, 50},

    // Grounds and explanations
    {"400", "card_ground", 591, 649},
    {"SOLVAR_FTP", "package_exchange", 760, 430},
    {"CONTROL_EM", "control_marks", 760, 400},
};

const DrawingList list(entries);

} // namespace

} // namespace windows
