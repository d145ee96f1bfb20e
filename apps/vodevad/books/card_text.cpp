#include "apps/vodevad/books/card_text.h"

#include "platform/text/literals.h"

namespace books {

using namespace database;
using files::TextReport;
using machines::CardItem;
using tables::FieldType;
using tables::Row;

namespace {

constexpr int lineWidth = 102;
constexpr int labelWidth = 60;

bool isFilled(const Row& row, Field field)
{
    const tables::Structure::Column* column = row.structure()->find(field);
    if (column && column->type == FieldType::Number)
        return row.scaled(field, column->decimals) != 0;
    return column && column->type == FieldType::Date ? row.date(field).isValid() : !row.isBlank(field);
}

QString atFullWidth(const Row& row, Field field)
{
    const tables::Structure::Column* column = row.structure()->find(field);
    return column && column->type == FieldType::Text ? row.wholeText(field) : row.shown(field);
}

// 40a and 40b are only on the screens.
bool isPrinted(const CardItem& item)
{
    return item.name[item.name.indexOf(u'.') - 1].isDigit();
}

void itemLines(TextReport& report, const Card& card, bool onlyFilled)
{
    for (const CardItem& item : machines::cardItems()) {
        const Row& row = card.holding(item);
        if (!isPrinted(item) || (item.source != machines::Source::Register && !row.exists()))
            continue;
        if (onlyFilled && &item != &machines::cardItems().front() && !isFilled(row, item.field))
            continue;
        report.line(item.name.toString().leftJustified(labelWidth, u'.'));
        report.append(atFullWidth(row, item.field));
    }
}

} // namespace

void separator(TextReport& report)
{
    report.line(QString(lineWidth, u'-'));
}

void endLine(TextReport& report)
{
    report.line(u"END"_s.rightJustified(lineWidth, u'-'));
}

QString historyMark(const Row& machine)
{
    return u"H I S T O R Y ("_s + machine.shown(DATOTP_) + u')';
}

void PRINT_REGISTER_CARD_TO_TXTFILE(TextReport& report, const Card& card)
{
    itemLines(report, card, false);
}

void XPRINT_REGISTER_CARD_TO_TXTFILE(TextReport& report, const Card& card)
{
    itemLines(report, card, true);
}

void cardText(TextReport& report, const Card& card, CardKind kind, const Rows& lines)
{
    separator(report);
    report.line(card.machine.wholeText(ROBS_) + QString(22, u' '));
    report.append(kind == CardKind::Register ? u"REGISTER CARD UNIT :: REGISTAR KARTICA APARATA"_s
                                             : u"SERVICE CARD UNIT :: SERVISNA KARTICA APARATA"_s);
    separator(report);
    if (kind == CardKind::Register)
        return PRINT_REGISTER_CARD_TO_TXTFILE(report, card);

    XPRINT_REGISTER_CARD_TO_TXTFILE(report, card);
    separator(report);
    report.line(u"DATE       JOB DESCRIPTION - OPIS POSLA"_s + QString(56, u' ') + u"HISTORY"_s);
    separator(report);
    for (const Row& line : lines)
        report.line(line.shown(DAT0_) + u' ' + line.wholeText(TEXT_) + u' ' + line.shown(DAT3_));
}

} // namespace books
