#include "platform/look/fonts.h"

#include "platform/text/literals.h"

#include <QFontDatabase>
#include <QFontMetricsF>
#include <QHash>
#include <QStringList>

#include <algorithm>
#include <cmath>

namespace windows {

namespace {

constexpr int smallest = 6;
constexpr int largest = 200;

struct Replacement {
    const char* face;
    const char* candidates; // the first that is installed, separated by ";"
    int stretch = 0;        // percent of their own width, for candidates that run wider than the face
};

// A face is used itself where it is installed.
constexpr Replacement replacements[] = {
    {"Courier", "Courier New;Liberation Mono;DejaVu Sans Mono"},
    {"Consolas", "Liberation Mono;DejaVu Sans Mono", 92},
    {"Lucida Console", "DejaVu Sans Mono;Liberation Mono"},
    {"Helv", "Arial;Liberation Sans;DejaVu Sans Condensed"},
    {"Arial", "Liberation Sans;DejaVu Sans Condensed"},
    {"Verdana", "DejaVu Sans;Liberation Sans"},
    {"Segoe UI", "Liberation Sans;DejaVu Sans Condensed"},
    {"MS Shell DLG 2", "Tahoma;Liberation Sans;DejaVu Sans Condensed"},
    {"Archivo Narrow", "Liberation Sans Narrow;DejaVu Sans Condensed"},
};

struct Face {
    QString family;
    int stretch = 0;
};

Face installedFace(const QString& wanted)
{
    if (QFontDatabase::hasFamily(wanted))
        return {wanted};
    const auto known = std::find_if(std::begin(replacements), std::end(replacements), [&](const Replacement& entry) {
        return wanted.compare(QLatin1String(entry.face), Qt::CaseInsensitive) == 0;
    });
    if (known == std::end(replacements))
        return installedFace(u"Helv"_s);
    for (const QString& candidate : QString::fromLatin1(known->candidates).split(QLatin1Char(';'))) {
        if (QFontDatabase::hasFamily(candidate))
            return {candidate, known->stretch};
    }
    return {};
}

void useFace(QFont& font, const QString& face)
{
    static QHash<QString, Face> known; // a window asks hundreds of times, and the system answers slowly
    const QString wanted = face.isEmpty() ? u"Helv"_s : face;
    auto found = known.constFind(wanted);
    if (found == known.constEnd())
        found = known.insert(wanted, installedFace(wanted));
    if (!found->family.isEmpty())
        font.setFamily(found->family);
    if (found->stretch) // setting 100 would widen a narrow face
        font.setStretch(found->stretch);
}

} // namespace

QFont suiteFont(const QString& text, qreal scale)
{
    const qsizetype point = text.indexOf(QLatin1Char('.'));
    QString face = text.mid(point + 1).simplified();
    const double points = point > 0 ? text.left(point).toDouble() : 0;

    QFont font;
    const auto takeStyle = [&face](const char* style) {
        const QString ending = QLatin1Char(' ') + QLatin1String(style);
        const bool has = face.endsWith(ending, Qt::CaseInsensitive);
        if (has)
            face.chop(ending.size());
        return has;
    };
    for (bool found = true; found;) {
        found = false;
        if (takeStyle("Bold")) {
            font.setBold(true);
            found = true;
        }
        if (takeStyle("Italic")) {
            font.setItalic(true);
            found = true;
        }
    }
    useFace(font, face);
    const double pixels = (points > 0 ? points : 8) * 96 / 72 * (scale > 0 ? scale : 1);
    font.setPixelSize(int(std::clamp(std::round(pixels), double(smallest), double(largest))));
    return font;
}

QFont fitted(const QFont& font, const QString& text, const QSizeF& box)
{
    QFont result = font;
    const QStringList lines = text.split(QLatin1Char('\n'));
    const auto fits = [&] {
        const QFontMetricsF metrics(result);
        const bool high = metrics.height() * double(lines.size()) <= box.height();
        return high && std::all_of(lines.begin(), lines.end(), [&](const QString& line) {
                   return metrics.horizontalAdvance(line) <= box.width();
               });
    };
    for (int size = font.pixelSize(); size > smallest && !fits(); --size)
        result.setPixelSize(size - 1);
    return result;
}

} // namespace windows
