#include "platform/windows/form.h"

#include "testing/scripted_boxes.h"
#include "testing/window_steps.h"

#include <QLineEdit>
#include <gtest/gtest.h>

using namespace windows;

TEST(Form, FieldsAreTypedStoredAndLeft)
{
    QString name = QStringLiteral("Kasino Šćepanović");
    qint64 ratio = 10;
    qint64 amount = -123450;
    QDate date(2024, 5, 31);
    Form form({.title = QStringLiteral("Ratio"), .cellsWide = 60, .cellsHigh = 10});
    form.add(Label{.at = cells(0.5, 2), .text = QStringLiteral("Counter ratio"), .font = QStringLiteral("14.Verdana Bold")});
    form.add(Label{.at = cells(2, 2), .text = QStringLiteral("Naziv")});
    form.add(Entry{.at = cells(2, 20, 30, 1), .value = Value::of(name, 30)});
    form.add(Label{.at = cells(3, 2), .text = QStringLiteral("Odnos")});
    form.add(Entry{.at = cells(3, 20, 8, 1), .value = Value::ofWhole(ratio, 4), .picture = QStringLiteral("9999"),
                   .check = [](const Typed& typed) { return typed.whole() > 0; }});
    form.add(Label{.at = cells(4, 2), .text = QStringLiteral("Iznos")});
    form.add(Entry{.at = cells(4, 20, 14, 1), .value = Value::ofHundredths(amount, 13)});
    form.add(Label{.at = cells(5, 2), .text = QStringLiteral("Datum")});
    form.add(Entry{.at = cells(5, 20, 12, 1), .value = Value::of(date)});
    form.add(Button{.at = cells(7, 2, 14, 1.5), .caption = QStringLiteral("Izmeni"), .keys = "F2", .action = [] {}});
    form.add(Button{.at = cells(7, 20, 14, 1.5), .caption = QStringLiteral("Izlaz"), .keys = "Esc", .action = [&] { form.close(); }});

    WindowSteps steps{
        {.window = QStringLiteral("Ratio"), .picture = QStringLiteral("form-fields"), .keys = QStringLiteral("{Down}0{Enter}25{Enter}77,5{Enter}01022023{Enter}")},
        {.window = QStringLiteral("Ratio"), .picture = QStringLiteral("form-typed"), .keys = QStringLiteral("{Esc}")},
    };
    form.run();
    EXPECT_EQ(name, QStringLiteral("Kasino Šćepanović"));
    EXPECT_EQ(ratio, 25);
    EXPECT_EQ(amount, 7750);
    EXPECT_EQ(date, QDate(2023, 2, 1));
}
