// A small firm whose December 2023 is worked out by hand.
// The tax is 10 %; the rent is half of the rest, for 00003 30 % of it.
//
//   company  venue              machine   gross     INIT, TEST   net       tax      rent
//   Alfa     BOR, SALA 1        00001     2,240.40  240.50       1,999.90  199.99   899.96   one reading in January
//                               00002     no readings
//            BOR, Kod Žike      00003     600.00                 600.00    60.00    162.00   begins with ZERO
//            Niš, Delta         00004     -250.25                -250.25   -25.03   -112.61
//            left on 10.12.     00005     300.00                 300.00    30.00    135.00
//            left in October    00007     nothing in December, and no row in the history
//   Beta     Niš, Ćošak         00005     4,000.00               4,000.00  400.00   1,800.00
//   Gama     Pirot, SALA 1      00006     -100.00                -100.00   -10.00   -45.00
#pragma once

#include "shared/protocol/heading.h"
#include "shared/settings/period.h"
#include "testing/firm.h"

struct DecemberFirm : Firm {
    DecemberFirm()
    {
        using namespace database;
        // code, name, number, company, city, venue, address, cabinet, game, computer, manufacturer, group
        for (const char* line : {"00004|Delfin|123|Alfa & Sin|Niš|Delta|Obala 4|Niski|Poker|K1|Zenit|02",
                                 "00001|Zlatna žetva|123|Alfa & Sin|BOR|SALA 1|Trg <1>|Visoki|Voće|K1|Astra|01",
                                 "00002|Amulet|123|Alfa & Sin|BOR|SALA 1|Trg <1>|Visoki|Voće|K1|Astra|01",
                                 "*****|Obrisan|123|Alfa & Sin|BOR|SALA 1|Trg <1>|Visoki|Voće|K1|Astra|01",
                                 "00003|Čarobnjak|123|Alfa & Sin|BOR|Kod Žike|Rudarska 3|Visoki|Poker|K2|Astra|01",
                                 "00005|Selica|456|Beta|Niš|Ćošak|Duga 5|Visoki|Voće|K2|Zenit|01",
                                 "00006|Gubitnik|789|Gama|Pirot|SALA 1|Kratka 6|Niski|Rulet|K2|Zenit|02"})
            add(APS, valuesOf(line, {ROBS_, ROBN_, JMBR_, FIRMA_, MESTO_, OBJEKAT_, ADRESA_, TIP1_, TIP3_, TIP2_, ROBK_,
                                     GRUP_}));
        for (const char* line :
             {"00005|Pradavna|05.05.2020|123|Vranje|Stara sala", "00005|Selica stara|10.12.2023|123|BOR|Hol"})
            add(APSI, valuesOf(line, {ROBS_, ROBN_, DATOTP_, JMBR_, MESTO_, OBJEKAT_}));

        // code, company, type, reading before, reading, billing month, IN, OUT, profit, tax, rent, mechanical, history
        for (const char* line : {"00001|123|PLAY|31.10.2023|30.11.2023|11|9000|8000|1000|100|450|100|",
                                 "00001|123|PLAY|20.12.2023|03.01.2024|12|2000|1500.20|499.80|49.98|224.91|50|",
                                 "00001|123|INIT|30.11.2023|01.12.2023|12|300|100|200|20|90|20|",
                                 "00001|123|TEST|01.12.2023|10.12.2023|12|50.50|10|40.50|4.05|18.23|4|",
                                 "00001|123|Play|10.12.2023|20.12.2023|12|5000.10|3500|1500.10|150.01|675.05|150|",
                                 "00001|123|PLAY|03.01.2024|20.12.2024|12|700|0|700|70|315|70|",
                                 "00003|123|ZERO|05.12.2023|05.12.2023|12|0|0|0|0|0|0|",
                                 "00003|123|PLAY|05.12.2023|25.12.2023|12|1000|400|600|60|162|60|",
                                 "00004|123|PLAY|01.12.2023|31.12.2023|12|100|350.25|-250.25|-25.03|-112.61|-25|",
                                 "00005|123|====|30.11.2023|10.12.2023|12|800|500|300|30|135|30|10.12.2023",
                                 "00005|456|PLAY|10.12.2023|30.12.2023|12|6000|2000|4000|400|1800|400|",
                                 "00006|789|PLAY|28.11.2023|28.12.2023|12|10|110|-100|-10|-45|-10|",
                                 "00007|123|====|01.10.2023|15.10.2023|10|80|0|80|8|36|8|15.10.2023",
                                 "*****|123|PLAY|01.12.2023|15.12.2023|12|9999|0|9999|999|4500|999|"})
            add(APT, valuesOf(line, {ROBS_, VEZA_, OPIS_, DAT0_, DAT1_, MESEC_, ULAZ1d_, IZLA1d_, ZARA1_, PROV0_,
                                     PROV1_, ZARA2_, DAT3_}));
    }

    const settings::Period december = settings::periodOfBill({12, 2023});
    protocol::Place placeOf(QStringView code) const { return protocol::Place::of(rows(database::APS, code).front()); }

private:
    static GivenValues valuesOf(const char* line, std::initializer_list<tables::Field> fields)
    {
        QStringList texts = QString::fromUtf8(line).split(u'|');
        GivenValues values;
        for (const tables::Field field : fields)
            values.emplace_back(field, texts.takeFirst());
        return values;
    }
};
