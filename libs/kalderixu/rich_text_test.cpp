#include "libs/kalderixu/rich_text.h"

#include "libs/kalderixu/merge.h"
#include "platform/libraries/program_host.h"
#include "platform/text/code_page.h"
#include "testing/program_folder.h"
#include "testing/scripted_boxes.h"
#include "testing/word_processor.h"

#include <QBuffer>
#include <QDir>
#include <QRegularExpression>

#include <gtest/gtest.h>

using namespace kalderixu;

namespace {

class Rtf : public testing::Test {
protected:
    // What `write` adds between the header and the end.
    QByteArray body(const std::function<void(RichText&)>& write, const DocumentOptions& options = {})
    {
        RichText document = RICHTEXT(host, options);
        write(document.writeCode("|"));
        document.xEnd();
        return folder.read(document.cFileName).split('|').last().chopped(qstrlen("\\par\\pard}"));
    }

    QByteArray written(const Value& value, const DocumentOptions& options = {})
    {
        return body([&](RichText& document) { document.Write(value); }, options);
    }

    ProgramFolder folder;
    libraries::ProgramHost<> host;
    ScriptedBoxes boxes;
};

TEST_F(Rtf, AFileIsReplacedOnlyByAWholeDocumentAndOnlyAfterYes)
{
    folder.write(u"DOCA.rtf"_s, "mine");
    const DocumentOptions options{
        .cFile = u"A"_s, .aFonts = {"Verdana", "Arial"}, .lAskOverwrite = true, .cFolder = u"DOC"_s};
    boxes.expect(u"Fajl DOCA.rtf postoji i zamenjuje se ?"_s, 2);
    EXPECT_EQ(RICHTEXT(host, options).Write("text"_ba).xEnd().hFile, int(RichText::notCreated));
    boxes.expect(u"PAŽNJA"_s, 1);
    RichText document = RICHTEXT(host, options);
    EXPECT_EQ(folder.read(u"DOCA.rtf"_s), "mine");

    EXPECT_EQ(document.xEnd().Write("late"_ba).xEnd().hFile, 0);
    EXPECT_EQ(folder.read(u"DOCA.rtf"_s),
              R"({\rtf1\ansi\ansicpg1250\deff0\deftab720{\fonttbl{\f0\fnil Verdana;}{\f1\fnil Arial;}})"
              R"({\colortbl\red0\green0\blue0;}{\info\author RichText}\par\pard})");

    RichText failing = RICHTEXT(host, {.cFile = u"B"_s});
    QDir(folder.path()).mkdir(u"B.rtf"_s);
    EXPECT_EQ(failing.xEnd().hFile, int(RichText::notWritten));
}

TEST_F(Rtf, TextNeverActsAsCodeAndKeepsItsLetters)
{
    EXPECT_EQ(written("a{b}\\c\r\n\td"_ba), R"({a\{b\}\\c\par \tab d})");
    EXPECT_EQ(written(text::encode(u"Šé˙") + '\x81'), R"({\'8A\'E9\'FF*})");
    EXPECT_EQ(written("\xC6\xBD\xFF"_ba, {.SERBIANCYRILIC = "yes"}), R"({\uc0\u1046 \uc0\u89 \uc0\u1103 })");
    EXPECT_EQ(written(u"Š{ﬁ"_s, {.SERBIANCYRILIC = "YES"}), R"({\uc0\u352 \{\uc0\u-1279 })");
    EXPECT_EQ(written("\xE8\x8D"_ba, {.aTable = QList<QByteArray>()}), R"({\'e8})");
    EXPECT_EQ(written(MemoText{"a\x8D\nb"}) + written(true) + written(2.5) + written(QDate(2024, 3, 5)),
              "{a b}{.T.}{2.5}{05.03.2024}");
    EXPECT_EQ(body([](RichText& document) {
                  document.lTrimSpaces = true;
                  document.Write(" \\b x\r\n  "_ba, true);
              }),
              "{ \\b x\r}");
}

TEST_F(Rtf, FormatsBecomeTheirControlWords)
{
    EXPECT_EQ(
        body([](RichText& document) {
            document.PageSetup({0.3, 0.7, 1, 2, 8, 11, 0.5, true, true, "CENTER"});
            document.NewSection({true, 2, 1, 2, 3, 4, 5, 6, "Top", true});
        }),
        R"(\landscape\paperw11520\paperh15840\widowctrl\margl432\margr1007\margt1440\margb2880\deftab720\vertalc\fs24)"
        R"(\sect\sectd\lndscpsxn\cols2\marglsxn1440\margrsxn2880\margtsxn4320\margbsxn5760\pgwsxn7200\pghsxn8640\vertalt)");
    EXPECT_EQ(
        body([](RichText& document) {
            document.Paragraph("a"_ba, {.font = 2, .spacing = 0, .continues = true});
            document.Paragraph("b"_ba, {1, 11, "\\b\\i", "RIGHT", {1, 2}, 0.5,        -0.25, 3,    0.25,  true,
                                        4, 5,  true,     true,    true,   "\\bullet", true,  true, false, 2});
            document.BeginFooter().PageNumber("CENTER").EndFooter();
        }),
        R"(\sl0{a}\pagebb\par\pard\f0\fs22\b\i\qr\tx1440\tx2880\li720\fi-360\ri4320\sl360\slmult0\sb5760\sa7200\keep)"
        R"({\*\pnlvlblt\pnhang\pntxtb \bullet}{b}{\v\tc{b}\tcl2})"
        R"({\footer \pard{\qc\field{\*\fldinst PAGE  \\* MERGEFORMAT}{\fldrslt}}\par})");
}

TEST_F(Rtf, HeaderRowsOfATableStandInAGroupThatIsAlwaysClosed)
{
    const auto table = [&](int headerRows, const QByteArray& cells) {
        return body([&](RichText& document) {
            document.DefineTable({.aTableCWid = {2}, .cCellBorder = "none ", .nCellPct = 25, .nTblHdRows = headerRows});
            for (const char cell : cells)
                document.WriteCell(QByteArray(1, cell));
            document.EndRow();
        });
    };
    const QByteArray head =
        R"({\trowd\trgaph108\trleft-108\trqc\trhdr\clshdng1000\cellx2880\f0\fs28\intbl{{A}}\cell\row)";
    const QByteArray rows = R"(\trowd\trgaph108\trleft-108\trqc\clshdng2500\cellx2880\f0\fs24\intbl{{C}}\cell\row)";
    const QByteArray repeated = R"(\intbl{{B}}\cell\row)";
    EXPECT_EQ(table(0, "CB"), rows + repeated);
    EXPECT_EQ(table(1, "ACB"), head + '}' + rows + repeated);
    EXPECT_EQ(table(2, "ABC"), head + repeated + '}' + rows);
    EXPECT_EQ(table(1, "A"), head + '}');
}

TEST_F(Rtf, AMergeFillsOnlyTheFieldsThatItWasGiven)
{
    const QByteArray header = R"({\rtf1\ansi{\fonttbl{\f0 Arial;}}{\colortbl;\red0\green0\blue0;})";
    folder.write(u"form.rtf"_s, header + R"(\pard A<[ name ]>B<[other]><x<<[name]><[a]b]>\par})");
    folder.write(u"plain.rtf"_s, R"({\RTF1})");
    EXPECT_EQ(RTFHEADER(host, u"form.rtf"_s), header);
    EXPECT_FALSE(ISRTF(host, u"plain.rtf"_s));

    const Merge merge{u"form.rtf"_s, header.size(), {{"NAME", "\\b 1"}, {"a]b", "2"}}};
    const QByteArray expected = R"(\pard A\b 1B<x<<[name]>2\par)";
    EXPECT_EQ(body([&](RichText& document) { RTFMERGE(host, merge, document); }), expected);
    QBuffer output;
    output.open(QIODevice::WriteOnly);
    boxes.expect(u"Could not open primary merge file: ...name-of-a-file.rtf."_s);
    EXPECT_FALSE(RTFMERGE(host, {u"this-is-the-long-name-of-a-file.rtf"_s}, output));
    boxes.expect(u"Bad delimiters"_s);
    EXPECT_FALSE(RTFMERGE(host, {.file = merge.file, .delimiters = "<>"}, output));
    EXPECT_TRUE(RTFMERGE(host, merge, output));
    EXPECT_EQ(output.data(), expected);
}

TEST_F(Rtf, AWordProcessorShowsBothScriptsAndTheTable)
{
    RichText document = RICHTEXT(host, {.aFonts = {"Arial"}});
    document.Paragraph(text::encode(u"Šabac, Đurđevo, Čačak, Ćuprija, Žitište {1}"));
    document.IntlTranslate("YES").Paragraph(text::encode(u"Ђурђево, Љиг, Њива, Џеп", text::CodePage::Cyrillic1251));
    document.Paragraph(QString()).DefineTable({.nTblColumns = 2, .nTblHdRows = 2});
    for (int cell = 1; cell <= 8; ++cell)
        document.WriteCell(u"cell%1"_s.arg(cell));
    ASSERT_EQ(document.EndRow().xEnd().hFile, 0);

    const QString page = asWordProcessorShows(folder / document.cFileName);
    EXPECT_TRUE(page.contains(u"Šabac, Đurđevo, Čačak, Ćuprija, Žitište {1}")) << page.toStdString();
    EXPECT_TRUE(page.contains(u"Ђурђево, Љиг, Њива, Џеп"));
    EXPECT_EQ(page.count(u"<tr"), 4);
    EXPECT_TRUE(page.contains(QRegularExpression(u"<td.*cell7.*</td> <td.*cell8.*</td> </tr>"_s)));
}

} // namespace
