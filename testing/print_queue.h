// A printer for one test: a CUPS server of its own, whose only queue keeps the paper in a file. Like an inkjet it
// cannot print near the edges.
//
//   const PrintQueue printer;
//   printer.offerTo(desktop); // to the programs that start afterwards
#pragma once

#include "testing/desktop.h"

class PrintQueue {
public:
    PrintQueue();
    ~PrintQueue();
    PrintQueue(const PrintQueue&) = delete;
    PrintQueue& operator=(const PrintQueue&) = delete;

    void offerTo(Desktop& desktop) const;
    QString printed() const; // the first job as a PDF file, once it has come

private:
    TemporaryFolder folder_;
    QProcess server_;
};
