// The title pictures of the main window, fetched from the library file SOLVARLOGO in the program folder.
#pragma once

#include "platform/look/pictures.h"

#include <functional>

namespace solvarlogo {

struct Logos {
    QString path;                // of the library file, as shown to the user
    windows::Picture GLAVNI1024; // 311 x 60, narrow banner
    windows::Picture GLAVNI800;  // 681 x 483, title picture
    windows::Picture GLAVNINULL; // 116 x 48, plain
};

using Message = std::function<void(const QString& text, const QString& title)>;

// Without the library file `missing` tells the user, and the pictures stay null; the program goes on either way.
Logos SOLVARLOGO(const Message& missing);

} // namespace solvarlogo
