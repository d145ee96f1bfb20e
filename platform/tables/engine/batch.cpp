#include "platform/tables/batch.h"

#include "platform/tables/engine/change.h"
#include "platform/text/literals.h"

#include <QRandomGenerator>

#include <deque>
#include <stdexcept>

namespace tables {

struct Batch::Work {
    struct Step {
        std::shared_ptr<OpenTable> table;
        Row row;
        bool onlyIfUnchanged = false;
        QByteArray appended; // many rows, one after the other
        QString finishedFile;
    };
    static constexpr qsizetype Enough = 1'000'000; // for one write

    QString folder;
    quint64 id = QRandomGenerator::global()->generate64() | 1; // never 0
    std::deque<Step> steps;
    Result result; // of what was handed over

    bool takes(const std::shared_ptr<OpenTable>& table);
    Result commit();
};

bool Batch::Work::takes(const std::shared_ptr<OpenTable>& table)
{
    if (table && table->file && folder != table->folder->path())
        throw std::logic_error("a batch takes tables of its own folder");
    if (!table || !table->file)
        result = {Outcome::Missing, u"a table of the batch is not open"_s};
    return bool(result);
}

Batch::Batch(const QString& folder) : work_(std::make_unique<Work>())
{
    work_->folder = usedStorage().locate(folder);
}

Batch::~Batch() = default;

void Batch::store(Table& table, const Row& row, bool onlyIfUnchanged)
{
    if (row.exists() && work_->takes(table.open_))
        work_->steps.push_back({table.open_, row, onlyIfUnchanged, {}, {}});
}

void Batch::append(Table& table, const Row& row)
{
    if (!work_->takes(table.open_))
        return;
    Change::checkStructure(*table.open_, row);
    const Work::Step* const last = work_->steps.empty() ? nullptr : &work_->steps.back();
    if (last == nullptr || last->table != table.open_ || last->appended.isEmpty()
        || last->appended.size() > Work::Enough)
        work_->steps.push_back({table.open_, {}, false, {}, {}});
    work_->steps.back().appended += row.bytes();
}

void Batch::replaceFile(Table& table, const QString& finishedFile)
{
    if (work_->takes(table.open_))
        work_->steps.push_back({table.open_, {}, false, {}, finishedFile});
}

Result Batch::Work::commit()
{
    if (steps.empty() || !result)
        return result;
    Change change(*steps.front().table->folder, true, id);
    Result done = change.result();
    for (const Step& step : steps) {
        if (!done)
            return done;
        if (!step.finishedFile.isEmpty())
            done = change.replace(*step.table, step.finishedFile);
        else if (!step.appended.isEmpty())
            done = change.append(*step.table, step.appended);
        else
            done = change.store(*step.table, step.row, step.onlyIfUnchanged);
    }
    return done ? change.commit() : done;
}

Result Batch::commit(const std::function<void()>& fill)
{
    const Result result = catchingReadFailure([&]() -> Result {
        if (!fill)
            return work_->commit();
        const std::shared_ptr<Folder> folder = Folder::of(usedStorage(), work_->folder);
        const Folder::Hold hold(*folder);
        if (!hold)
            return hold.result();
        fill();
        return work_->commit();
    });
    if (result)
        work_->steps.clear();
    return result;
}

quint64 Batch::id() const
{
    return work_->id;
}

Result Batch::find(const QString& folder, quint64 id)
{
    const std::shared_ptr<Folder> whole = Folder::of(usedStorage(), usedStorage().locate(folder));
    const Folder::Hold hold(*whole); // nothing is unfinished from here on
    if (!hold)
        return hold.result();
    return whole->journal().wasFinished(id) ? Outcome::Ok : Outcome::Missing;
}

} // namespace tables
