// The long texts of the main window's help boxes.
#pragma once

#include "platform/text/literals.h"

#include <QStringView>

namespace main_window {

extern const QStringView reportRules;
extern const QStringView madeOnRequest;

// Fonts of texts in Cyrillic letters
inline const QString CIR_TAHOMA_10 = u"10.Tahoma"_s;
inline const QString CIR_CALIBRI_10 = u"10.Calibri"_s;
inline const QString CIR_CONSOLAS_10 = u"10.Consolas"_s;
inline const QString CIR_VERDANA_10 = u"10.Verdana"_s;

inline const QString onRequest = u"Ugrađuje se po posebnom zahtevu\rInstalled on special request"_s;

} // namespace main_window
