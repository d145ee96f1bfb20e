// "Options": three pages that hold no settings so far.
#pragma once

#include "apps/galvina/controls/dialog.h"

namespace galvina {

class TFormOptions : public Dialog {
public:
    TFormOptions(TFullOptions& options, QWidget* owner);
};

} // namespace galvina
