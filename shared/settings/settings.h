// The settings that the programs keep in the program folder: {file, section, key, default}. Without a default a
// setting is off, 0 or empty. `settings::logo.get()`, `settings::setOrReport(settings::logo, 3)`.
#pragma once

#include "platform/boxes/boxes.h"
#include "platform/files/setting.h"

namespace settings {

using Switch = files::Setting<bool>;
using Number = files::Setting<qint64>;
using Text = files::Setting<QString>;

inline constexpr QStringView KALDERIX_INI = u"KALDERIX.INI";
inline constexpr QStringView SOLVAR_INI = u"SOLVAR.INI";

// Main window
inline constexpr Number windowSize{KALDERIX_INI, u"GLAVNI", u"WINSIZE"}; // 1 = small, else the whole screen
inline constexpr Number logo{KALDERIX_INI, u"LOGO", u"LOGO"};            // number of the background picture
inline constexpr Switch toolbarShown{KALDERIX_INI, u"GLAVNI_TOOLBAR", u"TOOLBAR_REGISTRI"};

// Helper programs that are not installed; only 1 is on
inline constexpr Number nameMissingHelper{KALDERIX_INI, u"GLAVNI_MENI", u"PRIKAZ_NAZIVA_EXE_FAJLA_AKO_GA_NEMA"};
inline constexpr Number enableMissingHelper{KALDERIX_INI, u"GLAVNI_MENI", u"DISABLE_MENI_AKO_NEMA_EXE_FAJLA"};

// Language and fonts of the cards
inline constexpr Switch serbian{SOLVAR_INI, u"LANGUAGE", u"LOCAL"};
inline constexpr Text entryFont{SOLVAR_INI, u"FONT", u"get_font", u"11.Consolas Bold"};
inline constexpr Text labelFont{SOLVAR_INI, u"FONT", u"say_font", u"10.Consolas Bold"};
inline constexpr Text otherFont{SOLVAR_INI, u"FONT", u"all_font", u"10.Consolas Bold"};

// Report period; its dates are kept by the prompt that asks for them, boxes::PERIOD_DATUMA2
inline constexpr Number periodKind{SOLVAR_INI, u"UNIT_RACUN", u"Account_All_Period_Bill"}; // a Period::Kind
inline constexpr Number billMonth{SOLVAR_INI, u"UNIT_RACUN", u"Account_bill_month"};
inline constexpr Number billYear{SOLVAR_INI, u"UNIT_RACUN", u"Account_bill_year"};

// The account that the tree opens: 0 = all of it, else the items of the machine's present company
inline constexpr Number accountScope{SOLVAR_INI, u"UNIT_RACUN", u"Account_Full_or_Firm"};

// Reports and protocols: what is asked for, whether the protocol forms are printed or the report forms, and whether a
// venue's account is also written as XML and TXT. The menu turns them over (reports.h)
inline constexpr Switch askProtocolNumber{SOLVAR_INI, u"PROTOCOL_FOR_OBJECT", u"protocolbroj"};
inline constexpr Switch askProtocolPeriod{SOLVAR_INI, u"PROTOCOL_FOR_OBJECT", u"protocolperiod"};
inline constexpr Switch printProtocolForms{SOLVAR_INI, u"PROTOCOL_FOR_OBJECT", u"protocolreport"};
inline constexpr Switch writeProtocolXml{SOLVAR_INI, u"PROTOCOL_FOR_OBJECT", u"protocolXML"};
inline constexpr Number reportSorting{SOLVAR_INI, u"PROTOCOL_FOR_OBJECT", u"sortspisak"}; // a ReportOrder

// The program for the firm document; WRITE.EXE stands for that of the system
inline constexpr Text wordProcessor{KALDERIX_INI, u"SERBIAN", u"WORDPROCESSOR"};

// False after a box that names the file that could not be written.
template <class Value>
bool setOrReport(const files::Setting<Value>& setting, const std::type_identity_t<Value>& value)
{
    if (setting.set(value))
        return true;
    boxes::notWritten(setting.file.toString());
    return false;
}

} // namespace settings
