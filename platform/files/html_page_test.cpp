#include "platform/files/html_page.h"

#include "platform/text/literals.h"
#include "testing/program_folder.h"

#include <gtest/gtest.h>

TEST(HtmlPage, ValuesNeverBecomeMarkup)
{
    const ProgramFolder folder;
    files::HtmlPage page;
    page.line(u"<tr width=\"50%\">\n\t<td title=\"{}\">{}&nbsp;", {u"\"a\""_s, u"<b>\"R&D\" {}\n"_s});
    page.append(u"{}</td>", {u"x"_s});
    page.line();
    ASSERT_TRUE(page.write(u"TXT\\A.HTML"_s));
    EXPECT_EQ(
        folder.read(u"TXT/A.HTML"_s).toStdString(),
        "\r\n  <tr width=\"50%\">\r\n  \t<td title=\"&quot;a&quot;\">&lt;b&gt;\"R&amp;D\" {}\n&nbsp;x</td>\r\n  ");
    EXPECT_THROW(page.line(u"{}{}", {u"one"_s}), std::logic_error);
}

TEST(HtmlPage, TheLastMarkerChoosesTheCharacterSet)
{
    const ProgramFolder folder;
    const auto withLanguage = [](const std::string& language, const std::string& set) {
        return "\r\n <meta http-equiv=\"Content-Language\" content=\"" + language
               + "\">\r\n <meta http-equiv=\"Content-Type\" content=\"text/html; charset=" + set + "\">";
    };
    const std::string plain = "\r\n <meta http-equiv=\"content-type\" content=\"text/html; charset=";
    const std::pair<QString, std::string> cases[] = {
        {u"x"_s, withLanguage("sr", "windows-1250") + "\xC8"},
        {u"windows-1251sr"_s, withLanguage("sr", "windows-1251") + "\xC8"},
        {u"windows-1251bg"_s, withLanguage("bg", "windows-1251") + "\xC8"},
        {u"ISO-8859-1"_s, plain + "ISO-8859-1\" >\xC8"},
        {u"UTF-8"_s, plain + "UTF-8\" >Č"},
    };
    for (const auto& [marker, bytes] : cases) {
        folder.write(marker, "");
        files::HtmlPage page(0);
        page.declareCharacterSet();
        page.append(u"{}", {u"Č"_s});
        ASSERT_TRUE(page.write(u"A.HTML"_s));
        EXPECT_EQ(folder.read(u"A.HTML"_s).toStdString(), bytes);
        EXPECT_EQ(files::LANGUAGE(), marker);
    }
}
