#include "libs/kalderixu/uncalled.h"

#include "libs/kalderixu/cover_page.h"
#include "libs/kalderixu/letters.h"
#include "platform/boxes/boxes.h"
#include "platform/text/code_page.h"
#include "platform/text/dates.h"

#include <QFileInfo>

namespace kalderixu {

namespace {

using Colour = DemoLine::Colour;

constexpr int eastEuropean = 238;
constexpr int cyrillicSet = 204;

DemoLine words(double row, const QString& text, Colour colour = Colour::Plain)
{
    return {row, text, u"10.Helv"_s, colour};
}

DemoLine code(double row, const QString& text)
{
    return {row, text, u"10.Consolas"_s, Colour::Red};
}

DemoLine sample(double row, const QByteArray& bytes, const ScriptFont& font, Colour colour = Colour::Plain)
{
    const auto page = font.characterSet == cyrillicSet ? text::CodePage::Cyrillic1251 : text::CodePage::Latin1250;
    return {row, text::decode(bytes, page), u"%1.%2 Bold"_s.arg(font.points).arg(font.family), colour};
}

// A sample as the field of a database shows it.
QByteArray fieldDrawing(int width, int height, const QStringList& lines)
{
    QString svg = uR"(<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 %1 %2">)"
                  uR"(<rect width="%1" height="%2" fill="white" stroke="gray"/>)"_s.arg(width)
                      .arg(height);
    for (qsizetype i = 0; i < lines.size(); ++i)
        svg += uR"(<text x="4" y="%1" font-family="Liberation Sans" font-size="11">%2</text>)"_s.arg(19 + 17 * i)
                   .arg(lines[i]);
    return svg.toUtf8() + "</svg>";
}

void TEST_UNICODE__TO_CYR_LAT_HELP(libraries::Host& host)
{
    const QString text = uR"(Aplikacija i njene tabele (DBF sa NTX, FOX sa CDX indeksima, server) nemaju
mehanizam za rad sa unicode fontovima, a često postoji potreba za tim,
pa se to mora rešavati po metodi: kako-se-ko-snađe.
Ovaj program demonstrira jedan od načina za operativni rad sa unicode
fontovima UTF-8 i UTF-16 u ovakvoj aplikaciji.

Primer: String: QWERTZUIOPŠĐASDFGHJKLČĆŽYXCVBNM
upisan je kao ćirilica (Serbian cyrilic) preko ćirilične tastature
u TEXT polje kodirano sa UTF-8 i UTF-16 u SQL tablu (SQLite databaze)
Aplikacija treba da preuzme taj string iz SQLite database
table i da ga upiše u DBF tablu, u DBF i NTX bazu podataka
aplikacije, u kojoj se TEXT podaci čuvaju kao ANSI Serbian Latin cp238.
To se ovde izvodi na sledeći način:

 1. Iz Database table preuzme se UNICODE string u UNICODE varijablu
    UNICODE string može biti ili ćirilica ili latinica nevažno je
    ali se mora znati da li se konvertuje u ćirilicu ili u latinicu
 2. Iz UNICODE varijable se izvrši konverzija u ANSI varijablu koja
    je ili ćirilica ili latinica u zavisnosti od upotrebljene funkcije
    za konverziju.
 3. Kada se konverzija vrši radi dobijanja ANSI latinice za upis u DBF
    fajl koristi se funkcija za konverziju unicode u latinicu.
    Dobijeni string ANSI latinica se upiše (REPLACE) u DBF tablu.
 4. Kada se konverzija vrši radi dobijanja ANSI ćirilice za potrebe u
    aplikaciji ili (prikaz, pregled, štampa) koristi se funkcija za
    konverziju unicode u ćirilicu.

%1 16.11.2019)"_s.arg(publisher::name);
    host.boxes().alert({.lines = text.split(u'\n'),
                        .title = u"ŠTA OVAJ PROGRAM RADI"_s,
                        .buttons = {u"  OK  "_s},
                        .font = u"V"_s,
                        .colour = u"B"_s});
}

void report(libraries::Host& host, bool success, const QStringList& lines, const QString& title)
{
    host.boxes().alert({.lines = lines,
                        .title = title,
                        .buttons = {u"  OK  "_s},
                        .icon = success ? boxes::icons::information : boxes::icons::error,
                        .font = u"G1"_s});
}

