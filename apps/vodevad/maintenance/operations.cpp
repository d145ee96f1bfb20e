#include "apps/vodevad/maintenance/operations.h"

#include "apps/vodevad/maintenance/billing_month.h"
#include "apps/vodevad/maintenance/company_numbers.h"
#include "apps/vodevad/maintenance/texts.h"
#include "platform/boxes/boxes.h"
#include "platform/files/text_report.h"
#include "platform/tables/change_rows.h"
#include "platform/text/code_page.h"
#include "platform/text/literals.h"
#include "platform/users/access.h"
#include "shared/database/fields.h"
#include "shared/database/maintenance_boxes.h"
#include "shared/database/refusal.h"

namespace maintenance {

using namespace database;
using tables::Row;

namespace {

void list(files::TextReport& report, const QString& heading, const CompanyNumbers& numbers, bool withNames)
{
    report.line(heading);
    for (const auto& [number, name] : numbers)
        report.line(text::decode(number) + "  ---  " + (withNames ? text::decode(name) : QString()));
    report.line("Ukupno " + QString::number(numbers.size()).rightJustified(10));
    report.line(u" ");
}

void summary(files::TextReport& report, const QString& inRegister, const CompanyNumbers& machines,
             const QString& inAccounts, const CompanyNumbers& items, QString (*verdict)(qint64))
{
    const QString total = u"Ukupno firmi (matičnih brojeva firmi) registrovano u "_s;
    report.line(total + inRegister + " aparata:\t " + QString::number(machines.size()));
    report.line(total + inAccounts + " aparata:\t " + QString::number(items.size()));
    report.line(verdict(qint64(items.size()) - qint64(machines.size())));
    report.line(u" ");
    report.line(u" ");
}

// Made of the parts on its card; one that has none of them there keeps its name.
QString machineName(const Row& machine, int scheme)
{
    const auto part = [&](Field field) { return machine.text(field).trimmed(); };
    QStringList inside{part(SERBR1_), part(TIP3_)};
    if (scheme == 2)
        inside.removeFirst();
    if (scheme == 4)
        inside += part(TIP2_);
    if ((part(TIP1_) + inside.join(QString())).isEmpty())
        return machine.text(ROBN_);
    const QString name = part(TIP1_) + u" <"_s + inside.join(u"><"_s) + u'>';
    return scheme == 1 ? text::upper(name) : name;
}

} // namespace

void KONTROLA_BROJEVA_FIRMI(const QString& folder)
{
    boxes::C__PROCITAJ(companyNumberCheckText(), u"KONTROLA BROJEVA FIRMI"_s, {}, u"H"_s, u"B"_s);
    if (!users::C__SIFRA(users::itemLevel))
        return;
    CompanyNumberLists lists;
    {
        const boxes::EC_P wait;
        if (!okOrReport(readCompanyNumbers(folder, lists)))
            return;
    }
    const QString heading = u"IZVEŠTAJ O KONTROLI ISPRAVNOSTI BROJEVA FIRMI"_s;
    files::TextReport report;
    report.line(heading);
    report.line(u" ");
    list(report, u"RADNI REGISTAR APARATA:"_s, lists.machines, true);
    list(report, u"RADNI RAČUNI APARATA:"_s, lists.items, false);
    summary(report, u"radnom registru"_s, lists.machines, u"radnim računima"_s, lists.items, liveVerdict);
    list(report, u"HISTORY REGISTAR APARATA:"_s, lists.historyMachines, true);
    list(report, u"HISTORY RAČUNI APARATA:"_s, lists.historyItems, false);
    summary(report, u"history registru"_s, lists.historyMachines, u"history računima"_s, lists.historyItems,
            historyVerdict);

    boxes::LISTAJ(report, heading);
}

void ISPRAVKA_BROJEVA_FIRMI(const QString& folder)
{
    boxes::C__PROCITAJ(companyNumberRepairText(), u"ISPRAVKA BROJEVA FIRMI"_s, {}, u"H"_s, u"R"_s);
    if (!users::C__SIFRA(users::maintenanceLevel))
        return;
    {
        const boxes::EC_P wait;
        if (!okOrReport(renumberCompanies(folder)))
            return;
    }
    const QStringList skipped = NTX_NAPRAVI(folder);
    boxes::C_PORUKA(
        u"GOTOVO"_s
            + (skipped.isEmpty() ? QString() : "\r\rNije rekonstruisano - Not reconstructed:\r" + skipped.join(u'\r')),
        u"OK"_s);
}

void UPIS_MESECA(const QString& folder)
{
    if (!boxes::F_ND(u"Upis broja meseca u stavku - iz datuma stavke"_s, {}, u"?"_s, u"Mesec"_s))
        return;
    {
        const boxes::EC_P wait;
        const auto fill = [](Row& item) { (void)item.setWhole(MESEC_, billingMonthOf(item.date(DAT1_))); };
        if (!okOrReport(tables::changeRows(folder, {{APT, fill}, {APTI, fill}}), u"RAČUN"_s))
            return;
    }
    boxes::C_PORUKA(u"Mesec upisan"_s);
}

void MAKE_UNIT_NAME(const QString& folder, int scheme)
{
    const auto lines = [](std::initializer_list<const char16_t*> texts, int width) {
        QStringList padded;
        for (const char16_t* text : texts)
            padded += QString::fromUtf16(text).leftJustified(width);
        return padded.join(u';');
    };
    const QString questions[] = {
        lines({u"make names units with large letters", u"Napravi nazive aparata sa velikim slovima"}, 0),
        lines({u"make names units by scheme:", u"CabinetType <SoftwareType>", u"Napravi nazive aparata prema šemi:",
               u"KabinetTip <SoftverTip>"},
              43),
        lines({u"make names units by scheme:", u"CabinetType <CabinetSerNumb><SoftwareType>",
               u"Napravi nazive aparata prema šemi:", u"KabinetTip <KabinetSerBroj><SoftverTip>"},
              43),
        lines({u"make names units by scheme:", u"CabinetType <KabinetSerNumb><SoftwareType><ComputerType>",
               u"Napravi nazive aparata prema šemi:", u"KabinetTip <KabinetSerBroj><SoftverTip><ComputerTip>"},
              56),
    };
    if (scheme < 1 || scheme > 4 || !boxes::C__NEDA(questions[scheme - 1], u"Help"_s, {}, u"H"_s, u"R"_s)
        || !users::C__SIFRA(users::registerLevel))
        return;
    {
        const boxes::EC_P wait;
        const auto rename = [scheme](Row& machine) { machine.set(ROBN_, machineName(machine, scheme)); };
        if (!okOrReport(tables::changeRows(folder, {{APS, rename}})))
            return;
    }
    boxes::C_PORUKA(u"The operation was completed"_s, u"OK"_s);
}

} // namespace maintenance
