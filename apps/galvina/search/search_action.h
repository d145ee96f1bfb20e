// "Search Files": asks for the conditions and shows what is found in the file list.
#pragma once

namespace galvina {

class TForm_main;

void addSearch(TForm_main& window);

} // namespace galvina