void COVER_PAGE(RichText& document, QDate today, bool cyrillic)
{
    const auto inScript = [cyrillic](QStringView line) { return cyrillic ? inCyrillic(line) : line.toString(); };
    const QString none;
    document.Paragraph(none).Paragraph(inScript(u"Dokument: \r\n"_s + document.cFileName), coverTitle(18));
    document.Paragraph(none).Paragraph(inScript(u"Datum: \r\n"_s + text::dateText(today)), coverTitle(14));
    document.Paragraph(none).Paragraph(publisher::webAddress.toString(), coverTitle(14));
    document.Paragraph(publisher::mailAddress.toString(), coverTitle(12));
    document.Paragraph(none).Paragraph(inScript(publisher::name), coverTitle(10));
    document.Paragraph(none).Paragraph(none).Paragraph(inScript(purposeOfDossier), coverText());
}

} // namespace

ScriptFont FO_LAT(int points, const QString& family)
{
    return {points, family, eastEuropean};
}

ScriptFont FO_CYR(int points, const QString& family)
{
    return {points, family, cyrillicSet};
}

void TEST_CIRILICA(DemoHost& host)
{
    const QByteArray latin = text::encode(u"ŠĐČĆŽ šđčćž QWX Y qwx y MERVO Ll");
    const QByteArray cyrillic = text::encode(u"ШЂЧЋЖ шђчћж ЉЊЏ Ѕ љњџ ѕ МЕРВО Ли", text::CodePage::Cyrillic1251);
    TEST_CIRILICA_VIDI(host, latin, LATIN1250_TO_CYRILIC1251(latin), cyrillic, CYRILIC1251_TO_LATIN1250(cyrillic));
}

void TEST_CIRILICA_VIDI(DemoHost& host, const QByteArray& latin, const QByteArray& latinConverted,
                        const QByteArray& cyrillic, const QByteArray& cyrillicConverted)
{
    const ScriptFont oFontl = FO_LAT(14, u"Consolas"_s), oFontc = FO_CYR(14, u"Consolas"_s);
    host.showWindow(u"DEMO :: LATINICA U ĆIRILICU - ČIRILICA U LATINICU"_s,
                    {
                        words(2, u"LATINICA PREVEDENA U ĆIRILICU"_s),
                        words(3, u"u kodu napisano Serbian Latin tastaturom:"_s),
                        sample(4, latin, oFontl),
                        words(6, u"u kodu konvertovano u Serbian Cyrilic:"_s),
                        sample(7, latinConverted, oFontc),
                        code(8.3, u"cString_cyrilic := Latin1250_TO_Cyrilic1251(cString_latin)"_s),
                        words(10, u"ĆIRILICA PREVEDENA U LATINICU"_s, Colour::DarkRed),
                        words(11, u"u kodu napisano Serbian Cyrilic tastaturom:"_s),
                        sample(12, cyrillic, oFontc, Colour::DarkRed),
                        words(14, u"u kodu konvertovano u Serbian Latin:"_s),
                        sample(15, cyrillicConverted, oFontl, Colour::DarkRed),
                        code(16.3, u"cString_latin := Cyrilic1251_TO_Latin1250(cString_cyrilic)"_s),
                        words(19, u"Da bi ovaj demo ispravno radio Windows mora biti podešen"_s),
                        words(20, u"u delu za regionalno setovanje na Serbian Latin code page."_s),
                    });
}

void DOBIJANJE_HEX_KODOVA_ANSI_SLOVA(DemoHost& host)
{
    STAMPAJ(host, QString::fromLatin1(text::encode(u"ŠšĐđČčĆćŽž").toHex(' ').toUpper()).split(u' '));
}

void STAMPAJ(DemoHost& host, const QStringList& aHex)
{
    const QStringList blank{u" "_s};
    host.showListing(blank + aHex + blank);
}

