#include "platform/tables/remake.h"

#include "platform/tables/table.h"
#include "platform/text/literals.h"
#include "testing/failing_disk.h"
#include "testing/temporary_folder.h"

#include <QScopeGuard>

#include <gtest/gtest.h>

using namespace tables;

namespace {

constexpr Field NAME_{"NAME_"};
constexpr FieldSpec fields[] = {{NAME_, FieldType::Text, 10}};
constexpr TableLayout layout{"MADE.DBF", fields};

// The one row and the labels say the same.
Result make(const QString& folder, const QString& name)
{
    const auto fill = [&](const AddRow& add) {
        Row row(Structure::of(layout));
        row.set(NAME_, name);
        add(row);
    };
    return remakeTable(folder, layout, fill, Labels{name, name.toUpper()});
}

QString nameIn(const QString& folder)
{
    return Table(folder, layout).row(1).text(NAME_);
}

} // namespace

TEST(Remake, ALabelIsThatOfItsTableOrMissingWhereverItStops)
{
    using enum FailingDisk::Trouble;
    const QString folder = u"/made"_s;
    for (const auto& [trouble, powerCuts] :
         {std::pair(OneCall, 0u), {FromHere, 0u}, {Stop, 0u}, {Stop, 1u}, {Stop, 2u}, {Stop, 3u}, {Stop, 4u}}) {
        for (int call = 1;; ++call) {
            SCOPED_TRACE(testing::Message() << "trouble " << int(trouble) << " at call " << call);
            FailingDisk disk;
            const auto restore = qScopeGuard([before = useStorage(&disk)] { useStorage(before); });
            ASSERT_TRUE(make(folder, u"older"_s));
            {
                Table older(folder, layout); // the journal may still hold this change when the power goes
                Row row = older.row(1);
                row.set(NAME_, u"changed"_s);
                ASSERT_TRUE(older.store(row) && older.close());
            }
            ASSERT_TRUE(make(folder, u"old"_s));
            // The second run meets what the first one left.
            for (const QString& name : {u"second"_s, u"third"_s}) {
                const QString before = nameIn(folder);
                disk.troubleAt(call, trouble);
                const bool made = bool(make(folder, name));
                if (!disk.wasReached() && name == u"second") {
                    ASSERT_TRUE(made);
                    call = 0;
                    break;
                }
                powerCuts == 0 ? disk.restart() : disk.restartAfterPowerCut(powerCuts * 1000 + unsigned(call));
                const QString found = nameIn(folder);
                EXPECT_TRUE(found == name || (found == before && !made));
                Table table(folder, layout);
                Row later = table.blank();
                EXPECT_TRUE(table.append(later) && table.close());
                for (const QString& label : {labelOf(folder, layout), sourceOf(folder, layout).toLower()})
                    EXPECT_TRUE(label == found || (label.isEmpty() && !made));
            }
            if (call == 0)
                break;
        }
    }
}

TEST(Remake, ReplacesADamagedFileButNoneThatIsOpen)
{
    const TemporaryFolder folder;
    folder.write(u"made.dbf"_s, "no table");
    ASSERT_TRUE(make(folder.path(), u"first"_s));
    EXPECT_EQ(folder.read(u"MADE.CFG"_s), "first");

    const Table open(folder.path(), layout);
    EXPECT_TRUE(make(folder.path(), u"second"_s) == Outcome::Held);
    EXPECT_EQ(nameIn(folder.path()), u"first"_s);
    EXPECT_EQ(labelOf(folder.path(), layout), u"first"_s);
}
