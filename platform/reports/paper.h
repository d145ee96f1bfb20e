// The pages of a report on a printer or in a PDF file.
#pragma once

#include "platform/reports/call.h"

class QPrinter;

namespace reports {

// `file` is a file of the system. False = an older file of that name is as it was.
[[nodiscard]] bool writePdf(const Pages& pages, const QString& file, QString& reason);

// False without a reason = cancelled.
[[nodiscard]] bool printWithDialog(const Pages& pages, QString& reason);
[[nodiscard]] bool print(const Pages& pages, QPrinter& printer, QString& reason);

} // namespace reports
