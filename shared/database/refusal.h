// The box that says why a table could not be opened or written. Logic returns a tables::Result, `named()` where the
// caller cannot know which table refused; the screen hands it to one of these.
#pragma once

#include "platform/tables/result.h"

#include <QStringList>

namespace database {

// Held: the busy box with the result's own title, else with `title`. Any other refusal: an error box with the reason.
// Ok, and what the user did not want: nothing.
void reportRefusal(const tables::Result& result, const QString& title = {});

// What to say of a database that is missing with its folder: the drive or the share is gone.
QStringList databaseNotFound(const QString& folder);

// The same as a condition: true when the result is Ok, false after the box.
bool okOrReport(const tables::Result& result, const QString& title = {});

// The same with the short busy box of the register and the index builders, which holds only the table's title.
void reportRefusalBriefly(const tables::Result& result, QStringView boxTitle = u"Zauzet u mreži::");

} // namespace database
