// The kinds of account items, as people pick them.
#pragma once

#include <QLatin1StringView>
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

// What the transfer to the history makes of a machine's last reading, if that counts as play.
inline constexpr QStringView endOfWork = u"====";

// What the operation of a reading (OPIS_) means for its money. Everything else counts as play.
enum class ReadingKind {
    Play,
    Zero,        // "ZERO": only sets new counter states, and has no profit
    Start,       // "INIT...": its profit is summed apart
    Test,        // "TEST...": likewise
    ClearMemory, // "CM...": the counters began again from zero
};
ReadingKind kindOf(QStringView operation);
ReadingKind kindOf(QLatin1StringView operation);

// Whether its profit is nobody's: that of start counters and tests.
inline bool isSummedApart(ReadingKind kind)
{
    return kind == ReadingKind::Start || kind == ReadingKind::Test;
}

// Whether counters that are lower than in the reading before are as they should be.
inline bool mayFall(ReadingKind kind)
{
    return kind == ReadingKind::Zero || kind == ReadingKind::ClearMemory;
}

// Where a list of them opens: on the item's own kind, else on the first.
size_t placeOfOperationType(QStringView kind);

} // namespace accounts
