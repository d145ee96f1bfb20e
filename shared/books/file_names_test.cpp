#include "shared/books/file_names.h"

#include "testing/firm.h"

using namespace books;
using namespace database;

TEST(FileNames, NamesAreCleanedByTheRuleOfEachFormat)
{
    const struct {
        QString name, html, text;
    } cases[] = {
        {u" Novi Sad "_s, u"Novi_Sad"_s, u"Novi Sad"_s},
        {u"Caffe: Đurđa"_s, u"Caffe_DJurdja"_s, u"Caffe DJurdja"_s},
        {u"ŽŠĆČžšćčé"_s, u"ZSCCzscc_"_s, u"ZSCCzscc"_s},
        {u"Bar  & Co"_s, u"Bar____Co"_s, u"Bar  Co"_s},
        {u"(A)[1]-=+|B"_s, u"(A)[1]____B"_s, u"(A)[1]-=+ B"_s},
        {u"..\\../x"_s, u"______x"_s, u"x"_s},
        {u"   "_s, {}, {}},
    };
    for (const auto& each : cases) {
        EXPECT_EQ(html::SREDI_NAZIV(each.name, u"x"_s), each.html);
        EXPECT_EQ(txt::SREDI_NAZIV(each.name), each.text);
    }
    const QString stored = text::decode(text::encode(u"Ђурђа-Бар: ../a?", text::CodePage::Cyrillic1251));
    EXPECT_EQ(html::SREDI_NAZIV(stored, u"windows-1251sr"_s), u"Ђурђа-Бар_____a_");
}

TEST(FileNames, NoTwoVenuesGetTheSameFile)
{
    const Firm firm({&APS});
    VenueFiles paths(u"LISTS"_s, Format::Html);
    const auto next = [&](QStringView venue, QStringView city) {
        return paths.next(firm.add(APS, {{OBJEKAT_, venue}, {MESTO_, city}}));
    };
    EXPECT_EQ(next(u"Bar A", u"Čačak"), u"LISTS\\[Cacak]\\[Bar_A]___[Cacak]___[].HTML");
    EXPECT_EQ(next(u"Bar-A", u"Cacak"), u"LISTS\\[Cacak]\\[Bar_A]___[Cacak]___[]2.HTML");
    EXPECT_EQ(next(u"BAR A", u"CACAK"), u"LISTS\\[CACAK]\\[BAR_A]___[CACAK]___[]3.HTML");
}
