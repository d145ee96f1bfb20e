// The style of a theme: menus, toolbars, panels and status bars in a scheme's colours, all else in the suite's look.
#pragma once

namespace galvina {

struct Scheme;

void useScheme(const Scheme* scheme); // for all windows of the program; null = the suite's look alone

} // namespace galvina
