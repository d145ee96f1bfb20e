#include "apps/package/worker/worker_work.h"

#include "apps/package/cards/counter_card.h"
#include "apps/package/cards/service_card.h"
#include "apps/package/viewer/package_list.h"
#include "platform/boxes/boxes.h"
#include "shared/database/fields.h"
#include "shared/database/refusal.h"
#include "shared/notes/dossier.h"

namespace package {

using database::okOrReport;
using tables::Row;

WorkerWork::WorkerWork(OpenPackage& package, Edition edition)
    : package_(package), edition_(edition), shown_(package.order()), count_(countText(package.table().count())),
      browse_(package.table(), shown_, packageColumns(CompanyRows::Marked))
{
    browse_.goFirst();
}

void WorkerWork::NEW_()
{
    const Row row = browse_.row();
    if (row.exists() && okOrReport(package_.addReading(row), package_.table().file()))
        browse_.go(package_.lastReading(row));
}

void WorkerWork::DEL_()
{
    const Row row = browse_.row();
    if (!row.exists() || browse_.cameBack()) // nobody is asked, so he has to see it
        return;
    if (isCompanyRow(row)) {
        boxes::C__GRESKA(u"You can not delete archived data;Ne može se brisati arhivski podatak"_s, u"STOP"_s);
        return;
    }
    const size_t position = size_t(browse_.position());
    if (!okOrReport(package_.remove(row.record()), package_.table().file()))
        return;
    if (const std::vector<tables::RecordNumber> left = shown_.records(); !left.empty())
        browse_.go(left[std::min(position, left.size() - 1)]);
    boxes::tone(2000);
}

void WorkerWork::EDIT_()
{
    if (browse_.current() != 0)
        COMPANY_PACKAGE_EDIT(package_, browse_.current(), edition_);
}

void WorkerWork::showService()
{
    if (const Row row = browse_.row(); row.exists())
        COMPANY_PACKAGE_SERVICE(row);
}

void WorkerWork::showDossier()
{
    if (const Row row = browse_.row(); row.exists())
        notes::DOSIJE_DOC(row.wholeText(database::ROBS_), dossierName(row));
}

void WorkerWork::extract(Extract what)
{
    show(package_.extract(what, browse_.row()));
    count_ += u'*';
}

void WorkerWork::SPISAK_SVI_VODEVAD()
{
    show(package_.order());
}

void WorkerWork::show(tables::Order rows)
{
    shown_ = std::move(rows);
    browse_.setOrder(shown_);
    browse_.goFirst();
    count_ = countText(browse_.count());
    boxes::tone(100);
}

} // namespace package
