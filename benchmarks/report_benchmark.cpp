// Measures the report engine with 17 columns: the first page, any other page, its memory, and a PDF beside the same
// table set by QTextDocument.
#include "benchmarks/benchmark.h"
#include "platform/files/write_whole.h"
#include "platform/reports/paper.h"
#include "platform/reports/report_host.h"
#include "platform/reports/report_manager.h"
#include "platform/reports/table_rows.h"
#include "platform/text/numbers.h"
#include "shared/database/fields.h"
#include "shared/database/layouts.h"

#include <QElapsedTimer>
#include <QPainter>
#include <QPdfWriter>
#include <QTextDocument>

#include <cstdio>

using namespace database;
using tables::Table;

namespace {

constexpr Field numbers[] = {ULAZ1_, ULAZ1d_, IZLA1_, IZLA1d_, ZARA1_, PROV0_, PROV1_,
                             ULAZ3_, ULAZ3d_, IZLA3_, IZLA3d_, ZARA3_, ZARA2_, ZARA4_};

Table makeRows(int count)
{
    Table table = Table::inMemory(APT);
    for (int i = 0; i < count; ++i) {
        tables::Row row = table.blank();
        row.set(ROBS_, QString::number(i));
        row.set(VEZA_, QString::number(i / 25));
        row.set(OPIS_, u"Čarobni točak"_s);
        row.set(DAT1_, QDate(2014, 1, 1).addDays(i % 3000));
        qint64 value = i;
        for (const Field field : numbers)
            must(row.setHundredths(field, (value = (value * 7919 + 13) % 2'000'003) - 1'000'000), "no amount");
        must(bool(table.append(row)), "no row");
    }
    return table;
}

QByteArray makeTemplate()
{
    QByteArray text = R"(<report paper="across"><start><h2>Machines</h2></start>
        <footer>Page {{page}} of {{pages}}</footer><group by="VEZA_">Company {{VEZA_}}</group>
        <column head="Code">{{ROBS_}}</column><column head="Name">{{OPIS_}}</column><column head="Date">{{DAT1_}}</column>)";
    for (const Field field : numbers)
        text += "<column head='Amount' total='sum'>{{" + QByteArray(field.name) + "}}</column>";
    return text + "</report>";
}

struct Figures {
    double firstPage = 0, otherPage = 0, megabytes = 0, pdf = 0;
};

// Stands in the place of the preview, and paints pages as large as a screen shows them.
struct Measuring : reports::Output {
    void preview(const reports::Pages& pages, const reports::Captions&) override
    {
        const auto paint = [&](int page) {
            screen.fill(Qt::white);
            QPainter painter(&screen);
            painter.scale(0.5, 0.5);
            pages.paint(painter, page);
        };
        paint(0);
        figures.firstPage = double(sinceStart.nsecsElapsed()) / 1e6;
        std::vector<double> times;
        for (int fifth = 1; fifth <= 5; ++fifth)
            times.push_back(timed([&] { paint((pages.count() - 1) * fifth / 5); }));
        figures.otherPage = median(times);
        figures.megabytes = megabytesInUse();
        if (QString reason; !pdfFile.isEmpty())
            figures.pdf = figures.firstPage + timed([&] { must(writePdf(pages, pdfFile, reason), "no PDF"); });
    }

    QImage screen{1485, 1050, QImage::Format_RGB32};
    QString pdfFile;
    QElapsedTimer sinceStart;
    Figures figures;
};

Figures figuresOf(const Table& table, const QString& templateFile, const QString& pdfFile = {})
{
    Measuring output;
    output.pdfFile = pdfFile;
    const reports::UseOutput use(output);
    output.sinceStart.start();
    reports::TableRows rows(table, table.recordOrder());
    reports::ReportHost host(rows, {});
    reports::frReportManager engine(host, QString::fromUtf8(ENGINE_FILE));
    must(engine.SetWorkArea(u"REG"_s, reports::ReportHost::area) && engine.LoadFromFile(templateFile), "no template");
    must(engine.ShowReport().GetErrors().text().isEmpty(), "no report");
    return output.figures;
}

void writeAsOneHtmlTable(const Table& table, const QString& file)
{
    QString html = u"<table width='100%' style='font-size: 6pt'>"_s;
    table.forEach([&](const tables::Row& row) {
        html += u"<tr><td>%1</td><td>%2</td><td>%3</td>"_s.arg(row.text(ROBS_), row.text(OPIS_), row.shown(DAT1_));
        for (const Field field : numbers)
            html += u"<td align='right'>%1</td>"_s.arg(text::pictured(row.hundredths(field), 2, u"9,999.99"));
        html += u"</tr>"_s;
        return true;
    });
    QTextDocument document;
    document.setHtml(html + u"</table>"_s);
    QPdfWriter writer(file);
    writer.setPageOrientation(QPageLayout::Landscape);
    document.print(&writer);
}

} // namespace

void measure(const QDir& folder)
{
    const QString file = folder.filePath(u"list.fr3"_s);
    must(files::writeWhole(file, makeTemplate()), "no template");

    const Table few = makeRows(100), many = makeRows(sized(5000)), most = makeRows(sized(50'000));
    const Figures small = figuresOf(few, file);
    const Figures large = figuresOf(most, file);
    const Figures usual = figuresOf(many, file, folder.filePath(u"ours.pdf"_s));
    const double html = timed([&] { writeAsOneHtmlTable(many, folder.filePath(u"html.pdf"_s)); });

    std::printf("PDF of 5,000 rows: %.0f ms; as one HTML table: %.0f ms\n", usual.pdf, html);
    std::printf("in use with 100 rows: %.2f MB; with 50,000: %.2f MB\n", small.megabytes, large.megabytes);
    tell("first page of 5,000 rows", usual.firstPage, 500, "ms");
    tell("first page of 50,000 rows", large.firstPage, 3000, "ms");
    tell("another page of 50,000 rows", large.otherPage, 50, "ms");
    tell("memory for 50,000 rows, more than for 100", large.megabytes - small.megabytes, 16, "MB");
    tell("time for ten times the rows", large.firstPage / usual.firstPage, 15, "times");
    tell("time for the PDF, against one HTML table", usual.pdf / html, 1.0 / 3, "times");
}
