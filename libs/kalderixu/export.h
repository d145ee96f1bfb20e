// Marks what the library KALDERIXU shows to the programs that link it.
#pragma once

#include <QtGlobal>

#ifdef kalderixu_EXPORTS
#define KALDERIXU_API Q_DECL_EXPORT
#else
#define KALDERIXU_API Q_DECL_IMPORT
#endif
