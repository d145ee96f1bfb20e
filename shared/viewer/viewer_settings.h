// HTML.INI in the program folder: the five programs that can show a page, and the one that the user has chosen.
#pragma once

#include <QString>

#include <array>

namespace viewer {

inline constexpr QStringView HTML_INI = u"HTML.INI";
inline constexpr int pathLength = 80; // a longer path is cut when it is read

struct Viewer {
    QStringView key;
    QStringView defaultPath;
    QStringView caption;
};
extern const std::array<Viewer, 5> viewers;

struct ViewerSettings {
    std::array<QString, 5> paths; // in the order of `viewers`
    QString active;               // a key; any other text means that none is chosen

    static ViewerSettings read();                                 // a missing file is made with the defaults
    [[nodiscard]] bool write(const ViewerSettings& before) const; // what differs

    QString* activePath(); // nullptr = none is chosen
};

// The path of the chosen viewer, which need not exist; empty = none.
QString PREUZMI_ADRESU_PROGRAMA_ZA_HTML();

bool isDefaultPath(const QString& path);

} // namespace viewer
