// A worker's side of the exchange: he fetches the company package, and sends his new readings and his service book.
// The office adds once what it receives twice. So what a broken line, a kill or a full disk has stopped is done again,
// and nobody has to know how far it came.
#pragma once

#include "apps/package/edition/edition.h"

namespace package {

void COMPANY_PACKAGE_DOWNLOAD_FROM_INTERNET(const Edition& edition);
void RODUZUVE_PACKAGE_UPLOAD(const Edition& edition);

// In place of a damaged service book, which no company package replaces, the worker begins a new one: the old file is
// kept, and a box names it.
void setDamagedServiceBookAside();

} // namespace package
