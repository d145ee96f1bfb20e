// A worker sends his new readings and his service book to the office. Nothing leaves his tables before the server has
// it.
#pragma once

#include "apps/package/edition/edition.h"
#include "platform/tables/table.h"

namespace package {

// No reading without its counters goes onto a bill or to the office: there the next one would be counted from it, and a
// machine's whole life billed. False after a box that names the machines of `toFill` (readingsToFill()).
bool hasAllCounters(const std::vector<tables::Row>& toFill, QStringView refusal, QStringView title);

void RODUZUVE_PACKAGE_UPLOAD(const Edition& edition);

// In place of a damaged service book, which no company package replaces, the worker begins a new one: the old file is
// kept, and a box names it.
void setDamagedServiceBookAside();

// Where the program was stopped between a successful upload and the tidying up, this takes the sent rows out, so that
// they are not sent twice. False after a box: that is still to be done.
bool finishInterruptedSend();

} // namespace package
