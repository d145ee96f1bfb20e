#include "platform/tables/maintenance.h"

#include "platform/files/long_work.h"
#include "platform/tables/engine/change.h"
#include "platform/tables/engine/new_place.h"
#include "platform/tables/engine/new_table.h"
#include "platform/tables/engine/open_table.h"
#include "platform/text/literals.h"

#include <list>
#include <optional>
#include <stdexcept>

namespace tables {

// The way from a Table to the engine's side of it.
struct Maintenance {
    static OpenTable* open(const Table& table) { return table.isOpen() ? table.open_.get() : nullptr; }
};

namespace {

QString fileOf(const TableLayout& layout)
{
    return QString::fromLatin1(layout.file);
}

OpenTable& alone(Table& table)
{
    OpenTable* const open = Maintenance::open(table);
    if (open == nullptr || open->access != Access::Exclusive)
        throw std::logic_error("whole-table work needs an exclusive table");
    return *open;
}

struct Replacement {
    OpenTable* table;
    NewTable* next;
};

Result putInPlace(const std::vector<Replacement>& all)
{
    for (const Replacement& one : all)
        if (const Result result = one.next->finish(); !result)
            return result;
    // With one file in place the others must be there to follow it, by name too.
    Folder& folder = *all.front().table->folder;
    if (all.size() > 1 && !folder.storage().flushFolder(folder.path()))
        return {Outcome::Failed, folder.path()};
    Change change(folder, true);
    Result result = change.result();
    for (const Replacement& one : all)
        if (result)
            result = change.replace(*one.table, one.next->path());
    if (result) {
        for (const Replacement& one : all)
            one.next->keep(); // from here on the journal decides what becomes of it
        result = change.commit();
    }
    for (const Replacement& one : all)
        for (const auto& index : one.table->indexes)
            if (result && !index->makeTrue(*one.table))
                result = {Outcome::Failed, one.table->path + u": index not built"_s};
    return result;
}

// All fields by name, and the mark of deletion.
Result carry(const Row& from, Row& to)
{
    const bool allFit = to.copyFrom(from);
    to.setMarkedDeleted(from.markedDeleted());
    if (allFit)
        return Outcome::Ok;
    return {Outcome::DoesNotFit, u"row %1: a number is too large for its new field"_s.arg(from.record())};
}

// The first open builds what is missing.
Result buildIndexes(const QString& folder, const TableLayout& layout)
{
    Table table(folder, layout);
    if (!table)
        return table.result() == Outcome::Held ? Result() : table.result(); // then he who holds it builds them
    for (const auto& index : Maintenance::open(table)->indexes)
        if (!index->makeTrue(*Maintenance::open(table)))
            return {Outcome::Failed, table.file() + u": index not built"_s};
    return table.close();
}

} // namespace

bool tableExists(const QString& folder, const TableLayout& layout)
{
    return usedStorage().exists(usedStorage().find(usedStorage().locate(folder), fileOf(layout)));
}

Result createTable(Storage& storage, const QString& folder, const TableLayout& layout)
{
    const std::shared_ptr<Folder> whole = Folder::of(storage, folder);
    const Folder::Hold hold(*whole); // two stations that start at once make one table
    if (!hold)
        return hold.result();
    NewPlace place(storage, folder, layout);
    const auto structure = Structure::of(layout);
    TableHeader there;
    if (place.look(there) && there.state.count == 0 && *there.structure == *structure)
        return Outcome::Ok;
    if (!place.result())
        return place.result();
    NewTable next(storage, place.path(), structure);
    return place.take(next);
}

Result createTable(const QString& folder, const TableLayout& layout)
{
    return catchingReadFailure([&]() -> Result {
        if (const Result result = createTable(usedStorage(), usedStorage().locate(folder), layout); !result)
            return result;
        return buildIndexes(folder, layout);
    });
}

Result rewrite(const std::vector<Rewriting>& tables)
{
    return catchingReadFailure([&]() -> Result {
        std::list<NewTable> next;
        std::vector<Replacement> all;
        for (const Rewriting& one : tables) {
            OpenTable& open = alone(one.table);
            next.emplace_back(open.folder->storage(), open.path, open.header.structure);
            all.push_back({&open, &next.back()});
            one.table.forEach([&](const Row& row) {
                Row changed = row;
                if (one.change(changed))
                    next.back().add(changed);
                return true;
            });
        }
        return all.empty() ? Result() : putInPlace(all);
    });
}

Result rewrite(Table& table, const std::function<bool(Row&)>& change)
{
    return rewrite({{table, change}});
}

Result pack(Table& table, const std::function<bool(const Row&)>& isDead)
{
    return catchingReadFailure([&]() -> Result {
        OpenTable& open = alone(table);
        std::optional<NewTable> next; // only once a row goes: mostly none does
        table.forEach([&](const Row& row) {
            const bool stays = !row.markedDeleted() && !(isDead && isDead(row));
            if (!stays && !next) {
                next.emplace(open.folder->storage(), open.path, open.header.structure);
                open.eachRaw(1, row.record() - 1, [&](RecordNumber, const char* before) {
                    next->add(std::span(before, size_t(open.rowLength())));
                });
            }
            if (stays && next)
                next->add(row);
            return true;
        });
        return next ? putInPlace({{&open, &*next}}) : Result();
    });
}

Result rebuildIndexes(Table& table)
{
    return catchingReadFailure([&]() -> Result {
        OpenTable& open = alone(table);
        Result result;
        for (const auto& index : open.indexes) {
            files::stillWorking();
            if (!index->rebuild(open))
                result = {Outcome::Failed, open.path + u": index not built"_s};
        }
        return result;
    });
}

namespace {

struct EqualBytes {
    int from, to, length;
};

// Where two structures differ only in fields that one of them lacks, all others are carried over as they lie in the
// row, the deletion mark ahead of them. Nothing = some field has changed its kind or width.
std::optional<std::vector<EqualBytes>> equalBytes(const Structure& from, const Structure& to)
{
    std::vector<EqualBytes> runs{{0, 0, 1}};
    for (const Structure::Column& column : to.columns()) {
        const Structure::Column* old = from.find(QByteArrayView(column.name));
        if (old == nullptr)
            continue;
        if (old->type != column.type || old->width != column.width || old->decimals != column.decimals)
            return {};
        EqualBytes& last = runs.back();
        if (last.from + last.length == old->offset && last.to + last.length == column.offset)
            last.length += column.width;
        else
            runs.push_back({old->offset, column.offset, column.width});
    }
    return runs;
}

} // namespace

Result changeStructure(const QString& folder, const TableLayout& layout)
{
    return catchingReadFailure([&]() -> Result {
        Storage& storage = usedStorage();
        const QString path = storage.find(storage.locate(folder), fileOf(layout));
        Table old(path, Access::Exclusive);
        if (!old)
            return old.result();
        const auto structure = Structure::of(layout);
        if (!(*old.structure() == *structure)) {
            NewTable next(storage, path, structure);
            NewTable kept(storage, path.left(path.lastIndexOf(u'.')) + u".OLD"_s, old.structure());
            const std::optional<std::vector<EqualBytes>> equal = equalBytes(*old.structure(), *structure);
            QByteArray bytes(structure->rowLength(), ' ');
            Result carried;
            old.forEach([&](const Row& row) {
                if (equal) {
                    for (const EqualBytes& run : *equal)
                        std::copy_n(row.bytes().constData() + run.from, run.length, bytes.data() + run.to);
                }
                Row changed(structure, 0, equal ? bytes : QByteArray());
                if (!equal)
                    carried = carry(row, changed);
                next.add(changed);
                kept.add(row);
                return bool(carried);
            });
            if (!carried)
                return {carried.outcome(), path + u": "_s + carried.detail()};
            if (const Result result = kept.finish(); !result)
                return result;
            if (!storage.replace(kept.path(), kept.path().chopped(4)))
                return {Outcome::Failed, kept.path()};
            if (const Result result = putInPlace({{&alone(old), &next}}); !result)
                return result;
        }
        if (const Result result = old.close(); !result)
            return result;
        return buildIndexes(folder, layout);
    });
}

Result appendRows(Table& to, const Table& from, const std::function<bool(Row&)>& amend)
{
    return catchingReadFailure([&]() -> Result {
        OpenTable* const open = Maintenance::open(to);
        if (open == nullptr || !from.isOpen())
            return Outcome::Missing;
        constexpr qsizetype BlockLength = 1 << 20;
        Change change(*open->folder, true);
        Result result = change.result();
        QByteArray rows;
        const auto write = [&] {
            if (result && !rows.isEmpty())
                result = change.append(*open, std::span(rows.constData(), size_t(rows.size())));
            rows.resize(0);
        };
        if (!amend && *from.structure() == *to.structure()) {
            Maintenance::open(from)->eachBlock([&](RecordNumber, std::span<const char> block) {
                result = change.append(*open, block);
                return result ? RecordNumber(block.size() / size_t(open->rowLength())) : 0;
            });
            return result ? change.commit() : result;
        }
        from.forEach([&](const Row& row) {
            Row copy = to.blank();
            result = carry(row, copy);
            if (!amend || amend(copy))
                rows += copy.bytes();
            if (rows.size() >= BlockLength)
                write();
            return bool(result);
        });
        write();
        return result ? change.commit() : result;
    });
}

namespace {

// One number field summed over a run, in whole steps of its last decimal.
struct Sum {
    Field field;
    int decimals;
    qint64 total = 0;

