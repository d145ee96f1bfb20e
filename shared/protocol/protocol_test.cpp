#include "shared/protocol/protocol.h"

#include "shared/settings/settings.h"
#include "testing/firm.h"
#include "testing/printed_reports.h"
#include "testing/scripted_boxes.h"

using namespace database;
using namespace protocol;

namespace {

// Every text of the machine fills its field, the names are as long as registers hold them, and the amounts run from
// large losses to large profits.
std::vector<WorkRow> widestRows(const Firm& firm, int count)
{
    std::vector<WorkRow> rows;
    for (int i = 0; i < count; ++i) {
        const tables::Row machine =
            firm.addMachine(QString::asprintf("%05d", i + 1),
                            i % 3 ? u"Zlatna žetva <b>&" : u"Čarobnjakova šuma Đurđevdanski izazov XL",
                            {{JMBR_, i < 25 ? u"07554321" : u"200123456789012345678901234567"},
                             {FIRMA_, u"Šumadijska zabavna mreža d.o.o"},
                             {MESTO_, u"Petrovac na Mlavi - Veliko Lao"},
                             {OBJEKAT_, u"Kafić Kod ćoška i slot klub Đ1"},
                             {ADRESA_, u"Bulevar kralja Aleksandra 215a"},
                             {TIP1_, u"Uspravni dupli2"},
                             {SERBR1_, u"SN-2024-0000017"},
                             {TIP3_, u"Voćkice Deluxe5"},
                             {SERBR3_, u"V12.04.2024-RS1"}});
        accounts::AccountTotals totals;
        totals.N_PROFIT = (i - 10) * qint64(1'234'567'00);
        totals.E_PROFIT = totals.N_PROFIT + 10'000'00;
        totals.N_PROVIZIJA0 = totals.N_PROFIT / 10;
        totals.N_PROVIZIJA1 = totals.N_PROFIT * 45 / 100;
        totals.proc0 = 10'00;
        totals.proc1 = 50'00;
        totals.BEG_PERIODA = {2024, 4, 30};
        totals.END_PERIODA = {2024, 5, 31};
        totals.zDAYS = 31;
        rows.push_back(workRow(machine, totals));
        rows.back().row.set(FIRMA_,
                            u"Šumadijska zabavna mreža i trgovina d.o.o. Kragujevac, ogranak Petrovac na Mlavi");
        rows.back().row.set(OBJEKAT_, u"Motel i restoran Zlatni Bor kod starog mosta na Velikoj Moravi");
        rows.back().row.set(ADRESA_, u"Bulevar oslobodilaca Kragujevca 122a, ulaz iz dvorišta");
    }
    return rows;
}

} // namespace

TEST(ProtocolForms, HoldWideRowsOnSeveralPagesAndNoRowsOnOne)
{
    const Firm firm({&APS});
    ScriptedBoxes boxes;
    PrintedReports printed;
    const tables::Table rows = RADNADBF(widestRows(firm, 40));
    const Heading heading{"07554321-5120-24-05", boxes::DateRange{{2024, 5, 1}, {2024, 5, 31}},
                          u"Issuing firm, 011 22"_s};
    for (const bool isSigned : {false, true}) {
        ASSERT_TRUE(settings::printProtocolForms.set(isSigned));
        for (const Scope scope : {Scope::Venue, Scope::City, Scope::Company, Scope::AllCompanies}) {
            const QString form = templateFor(scope);
            SCOPED_TRACE(form.toStdString());
            ASSERT_TRUE(show(form, rows, Place::of(rows.row(1)), heading, u"Report for Bill period  ( 05 )  2024"_s));
            const PrintedReport report = printed.last();
            EXPECT_GT(report.pages.size(), 1);
            EXPECT_TRUE(report.hasLine({"07554321-5120-24-05", "( period 01.05.2024 - 31.05.2024 )"}));
            EXPECT_TRUE(report.hasLine({"-12,345,670.00", "10.00", "-1,234,567.00", "-11,111,103.00", "50.00"}));
            EXPECT_TRUE(report.hasLine({"469,135,460.00", "10.00", "46,913,546.00", "422,221,914.00", "50.00",
                                        "211,110,957.00", "211,110,957.00"}));
            EXPECT_TRUE(report.text().contains("<b>&"));
            EXPECT_EQ(report.text().contains("Prepared by"), isSigned);
            EXPECT_TRUE(report.text().contains("Issuing firm, 011 22"));

            ASSERT_TRUE(show(form, RADNADBF(), {}, {}));
            EXPECT_EQ(printed.last().pages.size(), 1);
        }
    }
}
