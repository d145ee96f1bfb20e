// The about box.
#pragma once

#include "apps/galvina/controls/dialog.h"

namespace galvina {

inline const QString programName = u"Morvel Galvina 1.01 Beta 1"_s;

class TForm_About : public Dialog {
public:
    TForm_About(TFullOptions& options, QWidget* owner);
};

} // namespace galvina
