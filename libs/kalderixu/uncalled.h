// Demonstrations of the library. No program of the suite calls them; demo_host.h has the program's side.
#pragma once

#include "libs/kalderixu/export.h"
#include "platform/libraries/host.h"

#include <QList>

namespace kalderixu {

// A bold font whose character set says in which code page the bytes of a text are read.
struct ScriptFont {
    int points = 0;
    QString family;
    int characterSet = 0; // 238: code page 1250, 204: code page 1251
};
KALDERIXU_API ScriptFont FO_LAT(int points, const QString& family);
KALDERIXU_API ScriptFont FO_CYR(int points, const QString& family);

struct DemoLine {
    enum class Colour { Plain, Red, DarkRed };
    double row = 0;
    QString text = {};
    QString font = {}; // "10.Helv"
    Colour colour = Colour::Plain;
    QByteArray drawing = {}; // SVG, in place of the text
};

class DemoHost : public libraries::Host {
public:
    virtual void showWindow(const QString& title, const QList<DemoLine>& lines) = 0;
    virtual void showListing(const QStringList& lines) = 0;
    virtual void openDocument(const QString& path) = 0;
    virtual QString readIni(const QString& file, const QString& section, const QString& key) = 0;
    virtual void writeIni(const QString& file, const QString& section, const QString& key, const QString& value) = 0;
};

KALDERIXU_API void TEST_CIRILICA(DemoHost& host);
KALDERIXU_API void TEST_CIRILICA_VIDI(DemoHost& host, const QByteArray& latin, const QByteArray& latinConverted,
                                      const QByteArray& cyrillic, const QByteArray& cyrillicConverted);
KALDERIXU_API void DOBIJANJE_HEX_KODOVA_ANSI_SLOVA(DemoHost& host); // lists the codes of Š, Đ, Č, Ć and Ž
KALDERIXU_API void STAMPAJ(DemoHost& host, const QStringList& aHex);

KALDERIXU_API void _TEST_UNICODE__TO_CYR_LAT(DemoHost& host);
KALDERIXU_API void TEST_UNICODE__TO_CYR_LAT(DemoHost& host, const QByteArray& utf8 = {},
                                            const QByteArray& unicodeslika = {});

// Opens a sample document, after making it where it is missing.
KALDERIXU_API void RTF_START(DemoHost& host, const QString& RTF_fajl);
KALDERIXU_API void MAKE_RTF(libraries::Host& host, const QString& RTF_fajl, const QByteArray& SERBIANCYRILIC = "NO");

} // namespace kalderixu
