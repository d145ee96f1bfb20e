#include "apps/galvina/catalog/catalog.h"

#include "apps/galvina/catalog/catalog_dates.h"
#include "apps/galvina/images/image_tags.h"
#include "apps/galvina/images/image_types.h"
#include "apps/galvina/records/fields.h"
#include "platform/files/paths.h"
#include "platform/text/clock.h"
#include "platform/text/literals.h"

#include <QDir>
#include <QRandomGenerator>

#include <algorithm>
#include <variant>

#include <sqlite3.h>

namespace galvina {
namespace {

const QString defaultName = u"Default.lst"_s;

struct Source {
    QString path;
    TPhotoInfo photo;
};

using Value = std::variant<QString, double>;

struct Column {
    QString name;
    QStringView type;
    std::function<Value(const Source&)> value = {}; // none = it stays empty
};

// Blanks alone count as nothing, so that such a photo is found under "Empty".
QString stored(const QString& text)
{
    return text.trimmed().isEmpty() ? QString() : text;
}

Value lastWrite(const Source& source)
{
    const QDateTime written = QFileInfo(source.path).lastModified();
    const QDateTime moment = written.isValid() ? written : text::now();
    return catalogDate(moment.date(), moment.time());
}

// All but ID, in the order of the table.
std::vector<Column> makeColumns()
{
    std::vector<Column> all;
    for (const TagField& field : tagFields()) {
        all.push_back({u'a' + field.name.toString(), u"TEXT",
                       [text = field.text](const Source& s) { return stored(s.photo.tags.*text); }});
    }
    all.insert(
        all.end(),
        {{u"aFileName"_s, u"TEXT", [](const Source& s) { return s.path; }},
         {u"aFileSize"_s, u"INTEGER"},
         {u"aFileDate"_s, u"REAL"},
         {u"aLastWrite"_s, u"REAL", lastWrite},
         {u"aEXIFDate"_s, u"REAL", [](const Source& s) { return catalogDate(s.photo.tags.Date, s.photo.tags.Time); }},
         {u"aSize_X"_s, u"INTEGER"},
         {u"aSize_Y"_s, u"INTEGER"},
         {u"aSizeImg"_s, u"TEXT",
          [](const Source& s) { return u"%1x%2"_s.arg(s.photo.image.Size_X).arg(s.photo.image.Size_Y); }},
         {u"aImgTypeN"_s, u"INTEGER", [](const Source& s) { return double(GetImgTypeN(s.path)); }}});
    for (const QStringView name :
         {u"ExifVersion", u"FNumber", u"ISOSpeedRatings", u"ExposureTime", u"ApertureValue", u"MaxApertureValue",
          u"FocalLength", u"SceneCaptureType", u"ExposureProgram", u"Contrast", u"Saturation", u"Sharpness", u"Noise",
          u"Flash", u"FlashEnergy", u"BatteryLevel", u"TimeZoneOffset", u"WhiteBalance", u"DigitalZoomRatio"}) {
        const auto text = std::ranges::find(techFields(), name, &TechField::name)->text;
        all.push_back(
            {u'a' + name.toString(), u"TEXT", [text](const Source& s) { return stored(s.photo.tech.*text); }});
    }
    return all;
}

const std::vector<Column>& columns()
{
    static const std::vector<Column> all = makeColumns();
    return all;
}

int placeOf(const QString& column)
{
    const auto found = std::ranges::find_if(
        columns(), [&](const Column& known) { return known.name.compare(column, Qt::CaseInsensitive) == 0; });
    if (found == columns().end())
        throw std::logic_error("Not a column of the catalog");
    return int(found - columns().begin()) + 1;
}

QString SQL_DB_Create()
{
    QString sql = u"CREATE TABLE glvLIST (ID INTEGER PRIMARY KEY"_s;
    for (const Column& column : columns())
        sql += u", %1 %2"_s.arg(column.name, column.type);
    return sql + u')';
}

// One more comparison for a WHERE clause, with "?" for its value.
void SQL_Add_or_Replace(QString& current, const Comparison& comparison)
{
    const Column& column = columns()[placeOf(comparison.column) - 1];
    const QString left = !comparison.dateFormat.isEmpty()
                             ? u"TOSTRING(%1, '%2')"_s.arg(column.name, comparison.dateFormat)
                             : u"CAST(IFNULL(%1, 0) AS TEXT)"_s.arg(column.name);
    current += u" AND %1 = ? COLLATE ANYCASE"_s.arg(left);
}

using Statement = std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)>;

Statement prepare(sqlite3* database, const QString& sql)
{
    sqlite3_stmt* statement = nullptr;
    sqlite3_prepare_v2(database, sql.toUtf8().constData(), -1, &statement, nullptr);
    return {statement, sqlite3_finalize};
}

bool execute(sqlite3* database, const QString& sql)
{
    return sqlite3_exec(database, sql.toUtf8().constData(), nullptr, nullptr, nullptr) == SQLITE_OK;
}

bool bindValue(sqlite3_stmt* statement, int place, const Value& value)
{
    if (const double* number = std::get_if<double>(&value))
        return sqlite3_bind_double(statement, place, *number) == SQLITE_OK;
    const QByteArray text = std::get<QString>(value).toUtf8();
    return sqlite3_bind_text(statement, place, text.constData(), int(text.size()), SQLITE_TRANSIENT) == SQLITE_OK;
}

bool Fill_Update_DB_File(sqlite3_stmt* insert, const Source& source)
{
    for (int place = 1; const Column& column : columns()) {
        if (column.value && !bindValue(insert, place, column.value(source)))
            return false;
        ++place;
    }
    return sqlite3_step(insert) == SQLITE_DONE && sqlite3_reset(insert) == SQLITE_OK;
}

// SQLite's own NOCASE knows no letters beyond ASCII.
int compareInAnyCase(void*, int oneSize, const void* one, int otherSize, const void* other)
{
    return QString::fromUtf8(static_cast<const char*>(one), oneSize)
        .toLower()
        .compare(QString::fromUtf8(static_cast<const char*>(other), otherSize).toLower());
}

void sqlToString(sqlite3_context* context, int, sqlite3_value** arguments)
{
    const QString format = QString::fromUtf8(reinterpret_cast<const char*>(sqlite3_value_text(arguments[1])));
    const QByteArray text = TOSTRING(fromCatalogDate(sqlite3_value_double(arguments[0])), format).toUtf8();
    sqlite3_result_text(context, text.constData(), int(text.size()), SQLITE_TRANSIENT);
}

} // namespace

