#include "apps/package/edition/package_files.h"

#include "platform/files/paths.h"
#include "platform/text/literals.h"
#include "shared/machine_tables/layouts.h"

namespace package {

const tables::TableLayout SOLVAR = database::ZUDUVEZE_DBF("SOLVAR.DBF");
const tables::TableLayout SOLVAR_I = database::ZUDUVEZE_DBF("SOLVAR_I.DBF");
const tables::TableLayout SOLSER{"SOLSER.DBF", database::APX.fields};
const tables::TableLayout SOLSER_I{"SOLSER_I.DBF", database::APX.fields};

QString packageFolder()
{
    return files::GDE_EXE() + u"\\RODUZUVE"_s;
}

QString archiveFolder()
{
    return packageFolder() + u"\\ARHIVA"_s;
}

QString inPackageFolder(const tables::TableLayout& table)
{
    return inPackageFolder(QString::fromLatin1(table.file));
}

QString inPackageFolder(QStringView file)
{
    return u"%1\\%2"_s.arg(packageFolder(), file);
}

QString inTransferFolder(const tables::TableLayout& table)
{
    return inTransferFolder(QString::fromLatin1(table.file));
}

QString inTransferFolder(QStringView file)
{
    return u"%1\\%2"_s.arg(transferFolder, file);
}

bool isCompanyRow(const tables::Row& row)
{
    const QString mark = row.text(database::ZNAK_);
    return mark == companyMark || mark == sentMark;
}

tables::Result checkLayout(const tables::Table& table, const tables::TableLayout& layout)
{
    if (!table)
        return table.result();
    if (*table.structure() != *tables::Structure::of(layout))
        return {tables::Outcome::Damaged, table.file() + u": the table does not have the fields of a package"_s};
    return {};
}

} // namespace package
