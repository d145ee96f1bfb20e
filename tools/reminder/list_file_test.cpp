#include "tools/reminder/list_file.h"

#include "platform/text/literals.h"
#include "testing/temporary_folder.h"

#include <QFile>

#include <gtest/gtest.h>

#ifdef Q_OS_UNIX
#include <csignal>

#include <sys/resource.h>
#endif

using namespace reminder;

namespace {

class List : public testing::Test {
protected:
    ListFile open(const QByteArray& content)
    {
        folder.write(name, content);
        ListFile list(folder / name);
        EXPECT_TRUE(list.read());
        return list;
    }

    const TemporaryFolder folder;
    const QString name = u"Reminder.lst"_s;
};

TEST_F(List, EveryFieldComesBackAndOddOnesAreMadeUsable)
{
    const QByteArray whole = "2027.05.31;3;M;\x9A\x61h;2;2027.01.02;14;4;5;open x;A\r\n";
    ListFile list = open(whole + "\r\n2027-01-02;99999999999;Y;b;;x;-4;7;2\n2027.01.03;0;;c;9;;;0;9;;;twelfth");
    EXPECT_EQ(list.entries()[0].Text, u"šah"_s);
    ASSERT_TRUE(list.save());
    EXPECT_EQ(folder.read(name), whole + "2027.01.02;999;Y;b;1;;;;;\r\n2027.01.03;0; ;c;2;;;0;1;\r\n");
}

TEST_F(List, CyrillicLettersAndSeparatorsSurvive)
{
    ListFile list = open({});
    list.put({.BaseDate = 155000, .GroupMark = u";"_s, .Text = u"Пломба;\n7"_s, .LaunchText = u"a;b"_s});
    ASSERT_TRUE(list.save());
    const ReminderEntry back = open(folder.read(name)).entries().at(0);
    EXPECT_EQ(back.Text + back.LaunchText + back.GroupMark, u"Пломба, 7a,b,"_s);
}

TEST_F(List, WhatIsNoReminderIsKeptInACopy)
{
    for (const QByteArray& damage : {QByteArray("2027.02.30;0; ;no such day\r\n"), QByteArray(4096, '\0')}) {
        const QByteArray known = "2027.01.01;0; ;known;1;;;;;\r\n";
        ListFile list = open(known + damage);
        EXPECT_TRUE(list.isChanged());
        EXPECT_TRUE(list.save());
        EXPECT_EQ(folder.read(name), known);
        EXPECT_EQ(folder.read(name + u".BAD"_s), known + damage);
        EXPECT_TRUE(QFile::remove(folder / name + u".BAD"_s));
    }
}

#ifdef Q_OS_UNIX
// The system ends a process at the first byte beyond its limit for files.
TEST_F(List, AKillWhileSavingLeavesTheOldList)
{
    const QByteArray line = "2027.01.01;0; ;Plomba;1;;;;;\r\n", old = line.repeated(1000);
    for (const rlim_t bytes : {0, 10'000}) {
        ListFile list = open(old);
        list.put(*entryFromLine(QString::fromLatin1(line.trimmed())));
        const auto saveAndDie = [&] {
            const rlimit none{0, 0}, size{bytes, bytes};
            setrlimit(RLIMIT_CORE, &none);
            setrlimit(RLIMIT_FSIZE, &size);
            std::signal(SIGXFSZ, SIG_DFL);
            (void)list.save();
        };
        ASSERT_EXIT(saveAndDie(), testing::KilledBySignal(SIGXFSZ), "");
        EXPECT_TRUE(folder.read(name) == old) << bytes;
        EXPECT_TRUE(list.save()) << bytes;
        EXPECT_TRUE(folder.read(name) == old + line) << bytes;
    }
}
#endif

} // namespace
