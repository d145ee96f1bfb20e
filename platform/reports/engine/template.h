// A template that was checked against the fields of its rows, with the named values already in it.
#pragma once

#include "platform/reports/engine/phrase.h"

#include <QImage>

namespace reports::engine {

using Lines = std::vector<Phrase>;

struct Column {
    Lines over; // a second head, above all neighbours that have the same
    Lines head;
    Lines cell;
    Lines total;
    bool overAsBefore = false;
    bool right = false;
};

struct Grouping {
    std::vector<Rows::Field> by;
    Lines heading;
    bool newPage = false;
};

struct Template {
    Phrase title; // of the preview and the PDF
    bool across = false;
    std::optional<Phrase> start, groupStart, end, groupEnd; // HTML
    Lines header, footer;
    std::vector<Grouping> groupings; // from the outermost
    std::vector<Column> columns;
    std::vector<int> summedFields;
    std::map<QString, QImage> pictures; // those that the HTML shows

    bool hasTotals() const;
};

// Throws a Failure that names file and line.
Template compile(const Element& report, const Rows& rows, const PhraseReader::Lookup& values, const Host& host);

} // namespace reports::engine
