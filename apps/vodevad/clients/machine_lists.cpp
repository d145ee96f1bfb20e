#include "apps/vodevad/clients/machine_lists.h"

#include "platform/boxes/boxes.h"
#include "platform/files/text_report.h"
#include "platform/tables/table.h"
#include "platform/text/literals.h"
#include "shared/accounts/places/machine_cards.h"
#include "shared/accounts/reading/item_record.h"
#include "shared/database/database.h"
#include "shared/database/fields.h"
#include "shared/database/layouts.h"
#include "shared/database/refusal.h"
#include "shared/database/widths.h"

#include <QSet>

#include <algorithm>
#include <initializer_list>
#include <vector>

namespace clients {

using namespace database;
using tables::Access;
using tables::Field;
using tables::Row;
using tables::Table;

namespace {

struct Heading {
    QStringView text;
    int width;
};

struct Machine {
    QByteArray venue; // as stored, to sort by
    QStringList texts;
};

void addTitles(files::TextReport& report, std::initializer_list<Heading> headings)
{
    QStringList titles;
    for (const Heading& each : headings)
        titles += each.text.toString().leftJustified(each.width, u' ', true);
    report.line("      CODE  " + titles.join(u' '));
    report.line(u" ");
}

void addMachines(files::TextReport& report, const std::vector<Machine>& machines)
{
    int number = 0;
    for (const Machine& machine : machines)
        report.line(QString::number(++number).leftJustified(5) + u' ' + machine.texts.join(u' '));
    report.line(u" ");
}

QStringList wholeTexts(const Row& row, std::initializer_list<Field> fields)
{
    QStringList texts;
    for (const Field field : fields)
        texts += row.wholeText(field);
    return texts;
}

// As its card described the machine when it was read.
Machine formerMachine(const Row& item, const accounts::MachineCards& cards)
{
    const accounts::MachineCard* card = cards.of(item);
    const Row then = card ? cards.row(*card) : Row();
    const QString marker = u"= N O T  I N  C O M P A N Y ="_s;
    if (!then.exists())
        return {{},
                {item.wholeText(ROBS_), u"* ERROR - UNIT IS NOT IN H-REGISTER *"_s.leftJustified(40), QString(), marker,
                 QString(), QString()}};
    return {then.stored(OBJEKAT_).toByteArray().append(then.stored(MESTO_)),
            {item.wholeText(ROBS_), then.wholeText(ROBN_), then.wholeText(OBJEKAT_), marker, then.wholeText(MESTO_),
             then.wholeText(GRUP_)}};
}

} // namespace

void NADJI_SVE_SIFRE_APARATA_U_FIRMI(const QString& folder, const QString& companyNumber, const QString& companyName)
{
    const QString number = companyNumber.trimmed();
    std::vector<Machine> list;
    {
        const Table machines(folder, APS, Access::Reading);
        if (!okOrReport(machines.result(), u"Unit Register"_s))
            return;
        const Table history(folder, APSI, Access::Reading);
        if (!okOrReport(history.result(), u"Unit History Register"_s))
            return;
        const Table items(folder, APT, Access::Reading);
        if (!okOrReport(items.result(), u"List of unit account"_s))
            return;

        QSet<QString> listed;
        machines.forEach(machines.orderBy(byCode), [&](const Row& machine) {
            if (isSameCompany(machine.text(JMBR_), number) && !isDeadRow(machine)) {
                listed.insert(machine.text(ROBS_).trimmed());
                list.push_back({machine.stored(OBJEKAT_).toByteArray().append(machine.stored(MESTO_)),
                                wholeTexts(machine, {ROBS_, ROBN_, OBJEKAT_, ADRESA_, MESTO_, GRUP_})});
            }
            return true;
        });
        const accounts::MachineCards cards(machines, history);
        const QString ofItems = accounts::companyOfItems(number);
        items.forEach([&](const Row& item) {
            if (accounts::companyOfItems(item.text(VEZA_)) == ofItems && !isDeadRow(item)
                && !listed.contains(item.text(ROBS_).trimmed())) {
                listed.insert(item.text(ROBS_).trimmed());
                list.push_back(formerMachine(item, cards));
            }
            return true;
        });
    }
    std::ranges::stable_sort(list, {}, &Machine::venue);

    files::TextReport report;
    report.line(u" ");
    report.line(u"LIST OF UNIT CURRENTLY WORKING AND WHO ONCE WORKED AT THE COMPANY:");
    report.line(u"SPISAK APARATA KOJI TRENUTNO RADE I KOJI SU NEKADA RADILI U FIRMI:");
    report.line(companyNumber);
    report.line(companyName);
    report.line(u"  ");
    addTitles(report, {{u"UNIT NAME", 40}, {u"OBJEKAT", 30}, {u"ADRESA", 30}, {u"MESTO", 30}, {u"GRUPA", 5}});
    addMachines(report, list);
    boxes::LISTAJ(report, u"UNITS IN COMPANY "_s + companyName.trimmed() + u' ' + number);
}

void NADJI_SVE_SIFRE_APARATA_U_OBJEKTU(const QString& folder, const QString& venueCode, const QString& venueName,
                                       const QString& city, const QString& companyName, const QString& companyNumber)
{
    const QString venue = venueKey(companyNumber, city, venueName);
    std::vector<Machine> list;
    {
        const Table machines(folder, APS, Access::Reading);
        if (!okOrReport(machines.result(), u"Unit Register"_s))
            return;
        machines.forEach(machines.orderBy(byCode), [&](const Row& machine) {
            if (venueKey(machine) == venue && !isDeadRow(machine))
                list.push_back(
                    {{}, wholeTexts(machine, {ROBS_, ROBN_, GRUP_, TIP1_, SERBR1_, TIP2_, SERBR2_, TIP3_, SERBR3_})});
            return true;
        });
    }
    files::TextReport report;
    report.line(u" ");
    report.line(u"LIST OF UNIT CURRENTLY WORKING AT THE OBJECT:");
    report.line(u"SPISAK APARATA KOJI TRENUTNO RADE U OBJEKTU :");
    report.line("OBJECT CODE : " + venueCode);
    report.line("OBJECT NAME : " + venueName);
    report.line("CITY NAME   : " + city);
    report.line("COMPANY ID  : " + companyNumber);
    report.line("COMPANY NAME: " + companyName);
    report.line(u"  ");
    addTitles(report, {{u"UNIT NAME", 40},
                       {u"GROUP", 2},
                       {u"CABINET TYPE", 15},
                       {u"CABINET SERIES", 15},
                       {u"COMPUTER TYPE", 15},
                       {u"COMPUTER SERIES", 15},
                       {u"SOFTWARE TYPE", 15},
                       {u"SOFTWARE SERIES", 15}});
    addMachines(report, list);
    boxes::LISTAJ(report, u"UNITS IN OBJECT "_s
                              + QStringList{venueName.trimmed(), city.trimmed(), companyName.trimmed()}.join(u' '));
}

} // namespace clients
