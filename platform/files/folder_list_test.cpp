#include "platform/files/folder_list.h"

#include "testing/temporary_folder.h"

#include <gtest/gtest.h>

TEST(FolderList, files_that_fit_the_mask)
{
    TemporaryFolder folder;
    for (const char* name : {"b1.JPG", "A2.jpg", "a[1].jpg", "notes", "sub.jpg/x"})
        folder.write(name, "123");
    const auto names = [&](const QString& mask) {
        QStringList names;
        for (const auto& file : files::folderList(folder.path(), mask))
            names += file.name;
        return names;
    };
    EXPECT_EQ(names("*.Jpg"), QStringList({"A2.jpg", "a[1].jpg", "b1.JPG"}));
    EXPECT_EQ(names("A[1].*"), QStringList("a[1].jpg"));
    EXPECT_EQ(names("?2.*"), QStringList("A2.jpg"));
    EXPECT_EQ(names("*.*").size(), 4);

    const auto notes = files::folderList(folder.path(), "NOTES");
    ASSERT_EQ(notes.size(), 1);
    EXPECT_EQ(notes[0].size, 3);
    EXPECT_EQ(notes[0].time.size(), 8);
    EXPECT_TRUE(files::folderList(folder / "none").isEmpty());
}
