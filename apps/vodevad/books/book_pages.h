// The content of the books: one card after the other, of all machines or of those of one venue.
#pragma once

#include "apps/vodevad/books/book_tables.h"

#include <functional>

namespace books {

using Step = std::function<void()>; // called for each machine

// All machines, in the order of their codes; spooled for `path`.
files::HtmlPage bookPage(const BookTables& tables, const QString& path, const Step& step);
files::TextReport bookText(const BookTables& tables, const QString& path, const Step& step);

// The service books of one venue, headed with the company and the address of its first machine.
files::HtmlPage venuePage(const BookTables& tables, const Rows& venue);
files::TextReport venueText(const BookTables& tables, const Rows& venue);

} // namespace books