void _TEST_UNICODE__TO_CYR_LAT(DemoHost& host)
{
    TEST_UNICODE__TO_CYR_LAT_HELP(host);
    const QString UTF8a = u"ЉЊЕРТЗУИОПШЂАСДФГХЈКЛЧЋЖЅЏЦВБНМљњертзуиопшђасдфгхјклчћжѕџцвбнм"_s;
    const QString keys = u"QWERTZUIOPŠĐASDFGHJKLČĆŽYXCVBNM"_s;
    const QString UTF8 = u"(UTF-8) ŠĐČĆŽ - QWXY --- ШЂЧЋЖ - ЉЊЏЅ"_s;
    const QString UTF16 = u"(UTF16) ŠĐČĆŽ - QWXY --- ШЂЧЋЖ - ЉЊЏЅ   "_s;
    TEST_UNICODE__TO_CYR_LAT(host, UTF8a.toUtf8(), fieldDrawing(502, 43, {UTF8a, keys + keys.toLower()}));
    TEST_UNICODE__TO_CYR_LAT(host, UTF8.toUtf8(), fieldDrawing(277, 32, {UTF8}));
    TEST_UNICODE__TO_CYR_LAT(host, UTF16.toUtf8(), fieldDrawing(276, 30, {UTF16.trimmed()}));
}

void TEST_UNICODE__TO_CYR_LAT(DemoHost& host, const QByteArray& utf8, const QByteArray& unicodeslika)
{
    const ScriptFont oFontLat = FO_LAT(12, u"Consolas"_s), oFontCyr = FO_CYR(12, u"Consolas"_s);
    const qsizetype firstRow = utf8.size() > 60 ? utf8.size() / 2 : utf8.size();
    const QByteArray cyrillic = UTF8_TO__CYRILIC1251(utf8), latin = UTF8_TO__LATIN1250(utf8);
    QList<DemoLine> lines{
        words(10, u"Prikaz UTF-8/UTF-16 stringa preuzetog iz SQL database: %1 char"_s.arg(utf8.size())),
        sample(11.3, ' ' + utf8.left(firstRow).trimmed(), oFontLat),
        sample(12.5, ' ' + utf8.mid(firstRow, 100).trimmed(), oFontLat),
        words(14, u"Posle konverzije UTF-8/UTF-16 stringa u Serbian Cyrilic: %1 char"_s.arg(cyrillic.size())),
        sample(15.3, ' ' + cyrillic, oFontCyr, Colour::DarkRed),
        code(16.5, u"cCYR := UTF8_TO__Cyrilic1251(cUTF)"_s),
        words(18, u"Posle konverzije UTF-8/UTF-16 stringa u Serbian Latin: %1 char"_s.arg(latin.size())),
        sample(19.3, ' ' + latin, oFontLat),
        code(20.5, u"cLAT := UTF8_TO__Latin1250(cUTF)"_s),
        words(23, u"Da bi ovaj demo ispravno radio Windows može biti podešen u delu za regionalno setovanje"_s),
        words(24,
              u"na bilo koju kodnu stranu: na Serbian Latin ili Serbian Cyrilic ili bilo koju postojeću code page."_s),
    };
    if (!unicodeslika.isEmpty())
        lines << words(5, u"Prikaz UTF-8/UTF-16 stringa u polju SQL database: "_s)
              << DemoLine{.row = 6, .drawing = unicodeslika};
    host.showWindow(u"UTF8-TO-Serbian Cyrilic and UTF-8-TO-Serbian Latin"_s, lines);
}

void MAKE_RTF(libraries::Host& host, const QString& RTF_fajl, const QByteArray& SERBIANCYRILIC)
{
    RichText document = SETUP_RTF(host, RTF_fajl, SERBIANCYRILIC);
    COVER_PAGE(document, host.now().date(), SERBIANCYRILIC.toUpper() == "YES");
    const bool made = document.xEnd().hFile >= 0;
    report(host, made, {RTF_fajl}, made ? u"Formiran RTF dokument"_s : u"Nije Formiran RTF dokument"_s);
}

void RTF_START(DemoHost& host, const QString& RTF_fajl)
{
    const QString file = RTF_fajl.contains(u'.') ? RTF_fajl : RTF_fajl + u".rtf"_s; // as the writer names it
    if (!QFileInfo::exists(host.native(file))) {
        host.writeIni(u"RTF.INI"_s, u"SERBIAN"_s, u"CYRILIC"_s, u"YES"_s);
        MAKE_RTF(host, file, host.readIni(u"RTF.INI"_s, u"SERBIAN"_s, u"CYRILIC"_s).toLatin1());
    }
    if (QFileInfo::exists(host.native(file)))
        host.openDocument(file);
    else
        report(host, false, {u"Nema fajla:"_s, file}, u"Greška"_s);
}

} // namespace kalderixu
