// What nothing calls.
#pragma once

#include <QByteArray>

namespace firm_document {

// A logo in the form that RTF\LOGORTF.RTF must have.
QByteArray LOGOFIRME();

} // namespace firm_document
