#include "apps/package/cards/card_frame.h"

#include "platform/text/dates.h"
#include "shared/database/fields.h"

namespace package {

using namespace database;
using namespace windows;

const std::array<HeaderLine, 5> headerLines{
    {{u"RODUZUVE", LICE_}, {u"PERIOD", MESEC_}, {u"DATE", DAT1_}, {u"TIME", SAT1_}, {u"OPERATION", OPIS_}}};

namespace {

constexpr double captionColumn = 1, nameColumn = 11, cellHigh = 0.95;

// Casing, software, computer.
constexpr Field components[][3] = {{TIP1_, SERBR1_, OPIS1_}, {TIP3_, SERBR3_, OPIS3_}, {TIP2_, SERBR2_, OPIS2_}};

// A ";" in a name would break the label's line.
QString inOneLine(QString text)
{
    return text.trimmed().replace(u';', u',');
}

} // namespace

CardFrame::CardFrame(const QString& title, QSizeF cells, RowEditor& reading, RowEditor* previous)
    : reading_(reading), previous_(previous), form_({.title = title,
                                                     .cellsWide = cells.width(),
                                                     .cellsHigh = cells.height(),
                                                     .labelFont = u"8. Arial Bold"_s,
                                                     .entryFont = u"10.Verdana Bold"_s})
{
    form_.edits(reading);
}

void CardFrame::addMachine()
{
    const tables::Row& row = reading_.row();
    const Colours red{darkRed, windowGround};
    form_.add(
        Label{.at = cells(0.7, captionColumn), .text = inOneLine(row.text(ROBS_)), .font = largeFont, .colour = red});
    double line = 1;
    const auto addLine = [&](const QString& text) {
        form_.add(Label{.at = cells(line, nameColumn, 53, 0.8), .text = text, .colour = red});
        line += 0.8;
    };
    addLine(inOneLine(row.text(ROBN_)));
    for (const auto& [type, number, description] : components)
        addLine(inOneLine(row.text(type)) + u' ' + inOneLine(row.text(number)) + u' '
                + inOneLine(row.text(description)));
}

void CardFrame::addHeader(QDate since, Colours everySecondCaption)
{
    addMachine();
    for (size_t line = 0; line < headerLines.size(); ++line) {
        const double row = firstRow + double(line);
        addCaption(row, headerLines[line].caption.toString(), line % 2 == 0 ? everySecondCaption : Colours{});
        if (headerLines[line].field.name == QLatin1String(DAT1_.name))
            form_.add(cell(row, previousColumn,
                           {.kind = ValueKind::Date, .width = 10, .read = [since] { return text::dateText(since); }}));
        else
            addPrevious(row, headerLines[line].field);
    }
}

void CardFrame::addCaption(double row, const QString& text, Colours colours, const QString& font)
{
    const double indent = colours.ground == windowGround ? 0.57 : 0; // a caption with a ground of its own has one
    form_.add(Label{.at = cells(row, captionColumn + indent, previousColumn - 2 - indent, cellHigh),
                    .text = text,
                    .font = font,
                    .colour = colours});
}

void CardFrame::addPrevious(double row, Field field, const QString& picture)
{
    if (previous_)
        form_.add(cell(row, previousColumn, (*previous_)[field], picture));
}

Entry CardFrame::cell(double row, double column, const Value& value, const QString& picture)
{
    return {.at = cells(row, column, valueWidth, cellHigh), .value = value, .picture = picture, .locked = true};
}

Button CardFrame::exitButton(double width)
{
    return {.at = {.width = width},
            .picture = u"223"_s,
            .keys = "Esc",
            .action = [this] { form_.close(); },
            .tooltip = u" [Esc] ; Exit ; Izlaz "_s};
}

void CardFrame::addToolbar(double row, double width, std::vector<Button> buttons)
{
    form_.add(Toolbar{.at = cells(row, captionColumn, width, 2),
                      .ground = {toolbarRed, toolbarRed},
                      .font = largeFont,
                      .buttons = std::move(buttons)});
}

} // namespace package
