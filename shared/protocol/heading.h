// What stands above the rows of a protocol: whom it is for, its number and its period.
#pragma once

#include "platform/boxes/boxes.h"
#include "platform/tables/row.h"

#include <optional>

namespace protocol {

inline constexpr QStringView title = u"PROTOCOL";

// A company, a city or a venue, as the card of a machine has it. The texts keep their trailing blanks: these count in
// the number of a protocol.
struct Place {
    QString JMBR = {}, FIRMA = {}, MESTO = {}, OBJEKAT = {}, ADRESA = {};

    static Place of(const tables::Row& machine);
    friend bool operator==(const Place&, const Place&) = default;
};

QString COMPANYCODE(const QString& companyNumber);
QString OBJECTCODE(const QString& city, const QString& venue); // the sum of their bytes in upper case
QString PERIODCODE(int month, int year);                       // "24-05"

QString venueNumber(const Place& venue, int month, int year); // "123-2229-24-05"
QString numberOfThisMinute();                                 // "240307-0941", for cities and companies

struct Heading {
    QString number = {};
    std::optional<boxes::DateRange> dates = {}; // only named on the paper: they choose no readings
    QString issuer = {};                        // the firm whose paper it is

    QString periodText() const; // " ( period 01.03.2024 - 31.03.2024 )"; empty without dates
};

// Asks for the number and for the dates, as far as the settings say so; who gives no dates gets those offered. The
// period of the program stays as it is.
Heading askHeading(const QString& computedNumber, boxes::DateRange offered);

} // namespace protocol
