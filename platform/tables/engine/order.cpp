#include "platform/tables/engine/open_table.h"
#include "platform/tables/engine/order_source.h"

#include <algorithm>

namespace tables {

namespace {

// The first beginning of the same length that comes after every key with this one; empty = none does.
QByteArray behind(QByteArray beginning, bool descending)
{
    const char last = descending ? '\0' : '\xFF';
    for (qsizetype i = beginning.size(); i-- > 0;) {
        if (beginning[i] != last) {
            beginning[i] = char(uchar(beginning[i]) + (descending ? -1 : 1));
            return beginning;
        }
        beginning[i] = descending ? '\xFF' : '\0';
    }
    return {};
}

bool toFirstOf(Sequence& rows, const QByteArray& range)
{
    if (range.isEmpty())
        return rows.toFirst();
    return rows.toBeginning(range) && rows.keyHere().startsWith(range);
}

bool toLastOf(Sequence& rows, const QByteArray& range)
{
    if (range.isEmpty())
        return rows.toLast();
    const QByteArray next = behind(range, rows.isDescending());
    const bool isThere = !next.isEmpty() && rows.toBeginning(next) ? rows.previous() : rows.toLast();
    return isThere && rows.keyHere().startsWith(range);
}

} // namespace

// Asks until the answer comes from one state of the table; an index that proves untrue is repaired on the way.
template <class Answer, class Body>
Answer Order::ask(Answer none, Body&& body) const
{
    const std::shared_ptr<OpenTable> table = source_ ? source_->table.lock() : nullptr;
    if (!table || !table->file || source_->isEmpty)
        return none;
    for (;;) {
        bool isBroken = false;
        Answer answer = table->look([&] {
            Sequence& rows = source_->rows->ready(*table);
            Answer found = body(rows);
            isBroken = rows.isBroken();
            return found;
        });
        if (!isBroken)
            return answer;
    }
}

Order Order::rangeOfKey(const std::optional<QByteArray>& beginning) const
{
    Order range;
    if (!beginning)
        return range;
    auto source = std::make_shared<Source>(*source_);
    if (beginning->startsWith(source->beginning))
        source->beginning = *beginning;
    else if (!source->beginning.startsWith(*beginning))
        source->isEmpty = true;
    range.source_ = std::move(source);
    return range;
}

// The beginning of a key that such values name; nothing where the order has no key.
std::optional<QByteArray> Order::beginningOf(std::initializer_list<KeyValue> values) const
{
    const KeyExpression* const key = source_ ? source_->rows->key() : nullptr;
    return key ? std::optional(key->beginning(values)) : std::nullopt;
}

Order Order::range(std::initializer_list<KeyValue> values) const
{
    return rangeOfKey(beginningOf(values));
}

qint64 Order::count() const
{
    if (source_ && !source_->isEmpty && source_->beginning.isEmpty())
        return ask(qint64(0), [&](Sequence&) { return qint64(source_->table.lock()->header.state.count); });
    return qint64(records().size());
}

std::vector<RecordNumber> Order::records() const
{
    return ask(std::vector<RecordNumber>(), [&](Sequence& rows) {
        std::vector<RecordNumber> found;
        rows.collect(source_->beginning, 0, found);
        return found;
    });
}

std::vector<RecordNumber> Order::lastOfEach() const
{
    const std::optional<QByteArray> text = beginningOf({QString()});
    return ask(std::vector<RecordNumber>(), [&](Sequence& rows) {
        std::vector<RecordNumber> found;
        if (text)
            rows.collect(source_->beginning, text->size(), found);
        return found;
    });
}

RecordNumber Order::first() const
{
    return ask(RecordNumber(0),
               [&](Sequence& rows) { return toFirstOf(rows, source_->beginning) ? rows.record() : 0; });
}

RecordNumber Order::last() const
{
    return ask(RecordNumber(0), [&](Sequence& rows) { return toLastOf(rows, source_->beginning) ? rows.record() : 0; });
}

RecordNumber Order::seekKey(const std::optional<QByteArray>& wanted, bool orNext) const
{
    if (!wanted)
        return 0;
    const QByteArray& beginning = *wanted;
    const QByteArray& range = source_->beginning;
    return ask(RecordNumber(0), [&](Sequence& rows) -> RecordNumber {
        if (range.startsWith(beginning))
            return toFirstOf(rows, range) ? rows.record() : 0;
        if (beginning.startsWith(range)) {
            const bool isThere = rows.toBeginning(beginning) && rows.keyHere().startsWith(orNext ? range : beginning);
            return isThere ? rows.record() : 0;
        }
        const bool isBefore = (beginning < range) != rows.isDescending();
        return orNext && isBefore && toFirstOf(rows, range) ? rows.record() : 0;
    });
}

RecordNumber Order::seek(std::initializer_list<KeyValue> values) const
{
    return seekKey(beginningOf(values), false);
}

RecordNumber Order::seekNext(std::initializer_list<KeyValue> values) const
{
    return seekKey(beginningOf(values), true);
}

RecordNumber Order::after(RecordNumber record, qint64 steps) const
{
    return ask(RecordNumber(0), [&](Sequence& rows) -> RecordNumber {
        const QByteArray& range = source_->beginning;
        bool isThere = rows.toRow(record) && (range.isEmpty() || rows.keyHere().startsWith(range));
        for (qint64 left = std::abs(steps); isThere && left > 0; --left)
            isThere =
                (steps > 0 ? rows.next() : rows.previous()) && (range.isEmpty() || rows.keyHere().startsWith(range));
        return isThere ? rows.record() : 0;
    });
}

} // namespace tables
