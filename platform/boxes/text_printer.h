// Prints text files, every line whole. A text that is too wide for an upright page is offered across.
#pragma once

#include "platform/boxes/service.h"

class QPrinter;

namespace boxes {

bool printWithDialog(const TextPrint& print); // the user picks the printer; false = cancelled or failed
bool printText(const TextPrint& print, QPrinter& printer);

// The dialog of every print; false = cancelled. With a number of pages it lets the user choose among them.
bool choosePrinter(QPrinter& printer, int pages = 0);
bool hasTakenPages(const QPrinter& printer); // asked after the last page

// The printer that every print proposes; empty = that of the computer.
QString preferredPrinter();
bool preferPrinter(const QString& name); // false = not stored

} // namespace boxes
