// A company gets the number of another one, or a venue a new code, in all tables that hold it.
#pragma once

#include <QString>

namespace companies {

// Whether machines, now or formerly, or venues belong to that number: also when its company is not in the register.
bool isInUse(const QString& folder, const QString& number);

// The machines, readings and venues of one company pass to another one, and its own row leaves the register.
void ZAMENA_BROJA_FIRME(const QString& folder);

void ZAMENA_BROJA_OBJEKTA(const QString& folder);

} // namespace companies
