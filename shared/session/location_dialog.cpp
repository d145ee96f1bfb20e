#include "shared/session/location_dialog.h"

#include "platform/boxes/boxes.h"
#include "platform/boxes/file_dialogs.h"
#include "platform/boxes/service.h"
#include "platform/files/paths.h"
#include "platform/tables/maintenance.h"
#include "platform/text/clock.h"
#include "platform/text/literals.h"
#include "platform/windows/browse.h"
#include "platform/windows/form.h"
#include "shared/database/layouts.h"
#include "shared/database/refusal.h"
#include "shared/session/database_address.h"
#include "shared/session/firms.h"
#include "shared/session/year_change.h"

#include <QFileInfo>

#include <algorithm>

namespace session {
namespace {

constexpr tables::Field numberField{"NUMBER"}, nameField{"NAME"}, yearField{"YEAR"};
constexpr tables::FieldSpec listFields[] = {{numberField, tables::FieldType::Text, 10},
                                            {nameField, tables::FieldType::Text, 100},
                                            {yearField, tables::FieldType::Text, 4}};
constexpr tables::TableLayout listLayout{.file = "FIRMS.DBF", .fields = listFields};

const windows::Column<> listColumns[] = {
    {.header = u"No;Br.", .value = windows::field(numberField), .characters = 6},
    {.header = u"Firm;Firma", .value = windows::field(nameField), .characters = 62},
    {.header = u"Year;Godina", .value = windows::field(yearField), .characters = 8},
};

// The folder of firms that a picked folder belongs to: itself, one above it, or FIRME in it.
QString firmsFolderOf(const QString& picked)
{
    if (tables::tableExists(picked, database::APS))
        return DatabaseAddress(picked).firmsFolder();
    if (const QFileInfo firm(picked); firm.fileName().startsWith(u"FIRMA-"_s, Qt::CaseInsensitive))
        return firm.path();
    const bool isOne = picked.endsWith(u"/FIRME"_s, Qt::CaseInsensitive) || !firmsIn(picked).empty();
    return isOne ? picked : files::native(picked + u"/FIRME"_s);
}

class LocationDialog {
public:
    explicit LocationDialog(const DataFolder& present)
        : firmsFolder_(present.folder.isEmpty() ? files::native(u"FIRME"_s)
                                                : files::native(DatabaseAddress(present.folder).firmsFolder())),
          form_({.title = u"Location Database - Lokacija Baze podataka"_s, .cellsWide = 104, .cellsHigh = 20})
    {
        list_.onEnter = [this] { use(); };
        form_.add(windows::Label{.at = windows::cells(0.4, 2, 100, 1), .text = [this] {
                                     return files::shown(firmsFolder_)
                                            + (files::exists(firmsFolder_) ? QString()
                                                                           : u"  (not found - nije nađen)"_s);
                                 }});
        const windows::Item list = form_.add(windows::cells(1.6, 2, 100, 15), list_);
        const auto hasRow = [this] { return list_.current() != 0; };
        const auto add = [this](int place, const char* caption, const char* keys, windows::Live<bool> enabled,
                                windows::Action action) {
            form_.add(windows::Button{.at = windows::cells(17.3, 2 + place * 20.25, 19, 2),
                                      .caption = QString(caption),
                                      .keys = keys,
                                      .enabled = std::move(enabled),
                                      .action = std::move(action)});
        };
        add(0, "Use;Koristi", "Enter", hasRow, [this] { use(); });
        add(1, "New firm;Nova firma", "F2", true, [this] { addFirm(); });
        add(2, "New year;Nova godina", "F3", hasRow, [this] { addYear(); });
        add(3, "Other folder;Drugi folder", "F4", true, [this] { pickFolder(); });
        add(4, "Exit;Izlaz", "Esc", true, [this] { form_.close(); });
        fill(present);
        form_.focus(list);
    }

