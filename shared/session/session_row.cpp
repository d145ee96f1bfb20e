#include "shared/session/session_row.h"

#include "platform/boxes/boxes.h"
#include "platform/files/move_file.h"
#include "platform/files/paths.h"
#include "platform/files/write_whole.h"
#include "platform/tables/maintenance.h"
#include "platform/text/code_page.h"
#include "platform/text/literals.h"
#include "platform/text/marked_text.h"
#include "shared/session/database_address.h"

#include <QElapsedTimer>
#include <QThread>

namespace session {
namespace {

using tables::Field;
using tables::FieldType;
using tables::Outcome;
using tables::Result;
using tables::Row;
using tables::Table;

constexpr Field DB_ADRESA_{"DB_ADRESA_"};
constexpr Field DB_FIRMA_{"DB_FIRMA_"};
constexpr Field DB_GODINA_{"DB_GODINA_"};
constexpr Field DB_NAZIV_{"DB_NAZIV_"};
constexpr Field DB_OBJEKT_{"DB_OBJEKT_"};

constexpr int addressWidth = 250;
constexpr tables::FieldSpec fields[] = {
    {DB_ADRESA_, FieldType::Text, addressWidth}, {DB_FIRMA_, FieldType::Text, 10},  {DB_GODINA_, FieldType::Text, 10},
    {DB_NAZIV_, FieldType::Text, 100},           {DB_OBJEKT_, FieldType::Text, 10},
};
constexpr tables::TableLayout SERVER{.file = "SERVER.DBF", .fields = fields};

QString tableFolder()
{
    return files::native(u"DBF"_s);
}

const QString place = u"DBF\\PLACES.TXT"_s; // one line: the program folder when the row was written

// Others read the full path. One that they could not read, or that is too long, is written as it lies in the program
// folder. Nothing = not even that helps.
std::optional<QString> storable(const DatabaseAddress& address)
{
    const auto fits = [](const QString& path) { return path.size() <= addressWidth; };
    const QString part = partBelow(files::GDE_EXE(), address);
    const bool isReadable = text::fits(address.text()) && fits(address.text());
    const QString path = text::toLatin1250(isReadable || part.isEmpty() ? address.text() : part);
    return fits(path) ? std::optional(path) : std::nullopt;
}

Result storeWithPatience(Table& table, Row& row)
{
    QElapsedTimer waited;
    waited.start();
    for (;;) {
        const Result stored = table.store(row);
        if (!(stored == Outcome::Held) || waited.elapsed() > 2000)
            return stored;
        QThread::msleep(20);
    }
}

} // namespace

StoredSession readSessionRow()
{
    const Table table(tableFolder(), SERVER, tables::Access::Reading);
    if (!table)
        return {.result = table.result(), .address = {}, .data = {}};
    const Row row = table.row(1);
    if (!row.exists())
        return {.result = Outcome::Missing, .address = {}, .data = {}};

    const QString written = text::fromLatin1250(row.text(DB_ADRESA_)).trimmed(), here = files::GDE_EXE();
    QString before = QString::fromUtf8(files::readWhole(place).value_or(QByteArray())).section(u'\n', -1);
    if (before.isEmpty()) // another program wrote the row: the drive may have got another letter
        before = driveOf(written).size() == 1 && driveOf(here).size() == 1 ? written.first(1) + here.sliced(1) : here;
    const DatabaseAddress address = addressNow(written, before, here);
    StoredSession stored{.result = Outcome::Ok, .address = address.text(), .data = {}, .formerProgram = before};
    const auto orFromAddress = [](const QString& value, const QString& part) { return value.isEmpty() ? part : value; };
    stored.data.folder = files::native(address.text());
    stored.data.firm = orFromAddress(row.text(DB_FIRMA_).trimmed(), address.firm());
    stored.data.year = orFromAddress(row.text(DB_GODINA_).trimmed(), address.year());
    stored.data.firmName = row.text(DB_NAZIV_).trimmed();
    stored.data.venue = row.text(DB_OBJEKT_);
    return stored;
}

Result storeSessionRow(const DataFolder& data)
{
    const std::optional<QString> address = storable(DatabaseAddress(data.folder));
    if (!address)
        return {Outcome::DoesNotFit, data.folder};
    if (!tables::tableExists(tableFolder(), SERVER)) {
        files::makeFolder(u"DBF"_s);
        if (const Result made = tables::createTable(tableFolder(), SERVER); !made)
            return made;
    }
    Table table(tableFolder(), SERVER);
    if (table.result() == Outcome::Damaged && !files::setAside(u"DBF\\SERVER.DBF"_s).isEmpty())
        return storeSessionRow(data); // its one row is known anew, so the start need not ask again
    if (!table)
        return table.result();
    const bool isNew = table.count() == 0;
    Row row = isNew ? table.blank() : table.row(1);
    row.set(DB_ADRESA_, *address);
    if (row.text(DB_ADRESA_) != *address) // the field is narrower in a table that another program has made
        return {Outcome::DoesNotFit, data.folder};
    row.set(DB_FIRMA_, data.firm);
    row.set(DB_GODINA_, data.year);
    row.set(DB_NAZIV_, data.firmName);
    row.set(DB_OBJEKT_, data.venue);
    const Result stored = isNew ? table.append(row) : storeWithPatience(table, row);
    if (!stored)
        return stored;
    (void)files::writeWhole(place, files::GDE_EXE().toUtf8());
    return table.close();
}

bool sessionRowOkOrReport(const Result& result, const QString& otherReason)
{
    const QString file = files::native(u"DBF\\SERVER.DBF"_s);
    if (result == Outcome::DoesNotFit)
        boxes::C_GRESKA(u"%1; ;The path is too long. Give its folders shorter names."
                        ";Putanja je predugačka. Dajte njenim folderima kraća imena."_s.arg(result.detail()),
                        u"Location Database - Lokacija Baze podataka"_s);
    else if (!result)
        boxes::C_GRESKA(file, result == Outcome::Missing ? u"Nije nađen fajl:"_s
                              : result == Outcome::Held  ? u"Zauzet u mreži fajl:"_s
                                                         : otherReason);
    return bool(result);
}

bool CREATE_SERVER_UPIS(const DataFolder& data)
{
    return sessionRowOkOrReport(storeSessionRow(data), u"Nije upisan fajl:"_s);
}

bool FI_SERVER_UPIS(const DataFolder& data)
{
    const bool isThere = tables::tableExists(tableFolder(), SERVER);
    return sessionRowOkOrReport(isThere ? storeSessionRow(data) : Outcome::Missing, u"Nije upisan fajl:"_s);
}

} // namespace session
