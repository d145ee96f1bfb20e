// The photo organizer as a whole: its settings, and the main window with every subject hung on it.
#pragma once

#include "apps/galvina/main_window/main_window.h"

#include <memory>

namespace galvina {

class Organizer {
public:
    Organizer(); // shows the window

    TForm_main& window() const { return *window_; }

private:
    TFullOptions options_;
    std::unique_ptr<TForm_main> window_;
};

} // namespace galvina
