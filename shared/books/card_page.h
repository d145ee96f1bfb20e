// Register cards and service books as HTML: the pieces that all these pages share.
#pragma once

#include "platform/files/html_page.h"
#include "shared/books/cards.h"

namespace books {

void beginPage(files::HtmlPage& page);
void endPage(files::HtmlPage& page, CardKind kind);

// The heading, and the table with the yellow title row and the items.
void cardTable(files::HtmlPage& page, const QString& heading, const Card& card, CardKind kind);

// Only the rows of the items: 1 to 39, and the counter ratio where there is a counter card.
void PRINT_REGISTER_CARD_TO_TXTFILE_HTML(files::HtmlPage& page, const Card& card, CardKind kind);

// On the page of one machine the lines of the history are dark red; in a book all are, and they end in their date.
enum class LinesOf { OneMachine, Book };
void serviceTable(files::HtmlPage& page, const Rows& lines, LinesOf style);

// The whole pages of one machine.
void registerCardPage(files::HtmlPage& page, const Card& card, database::Records records);
void serviceCardPage(files::HtmlPage& page, const Card& card, database::Records records, const Rows& lines);

} // namespace books
