#include "apps/vodevad/register/register_columns.h"

namespace register_list {

using namespace database;
using tables::Row;
using windows::Colours;

namespace {

windows::Column<RegisterContext> column(Field field, QStringView header, QStringView tooltip)
{
    return {.header = header,
            .tooltip = tooltip,
            .value = windows::field(field),
            .colour = [](const Row& machine, const RegisterContext&) { return BOJA_ZNAKA_HISTORY(machine); },
            .shown =
                [field](const RegisterContext& list) {
                    return qstrcmp(field.name, DATOTP_.name) == 0 ? list.records == Records::History
                                                                  : list.columns.shows(field);
                }};
}

const windows::Column<RegisterContext> table[] = {
    column(ROBS_, u"ŠIFRA;Code",
           u" Interna šifra uređaja       ;  Internal Code of unit       ;                              ;"
           "  * Color darkred:              ;    transfer mashine in history ;    aparat poslat u istoriju    ;"
           "  * Color darkgreen:            ;    Duplicate registry card     ;    Duplikat registar kartice     "),
    column(ROBN_, u"NAZIV APARATA,PLOČE,KUĆIŠTA,UREĐAJA;Name unit,motherboard,housing,equipment",
           u"Naziv aparata;Name Unit"),
    column(DATOTP_, u"History;date", u"Date of trnsfer in history;datum transfera u istoriju"),
    column(ROBK_, u"OPIS APARATA;Description", u"Opis aparata;Unit Description"),
    column(MESTO_, u"MESTO OBJEKTA;City of Object", u"Mesto objekta;City of Object (House)"),
    column(ADRESA_, u"ADRESA OBJEKTA;Adress of Object", u"Adresa objekta; Adress of Object (House)"),
    column(OBJEKAT_, u"OBJEKAT NAZIV-OPIS;Object Name-Description",
           u"Naziv ili oznaka objekta; Object Name-Description"),
    column(FIRMA_, u"FIRMA OBJEKTA;Company of Object", u"Firma;Company"),
    column(JMBR_, u"MATIČNI BROJ;Company ID number", u"Matični broj firme;Company Identification number"),
    column(GRUP_, u"GRUPA;Group", u"Grupa uređaja;Group of Unit"),
    column(SIFRA1_, u"ŠIFRA KUĆIŠTA;Housing code", u"Interna šifra kućišta; Internal Housing code"),
    column(SERBR1_, u"SER.BROJ KUĆIŠTA;Housing serial number ", u"Serijski broj kućišta;Housing serial nubmber"),
    column(TIP1_, u"TIP KUĆIŠTA;Type housing", u"Oznaka tipa kućišta; Type Housing"),
    column(SIFRA2_, u"ŠIFRA PLOČE;Code motherboard", u"Interna šifra ploče;Code motherboard"),
    column(SERBR2_, u"SER.BROJ PLOČE;Motherboard serial number", u"Serijski broj ploče;Motherboard serial number"),
    column(TIP2_, u"TIP PLOČE;Type Motherboard", u"Oznaka tipa ploče"),
};

} // namespace

const std::span<const windows::Column<RegisterContext>> registerColumns = table;

Colours BOJA_ZNAKA_HISTORY(const Row& machine)
{
    const QString mark = machine.text(ZNAK_);
    if (mark == u'+') // went into history
        return {windows::readableText, windows::darkRed};
    if (mark == u'D') // a duplicate
        return {windows::readableText, windows::darkGreen};
    return {windows::darkRed, windows::windowGround};
}

} // namespace register_list
