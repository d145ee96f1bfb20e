// The package program is built three times; all that differs between the three follows from this value.
#pragma once

#include <QStringView>

namespace package {

struct Edition {
    QStringView cProgram;
    QStringView workerCode; // written into every reading, and part of the name of every package that is sent

    friend bool operator==(const Edition& a, const Edition& b) { return a.cProgram == b.cProgram; }
};

inline constexpr Edition companyEdition{u"COMPANY", u"00"};    // the office
inline constexpr Edition collectorEdition{u"RODUZUVE", u"01"}; // reads counters and collects the money
inline constexpr Edition serviceEdition{u"SERVICE", u"51"};    // the technician

} // namespace package
