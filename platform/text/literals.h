// Lets every file write its texts as u"..."_s.
#pragma once

#include <QString>

using namespace Qt::StringLiterals;
