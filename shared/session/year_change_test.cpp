#include "shared/session/year_change.h"

#include "platform/text/literals.h"
#include "shared/database/database.h"
#include "shared/database/fields.h"
#include "shared/session/firms.h"
#include "shared/session/later_year.h"
#include "shared/session/session_row.h"
#include "testing/failing_disk.h"
#include "testing/firm.h"
#include "testing/scripted_boxes.h"

#include <QDir>
#include <QScopeGuard>

#include <gtest/gtest.h>

using namespace session;
using tables::Access;
using tables::Outcome;
using tables::Table;

namespace {

class Years : public testing::Test {
protected:
    Years()
    {
        const Created firm = newFirm(program / u"Firme"_s, u"Šolja"_s, 2024);
        EXPECT_TRUE(firm.result);
        EXPECT_TRUE(storeSessionRow(firm.data));
        session.data = firm.data;
    }

    ProgramFolder program;
    ScriptedBoxes boxes;
    Session session;
};

TEST_F(Years, YearIsChangedInItsOwnSpellingAndStaysChanged)
{
    const QString old = session.data.folder;
    session.data.firmName.clear(); // this workplace joined before the firm got its name
    const QString next = program / u"Firme/FIRMA-01/2025"_s;
    QDir().mkpath(next); // made by hand
    boxes.expectPrompt(u"PROMENA POSLOVNE GODINE 2024"_s, {u"2025 "_s});
    boxes.expect(u"Uključen rad sa godinom 2025"_s);
    EXPECT_TRUE(FI_GODINU_PROMENI(session));
    EXPECT_EQ(session.data.folder, next);
    EXPECT_PRED2(isSamePath, readSessionRow().address, next);
    EXPECT_TRUE(Table(next, database::APS)) << "screens open their tables at once";
    EXPECT_FALSE(QDir(program.path()).entryList(QDir::Dirs).contains(u"FIRME"_s));

    const tables::Row listed = Table(program / u"Firme/FIRME.DBF"_s, Access::Reading).row(1);
    EXPECT_EQ(listed.whole({"PG00_"}), 2025);
    EXPECT_EQ(listed.text({"FIME_"}), u"Šolja"_s);
    EXPECT_EQ(session.data.firmName, u"Šolja"_s);
    EXPECT_NE(old, session.data.folder);
}

TEST_F(Years, RefusedChangesKeepTheYear)
{
    const DataFolder before = session.data;
    QDir().mkpath(program / u"Firme/FIRMA-01/2014/../x"_s);
    const struct {
        QString typed, box;
    } cases[] = {
        {u"2100"_s, u"Dozvoljene su godine od 2001 do 2099"_s},
        {u"2000"_s, u"Dozvoljene su godine od 2001 do 2099"_s},
        {u"2014\\..\\x"_s, u"Dozvoljene su godine od 2001 do 2099"_s},
        {u"2025"_s, u"nema poslovnu godinu 2025"_s},
        {u"  "_s, {}},
    };
    for (const auto& c : cases) {
        boxes.expectPrompt(u"GODIN"_s, {c.typed});
        if (!c.box.isEmpty())
            boxes.expect(c.box);
        EXPECT_FALSE(FI_GODINU_PROMENI(session)) << c.typed.toStdString();
    }

    QDir().mkpath(program / u"Firme/FIRMA-01/2025"_s);
    const Table held(program / u"DBF/SERVER.DBF"_s, Access::Exclusive);
    ASSERT_TRUE(held);
    boxes.expectPrompt(u"GODIN"_s, {u"2025"_s});
    boxes.expect(u"Zauzet u mreži fajl:"_s);
    EXPECT_FALSE(FI_GODINU_PROMENI(session));
    EXPECT_EQ(session.data.folder, before.folder);
    EXPECT_EQ(session.data.year, before.year);
}

TEST_F(Years, NewYearBeginsWithTheCountersAndPhotosOfTheLast)
{
    Table machines(session.data.folder, database::APS);
    tables::Row machine = machines.blank();
    machine.set(database::ROBS_, u"0001"_s);
    ASSERT_TRUE(machines.append(machine));
    program.write(u"Firme/FIRMA-01/2024/FOTO/0001-20241231.JPG"_s, "photo");
    program.write(u"Firme/FIRMA-01/2024/KOLONE.CFG"_s, "columns");
    program.write(u"Firme/FIRMA-01/2024/potpis.cfg"_s, "Ana");

    program.write(u"Firme/FIRMA-01/2025.NEW/APS.DBF"_s, "half copied");
    EXPECT_EQ(newYear(session.data, 2025).result, Outcome::Held) << "somebody still writes in the old year";
    EXPECT_TRUE(program.has(u"Firme/FIRMA-01/2025.NEW/APS.DBF"_s)) << "or is at work in the new one";
    EXPECT_FALSE(program.has(u"Firme/FIRMA-01/2025"_s));
    ASSERT_TRUE(machines.close());
    machines = Table();

    const Created next = newYear(session.data, 2025);
    ASSERT_TRUE(next.result) << next.result.detail().toStdString();
    EXPECT_EQ(next.data.year, u"2025"_s);
    const Table copied(next.data.folder, database::APS);
    EXPECT_EQ(copied.row(1).text(database::ROBS_), u"0001"_s);
    EXPECT_EQ(copied.orderBy(database::byCode).seek({u"0001"_s}), 1u);
    EXPECT_EQ(program.read(u"Firme/FIRMA-01/2025/FOTO/0001-20241231.JPG"_s), "photo");
    EXPECT_EQ(program.read(u"Firme/FIRMA-01/2025/KOLONE.CFG"_s), "columns");
    EXPECT_EQ(program.read(u"Firme/FIRMA-01/2025/potpis.cfg"_s), "Ana");
    EXPECT_FALSE(newYear(session.data, 2025).result) << "a year that is there is never replaced";
}

TEST_F(Years, NoReadingIsEnteredInTheOldYearBetweenItsCopyAndTheNewOne)
{
    // Another station tries it as soon as the copied tables are opened.
    struct Office : tables::OtherStation {
        using OtherStation::OtherStation;
        std::unique_ptr<tables::StorageFile> open(const QString& path, Mode mode, QString* error) override
        {
            if (path.contains(u"2025.NEW"_s) && !std::exchange(hasTried, true))
                enter();
            return OtherStation::open(path, mode, error);
        }
        std::function<void()> enter;
        bool hasTried = false;
    } office(tables::usedStorage());
    office.enter = [&] {
        Table items(session.data.folder, database::APT);
        tables::Row reading = items ? items.blank() : tables::Row();
        EXPECT_FALSE(items && items.append(reading));
        EXPECT_EQ(newYear(session.data, 2025).result, Outcome::Held);
    };
    const auto restore = qScopeGuard([before = tables::useStorage(&office)] { tables::useStorage(before); });
    EXPECT_TRUE(newYear(session.data, 2025).result);
    EXPECT_TRUE(office.hasTried);
}

TEST_F(Years, AnUnusedYearGivesWayToTheCopyOfTheLast)
{
    appendGiven(session.data.folder, database::APS, {{database::ROBS_, u"0001"}});
    const QString unused = program / u"Firme/FIRMA-01/2025"_s; // made by a first start
    QDir().mkpath(unused);
    ASSERT_TRUE(database::XX__INIT(unused));
    appendGiven(unused, database::APFIR, {{database::FMBR_, u"22"}});
    EXPECT_EQ(laterYear(session.data.folder), QString());

    Table inUse(unused, database::APS);
    EXPECT_EQ(newYear(session.data, 2025).result, Outcome::Held);
    inUse = Table();
    ASSERT_TRUE(newYear(session.data, 2025).result);
    EXPECT_EQ(columnOf(unused, database::APS, database::ROBS_), QStringList(u"0001"_s));
    EXPECT_EQ(columnOf(unused + u".OLD"_s, database::APFIR, database::FMBR_), QStringList(u"22"_s));
    EXPECT_EQ(laterYear(session.data.folder), u"2025"_s);
    const Table beingChanged(unused, database::APS, tables::Access::Exclusive);
    EXPECT_EQ(laterYear(session.data.folder), u"2025"_s);
}

TEST_F(Years, WhoWorksInTheOldYearIsLedToTheNewOne)
{
    appendGiven(session.data.folder, database::APS, {{database::ROBS_, u"0001"}});
    offerLaterYear(session); // there is none
    ASSERT_TRUE(newYear(session.data, 2025).result);
    for (const int closed : {0, 1}) {
        boxes.expect(u"the year 2025 has begun already"_s, closed);
        EXPECT_FALSE(mayChange(session.data.folder));
    }
    for (const int stays : {0, 2}) {
        boxes.expect(u"the year 2025 has begun already"_s, stays);
        offerLaterYear(session);
        EXPECT_EQ(session.data.year, u"2024"_s);
    }
    EXPECT_TRUE(mayChange(session.data.folder)) << "he has said so";
    boxes.expect(u"the year 2025 has begun already"_s, 1);
    offerLaterYear(session);
    EXPECT_EQ(session.data.year, u"2025"_s);
    EXPECT_EQ(readSessionRow().data.folder, session.data.folder);
}

} // namespace
