// The card of a machine cuts the names of its company and venue at 30 letters. The registers of companies and venues
// hold them whole, and so does the heading of a paper, which people sign.
#pragma once

#include "platform/tables/row.h"

#include <QMultiHash>

namespace machines {

// A company, a city or a venue, as the card of a machine has it. The texts keep their trailing blanks: these count in
// the number of a protocol.
struct Place {
    QString JMBR = {}, FIRMA = {}, MESTO = {}, OBJEKAT = {}, ADRESA = {};

    static Place of(const tables::Row& machine);
    friend bool operator==(const Place&, const Place&) = default;
};

class WholeNames {
public:
    // Of the firm and year. What a register does not tell stays as the card has it, also when others hold the register.
    explicit WholeNames(const QString& dataFolder);

    Place of(Place onCard) const;

    // The names of all venues that the cards of machines spell like this one.
    QStringList venuesOf(const Place& onCard) const;

private:
    QMultiHash<QString, QString> companies_; // by number and name, as the card has them
    QMultiHash<QString, Place> venues_;
};

} // namespace machines
