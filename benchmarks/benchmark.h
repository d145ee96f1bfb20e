// What every benchmark stands on. It writes measure(); the program around that ends with failure when the work fails or
// a figure is above its limit. Times are in milliseconds.
//
// With BENCHMARK_TRIAL set in the environment the data are small, everything is measured once and no time is judged.
// The tests run each benchmark so, to see that it still works.
#pragma once

#include "platform/tables/layout.h"
#include "platform/text/literals.h"

#include <QDir>
#include <QProcess>

#include <functional>
#include <vector>

// The folder is empty, lies on a disk, and is the program folder of this process and of those that it starts.
void measure(const QDir& folder);

// -- the data

bool isTrial();
int sized(int full); // a hundredth of it in a trial

// 40 companies with 5 venues each, and sized(machines); gives the firm/year folder.
QString makeFirm(const QDir& folder, int machines = 5000, int readings = 100);

void must(bool isDone, const char* failure);

// -- taking times

double timed(const std::function<void()>& work);
double timeToOpen(const std::function<void()>& run); // until the window that `run` shows is drawn; it is then closed
double timeToIdle(QProcess& program, const QString& file); // of the built suite, until it has nothing left to do
double timeToRewrite(const QString& firm, const std::vector<const tables::TableLayout*>& layouts); // unchanged

int runsOf(int full); // one in a trial
double median(std::vector<double> values);
double median(int runs, const std::function<double()>& measured);
double medianTime(int runs, const std::function<void()>& work);

// Not a number where the system does not tell it this way: then the check fails rather than passes unseen.
double megabytesInUse();

// -- the result

// What is counted, and so the same on every computer, is judged in a trial too.
void tell(const char* name, double figure, double limit, const char* unit = "ms", bool isCounted = false);
