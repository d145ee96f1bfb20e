// Help and about boxes that the programs of the suite share. `program` is the product word that the menu hands on.
#pragma once

#include <QString>

namespace help {

void XC_PROGRAM1(const QString& program);
void XC_AUTOR1();
void UPUTSTVO111(); // a picture: how packages travel over the internet

QString GDE_VER();        // "16.12.2024", the day of the commit that was built
QString programVersion(); // "verzija 16.12.2024"

} // namespace help
