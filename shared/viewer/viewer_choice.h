// The dialog in which the user chooses the program that shows HTML pages.
#pragma once

namespace viewer {

void RODUZUVE_READ_WRITE_PRINT_HTML(); // modal; however it is closed, what it shows is stored

} // namespace viewer
