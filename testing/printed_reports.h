// Turns every preview and print of a test into a PDF file and reads it back with pdftotext. The files stay in
// build/screens/, to be looked at.
//
//   ProgramFolder folder;
//   PrintedReports printed;                  // puts the engine and all templates into the program folder
//   STAMPAJ1(account);
//   EXPECT_TRUE(printed.last().hasLine({"Total", "1,250.00"}));
#pragma once

#include "platform/reports/report_host.h"

#include <QStringList>

#include <gtest/gtest.h>

struct PrintedReport {
    QString title;
    bool previewed = true; // else sent to the printer
    QString file;
    QStringList pages; // each as its lines; one blank stands between words and between columns

    static PrintedReport read(const QString& pdfFile);

    QString text() const { return pages.join(u'\n'); }
    // Whether one line holds these, each as whole words and in this order. A failure shows the whole text.
    testing::AssertionResult hasLine(const QStringList& parts) const;
    int pageOf(const QString& words) const; // the first that has them, from 1; 0 = none
};

void installReports(); // alone for tests that want the real preview

class PrintedReports : private reports::Output {
public:
    PrintedReports();

    const std::vector<PrintedReport>& all() const { return all_; }
    const PrintedReport& last() const; // an empty one, and the test fails, when nothing was printed

private:
    void preview(const reports::Pages& pages, const reports::Captions& captions) override;
    bool print(const reports::Pages& pages, QString& reason) override;
    void keep(const reports::Pages& pages, bool previewed);

    std::vector<PrintedReport> all_;
    reports::UseOutput use_;
};
