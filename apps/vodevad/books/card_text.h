// Register cards and service books as text of fixed width: the pieces that all these files share.
#pragma once

#include "platform/files/text_report.h"
#include "shared/books/cards.h"

namespace books {

void separator(files::TextReport& report);
void endLine(files::TextReport& report);         // the separator that closes a machine in a book
QString historyMark(const tables::Row& machine); // "H I S T O R Y (15.03.2012)"

// The title of the card and its items; for a service card also the table of its lines, without a closing separator.
void cardText(files::TextReport& report, const Card& card, CardKind kind, const Rows& lines);

// Only the items: all of them, or the code and those that are filled in.
void PRINT_REGISTER_CARD_TO_TXTFILE(files::TextReport& report, const Card& card);
void XPRINT_REGISTER_CARD_TO_TXTFILE(files::TextReport& report, const Card& card);

} // namespace books
