// A worker's program folder with a small work package. Two companies have a venue named Zlatna in Niš.
#pragma once

#include "apps/package/edition/package_files.h"
#include "platform/files/paths.h"
#include "platform/text/clock.h"
#include "testing/firm.h"

struct WorkerFolder : ProgramFolder {
    static constexpr tables::RecordNumber amulet = 2; // machine 00012, the first in the order of the screens
    static inline const QDate lastReading{2009, 2, 28}, today{2009, 3, 30};

    WorkerFolder()
    {
        EXPECT_TRUE(files::makeFolder(package::packageFolder()));
        addUnit(u"00007", u"Zlatna", u"Niš", u"67890");
        addUnit(u"00012", u"Avala", u"Čačak", u"12345");
        addUnit(u"00031", u"Zlatna", u"Niš", u"12345");
        addUnit(u"00020", u"Zlatna", u"Čačak", u"12345");
        addUnit(u"00005", u"Zlatna", u"Niš", u"12345");
    }

    // A company row: IN 5,000, OUT 2,000, 10 % tax and 20 % rent.
    void addUnit(QStringView code, QStringView venue, QStringView city, QStringView company)
    {
        using namespace database;
        add({{ROBS_, code},
             {OBJEKAT_, venue},
             {MESTO_, city},
             {JMBR_, company},
             {ZNAK_, u"+"},
             {OPIS_, u"PLAY"},
             {ROBN_, QString(u"Amulet "_s + code.toString())},
             {FIRMA_, QString(u"Firma "_s + company.toString())},
             {ADRESA_, u"Đure Jakšića 4"},
             {TIP1_, u"Uspravni"},
             {SERBR1_, u"K-4410"},
             {TIP3_, u"Voćke"},
             {SERBR3_, u"2.1"},
             {TIP2_, u"Ploča"},
             {OPIS2_, u"rezervna"},
             {LICE_, u"07"},
             {SAT1_, u"08:15"},
             {MESEC_, 2},
             {DAT0_, lastReading.addDays(-28)},
             {DAT1_, lastReading},
             {DAYS_, 28},
             {DAT2_, lastReading},
             {ULAZ1_, 5000},
             {IZLA1_, 2000},
             {ULAZ3_, 9000},
             {IZLA3_, 6000},
             {GAME_, 70},
             {MISTERY_, 8},
             {MIS_, 3},
             {ULAZ2_, 500},
             {IZLA2_, 200},
             {ULAZ4_, 900},
             {IZLA4_, 600},
             {GAME1_, 71},
             {MISTERY1_, 9},
             {MIS1_, 4},
             {ULAZ1d_, 800},
             {IZLA1d_, 300},
             {ZARA1_, 500},
             {PROC0_, 10},
             {PROV0_, 50},
             {PROC1_, 20},
             {PROV1_, 90}});
    }

    // Only while no screen holds the package.
    void add(const GivenValues& values) const { appendGiven(package::packageFolder(), package::SOLVAR, values); }
    tables::Row row(tables::RecordNumber record) const
    {
        return tables::Table(file, tables::Access::Reading).row(record);
    }
    QStringList column(tables::Field field) const
    {
        QStringList texts = columnOf(package::packageFolder(), package::SOLVAR, field);
        for (QString& text : texts)
            text = text.trimmed();
        return texts;
    }

    const QString file = package::inPackageFolder(package::SOLVAR);
    text::TestClock clock{QDateTime(today, QTime(9, 5))};
};
