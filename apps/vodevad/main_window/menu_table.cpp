#include "apps/vodevad/main_window/menu_table.h"

#include "apps/vodevad/books/book_prints.h"
#include "apps/vodevad/collector_lists/collector_lists.h"
#include "apps/vodevad/companies/company_lists.h"
#include "apps/vodevad/companies/company_register.h"
#include "apps/vodevad/companies/number_changes.h"
#include "apps/vodevad/companies/registers_from_machines.h"
#include "apps/vodevad/installation/installation.h"
#include "apps/vodevad/main_window/menu_actions.h"
#include "apps/vodevad/main_window/screens.h"
#include "apps/vodevad/main_window/status_bar.h"
#include "apps/vodevad/main_window/toolbar.h"
#include "apps/vodevad/maintenance/operations.h"
#include "apps/vodevad/period_reports/source_reports.h"
#include "apps/vodevad/program_book/program_book.h"
#include "shared/help/help.h"
#include "shared/session/location_dialog.h"
#include "shared/settings/report_dialogs.h"
#include "shared/settings/reports.h"
#include "shared/settings/settings.h"

namespace main_window {
namespace {

using enum database::Records;

const char* const readingList = " List of reading unit in object ; Lista za čitanje aparata u objektu ";

constexpr char archiving[] = "PACKRAT.EXE";
constexpr char setup[] = "SETUPPER.EXE";
constexpr char recovery[] = "DBMENDER.EXE";
constexpr char passwords[] = "KEYWARDEN.EXE";

template <const char* program>
void start(Desk&)
{
    launch::START1(QString(program));
}

template <const char* program>
bool isThere(const Desk& desk)
{
    return desk.helpers.FINDFILE(QString(program));
}

template <int scheme>
void nameMachines(Desk& desk)
{
    maintenance::MAKE_UNIT_NAME(desk.session.data.folder, scheme);
}

template <void (*operation)(const QString& folder)>
void onData(Desk& desk)
{
    operation(desk.session.data.folder);
}

template <void (*book)(const QString& folder, database::Records), database::Records records>
void onRecords(Desk& desk)
{
    book(desk.session.data.folder, records);
}

using period_reports::GroupKey;

template <GroupKey key>
void listMachines(Desk&)
{
    period_reports::ALL_UNIT(key);
}

template <GroupKey key>
void listGroups(Desk&)
{
    period_reports::ALL_UNITGROUP(key);
}

template <void (*list)(GroupKey, QString&), GroupKey key>
void listOneCabinet(Desk& desk)
{
    list(key, desk.zadaj);
}

template <bool (*reportSwitch)()>
void turnOver(Desk&)
{
    reportSwitch();
}

template <const settings::Switch& setting>
bool isOn(const Desk&)
{
    return setting.get();
}

const MenuRow rows[] = {
    {modeEntry, " ADS Server ON - Rad sa ADS serverom", "58", showServerMode, isServerMode},
    {modeEntry, " ADS Server OFF - Rad bez ADS servera", "59", showServerMode, isLocalMode},
    {modeEntry},
    {modeEntry, " Exit - Kraj", "205", leave},
    {"Company", " Marks the company - Oznake firme ", "208", OZNAKE_FIRME},
    {"Company", " Location Database - Lokacija Baze podataka", "207",
     [](Desk& desk) { session::LOKACIJA_PROGRAMA_DATABASE(desk.session); }},
    {"Company"},
    {"Company", " Installations BMP logo - Instalacija BMP logo", "97", [](Desk&) { installation::INSTALLOGO(); }},
    {"Company", " Installations BMP signatures - Instalacija BMP potpisa", "97",
     [](Desk&) { installation::INSTALPOTPIS(); }},
    {"Data", " Reconstruction data - Rekonstrukcija", "54", REKONSTRUKCIJA_PODATAKA},
    {"Data"},
    {"Data", " Maintaining Database - Održavanje", "55", ODRZAVANJE_PODATAKA},
    {"Data", " Archiving Database - Arhiviranje", "56", start<archiving>, isThere<archiving>, nullptr, archiving},
    {"Data"},
    {"Data", " Special Operations ", "201", specialOperations},
    {"Data"},
    {"Data", " 1. Make names units with large letters", "209", nameMachines<1>},
    {"Data", " 2. Make names units by scheme CabinetType", "209", nameMachines<2>},
    {"Data", " 3. Make names units by scheme SoftwareType", "209", nameMachines<3>},
    {"Data", " 4. Make names units by scheme ComputerType", "209", nameMachines<4>},
    {"Options", " Where the archived data - Gde se arhiviraju podaci", "94", CFG_ZIPDRAJV_CHECKBOX},
    {"Options", " With which to view data - Čime se pregledaju podaci", "92", CFG_EDITOR_CHECKBOX},
    {"Options", " With which the print data - Čime se štampaju podaci", "93", CFG_PRINTER_CHECKBOX},
    {"Options", " Install PDF printer - Instalacija PDF printera", "206", [](Desk&) { installation::PAGEKIT(); }},
    {"Options"},
    {"Options", " Setup and configuration - Podešavanje i konfiguracija", "209", start<setup>, isThere<setup>, nullptr,
     setup},
    {"Options", " Recover Database - Obnova baze podataka programa", "204", start<recovery>, isThere<recovery>, nullptr,
     recovery},
    {"Options", " Password systems - Password sistem programa", "98", start<passwords>, isThere<passwords>, nullptr,
     passwords},
    {"Options", " Change the appearance of - Promena izgleda u XP stil", "97", XPMANIFEST},
    {"Options"},
    {"Options", " Change language - Promena jezika", "97", changeLanguage},
    {"Options"},
    {"Options", " ToolBar on/off - ToolBar uključi/isključi", "", TOOLBAR_REGISTRI_ON_OFF, nullptr,
     [](const Desk& desk) { return desk.toolbarShown; }},
    {"UNIT ACCOUNTS", " Unit Registry - Registar Aparata ", "208", machineRegister},
    {"UNIT ACCOUNTS"},
    {"UNIT ACCOUNTS", " Unit History - Istorija Aparata ", "208", machineHistory},
    {"UNIT ACCOUNTS"},
    {"UNIT ACCOUNTS", " Units in Company - Vodevad u firmi ", "219", machineTree},
    {"UNIT ACCOUNTS"},
    {"UNIT ACCOUNTS", " Unit control  ", "201", controlTables},
    {"UNIT ACCOUNTS"},
    {"UNIT ACCOUNTS", " Unit reports ", "93", showUnitReportsHint},
    {"UNIT SERVICING", " Download photos - preuzmi fotografije", "5001", downloadPhotos},
    {"UNIT SERVICING"},
    {"UNIT SERVICING", " TXT Register Book active", "92", onData<books::STAMPAJ_REGISTAR_KNJIZICU>},
    {"UNIT SERVICING", " HTML Register Book active ", "100", onRecords<books::STAMPAJ_REGISTAR_KNJIZICU_HTML, Live>},
    {"UNIT SERVICING"},
    {"UNIT SERVICING", " TXT Register Book history", "92", onData<books::STAMPAJ_REGISTAR_KNJIZICU_HISTORY>},
    {"UNIT SERVICING", " HTML Register Book history ", "100",
     onRecords<books::STAMPAJ_REGISTAR_KNJIZICU_HTML, History>},
    {"UNIT SERVICING"},
    {"UNIT SERVICING", " TXT Service Book active ", "92", onData<books::STAMPAJ_SERVISNU_KNJIZICU>},
    {"UNIT SERVICING", " HTML Service Book active ", "100", onRecords<books::STAMPAJ_SERVISNU_KNJIZICU_HTML, Live>},
    {"UNIT SERVICING"},
    {"UNIT SERVICING", " TXT Service Book history ", "92", onData<books::STAMPAJ_SERVISNU_KNJIZICU_HISTORY>},
    {"UNIT SERVICING", " HTML Service Book history ", "100", onRecords<books::STAMPAJ_SERVISNU_KNJIZICU_HTML, History>},
    {"UNIT SERVICING"},
    {"UNIT SERVICING", " "}, // room for a list of the customer
    {"UNIT SERVICING"},
    {"UNIT SERVICING", " HTML Service List type 1", "99", collectorLists, nullptr, nullptr, readingList},
    {"UNIT SERVICING"},
    {"UNIT SERVICING", " HTML Service List type 2", "99",
     onData<collector_lists::RODUZUVE_SPISAK_APARATA_OBJEKTA_HTML2>, nullptr, nullptr, readingList},
    {"SETUP REPORTS", " Manually enter number of protocol for object", "", turnOver<settings::PROTOCOLBROJ>, nullptr,
     isOn<settings::askProtocolNumber>},
    {"SETUP REPORTS", " Manually enter period of protocol for object", "", turnOver<settings::PROTOCOLPERIOD>, nullptr,
     isOn<settings::askProtocolPeriod>},
    {"SETUP REPORTS"},
    {"SETUP REPORTS", " Printing forms for Protocols (or for Reports)", "", turnOver<settings::PROTOCOLREPORT>, nullptr,
     isOn<settings::printProtocolForms>},
    {"SETUP REPORTS", " Printing forms for Protocols in XML format", "", turnOver<settings::PROTOCOLXML>, nullptr,
     isOn<settings::writeProtocolXml>},
    {"SETUP REPORTS"},
    {"SETUP REPORTS", " Sort the Report list by a selection of data", "", [](Desk&) { settings::SORTSPISAK(); }},
    {"VKP REPORTS"},
    {"VKP REPORTS", " VKP Reports and Protocols Help", "53", VKP1},
    {"VKP REPORTS"},
    {"VKP REPORTS", " Create current and present data source ", "201",
     [](Desk& desk) { period_reports::ALL_UNIT__BILL(desk.session.data.folder); }},
    {"VKP REPORTS"},
    {"VKP REPORTS", " 1.1. List of all units for all company ", "100", listMachines<GroupKey::Company>},
    {"VKP REPORTS", " 1.2. List of all company ", "220", listGroups<GroupKey::Company>},
    {"VKP REPORTS"},
    {"VKP REPORTS", " 2.1. List of all units for all objects", "100", listMachines<GroupKey::Venue>},
    {"VKP REPORTS", " 2.2. List of all objects", "220", listGroups<GroupKey::Venue>},
    {"VKP REPORTS"},
    {"VKP REPORTS", " 3.1. List of all units for all cabinets", "100", listMachines<GroupKey::Cabinet>},
    {"VKP REPORTS", " 3.2. List of all cabinets", "220", listGroups<GroupKey::Cabinet>},
    {"VKP REPORTS"},
    {"VKP REPORTS", " 4.1. List of all units for all games", "100", listMachines<GroupKey::Game>},
    {"VKP REPORTS", " 4.2. List of all games", "220", listGroups<GroupKey::Game>},
    {"VKP REPORTS"},
    {"VKP REPORTS", " 5.1. List of all units for all computers", "100", listMachines<GroupKey::Computer>},
    {"VKP REPORTS", " 5.2. List of all computers", "220", listGroups<GroupKey::Computer>},
    {"VKP REPORTS"},
    {"VKP REPORTS", " 6.1. List of all units for all manufacturers", "100", listMachines<GroupKey::Manufacturer>},
    {"VKP REPORTS", " 6.2. List of all manufacturers", "220", listGroups<GroupKey::Manufacturer>},
    {"VKP REPORTS"},
    {"VKP REPORTS", " 7.1. List of all units for all groups", "100", listMachines<GroupKey::Group>},
    {"VKP REPORTS", " 7.2. List of all groups", "220", listGroups<GroupKey::Group>},
    {"VKP REPORTS"},
    {"VKP REPORTS", " 8.1. List of all units for one cabinet", "100",
     listOneCabinet<period_reports::ALL_UNIT_1, GroupKey::Cabinet>},
    {"VKP REPORTS", " 8.2. List of all games in units for one cabinet", "92",
     listOneCabinet<period_reports::ALL_UNIT_1, GroupKey::Game>},
    {"VKP REPORTS", " 8.3. List of all games for one cabinet", "92",
     listOneCabinet<period_reports::ALL_UNITGROUP_1, GroupKey::Game>},
    {"Companies", " REGISTER COMPANIES ", "100", onData<companies::REGISTER_COMPANIES>},
    {"Companies", " LIST COMPANIES ", "92", onData<companies::STAMPAJ_FIRME_OBJEKTE>},
    {"Companies", " LIST OBJECTS ", "92", onData<companies::DVA_ISTA_BROJA_OBJEKTA>},
    {"Companies"},
    {"Companies", " RECONSTRUCTION     ", "54", onData<companies::PREUZMI_FIRME_IZ___APS>},
    {"Companies", " Changing ID of Company ", "54", onData<companies::ZAMENA_BROJA_FIRME>},
    {"Companies", " Changing ID of Object  ", "54", onData<companies::ZAMENA_BROJA_OBJEKTA>},
    {"Help", " General help", "53", GENERALNI_HELP},
    {"Help", " Book program", "100", [](Desk&) { program_book::KNJIGA_OVOG_PROGRAMA(product); }},
    {"Help"},
    {"Help", " About the program", "201", [](Desk&) { help::XC_PROGRAM1(product); }},
    {"Help", " About the Author", "202", [](Desk&) { help::XC_AUTOR1(); }},
    {exitEntry, "Exit", "", leave},
};

} // namespace

std::span<const MenuRow> menuRows()
{
    return rows;
}

} // namespace main_window
