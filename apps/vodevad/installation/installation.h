// What printing needs on this computer: the logo, the signature and a PDF printer.
#pragma once

namespace installation {

// Windows with four samples each; a choice installs its picture at once, choice 0 removes it.
void INSTALLOGO();
void INSTALPOTPIS();

// One choice of these windows.
void LOGO(int choice);
void SIG(int choice);

void PAGEKIT(); // runs the outside installer of a PDF printer

} // namespace installation
