#include "apps/galvina/trees/virtual_tree.h"

#include "apps/galvina/images/photos_for_tests.h"
#include "apps/galvina/masks/mask.h"
#include "apps/galvina/records/fields.h"
#include "platform/text/literals.h"
#include "testing/temporary_folder.h"

#include <QFileInfo>

#include <gtest/gtest.h>

namespace galvina {
namespace {

class VirtualTrees : public testing::Test {
protected:
    void SetUp() override
    {
        QLocale::setDefault(QLocale::c());
        const std::pair<QString, QStringList> photos[] = {
            {u"a"_s, {u"-Make=Nadir"_s, u"-DateTimeOriginal=2012:11:07 14:05:09"_s, u"-IPTC:City=Čačak"_s}},
            {u"b"_s, {u"-Make=NADIR"_s, u"-DateTimeOriginal=2013:01:07 14:30:00"_s, u"-IPTC:City=ČAČAK"_s}},
            {u"c"_s, {u"-Make=Orbis"_s, u"-DateTimeOriginal=1999:11:10 09:05:00"_s, u"-IPTC:City=x\"' OR 1=1 --"_s}},
            {u"d"_s, {u"-IPTC:City=  "_s}},
            {u"e"_s, {u"-Make=Empty"_s, u"-DateTimeOriginal=2012:11:07 23:59:59"_s}}};
        QStringList files;
        for (const auto& [name, tags] : photos) {
            files += folder / (name + u".jpg"_s);
            rig::makePhoto(files.last(), {16, 16}, tags + QStringList{u"-IPTC:CodedCharacterSet=UTF8"_s});
        }
        rig::Progress progress;
        ASSERT_TRUE(catalog.Fill_DB_FromFiles(files, progress));
    }

    // "text=photos(children)" for each node.
    QString describe(const VirtualNode& parent, std::vector<const VirtualNode*> branch = {}) const
    {
        QStringList nodes;
        branch.push_back(nullptr);
        for (const auto& [key, node] : parent.children) {
            branch.back() = node.get();
            QString line = node->text + u'=';
            const QStringList paths = photosOf(catalog, branch).value();
            for (const QString& path : paths)
                line += QFileInfo(path).baseName();
            nodes += node->children.empty() ? line : u"%1(%2)"_s.arg(line, describe(*node, branch));
        }
        return nodes.join(u", "_s);
    }

    VirtualTree build(const QString& mask) const
    {
        return Build_VirtualNodesTree(catalog, mask, [](const QString&) { return true; }).value();
    }

    TemporaryFolder folder;
    Catalog catalog{folder / u"list"_s};
};

TEST_F(VirtualTrees, EachNodeSelectsExactlyThePhotosFiledUnderIt)
{
    const std::pair<QString, QString> cases[] = {
        {u"<Make>\\<YYYY>"_s, u"Empty=de(1899=d, 2012=e), Nadir=ab(2012=a, 2013=b), Orbis=c(1999=c)"_s},
        {u"<cITY>"_s, u"Empty=de, x\"' OR 1=1 --=c, Čačak=ab"_s},
        {u"\\All\\\\<yy>\\"_s, u"All=abcde(12=ae, 13=b, 99=cd)"_s},
        {u"<year>\\<dd>"_s, u"1899=d(30=d), 1999=c(10=c), 2012=ae(07=ae), 2013=b(07=b)"_s},
        {u"<dd> - <dddd>"_s, u"07 - Monday=b, 07 - Wednesday=ae, 10 - Wednesday=c, 30 - Saturday=d"_s},
        {u"<ddd>\\<mmm>"_s, u"Mon=b(Jan=b), Sat=d(Dec=d), Wed=ace(Nov=ace)"_s},
        {u"<hh>\\<nn>"_s, u"00=d(00=d), 09=c(05=c), 14=ab(05=a, 30=b), 23=e(59=e)"_s},
        {u"<FileSize> <Unknown>"_s, u"0 <Unknown>=abcde"_s}};
    for (const auto& [mask, expected] : cases)
        EXPECT_EQ(describe(build(mask).root), expected) << qPrintable(mask);
}

// A code without its column, or without its comparison, would list a photo under two nodes or under none.
TEST_F(VirtualTrees, EveryCodeSharesOutThePhotos)
{
    std::vector<QStringView> codes;
    for (const DateCode& code : dateCodes())
        codes.push_back(code.name);
    for (const TPhotoFields& field : PhotoFields())
        codes.push_back(field.TagName);
    for (const QStringView code : codes) {
        const VirtualTree tree = build(u"<%1>"_s.arg(code));
        QStringList photos;
        for (const VirtualNode* node : tree.root.sortedChildren())
            photos += photosOf(catalog, {node}).value();
        EXPECT_EQ(photos.removeDuplicates(), 0) << qPrintable(code.toString());
        EXPECT_EQ(photos.size(), 5) << qPrintable(code.toString());
    }
}

} // namespace
} // namespace galvina
