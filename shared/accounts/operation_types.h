// The kinds of account items, as people pick them.
#pragma once

#include <QStringView>

#include <array>

namespace accounts {

struct OperationType {
    QStringView code; // four characters, as OPIS_ takes it
    QStringView english;
    QStringView serbian;
};
extern const std::array<OperationType, 10> operationTypes;

// The kind of a new reading until somebody picks one; it isn't "PLAY".
inline constexpr QStringView newReadingKind = u"Play";

// Where a list of them opens: on the item's own kind, else on the first.
size_t placeOfOperationType(QStringView kind);

} // namespace accounts