    std::optional<DataFolder> run()
    {
        form_.run();
        return chosen_;
    }

private:
    void fill(const DataFolder& selected)
    {
        rows_.clear();
        table_ = tables::Table::inMemory(listLayout);
        tables::RecordNumber wanted = 0, latest = 1; // year of the first firm
        for (const Firm& firm : firmsIn(firmsFolder_))
            for (const QString& year : firm.years) {
                const QString folder = files::native(firmsFolder_ + "/FIRMA-" + firm.number + '/' + year);
                rows_.push_back(
                    {.folder = folder, .firm = firm.number, .year = year, .firmName = firm.name, .venue = {}});
                tables::Row row = table_.blank();
                row.set(numberField, firm.number);
                row.set(nameField, firm.name);
                row.set(yearField, year);
                if (table_.append(row) && folder == selected.folder)
                    wanted = row.record();
                if (firm.number == rows_.front().firm)
                    latest = row.record();
            }
        list_.setOrder(table_.recordOrder());
        for (tables::RecordNumber year = latest; wanted == 0 && year > 0 && !rows_.empty(); --year)
            if (!isUnusedYear(rows_[year - 1].folder)) // people work in the latest that holds something
                wanted = year;
        list_.go(wanted != 0 ? wanted : latest);
        form_.refresh(); // some buttons need a row
    }

    const DataFolder& current() const { return rows_.at(list_.current() - 1); }

    void use()
    {
        chosen_ = current();
        form_.close();
    }

    void addFirm()
    {
        const auto refuse = [](const QStringList& values) {
            return values[0].trimmed().isEmpty() ? u"Naziv nije upisan. - Enter the name."_s : QString();
        };
        const auto typed = boxes::service().ask({.title = u"New firm - Nova firma"_s,
                                                 .fields = {{.label = u"Name - Naziv:"_s, .width = 50}},
                                                 .refuse = refuse});
        if (typed)
            show(newFirm(firmsFolder_, typed->value(0).trimmed(), std::clamp(text::today().year(), 2001, 2099)));
    }

    void addYear()
    {
        const DataFolder from = current();
        const int year = from.year.toInt() + 1;
        const QString question =
            u"Firma %1 %2;Godina %3 počinje sa podacima iz %4.;The year %3 begins with the data of %4.;;"
            "Prvo dodajte sve pakete, a zatim unosite samo u novu godinu.;"
            "Add all packages first, then enter only in the new year.;;"
            "Formirati godinu %3? - Make it?"_s.arg(from.firm, from.firmName, QString::number(year), from.year);
        if (!boxes::C__NEDA(question, u"New year - Nova godina"_s))
            return;
        const boxes::EC_P wait;
        show(newYear(from, year));
    }

    void show(const Created& made)
    {
        if (made.result)
            fill(made.data);
        else if (made.result == tables::Outcome::Held)
            database::reportRefusal(
                made.result.named(made.result.title()
                                  + u"; ;Neko ima otvoren račun, registar ili spisak firmi, ili pravi novu godinu.;"
                                    "Zatvorite ih na svim radnim mestima, pa ponovite.; ;"
                                    "Somebody has an account, a register or a list of companies open, or makes the;"
                                    "new year. Close them at all workplaces, then try again.; "_s));
        else
            boxes::C_GRESKA(u"Nije napravljeno - Not made:\r\r"_s + made.result.detail());
    }

    void pickFolder()
    {
        const QString picked = boxes::chooseFolder(u"Folder of the database - Folder baze podataka"_s, firmsFolder_);
        if (picked.isEmpty())
            return;
        firmsFolder_ = firmsFolderOf(picked);
        fill({.folder = picked, .firm = {}, .year = {}, .firmName = {}, .venue = {}});
    }

    QString firmsFolder_;
    tables::Table table_ = tables::Table::inMemory(listLayout);
    windows::BrowseView list_{table_, table_.recordOrder(), windows::columns(listColumns)};
    windows::Form form_;
    std::vector<DataFolder> rows_; // as listed
    std::optional<DataFolder> chosen_;
};

} // namespace

std::optional<DataFolder> chooseDatabase(const DataFolder& present)
{
    return LocationDialog(present).run();
}

bool LOKACIJA_PROGRAMA_DATABASE(Session& session)
{
    const std::optional<DataFolder> chosen = chooseDatabase(session.data);
    return chosen && chosen->folder != session.data.folder && SREDI_SERVER(session, *chosen);
}

} // namespace session
