// One crowded form with every kind of item, to be looked at.
#include "platform/windows/form.h"
#include "platform/windows/menu.h"
#include "testing/picture.h"
#include "testing/window_steps.h"

#include <QMenuBar>

#include <array>

#include <gtest/gtest.h>

using namespace windows;

namespace {

QString utf8(const char* text)
{
    return QString::fromUtf8(text);
}

} // namespace

TEST(FormLook, CrowdedForm)
{
    std::array<qint64, 24> counters{};
    for (size_t i = 0; i < counters.size(); ++i)
        counters[i] = 1234567890 + qint64(i) * 98765432;
    QString type = utf8("BILL"), time = utf8("12:45"), reader = utf8("0017"),
            remark = utf8("Šifra čitača proverena;\ndrugi red");
    QDate read(2024, 5, 31), cleared;
    bool printed = true;
    QString order = utf8("code");

    Form form({.title = utf8("ENTRY OF THE READING — UNOS STAVKE"), .cellsWide = 93, .cellsHigh = 30.9});
    fillMenuBar(*form.menuBar(),
                {{.caption = utf8("Račun"),
                  .entries = {{.caption = utf8("Štampa & pregled"), .action = [] {}, .picture = utf8("93")}}},
                 {.caption = utf8("Exit"), .action = [&] { form.close(); }}});
    form.add(Label{.at = cells(-0.5, 2),
                   .text = utf8("HISTORY"),
                   .font = utf8("8.Arial Bold"),
                   .colour = Colours{red, windowGround}});
    form.add(Label{.at = cells(0.3, 12),
                   .text = utf8("Unit 000123  Kasino Šćepanović, Čačak"),
                   .font = utf8("14.Verdana Bold"),
                   .colour = Colours{darkBlue, windowGround}});
    const Item frame = form.add(Frame{
        .at = cells(1.8, 2, 89, 8), .caption = utf8("Current item : Tekuća stavka"), .font = utf8("9.Arial Bold")});
    const char* captions[] = {
        "A. Description of operation: Opis operacije", "B. Firm ID Reg.Number : Matični broj firme",
        "C. Date of reading counter : Datum čitanja", "D. Time of reading counter : Vreme čitanja",
        "E. Date of clear memory : Datum nuliranja"};
    for (int i = 0; i < 5; ++i) {
        Place at = cells(1 + i * 1.3, 2, 44, 1.2);
        at.inside = frame;
        form.add(Button{.at = at, .caption = utf8(captions[i]), .action = [] {}});
    }
    const auto inside = [frame](double row, double column, double width) {
        Place at = cells(row, column, width, 1.05);
        at.inside = frame;
        return at;
    };
    form.add(Entry{
        .at = inside(1, 48, 7), .value = Value::of(type, 4), .locked = true, .colour = Colours{readableText, yellow}});
    form.add(Entry{.at = inside(3.6, 48, 13), .value = Value::of(read), .colour = Colours{darkRed, yellow}});
    form.add(Entry{.at = inside(4.9, 48, 8), .value = Value::of(time, 5), .picture = utf8("99:99")});
    form.add(Entry{.at = inside(6.2, 48, 13), .value = Value::of(cleared)});
    form.add(Entry{.at = inside(1, 66, 7), .value = Value::of(reader, 4)});
    form.add(CheckBox{.at = inside(2.5, 66, 20),
                      .caption = utf8("Odštampano"),
                      .read = [&] { return printed; },
                      .store = [&](bool on) { printed = on; }});
    for (int i = 0; i < 2; ++i)
        form.add(Choice{.at = inside(3.7 + i * 1.1, 66, 20),
                        .caption = i ? utf8("Po nazivu & mestu") : utf8("Po šifri"),
                        .value = i ? utf8("name") : utf8("code"),
                        .read = [&] { return order; },
                        .store = [&](const QString& to) { order = to; }});

    const char* heads[] = {"Electronic;IN", "Electronic;OUT", "Mechanical;IN", "Mechanical;OUT"};
    for (int column = 0; column < 4; ++column) {
        form.add(Label{.at = cells(10.3, 20 + column * 18, 16, 2),
                       .text = utf8(heads[column]),
                       .font = utf8("9.Arial Bold"),
                       .colour = Colours{readableText, paleGrey}});
        for (int row = 0; row < 6; ++row)
            form.add(Entry{.at = cells(12.6 + row * 1.2, 20 + column * 18, 16, 1.1),
                           .value = Value::ofWhole(counters[size_t(column * 6 + row)], 13),
                           .picture = utf8("9999999999999"),
                           .locked = row % 2 == 0});
    }
    for (int row = 0; row < 6; ++row)
        form.add(Label{.at = cells(12.6 + row * 1.2, 2),
                       .text = row % 2 ? utf8("Novo stanje brojača") : utf8("Prethodno stanje")});
    for (int pair = 1; pair <= 15; ++pair)
        form.add(Label{.at = cells(20.2 + (pair - 1) / 8, 2 + (pair - 1) % 8 * 11, 10, 0.9),
                       .text = utf8("Boja %1").arg(pair),
                       .colour = Colours{readableText, pair}});
    form.add(Memo{.at = cells(22.6, 2, 43, 3), .value = Value::of(remark, 200)});
    form.add(Button{.at = cells(22.6, 48, 20, 1.4), .caption = utf8("Blokirano"), .enabled = false, .action = [] {}});
    form.add(Button{.at = cells(24.2, 48, 20, 1.4),
                    .caption = utf8("Potvrdi"),
                    .action = [] {},
                    .colour = Colours{white, darkGreen}});
    form.add(Button{
        .at = cells(22.6, 70, 21, 3), .caption = utf8("Obračun;stavke"), .picture = utf8("xCALCULATION"), .action = [] {
        }});
    form.add(Toolbar{
        .at = cells(26, 2, 89, 2),
        .buttonWidth = 14,
        .ground = {readableText, toolbarRed},
        .buttons = {{.at = cells(0, 0, 7.4), .picture = utf8("xINFO"), .action = [] {}, .tooltip = utf8("Help")},
                    {.at = cells(0, 0, 7.4), .picture = utf8("xEXIT"), .action = [&] { form.close(); }},
                    {.picture = utf8("xNEW"), .action = [] {}},
                    {.picture = utf8("xEDIT"), .action = [] {}},
                    {.picture = utf8("xDELETE"), .enabled = false, .action = [] {}},
                    {.caption = utf8("Bez slike"), .action = [] {}}}});
    form.add(Toolbar{
        .at = cells(29, 2, 89, 1.4),
        .buttonWidth = 5.2,
        .buttons = {{.caption = utf8("Help"), .picture = utf8("b_hlp"), .action = [] {}},
                    {.caption = utf8("Exit"), .picture = utf8("b_end"), .action = [&] { form.close(); }},
                    {.at = cells(0, 0, 26), .caption = utf8("COMMISSION ( Provizija )"), .action = [] {}},
                    {.at = cells(0, 0, 30), .caption = utf8("Clear Memory Mechanical Counters"), .action = [] {}},
                    {.at = cells(0, 0, 22), .caption = utf8("Control"), .picture = utf8("12"), .action = [] {}}}});

    WindowSteps steps{{.window = utf8("ENTRY"), .picture = utf8("form-crowded")},
                      {.window = utf8("ENTRY"), .look = [](QWidget& window) { window.resize(window.size() * 1.25); }},
                      {.window = utf8("ENTRY"),
                       .look = [](QWidget& window) { savePicture(window, utf8("form-crowded-large")); },
                       .keys = utf8("{Esc}")}};
    form.run();
}
