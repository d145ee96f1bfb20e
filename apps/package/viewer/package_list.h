// What the viewer and the worker's screen share: the columns of a package, the count in the title, and the help.
#pragma once

#include "platform/windows/browse.h"

namespace package {

enum class CompanyRows { Plain, Marked }; // marked: red in the first column

std::vector<windows::BrowseColumn> packageColumns(CompanyRows companyRows);

QString countText(qint64 rows); // " ( 245 ) "

void HELP1();

} // namespace package
