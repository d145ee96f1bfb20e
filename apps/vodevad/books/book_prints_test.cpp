#include "apps/vodevad/books/book_prints.h"

#include "apps/vodevad/books/uncalled.h"
#include "platform/programs/starter.h"
#include "testing/firm.h"
#include "testing/scripted_boxes.h"

using namespace books;
using namespace database;

namespace {

const QString dashes(102, u'-');
constexpr int print = 1, view = 2, forming = 2;

QString item(const QString& label, const QString& value, int width = 0)
{
    return label.leftJustified(60, u'.') + value.leftJustified(width);
}

struct BookPrints : testing::Test {
    QString read(const QString& name) const { return text::decode(firm.read(name)); }
    QStringList lines(const QString& name) const { return read(name).split(u"\r\n  "_s); }

    // One machine that went into the history twice.
    void addHistory() const
    {
        for (const int year : {2012, 2015}) {
            const QDate moved(year, 3, 15);
            firm.addFor(u"00007", APSI, {{DATOTP_, moved}});
            firm.addFor(u"00007", APCI, {{DAT3_, moved}, {ULAZ1_, -year}, {ULAZ2_, 0}});
            firm.addFor(u"00007", APXI, {{DAT3_, moved}, {DAT0_, QDate(year, 2, 1)}, {TEXT_, u"čišćenje"}});
            firm.addFor(u"00007", APXI, {{DAT3_, moved}, {DAT0_, QDate(year, 1, 1)}, {TEXT_, u"brava"}});
        }
        firm.addFor(u"00007", APRI, {{DAT3_, QDate(2015, 3, 15)}, {DATOTP_, QDate(2016, 1, 2)}, {CENA_, u"0.40"}});
    }

    Firm firm;
    ScriptedBoxes boxes;
    programs::StartRecorder recorder;
};

} // namespace

TEST_F(BookPrints, ServiceBookOfTheHistoryHasTheFilledItemsAndTheLinesOfEachStay)
{
    addHistory();
    boxes.expect(u"HISTORY SERVICE CARD ALL"_s, view);
    boxes.expectView(u"SERVICE_CARD_HISTORY_ALL.txt"_s);
    STAMPAJ_SERVISNU_KNJIZICU_HISTORY(firm.path());

    const auto block = [](int number, const QString& year, const QStringList& stock) {
        return QStringList{u"%1  H I S T O R Y (15.03.%2)"_s.arg(number).arg(year),
                           dashes,
                           u"00007                      SERVICE CARD UNIT :: SERVISNA KARTICA APARATA"_s,
                           dashes,
                           item(u"1. Code Unit : Šifra aparata"_s, u"00007"_s),
                           item(u"46. IN e.counter : Ulaz e.brojač"_s, u"         -%1.00"_s.arg(year))}
               + stock
               + QStringList{dashes,
                             u"DATE       JOB DESCRIPTION - OPIS POSLA"_s.leftJustified(95) + u"HISTORY"_s,
                             dashes,
                             u"01.01.%1 %2 15.03.%1"_s.arg(year).arg(u"brava"_s, -80),
                             u"01.02.%1 %2 15.03.%1"_s.arg(year).arg(u"čišćenje"_s, -80),
                             dashes.left(99) + u"END"_s,
                             u" "_s,
                             u" \f"_s};
    };
    EXPECT_EQ(lines(u"TXT/SERVICE_CARD_HISTORY_ALL.txt"_s),
              QStringList{QString()} + block(1, u"2012"_s, {})
                  + block(2, u"2015"_s,
                          {item(u"61. Write-of date : Datum otpisa"_s, u"02.01.2016"_s),
                           item(u"64. Price per Unit : cena po jedinici mere"_s, u"         0.40"_s)}));
}

TEST_F(BookPrints, RegisterBookHasEveryItemOfTheCardsThatExistInTheOrderOfTheCodes)
{
    firm.addMachine(u"00003", u"Bez kartica");
    firm.addMachine(u"00001", u"Amulet");
    firm.addFor(u"00001", APC);
    firm.addFor(u"00001", APR);
    boxes.expect(u"REGISTER CARD ALL"_s, print);
    boxes.expectPrint(u"REGISTER_CARD_ALL.txt"_s);
    STAMPAJ_REGISTAR_KNJIZICU(firm.path());

    const QStringList book = lines(u"TXT/REGISTER_CARD_ALL.txt"_s);
    ASSERT_EQ(book.size(), 1 + (4 + 65 + 2) + (4 + 39 + 2));
    for (int number = 1; number <= 65; ++number)
        EXPECT_TRUE(book[4 + number].startsWith(QString::number(number) + u". "_s)) << number;
    EXPECT_EQ(book[4 + 2], item(u"2. Name Unit : Naziv aparata"_s, u"Amulet"_s, 40));
    EXPECT_EQ(book[4 + 40], item(u"40. Clear Memory date : Brisanje memorije na Datum "_s, u"  .  .    "_s));
    EXPECT_EQ(book[4 + 56], item(u"56. Relationship m-e : Odnos m-e"_s, u"   0"_s));
    EXPECT_EQ(book.mid(70, 5),
              (QStringList{dashes.left(99) + u"END"_s, u" \f"_s, u"2"_s, dashes,
                           u"00003                      REGISTER CARD UNIT :: REGISTAR KARTICA APARATA"_s}));

    boxes.expect(u"REGISTER CARD 00001"_s, view);
    boxes.expectView(u"00001-REGISTER_CARD.txt"_s);
    STAMPAJ_REGISTAR_KARTICU(firm.path(), Records::Live, firm.row(APS, 2));
    EXPECT_EQ(lines(u"TXT/00001-REGISTER_CARD.txt"_s), (QStringList{QString()} + book.mid(2, 68) << dashes << u" "_s));
}

