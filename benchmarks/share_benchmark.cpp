// Counts what the papers and packages of all machines ask of the disk. On a share each read is a way to the server and
// back, so that time is lost there which no clock on a local disk shows.
#include "apps/package/edition/package_files.h"
#include "apps/package/exchange/company_package.h"
#include "apps/package/exchange/import.h"
#include "apps/package/readings/reading.h"
#include "apps/vodevad/books/book_prints.h"
#include "apps/vodevad/control_tables/control_table.h"
#include "apps/vodevad/period_reports/machine_totals.h"
#include "benchmarks/benchmark.h"
#include "platform/tables/batch.h"
#include "platform/tables/remake.h"
#include "platform/text/clock.h"
#include "samples/samples.h"
#include "shared/accounts/reading/item_calculation.h"
#include "shared/accounts/steps/recalculation.h"
#include "shared/database/fields.h"
#include "shared/database/layouts.h"
#include "testing/failing_disk.h"

using tables::Row;
using tables::Table;

namespace {

struct Traffic {
    qint64 reads = 0;
    qint64 bytes = 0; // written ones too
};

class CountedFile : public tables::StorageFile {
public:
    CountedFile(std::unique_ptr<StorageFile> file, Traffic& traffic) : file_(std::move(file)), traffic_(traffic) {}

    qint64 size() const override { return file_->size(); }
    qint64 read(qint64 offset, std::span<char> into) const override
    {
        const qint64 length = file_->read(offset, into);
        ++traffic_.reads;
        traffic_.bytes += length;
        return length;
    }
    bool write(qint64 offset, std::span<const char> bytes) override
    {
        traffic_.bytes += std::ssize(bytes);
        return file_->write(offset, bytes);
    }
    bool resize(qint64 size) override { return file_->resize(size); }
    bool flush() override { return file_->flush(); }
    QString error() const override { return file_->error(); }
    bool isInPlace() const override { return file_->isInPlace(); }

private:
    std::unique_ptr<StorageFile> file_;
    Traffic& traffic_;
};

class CountedDisk : public tables::OtherStation, public Traffic {
public:
    CountedDisk() : OtherStation(tables::disk()) {}

    std::unique_ptr<tables::StorageFile> open(const QString& path, Mode mode, QString* error) override
    {
        std::unique_ptr<tables::StorageFile> file = OtherStation::open(path, mode, error);
        return file ? std::make_unique<CountedFile>(std::move(file), *this) : nullptr;
    }
    QString locate(const QString& path) const override { return tables::disk().locate(path); }
};

// Readings that follow the last ones of the company package, each `step` machines behind the one before.
void makePackage(int readings)
{
    const Table machines(package::packageFolder(), package::SOLVAR);
    const QDate day = text::today().addMonths(1);
    const tables::TableLayout layout{"A.INC", package::SOLVAR.fields};
    const tables::RecordNumber step = machines.count() / tables::RecordNumber(readings);
    must(bool(tables::remakeTable(
             package::packageFolder(), layout,
             [&](const tables::AddRow& add) {
                 for (int i = 0; i < readings; ++i) {
                     const Row last = machines.row(1 + step * tables::RecordNumber(i));
                     Row row = package::newReading(last, day.startOfDay());
                     must(row.setHundredths(database::ULAZ1_, last.hundredths(database::ULAZ1_) + 100), "no counter");
                     accounts::OBRACUNAJ_JEDNU_STAVKU(accounts::ItemValues::of(last), row);
                     add(row);
                 }
             })),
         "no readings");
}

} // namespace

void measure(const QDir& folder)
{
    // 200 venues with five machines each. The accounts take 13 MB.
    const QString firm = folder.filePath(u"FIRME/FIRMA-01/2026"_s);
    samples::fill(firm, {.companies = 40, .venues = 5, .machines = 1000, .readings = 20});
    const settings::Period month = settings::periodOfBill({11, 2026});
    const auto place = protocol::Place::of(Table(firm, database::APS).row(1));

    CountedDisk disk;
    tables::useStorage(&disk);
    const auto count = [&](const char* name, int mostReads, int mostMegabytes, const std::function<bool()>& job) {
        disk.reads = disk.bytes = 0;
        must(job(), name);
        tell(name, double(disk.reads), mostReads, "reads", true);
        tell("", double(disk.bytes) / 1e6, mostMegabytes, "MB", true);
    };
    const auto billOfVenue = [&] {
        return period_reports::SVI_VODEVAD_U_OBJEKTU_ZA_PERIOD(firm, month, place).has_value();
    };
    count("bill of a venue", 160, 2, billOfVenue);
    count("bill of a company", 90, 15,
          [&] { return period_reports::SVI_VODEVAD_U_FIRMI_ZA_PERIOD(firm, month, place).has_value(); });
    count("full list", 90, 15,
          [&] { return period_reports::SVI_VODEVAD_U_FIRMI_ZA_PERIOD__SVE_FIRME(firm, month).has_value(); });
    count("control table", 100, 17, [&] { return control_tables::RADNI__SPISAK_SVIH_APARATA(firm, {}); });
    count("company package", 100, 8, [&] { return package::COMPANY_PACKAGE_MAKE1(firm); });
    makePackage(200);
    count("adding a package of 200 readings", 350, 17,
          [&] { return package::RODUZUVE_PACKAGES_APPEND_IN_DATABASE_FILE(firm, u"A.INC"_s).rows == 200; });
    for (const auto& [name, kind] :
         {std::pair("register book", books::CardKind::Register), std::pair("service book", books::CardKind::Service)})
        count(name, 50, 2, [&] {
            return books::writeBook(firm, {kind, books::Format::Text, database::Records::Live, u"APS", u"APX"},
                                    u"BOOK"_s);
        });
    count("all accounts calculated", 180, 60, [&] { return bool(accounts::OBRACUNAJ_RADNE_RACUNE(firm)); });
    {
        Table history(firm, database::APSI);
        tables::Batch batch(firm);
        Table(firm, database::APS).forEach([&](const Row& machine) {
            Row former = history.blank();
            former.copyFrom(machine);
            former.set(database::DATOTP_, month.from);
            batch.append(history, former);
            return true;
        });
        must(bool(batch.commit()), "no former places");
    }
    count("bill of a venue whose machines have moved", 180, 2, billOfVenue);
    tables::useStorage(nullptr);
}
