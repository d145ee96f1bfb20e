// Operations of this folder that nothing calls.
#pragma once

#include <QString>

namespace collector_lists {

void RODUZUVE_SPISAK_APARATA_OBJEKTA(const QString& folder); // the lists as text files

void CSTAMPA1(const QString& file, const QString& title); // shows or prints a text file until the user leaves

} // namespace collector_lists
