#include "platform/tables/remake.h"

#include "platform/tables/engine/new_place.h"
#include "platform/tables/engine/open_table.h"
#include "platform/tables/engine/table_header.h"
#include "platform/text/code_page.h"
#include "platform/text/literals.h"

namespace tables {

namespace {

constexpr QStringView coversExtension = u".CFG";
constexpr QStringView sourceExtension = u".SRC";

// The next label is written while the next table still lies beside the old one, and takes its place after the table.
// So a next label belongs to the table that is in place, unless another one still lies beside it.
class Label {
public:
    Label(Storage& storage, const QString& folder, const TableLayout& layout, QStringView extension)
        : storage_(storage), folder_(folder)
    {
        const QString table = QString::fromLatin1(layout.file);
        path_ = storage.find(folder, table.left(table.lastIndexOf(u'.')) + extension.toString());
        next_ = NewTable::pathBeside(path_);
        table_ = storage.find(folder, table);
    }

    QString read() const
    {
        constexpr qint64 Longest = 1000;
        std::unique_ptr<StorageFile> file;
        if (storage_.exists(next_) && !isTableToCome())
            file = storage_.open(next_, Storage::Mode::Read);
        if (!file)
            file = storage_.open(path_, Storage::Mode::Read);
        QByteArray bytes(Longest, ' ');
        const qint64 length = file ? file->read(0, std::span(bytes.data(), size_t(Longest))) : 0;
        return text::decode(bytes.left(std::max<qint64>(length, 0))).trimmed();
    }

    Result writeNext(const QString& label) const
    {
        QString error = folder_;
        const std::unique_ptr<StorageFile> file =
            storage_.flushFolder(folder_) ? storage_.open(next_, Storage::Mode::Create, &error) : nullptr;
        if (!file)
            return {Outcome::Failed, error};
        const QByteArray bytes = text::encode(label);
        if (!file->write(0, std::span(bytes.constData(), size_t(bytes.size()))) || !file->flush())
            return {Outcome::Failed, file->error()};
        return storage_.flushFolder(folder_) ? Result() : Result(Outcome::Failed, folder_);
    }

    // Puts a next label in its place, or drops it when its table never got there.
    Result settle() const
    {
        if (!storage_.exists(next_))
            return Outcome::Ok;
        const bool done =
            isTableToCome() ? storage_.remove(next_) : storage_.flushFolder(folder_) && storage_.replace(next_, path_);
        return done && storage_.flushFolder(folder_) ? Result() : Result(Outcome::Failed, path_);
    }

private:
    bool isTableToCome() const
    {
        const QString nextTable = NewTable::pathBeside(table_);
        return storage_.exists(nextTable) && isSecond(nextTable) != isSecond(table_);
    }

    std::optional<bool> isSecond(const QString& table) const
    {
        const auto file = storage_.open(table, Storage::Mode::Read);
        TableHeader header;
        return file && readHeader(*file, header) ? std::optional(header.state.isSecond()) : std::nullopt;
    }

    Storage& storage_;
    QString folder_, path_, next_, table_;
};

} // namespace

Result remakeTable(const QString& folder, const TableLayout& layout, const std::function<void(const AddRow&)>& fill,
                   const std::optional<Labels>& labels)
{
    return catchingReadFailure([&]() -> Result {
        Storage& storage = usedStorage();
        const QString where = usedStorage().locate(folder);
        const NewPlace place(storage, where, layout);
        if (!place.result())
            return place.result();
        const Label covers(storage, where, layout, coversExtension), source(storage, where, layout, sourceExtension);
        const auto settleLabels = [&] { // what a table covers last: as long as that waits, so does the next table
            const Result result = source.settle();
            return result ? covers.settle() : result;
        };
        if (const Result result = settleLabels(); !result)
            return result;

        TableHeader present;
        (void)place.look(present);
        NewTable next(storage, place.path(), Structure::of(layout), present.state.next());
        fill([&next](const Row& row) { next.add(row); });
        if (const Result result = next.finish(); !result)
            return result;
        const Folder::Hold hold(place.folder()); // no unfinished change of the old file may meet the new one
        if (!hold)
            return hold.result();
        Result result = labels ? covers.writeNext(labels->covers) : Result();
        if (result && labels)
            result = source.writeNext(labels->source);
        if (result && !storage.replace(next.path(), place.path()))
            result = {Outcome::Failed, place.path()};
        const Result settled = settleLabels();
        if (result || !settled)
            next.keep();
        if (!result)
            return result;
        return settled && storage.flushFolder(where) ? Result() : Result(Outcome::Failed, where);
    });
}

QString labelOf(const QString& folder, const TableLayout& layout)
{
    return Label(usedStorage(), usedStorage().locate(folder), layout, coversExtension).read();
}

QString sourceOf(const QString& folder, const TableLayout& layout)
{
    return Label(usedStorage(), usedStorage().locate(folder), layout, sourceExtension).read();
}

} // namespace tables
