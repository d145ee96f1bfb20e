// Dates and times in the user's own forms: written by a picture, and read as they are typed.
#pragma once

#include <QDate>
#include <QLocale>
#include <QString>

namespace dates {

QLocale userLocale(); // English where the user has set none

// Date pictures know d to dddd, M to MMMM, yy and yyyy; time pictures h, hh, H, HH, m, mm, s, ss, t and tt.
// What stands between single quotes is copied.
QString formatDate(QDate date, const QString& picture);
QString formatTime(QTime time, const QString& picture);

QString shortDatePicture(); // the user's
QString longDatePicture();
QString timePicture();
QString withWholeYear(QString picture);

// A date as people type it, in the order of the picture: three numbers parted by anything, or 6 or 8 digits. With dots
// it is day, month and year whatever the picture, as everywhere in the suite, and with four digits in front the year
// comes first. A year of two digits is the one nearest to today. Invalid = it is no date.
QDate typedDate(const QString& typed, const QString& picture, QDate today);

} // namespace dates
