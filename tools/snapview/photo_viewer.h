// Shows the photos of a reading's counters, one at a time.
#pragma once

#include <QSize>
#include <QString>
#include <QStringList>

namespace snapview {

struct Wish {
    QString pattern;      // "...\FOTO\00123-20121124??.JPG": each "?" is one character or none, "*" is any text
    QSize size{800, 600}; // of the window
};
Wish fromArguments(const QStringList& arguments); // pattern, "/800x600", "/win"

QStringList photosFor(const QString& pattern); // by name

// Space shows and hides the file name; Enter leads to the next photo, Backspace to the one before, Esc out.
void show(const Wish& wish);

} // namespace snapview
