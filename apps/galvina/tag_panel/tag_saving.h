// Writes tags into files, or removes them, as a job of the main window.
#pragma once

#include "apps/galvina/records/photo_info.h"

#include <QStringList>

namespace galvina {

class TForm_main;

// Several photos show the tags of one. Asks before those of the others are replaced; false = leave all as they are.
[[nodiscard]] bool mayReplaceTags(const QStringList& paths, const TTagInfo& values, const TTagInfo_Bool& apply);
// False = none of the photos that could take them has, and the user knows why.
bool SaveTag_TagInfo(TForm_main& window, const QStringList& paths, const TTagInfo& values, TTagInfo_Bool apply);
void deleteTags(TForm_main& window, const QStringList& paths); // asks first

// "2012.11.07" and "14:05:00", with any sign between the numbers. Null = the text is none.
QDate Form_Get_date(const QString& text);
QTime Form_Get_Time(const QString& text);

} // namespace galvina
