// The list of operations from which a reading takes its kind.
#pragma once

#include "platform/windows/value.h"

namespace pick {

// The code that was taken, four characters; empty = cancelled. The list opens on the present one.
QString LISTA_TIPOVA(QStringView present);

// The same for the field OPIS_ of a row, which keeps its kind when the list is left without a choice.
void _LISTA_TIPOVA(windows::RowEditor& item);

} // namespace pick
