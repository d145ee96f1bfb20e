// The list that a collector takes to one venue, in its three forms, and the summary of all lists. The rows are those of
// ZUDUVEZE: each machine with its last reading.
#pragma once

#include "platform/files/html_page.h"
#include "shared/books/cards.h"

namespace collector_lists {

files::HtmlPage logoPage(const books::Rows& venue); // shows the LOG.BMP beside it
files::HtmlPage plainPage(const books::Rows& venue);
files::TextReport textList(const books::Rows& venue);

struct Summary {
    qint64 cities = 0;
    qint64 lists = 0;
    qint64 machines = 0;
    QDate day;

    [[nodiscard]] bool write(const QString& path, QString* reason) const;
};

} // namespace collector_lists