TEST_F(BookPrints, PagesOfTheHistoryAreNumberedAndOpened)
{
    addHistory();
    STAMPAJ_REGISTAR_KNJIZICU_HTML(firm.path(), Records::History);
    STAMPAJ_SERVISNU_KNJIZICU_HTML(firm.path(), Records::History);

    ASSERT_EQ(recorder.starts.size(), 2u);
    EXPECT_EQ(recorder.starts[1].arguments, QStringList{firm / u"TXT/SERVICE_CARD_HISTORY_ALL.HTML"_s});
    EXPECT_TRUE(read(u"TXT/REGISTER_CARD_HISTORY_ALL.HTML"_s).contains(u"<b>2  HISTORY 15.03.2015</b>"));
    const QStringList stays =
        read(u"TXT/SERVICE_CARD_HISTORY_ALL.HTML"_s).split(u"<b>2  H I S T O R Y (15.03.2015)</b>"_s);
    ASSERT_EQ(stays.size(), 2);
    EXPECT_EQ(stays[0].count(u"<tr> "), 2);
    EXPECT_TRUE(stays[1].contains(u"#800000\">%1 15.03.2015</font>"_s.arg(u"čišćenje"_s, -80)));
    EXPECT_TRUE(stays[1].endsWith(u"</tbody></table>\r\n     <p>&nbsp;</p>\r\n     </body></html>"));
}

TEST_F(BookPrints, AfterABusyTableNoBookOfAnEarlierRunIsShown)
{
    firm.write(u"TXT/SERVICE_CARD_ALL.txt"_s, "old");
    firm.write(u"TXT/SERVICE_CARD_ALL.HTML"_s, "old");
    const tables::Table held(firm.path(), APX, tables::Access::Exclusive);

    boxes.expect(u"SERVICE CARD ALL"_s, view);
    boxes.expect(u"APX Service card"_s);
    STAMPAJ_SERVISNU_KNJIZICU(firm.path());
    boxes.expect(u"REGISTER APX"_s);
    STAMPAJ_SERVISNU_KNJIZICU_HTML(firm.path(), Records::Live);
    boxes.expect(u"Service book"_s, forming);
    boxes.expect(u"APX service card"_s);
    STAMPAJ__SERVISNU_KNJIZICU_OBJEKTA_HTML(firm.path());

    EXPECT_TRUE(recorder.starts.empty());
    EXPECT_EQ(firm.read(u"TXT/SERVICE_CARD_ALL.txt"_s), "old");
}

TEST_F(BookPrints, EachVenueGetsItsOwnFileWithItsOwnCompanyAndAddress)
{
    const auto add = [&](QStringView code, QStringView name, QStringView venue, QStringView company) {
        firm.addMachine(
            code, name,
            {{MESTO_, u"Novi Sad"}, {OBJEKAT_, venue}, {JMBR_, company}, {FIRMA_, company}, {ADRESA_, code}});
    };
    add(u"00001", u"Zlato", u"Bar: Centar", u"Alfa d.o.o.");
    add(u"00002", u"Amulet", u"Klub", u"Beta");
    add(u"00003", u"Bingo", u"Bar: Centar", u"Alfa d.o.o.");
    add(u"00004", u"Delfin", u"Klub", u"Gama");
    firm.addFor(u"00001", APX, {{TEXT_, u"brava"}});
    const QString bar = u"SERVICE/[Novi_Sad]/[Bar_Centar]___[Novi_Sad]___[Alfa_d_o_o_].HTML"_s;

    boxes.expect(u"Service book"_s, forming);
    boxes.expect(u"Service Book is forming"_s);
    boxes.expectFile(u"SERVICE BOOK IN OBJECTS"_s, firm / bar);
    boxes.expectFile(u"SERVICE BOOK IN OBJECTS"_s, {});
    STAMPAJ__SERVISNU_KNJIZICU_OBJEKTA_HTML(firm.path());

    EXPECT_EQ(recorder.starts.size(), 1u);
    const QString page = read(bar);
    EXPECT_LT(page.indexOf(u"Bingo"), page.indexOf(u"Zlato"));
    EXPECT_LT(page.indexOf(u"Zlato"), page.indexOf(u"brava"));
    EXPECT_TRUE(page.contains(u"TOTAL FOR OBJECT: %1 = 2<"_s.arg(u"Bar: Centar"_s, -30)));
    EXPECT_TRUE(
        read(u"SERVICE/[Novi_Sad]/[Klub]___[Novi_Sad]___[Beta].HTML"_s)
            .contains(u"OBJECT/HALL/ROOM = Klub Novi Sad 00002<br>\r\n   COMPANY/FIRM = Beta</p>\r\n  </b></font>"));

    const QString club = u"SERVICE/[Novi Sad]/[Klub]---[Novi Sad]---[Beta].TXT"_s;
    boxes.expect(u"Service book"_s, forming);
    boxes.expect(u"Service Book is forming"_s);
    boxes.expectFile(u"*.TXT"_s, firm / club);
    boxes.expectView(u"[Klub]"_s);
    boxes.expectFile(u"*.TXT"_s, {});
    STAMPAJ__SERVISNU_KNJIZICU_OBJEKTA(firm.path());

    const QStringList text = lines(club);
    EXPECT_EQ(text.mid(1, 5),
              (QStringList{"1", " ", "COMPANY/FIRM     = Beta", "OBJECT/HALL/ROOM = Klub - Novi Sad - 00002", dashes}));
    EXPECT_EQ(text.mid(text.size() - 8), (QStringList{"Note: ", " ", " ", " ", dashes,
                                                      u"1     TOTAL FOR OBJECT: Klub"_s.leftJustified(66), "", " "}));
}