QString CatalogRow::text(const QString& column) const
{
    const int place = placeOf(column);
    const auto* bytes = reinterpret_cast<const char*>(sqlite3_column_text(statement_, place));
    return bytes ? QString::fromUtf8(bytes, sqlite3_column_bytes(statement_, place)) : u"0"_s;
}

double CatalogRow::number(const QString& column) const
{
    return sqlite3_column_double(statement_, placeOf(column));
}

Catalog::Catalog(const QString& folder) : folder_(folder) {}

Catalog::~Catalog()
{
    DB_Close();
}

bool Catalog::Fill_DB_FromFiles(const QStringList& files, FileProgress& progress)
{
    if (DB_OPEN() && execute(MainDB, u"BEGIN"_s) && insertRows(files, progress) && execute(MainDB, u"COMMIT"_s))
        return true;
    DB_Close();
    return false;
}

bool Catalog::insertRows(const QStringList& files, FileProgress& progress)
{
    const QString places = u", ?"_s.repeated(qsizetype(columns().size()));
    const Statement insert = prepare(MainDB, u"INSERT INTO glvLIST VALUES (NULL%1)"_s.arg(places));
    if (!insert)
        return false;
    for (const QString& file : files) {
        if (!progress.DoFileProcess(file))
            break;
        QString reason;
        const std::optional<TPhotoInfo> photo = LoadTagFromFile(file, &reason);
        if (photo && !Fill_Update_DB_File(insert.get(), {file, *photo}))
            return false;
        rows_ += photo.has_value();
        progress.ended(file, photo.has_value(), reason);
    }
    return true;
}

bool Catalog::select(const Filter& filter, const std::function<bool(const CatalogRow&)>& visit) const
{
    if (!DATABASE_CONNECTED())
        return false;
    QString sql = u"SELECT * FROM glvLIST WHERE TRUE"_s;
    QStringList values;
    for (const Alternatives& alternatives : filter) {
        sql += u" AND (FALSE"_s;
        for (const Condition& condition : alternatives) {
            sql += u" OR TRUE"_s;
            for (const Comparison& comparison : condition) {
                SQL_Add_or_Replace(sql, comparison);
                values += comparison.value;
            }
        }
        sql += u')';
    }
    const Statement query = prepare(MainDB, sql + u" ORDER BY ID"_s);
    if (!query)
        return false;
    for (int place = 1; const QString& value : std::as_const(values)) {
        if (!bindValue(query.get(), place++, value))
            return false;
    }
    int step = sqlite3_step(query.get());
    while (step == SQLITE_ROW && visit(CatalogRow(query.get())))
        step = sqlite3_step(query.get());
    return step == SQLITE_ROW || step == SQLITE_DONE;
}

// When the usual file is read-only or in use, one of our own takes its place.
bool Catalog::DB_OPEN()
{
    const auto number = [] { return QRandomGenerator::global()->bounded(9999); };
    return files::exact::makeFolder(folder_)
           && (DB_CREATE(defaultName) || DB_CREATE(u"%1-%2.lst"_s.arg(number()).arg(number())));
}

bool Catalog::DB_CREATE(const QString& name)
{
    DB_Close();
    const QString file = QDir(folder_).filePath(name);
    if (QFile::exists(file) && !(QFile::permissions(file) & QFile::WriteOwner && QFile::remove(file)))
        return false;
    file_ = file;
    // Nothing in the file outlives the next start, so it needs no journal and no waiting for the disk.
    return sqlite3_open(file.toUtf8().constData(), &MainDB) == SQLITE_OK
           && sqlite3_create_collation(MainDB, "ANYCASE", SQLITE_UTF8, nullptr, compareInAnyCase) == SQLITE_OK
           && sqlite3_create_function(MainDB, "TOSTRING", 2, SQLITE_UTF8, nullptr, sqlToString, nullptr, nullptr)
                  == SQLITE_OK
           && execute(MainDB, u"PRAGMA journal_mode = OFF; PRAGMA synchronous = OFF; "_s + SQL_DB_Create());
}

void Catalog::DB_Close()
{
    sqlite3_close(std::exchange(MainDB, nullptr));
    if (!file_.isEmpty() && QFileInfo(file_).fileName() != defaultName)
        QFile::remove(file_);
    file_.clear();
    rows_ = 0;
}

} // namespace galvina
