// A protocol on paper, which the venue signs.
#include "end_to_end/installed_firm.h"
#include "shared/settings/settings.h"
#include "testing/print_queue.h"

#include <QXmlStreamReader>

#ifdef Q_OS_LINUX

using namespace database;

namespace {

struct Sheet {
    explicit Sheet(const QString& pdfFile)
    {
        QProcess pdftotext;
        pdftotext.start(u"pdftotext"_s, {u"-bbox"_s, pdfFile, u"-"_s});
        EXPECT_TRUE(endsWell(pdftotext));
        for (QXmlStreamReader xml(pdftotext.readAllStandardOutput()); !xml.atEnd(); xml.readNext()) {
            const auto number = [&](const QString& name) { return xml.attributes().value(name).toDouble(); };
            if (!xml.isStartElement() || xml.name() != u"word")
                continue;
            printed |= {QPointF(number(u"xMin"_s), number(u"yMin"_s)), QPointF(number(u"xMax"_s), number(u"yMax"_s))};
            words += xml.readElementText();
        }
    }

    QRectF printed; // what all words take, in points
    QStringList words;
};

} // namespace

TEST(Printing, AProtocolStandsInTheMiddleOfTheSheetWithItsLastAmount)
{
    Firm firm;
    firm.addMachine(u"00001", u"Joker", {{FIRMA_, u"Igre doo"}, {MESTO_, u"Novi Sad"}, {OBJEKAT_, u"Kafe Most"}});
    firm.addReading(u"00001", {2024, 5, 31},
                    {{VEZA_, u"07554321"}, {MESEC_, 5}, {ZARA1_, 12000}, {PROV0_, 1200}, {PROV1_, 4321}});
    ASSERT_TRUE(settings::printProtocolForms.set(true) && settings::periodKind.set(2) && settings::billMonth.set(5)
                && settings::billYear.set(2024));
    Desktop desktop;
    const PrintQueue printer;
    printer.offerTo(desktop);
    installAround(firm, u"2024"_s, desktop);

    desktop.start(firm / u"VODEVAD"_s);
    must(desktop.press(u"S O L V A R"_s, u"alt+u Down Down Return"_s));
    must(desktop.press(u"UNITS IN COMPANY"_s, u"Home Right Down Right Down Tab"_s));
    must(desktop.press(u"Preview"_s, u"ctrl+p"_s));
    must(desktop.press(u"Print"_s, u"Return"_s));

    const Sheet sheet(printer.printed());
    EXPECT_TRUE(sheet.words.contains(u"6,479.00"_s)) << sheet.words.join(u' ').toStdString();
    constexpr QPointF middle(421, 297.5); // of an A4 sheet on its side
    EXPECT_NEAR(sheet.printed.center().x(), middle.x(), 2);
    EXPECT_NEAR(sheet.printed.center().y(), middle.y(), 2);
}
#endif
