#include "apps/package/cards/uncalled.h"

#include "apps/package/edition/package_files.h"
#include "shared/database/layouts.h"

namespace package {

OpenServiceBook START_DBF_NTX_SIFARNIKA()
{
    OpenServiceBook book{tables::Table(packageFolder(), SOLSER, tables::Access::Exclusive), {}};
    if (book.lines)
        book.order = book.lines.orderBy(database::byCodeAndService);
    return book;
}

} // namespace package
