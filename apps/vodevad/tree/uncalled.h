// Operations of this folder that nothing calls.
#pragma once

#include "apps/vodevad/tree/nodes.h"

#include <QCursor>

namespace tree {

QCursor ACUR();                // the pointer over the buttons
void AKCIJA(const Node& node); // shows what the node holds
void __TREEMENU();             // lets the user look for a picture file, and does nothing with it

} // namespace tree
