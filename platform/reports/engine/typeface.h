// The letters of a report, measured by a table of their widths: fast, and the same on screen, printer and PDF.
#pragma once

#include <QFont>
#include <QFontMetricsF>
#include <QStringList>

#include <vector>

namespace reports::engine {

QFont reportFont(int size, bool bold = false); // in units of the page; 32 is 9 points

// Widths are in ems: times the size of the font they give units of the page.
class Typeface {
public:
    explicit Typeface(bool bold);

    double width(QStringView text) const;
    double widestWord(QStringView text) const;
    void wrap(const QString& text, double room, QStringList& lines) const; // appends; a longer word is broken

private:
    double width(QChar letter) const;

    QFontMetricsF metrics_;
    mutable std::vector<float> widths_; // by character; negative = not asked for yet
};

struct Typefaces {
    Typeface plain{false};
    Typeface bold{true};
};

} // namespace reports::engine
