#include "platform/tables/batch.h"

#include "platform/tables/change.h"

#include <QDir>

#include <deque>
#include <stdexcept>

namespace tables {

struct Batch::Work {
    struct Step {
        std::shared_ptr<OpenTable> table;
        Row row; // without a record number: to be appended
        bool onlyIfUnchanged = false;
        QString finishedFile;
    };
    QString folder;
    std::deque<Step> steps;
    Result result; // of what was handed over

    void add(Step step);
    Result commit();
    Result appendRun(Change& change, size_t& place) const;
};

void Batch::Work::add(Step step)
{
    if (!step.table || !step.table->file)
        result = {Outcome::Missing, QStringLiteral("a table of the batch is not open")};
    else if (QDir::cleanPath(folder) != step.table->folder->path())
        throw std::logic_error("a batch takes tables of its own folder");
    else
        steps.push_back(std::move(step));
}

// Neighbouring rows for one table go in one write.
Result Batch::Work::appendRun(Change& change, size_t& place) const
{
    constexpr qsizetype Enough = 1'000'000;
    const Step& first = steps[place];
    QByteArray rows;
    for (; place < steps.size() && rows.size() < Enough; ++place) {
        const Step& step = steps[place];
        if (step.table != first.table || step.row.exists() || !step.finishedFile.isEmpty())
            break;
        if (step.row.bytes().size() != step.table->rowLength())
            throw std::logic_error("a row of another table");
        rows += step.row.bytes();
    }
    return change.append(*first.table, std::span(rows.constData(), size_t(rows.size())));
}

Batch::Batch(const QString& folder) : work_(std::make_unique<Work>())
{
    work_->folder = folder;
}

Batch::~Batch() = default;

void Batch::store(Table& table, const Row& row, bool onlyIfUnchanged)
{
    if (row.exists())
        work_->add({table.open_, row, onlyIfUnchanged, {}});
}

void Batch::append(Table& table, const Row& row)
{
    work_->add({table.open_, Row(row.structure(), 0, row.bytes()), false, {}});
}

void Batch::replaceFile(Table& table, const QString& finishedFile)
{
    work_->add({table.open_, {}, false, finishedFile});
}

Result Batch::Work::commit()
{
    Change change(*steps.front().table->folder, true);
    Result result = change.result();
    for (size_t place = 0; place < steps.size() && result;) {
        const Step& step = steps[place];
        if (!step.finishedFile.isEmpty())
            result = change.replace(*step.table, step.finishedFile);
        else if (step.row.exists())
            result = change.store(*step.table, step.row, step.onlyIfUnchanged);
        else {
            result = appendRun(change, place);
            continue;
        }
        ++place;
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
