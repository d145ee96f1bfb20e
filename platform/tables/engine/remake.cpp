#include "platform/tables/remake.h"

#include "platform/tables/engine/new_place.h"
#include "platform/tables/engine/open_table.h"
#include "platform/tables/engine/table_header.h"
#include "platform/text/code_page.h"
#include "platform/text/literals.h"

namespace tables {

namespace {

const QString coversExtension = u".CFG"_s;
const QString sourceExtension = u".SRC"_s;

struct LabelFile {
    Storage& storage;
    QString path;

    LabelFile(Storage& used, const QString& folder, const TableLayout& layout, const QString& extension)
        : storage(used), path(used.find(folder, QString::fromLatin1(layout.file).section(u'.', 0, -2) + extension))
    {
    }

    QString read() const
    {
        constexpr qint64 Longest = 1000;
        const std::unique_ptr<StorageFile> file = storage.open(path, Storage::Mode::Read);
        QByteArray bytes(Longest, ' ');
        const qint64 length = file ? file->read(0, std::span(bytes.data(), size_t(Longest))) : 0;
        return text::decode(bytes.left(std::max<qint64>(length, 0))).trimmed();
    }

    Result remove() const
    {
        return storage.exists(path) && !storage.remove(path) ? Result(Outcome::Failed, path) : Result();
    }

    Result write(const QString& label) const
    {
        const QString next = NewTable::pathBeside(path);
        storage.remove(next); // left by a process that was killed
        QString error;
        std::unique_ptr<StorageFile> file = storage.open(next, Storage::Mode::Create, &error);
        const QByteArray bytes = text::encode(label);
        if (!file || !file->write(0, std::span(bytes.constData(), size_t(bytes.size()))) || !file->flush())
            return {Outcome::Failed, file ? file->error() : error};
        file.reset(); // Windows renames no open file
        return storage.replace(next, path) ? Result() : Result(Outcome::Failed, path);
    }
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
        TableHeader present;
        (void)place.look(present);
        NewTable next(storage, place.path(), Structure::of(layout), present.state.next());
        fill([&next](const Row& row) { next.add(row); });
        if (const Result result = next.finish(); !result)
            return result;
        const Folder::Hold hold(place.folder()); // no unfinished change of the old file may meet the new one
        if (!hold)
            return hold.result();

        const LabelFile covers(storage, where, layout, coversExtension),
            source(storage, where, layout, sourceExtension);
        Result result = covers.remove();
        if (result)
            result = source.remove();
        if (result && !(storage.flushFolder(where) && storage.replace(next.path(), place.path())))
            result = {Outcome::Failed, place.path()};
        if (!result)
            return result;
        next.keep();
        if (labels)
            result = source.write(labels->source);
        if (result && labels)
            result = covers.write(labels->covers);
        return result && !storage.flushFolder(where) ? Result(Outcome::Failed, where) : result;
    });
}

QString labelOf(const QString& folder, const TableLayout& layout)
{
    return LabelFile(usedStorage(), usedStorage().locate(folder), layout, coversExtension).read();
}

QString sourceOf(const QString& folder, const TableLayout& layout)
{
    return LabelFile(usedStorage(), usedStorage().locate(folder), layout, sourceExtension).read();
}

} // namespace tables