    void add(const Row& row)
    {
        const qint64 value = row.scaled(field, decimals);
        if (value > 0 ? total > std::numeric_limits<qint64>::max() - value
                      : total < std::numeric_limits<qint64>::min() - value)
            throw std::overflow_error(std::string("sum too large in field ") + field.name);
        total += value;
    }
};

} // namespace

Result totalByKey(const Table& from, const Order& order, const char* key, std::span<const Field> summed, Table& into)
{
    return catchingReadFailure([&]() -> Result {
        if (!from.isOpen() || !into.isOpen())
            return Outcome::Missing;
        const std::optional<KeyExpression> expression = KeyExpression::parse(key, *from.structure());
        if (!expression)
            throw std::logic_error("a total by a key that the table does not have");
        OpenTable& target = *Maintenance::open(into);
        Change change(*target.folder, true);
        Result result = change.result();
        std::vector<Sum> sums;
        for (const Field field : summed)
            if (const Structure::Column* column = from.structure()->find(field))
                sums.push_back({field, column->decimals});

        Row total;
        QByteArray keyOfRun;
        const auto endRun = [&] {
            if (!result || !total.structure())
                return;
            for (Sum& sum : sums) {
                if (!total.setScaled(sum.field, sum.total, sum.decimals))
                    result = {Outcome::DoesNotFit, QString::fromLatin1(sum.field.name)};
                sum.total = 0;
            }
            if (result)
                result = change.append(target, total);
        };
        from.forEach(order, [&](const Row& row) {
            const QByteArray keyOfRow = expression->of(row.bytes().constData());
            if (!total.structure() || keyOfRow != keyOfRun) {
                endRun();
                total = into.blank();
                total.copyFrom(row);
                keyOfRun = keyOfRow;
            }
            for (Sum& sum : sums)
                sum.add(row);
            return bool(result);
        });
        endRun();
        return result ? change.commit() : result;
    });
}

} // namespace tables
