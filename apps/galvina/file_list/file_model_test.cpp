#include "apps/galvina/file_list/file_model.h"

#include "platform/text/literals.h"

#include <gtest/gtest.h>

using namespace galvina;

TEST(FileModel, PhotosStandByTheirNumber)
{
    const QStringList names = {u"DSC1"_s,   u"DSC9"_s,   u"DSC10"_s,   u"DSC99"_s,
                               u"DSC100"_s, u"DSC101"_s, u"DSC1000"_s, u"Слава"_s};
    FileEntries entries;
    for (const QString& name : names)
        entries.insert(entries.begin(), {.path = name, .name = name});
    QStringList listed;
    for (const FileEntry& entry : FileModel().sorted(entries))
        listed += entry.name;
    EXPECT_EQ(listed, names);
}
