#include "shared/machines/company_name.h"

#include "shared/database/fields.h"
#include "shared/database/layouts.h"
#include "shared/database/widths.h"

namespace machines {

using namespace database;

QString fullCompanyName(const tables::Table& companies, const QString& number, const QString& nameOfMachine)
{
    QString full = nameOfMachine;
    if (!companies || nameOfMachine.trimmed().isEmpty())
        return full;
    const tables::Order sameNumber =
        companies.orderBy(byCompanyNumber).range({keptIn(APFIR, FMBR_, number).leftJustified(20)});
    companies.forEach(sameNumber, [&](const tables::Row& company) {
        const QString registered = company.text(FNAME_);
        const bool isCut = keptIn(APS, FIRMA_, registered) == nameOfMachine.trimmed();
        if (isCut)
            full = registered;
        return !isCut; // old data hold two companies with one number
    });
    return full;
}

} // namespace machines
