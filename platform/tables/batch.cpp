#include "platform/tables/batch.h"

#include "platform/tables/change.h"

#include <QDir>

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
        result = {Outcome::Missing, QStringLiteral("a table of the batch is not open")};
    return bool(result);
}

Batch::Batch(const QString& folder) : work_(std::make_unique<Work>())
{
    work_->folder = QDir::cleanPath(folder);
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
    if (last == nullptr || last->table != table.open_ || last->appended.isEmpty() || last->appended.size() > Work::Enough)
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
    Change change(*steps.front().table->folder, true);
    Result result = change.result();
    for (const Step& step : steps) {
        if (!result)
            return result;
        if (!step.finishedFile.isEmpty())
            result = change.replace(*step.table, step.finishedFile);
        else if (!step.appended.isEmpty())
            result = change.append(*step.table, step.appended);
        else
            result = change.store(*step.table, step.row, step.onlyIfUnchanged);
    }
    return result ? change.commit() : result;
}

Result Batch::commit()
{
    if (work_->steps.empty() || !work_->result)
        return work_->result;
    const Result result = told([&] { return work_->commit(); });
    if (result)
        work_->steps.clear();
    return result;
}

} // namespace tables
