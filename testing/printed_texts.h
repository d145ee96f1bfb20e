// Lets a failed comparison show texts and dates as they read, not as their bytes. Lists of them follow by themselves.
#pragma once

#include <QDate>
#include <QDebug>
#include <QString>

#include <ostream>

inline void PrintTo(const QString& text, std::ostream* out)
{
    *out << QDebug::toString(text).toStdString();
}

inline void PrintTo(const QByteArray& bytes, std::ostream* out)
{
    *out << QDebug::toString(bytes).toStdString();
}

inline void PrintTo(QDate date, std::ostream* out)
{
    *out << QDebug::toString(date).toStdString();
}
