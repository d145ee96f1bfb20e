#include "testing/printed_reports.h"

#include "platform/reports/paper.h"
#include "platform/text/literals.h"

#include <QDir>
#include <QProcess>

#include <filesystem>

namespace {

bool holds(const QString& line, const QStringList& parts)
{
    const QString words = u' ' + line + u' ';
    qsizetype from = 0;
    for (const QString& part : parts) {
        const QString wanted = u' ' + part.simplified() + u' ';
        from = words.indexOf(wanted, from);
        if (from < 0)
            return false;
        from += wanted.size() - 1;
    }
    return true;
}

} // namespace

PrintedReport PrintedReport::read(const QString& pdfFile)
{
    QProcess pdftotext;
    pdftotext.start(u"pdftotext"_s, {u"-layout"_s, u"-enc"_s, u"UTF-8"_s, pdfFile, u"-"_s});
    EXPECT_TRUE(pdftotext.waitForFinished(300'000) && pdftotext.exitCode() == 0)
        << "pdftotext: " << pdftotext.readAllStandardError().toStdString();

    PrintedReport report;
    report.file = pdfFile;
    for (const QString& page : QString::fromUtf8(pdftotext.readAllStandardOutput()).split(u'\f', Qt::SkipEmptyParts)) {
        QStringList lines;
        for (const QString& line : page.split(u'\n'))
            lines.append(line.simplified());
        lines.removeAll(QString());
        report.pages.append(lines.join(u'\n'));
    }
    return report;
}

testing::AssertionResult PrintedReport::hasLine(const QStringList& parts) const
{
    for (const QString& line : text().split(u'\n')) {
        if (holds(line, parts))
            return testing::AssertionSuccess() << line.toStdString();
    }
    return testing::AssertionFailure() << "no line with " << parts.join(u" | "_s).toStdString() << " in\n"
                                       << text().left(8000).toStdString();
}

int PrintedReport::pageOf(const QString& words) const
{
    for (int page = 0; page < pages.size(); ++page) {
        if (holds(pages[page].simplified(), {words}))
            return page + 1;
    }
    return 0;
}

void installReports()
{
    ASSERT_TRUE(qEnvironmentVariableIsSet("VODEVAD_FOLDER")) << "the test needs a ProgramFolder first";
    namespace fs = std::filesystem;
    const fs::path folder = files::GDE_EXE().toStdU16String();
    fs::create_directory(folder / "REPORT");
    fs::copy(fs::path(QString::fromUtf8(TEMPLATES_FOLDER).toStdU16String()), folder / "REPORT/ORIGINAL",
             fs::copy_options::recursive | fs::copy_options::skip_existing);

    // A link, where the system allows one: every copy would be loaded anew and never unloaded.
    const fs::path engine(QString::fromUtf8(ENGINE_FILE).toStdU16String());
    std::error_code noLink;
    fs::create_symlink(engine, folder / engine.filename(), noLink);
    if (!fs::exists(folder / engine.filename()))
        fs::copy_file(engine, folder / engine.filename());
}

PrintedReports::PrintedReports() : use_(*this)
{
    installReports();
}

const PrintedReport& PrintedReports::last() const
{
    static const PrintedReport none;
    EXPECT_FALSE(all_.empty()) << "nothing was printed";
    return all_.empty() ? none : all_.back();
}

void PrintedReports::preview(const reports::Pages& pages, const reports::Captions&)
{
    keep(pages, true);
}

bool PrintedReports::print(const reports::Pages& pages, QString&)
{
    keep(pages, false);
    return true;
}

void PrintedReports::keep(const reports::Pages& pages, bool previewed)
{
    const testing::TestInfo& test = *testing::UnitTest::GetInstance()->current_test_info();
    const QString name = u"%1.%2.%3.pdf"_s.arg(test.test_suite_name(), test.name()).arg(all_.size() + 1);
    const QDir folder(qEnvironmentVariable("SCREENS_FOLDER", QString::fromUtf8(SCREENS_FOLDER)));
    folder.mkpath(u"."_s);
    const QString file = folder.filePath(QString(name).replace(u'/', u'_'));
    QString reason;
    ASSERT_TRUE(reports::writePdf(pages, file, reason)) << reason.toStdString();

    all_.push_back(PrintedReport::read(file));
    all_.back().title = pages.title();
    all_.back().previewed = previewed;
}
