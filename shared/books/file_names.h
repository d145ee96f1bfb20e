// The names of the files that cards, books and lists are written to. None of them can lead out of its folder.
#pragma once

#include "platform/files/html_page.h"
#include "platform/tables/row.h"

#include <QSet>

namespace books {

// A name from the tables as a part of a file name.
namespace html {
QString SREDI_NAZIV(const QString& name, const QString& characterSet = files::LANGUAGE()); // "Novi_Sad"
}
namespace txt {
QString SREDI_NAZIV(const QString& name); // "Novi Sad"
}

QString printFile(QStringView name);                            // in the folder TXT of the program folder
QString cardFile(const tables::Row& machine, QStringView name); // there too, with the code before the name

enum class Format { Html, Text };

// One file for each venue, in one folder for each city: "[Nis]\[Bar]___[Nis]___[Alfa].HTML".
class VenueFiles {
public:
    VenueFiles(QString folder, Format format);

    QString cityFolder(const tables::Row& machine) const;
    // Never the same path twice: where two names are cleaned to one, the later gets a number.
    QString next(const tables::Row& machine);

private:
    QString part(const tables::Row& machine, tables::Field field) const;

    QString folder_;
    Format format_;
    QString characterSet_ = files::LANGUAGE();
    QSet<QString> taken_;
};

} // namespace books
