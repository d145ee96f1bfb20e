// What we write is read by programs that others wrote: python3-dbfread reads tables, Perl's XBase tables and indexes.
#include "platform/tables/engine/ntx.h"
#include "platform/tables/maintenance.h"
#include "platform/tables/storage.h"
#include "platform/tables/table.h"
#include "platform/text/literals.h"
#include "testing/temporary_folder.h"

#include <QProcess>

#include <random>
#include <set>

#include <gtest/gtest.h>

using namespace tables;

namespace {

QString outputOf(const QString& program, const QStringList& arguments)
{
    QProcess process;
    process.start(program, arguments);
    EXPECT_TRUE(process.waitForFinished(60000) && process.exitCode() == 0)
        << process.readAllStandardError().toStdString();
    return QString::fromUtf8(process.readAllStandardOutput());
}

// Each entry as "KEY RECORD"; type "N" reads the keys as numbers.
QString readIndex(const QString& file, const QString& type)
{
    return outputOf(u"perl"_s, {u"-MXBase::Index"_s, u"-e"_s,
                                u"my $i = XBase::Index->new($ARGV[0], type => $ARGV[1]) or die XBase::Index->errstr;"
                                "$i->prepare_select; while (my ($k, $r) = $i->fetch) { print \"$k $r\\n\" }"_s,
                                file, type});
}

QString readTable(const QString& file)
{
    // Debian's own Python has the modules of Debian's packages.
    return outputOf(u"/usr/bin/python3"_s, {u"-c"_s,
                                            u"import sys, dbfread\n"
                                            "for r in dbfread.DBF(sys.argv[1]):\n"
                                            "  print(r['CODE_'], r['PLACE_'], '%.2f' % r['SUM_'], r['DAY_'] or '',"
                                            " sep='|')"_s,
                                            file});
}

constexpr Field CODE_{"CODE_"}, PLACE_{"PLACE_"}, SUM_{"SUM_"}, DAY_{"DAY_"};
constexpr FieldSpec fields[] = {{CODE_, FieldType::Text, 5},
                                {PLACE_, FieldType::Text, 20},
                                {SUM_, FieldType::Number, 10, 2},
                                {DAY_, FieldType::Date, 8}};
constexpr IndexSpec indexes[] = {{"CODE.NTX", "CODE_+DTOS(DAY_)"}, {"SUM.NTX", "SUM_"}, {"DAY.NTX", "DAY_", true}};
constexpr TableLayout layout{"PLACES.DBF", fields, indexes};

} // namespace

TEST(OtherReaders, FindTheSameRowsInTablesAndTheirOrders)
{
    const TemporaryFolder folder;
    ASSERT_TRUE(createTable(folder.path(), layout));
    Table table(folder.path(), layout);
    const QStringList places = {u"Šabac"_s, u"Čačak"_s, u"Đurđevo, žitni trg"_s, u""_s, u"Niš"_s};
    std::mt19937 random(3);
    const auto fill = [&](Row& row) {
        row.set(CODE_, QString::number(random() % 300).rightJustified(5, u'0'));
        row.set(PLACE_, places[qsizetype(random() % 5)]);
        row.set(DAY_, random() % 9 == 0 ? QDate() : QDate(2024, 1, 1).addDays(random() % 700));
        ASSERT_TRUE(row.setHundredths(SUM_, qint64(random() % 2000000) - 1000000));
    };
    for (int i = 0; i < 700; ++i) {
        Row row = table.blank();
        fill(row);
        ASSERT_TRUE(table.append(row));
    }
    for (int i = 0; i < 500; ++i) {
        Row row = table.row(1 + random() % 700);
        fill(row);
        ASSERT_TRUE(table.store(row));
    }
    Row marked = table.row(17);
    marked.setMarkedDeleted(true);
    ASSERT_TRUE(table.store(marked));

    QString rows;
    table.forEach([&](const Row& row) {
        if (!row.markedDeleted())
            rows += row.text(CODE_) + u'|' + row.text(PLACE_) + u'|' + row.shown(SUM_).trimmed() + u'|'
                    + row.date(DAY_).toString(Qt::ISODate) + u'\n';
        return true;
    });
    const auto entries = [&](const char* key, bool descending, const std::function<QString(const Row&)>& written) {
        QString lines;
        for (const RecordNumber record : table.orderBy(key, descending).records())
            lines += written(table.row(record)) + u' ' + QString::number(record) + u'\n';
        return lines;
    };
    const QString byCode = entries("CODE_+DTOS(DAY_)", false,
                                   [](const Row& row) { return QString(row.wholeText(CODE_) + row.wholeText(DAY_)); });
    const QString bySum = entries(
        "SUM_", false, [](const Row& row) { return QString::number(double(row.hundredths(SUM_)) / 100, 'g', 15); });
    const QString byDay = entries("DAY_", true, [](const Row& row) { return row.wholeText(DAY_); });
    ASSERT_TRUE(table.close());

    EXPECT_EQ(readTable(folder / u"PLACES.DBF"_s), rows);
    EXPECT_EQ(readIndex(folder / u"CODE.NTX"_s, u"C"_s), byCode);
    EXPECT_EQ(readIndex(folder / u"SUM.NTX"_s, u"N"_s), bySum);
    EXPECT_EQ(readIndex(folder / u"DAY.NTX"_s, u"C"_s), byDay);
}

TEST(OtherReaders, FindTheSameKeysAfterThousandsOfChanges)
{
    const TemporaryFolder folder;
    const auto storage = disk().open(folder / u"T.NTX"_s, Storage::Mode::Create);
    NtxFile file(*storage);
    std::set<std::pair<QByteArray, RecordNumber>> entries;
    const auto build = [&] {
        auto next = entries.begin();
        return file.build({"CODE_", 13, 0, false}, [&](NtxEntry& entry) {
            if (next == entries.end())
                return false;
            entry = {next->first, next->second};
            ++next;
            return true;
        });
    };
    const auto expectSame = [&] {
        QString lines;
        for (const auto& [key, record] : entries)
            lines += QString::fromLatin1(key) + u' ' + QString::number(record) + u'\n';
        EXPECT_TRUE(readIndex(folder / u"T.NTX"_s, u"C"_s) == lines) << entries.size();
    };
    std::mt19937 random(5);
    const auto anyEntry = [&] {
        return std::pair(QByteArray(QByteArray::number(random() % 3000).rightJustified(5, '0') + "20240101"),
                         RecordNumber(1 + random() % 100000));
    };
    for (const size_t size : {0u, 1u, 1848u, 20000u}) { // 1848 keys fill all pages of a two-storey tree
        while (entries.size() < size)
            entries.insert(anyEntry());
        ASSERT_TRUE(build());
        expectSame();
    }
    for (int i = 0; i < 30000; ++i) {
        const auto entry = anyEntry();
        if (random() % 3 == 0) {
            entries.insert(entry);
            ASSERT_TRUE(file.insert(entry.first, entry.second));
        } else if (const auto gone = entries.lower_bound(entry); gone != entries.end()) {
            ASSERT_TRUE(file.remove(gone->first, gone->second));
            entries.erase(gone);
        }
    }
    expectSame();
}
