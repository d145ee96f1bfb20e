// The one written form of dates, and the form in which tables store them.
#pragma once

#include <QByteArray>
#include <QDate>
#include <QString>

namespace text {

QString dateText(QDate date); // "31.12.2024"; an empty date is "  .  .    "

// Reads "31.12.2024", "1.2.2024" and "1. 2. 2024."; an empty date for blanks and for what is no date:
// isEmptyDateText() tells these two apart.
QDate dateFromText(QStringView text);
bool isEmptyDateText(QStringView text);

QByteArray storedDate(QDate date); // "20241231"; an empty date is 8 blanks
QDate dateFromStored(QByteArrayView yyyymmdd);

inline QString DTOS(QDate date)
{
    return QString::fromLatin1(storedDate(date));
}

} // namespace text
