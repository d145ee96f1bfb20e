#include "shared/books/card_prints.h"

#include "platform/programs/starter.h"
#include "platform/text/code_page.h"
#include "testing/firm.h"
#include "testing/scripted_boxes.h"
#include "testing/word_processor.h"

#include <QDir>

using namespace books;
using namespace database;

namespace {

struct CardPrints : testing::Test {
    QString page(const QString& name) const { return text::decode(firm.read(u"TXT/"_s + name)); }

    Firm firm;
    ScriptedBoxes boxes;
    programs::StartRecorder recorder;
};

} // namespace

TEST_F(CardPrints, RegisterCardHasEveryItemAndTheRatioOfItsHistoryDate)
{
    const QDate moved(2012, 3, 15);
    const tables::Row machine = firm.addFor(u"00012", APSI, {{OBJEKAT_, u"Čaša <b> & Co"}, {DATOTP_, moved}});
    firm.addFor(u"00012", APC, {{ODNOS_, 1}});
    firm.addFor(u"00012", APCI, {{ODNOS_, 2}, {DAT3_, moved.addDays(-1)}});
    firm.addFor(u"00012", APCI, {{ODNOS_, 30}, {DAT3_, moved}});

    STAMPAJ_REGISTAR_KARTICU_HTML(firm.path(), Records::History, machine);

    const QString card = page(u"00012-REGISTER_CARD.HTML"_s);
    EXPECT_TRUE(card.startsWith(u"\r\n   <html>\r\n   <head>\r\n   <meta "));
    EXPECT_TRUE(card.contains(u"<b>HISTORY 15.03.2012</b>"));
    EXPECT_EQ(card.count(u"<tr>"), 41);
    EXPECT_TRUE(card.endsWith(
        u"\r\n   \t<tr>"
        "\r\n   \t\t<td width=\"300\" bordercolor=\"#C0C0C0\" nowrap><b><font face=\"Arial\" size=\"2\">"
        "40. Relationship m-e : Odnos m-e</font></b></td>"
        "\r\n   \t\t<td width=\"350\" bordercolor=\"#C0C0C0\" nowrap><b><font face=\"Arial\" size=\"2\">  30</font></b></td>"
        "\r\n   \t</tr>\r\n   </table>\r\n   <p><br>&nbsp;</p>\r\n   </body>\r\n   </html>"));
    ASSERT_EQ(recorder.starts.size(), 1u);
    EXPECT_TRUE(asWordProcessorShows(recorder.starts[0].arguments[0]).contains(u"Čaša &lt;b&gt; &amp; Co"));
}

TEST_F(CardPrints, WorkersServiceCardShowsOnlyFilledPartsAndKeepsItsCodePage)
{
    firm.write(u"UTF-8"_s, {});
    const tables::Row machine = firm.addMachine(u"../x", u"Žar", {{SERBR1_, u"S-1"}});
    firm.addFor(u"../x", APX, {{DAT0_, QDate(2024, 1, 2)}, {FLAG_, u"J1"}, {TEXT_, u"brava"}});
    firm.addFor(u"../x", APX, {{TEXT_, u"staro"}, {DAT3_, QDate(2024, 5, 6)}});

    XSTAMPAJ_SERVISNU_HTML(machine, firm.rows(APX));

    const QStringList written = QDir(firm / u"TXT"_s).entryList(QDir::Files | QDir::Hidden);
    ASSERT_EQ(written.size(), 1);
    const QString card = page(written[0]);
    EXPECT_TRUE(card.contains(u"charset=windows-1250") && card.contains(u"Žar"));
    EXPECT_EQ(card.count(u"<tr>"), 1 + 9 + 1 + 2);
    const QString cell =
        u"\r\n    \t\t<td bordercolor=\"#000000\" width=\"%1\" height=\"24\" style=\"border-style: solid; "
        "border-width: 1px\" nowrap>\r\n  \t\t<font face=\"Arial\" size=\"2\" %2</font></td>"_s;
    EXPECT_TRUE(card.contains(u"\r\n    \t<tr> "_s + cell.arg(u"70", u">02.01.2024") + u' ' + cell.arg(u"20", u">J1   ")
                              + cell.arg(u"560", u">brava"_s.leftJustified(81)) + u"\r\n    \t</tr> "_s));
    EXPECT_TRUE(card.endsWith(cell.arg(u"566", u"color=\"#800000\">staro"_s + QString(75, u' '))
                              + u"\r\n    \t</tr> \r\n     </tbody></table>\r\n     </body></html>"_s));
    ASSERT_EQ(recorder.starts.size(), 1u);
    EXPECT_TRUE(recorder.starts[0].program.endsWith(u"FIREFOX.EXE"));
}

TEST_F(CardPrints, FailuresAreTold)
{
    const tables::Row machine = firm.addMachine(u"00012", u"Amulet");
    firm.write(u"TXT"_s, "a file in the place of the folder");
    boxes.expect(u"File not written:"_s);
    STAMPAJ_SERVISNU_HTML(firm.path(), Records::Live, machine, {});
    EXPECT_TRUE(recorder.starts.empty());

    QFile::remove(firm / u"TXT"_s);
    const tables::Table held(firm.path(), APC, tables::Access::Exclusive);
    recorder.answer = [](const programs::Start&) { return programs::Outcome{.reason = u"no opener"_s}; };
    boxes.expect(u"APC.DBF"_s);
    boxes.expect(u"no opener"_s);
    STAMPAJ_SERVISNU_HTML(firm.path(), Records::Live, machine, {});
    EXPECT_TRUE(page(u"00012-SERVICE_CARD.HTML"_s).contains(u"Amulet"));
}
