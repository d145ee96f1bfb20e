// How much of a machine's account the tree opens: all of it, or the items of the company that runs the machine now.
#pragma once

namespace tree {

void RACUN_FULL_FIRM(); // lets the user choose, and keeps the choice in settings::accountScope

} // namespace tree
