#include "apps/package/main_window/help.h"

#include "platform/boxes/boxes.h"
#include "platform/text/literals.h"
#include "shared/help/help.h"

namespace package {

void HELP1(const Edition& edition)
{
    const QStringView programs =
        edition == companyEdition
            ? u".   SOLVAR_COMPANY.EXE\n.     SOLVAR_RODUZUVE_xx.EXE\n.     SOLVAR_SERVICE_xx.EXE\n.         (xx=01,02,03...)"
        : edition == collectorEdition ? u".   SOLVAR_RODUZUVE_xx.EXE\n.      (xx=01,02,03...)"
                                      : u".   SOLVAR_SERVICE_xx.EXE\n.        (xx=01,02,03...)";
    QString text = uR"(Da bi ovaj program radio moraju biti postavljeni programi

%1
.   KEYWARDEN.EXE

.   FTP\SKYLIFT1.EXE
.   FTP\SKYDROP1.EXE
.   FTP\SKYLIST1.EXE

.   BMP\*.*
.   REPORT\*.*
.   DBF\*.*
.   TMP\*.*
.   FIRME\FIRMA-01\2001\*.*

.   RODUZUVE\*.*
.   SERVICE\*.*

.   C:\RODUZUVE


)"_s.arg(programs);
    boxes::C__PROCITAJ(text.replace(u'\n', u"\r\n"_s), u"Help"_s);
}

void XC_LICENCA1()
{
    boxes::C__PROCITAJ(u"SOLVAR %1; ;The program uses these libraries - Program koristi ove biblioteke:;"
                       u"Qt 6: GNU Lesser General Public License, version 3;libsodium: ISC license;"
                       u"libcurl: curl license"_s.arg(help::programVersion()),
                       u"License ©"_s, {}, u"H"_s, u"B"_s);
}

} // namespace package
