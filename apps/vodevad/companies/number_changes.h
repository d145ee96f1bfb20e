// A company gets the number of another one, or a venue a new code, in all tables that hold it.
#pragma once

#include <QString>

namespace companies {

// The machines, readings and venues of one company pass to another one. Its own row leaves the register; what the other
// one lacks on its card comes from there.
void ZAMENA_BROJA_FIRME(const QString& folder);

void ZAMENA_BROJA_OBJEKTA(const QString& folder);

} // namespace companies
