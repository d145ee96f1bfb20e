// What may be typed into a field, and how its value looks there. A rule of texts alone; entry_field.h is the widget.
#pragma once

#include "platform/windows/value.h"

#include <QString>

#include <optional>

namespace windows {

class Typing {
public:
    // `picture`: "9999999999.99", "99:99"; empty = by the kind, width and decimals.
    Typing(ValueKind kind, int width, int decimals, const QString& picture);

    QString shown(const QString& stored) const; // while nobody types; a value wider than its picture is whole
    QString start(const QString& stored) const; // as typing begins: without blanks and thousands' commas
    QString blank() const;                      // what an empty field shows: "  .  .    ", "  :  "

    // The text after a change by typing or pasting, put right: "," becomes ".", fixed signs come by themselves, what
    // does not fit is dropped at the cursor. False = no such text can be typed. `start` is what typing began with.
    bool accept(QString& text, int& cursor, const QString& start) const;

    // What is missing of a date comes from the one that typing began with. Nothing = not a value of this kind.
    std::optional<QString> finished(const QString& text, const QString& start) const;
    bool same(const QString& text, const QString& start) const; // no change that would need a store

    QString rule() const; // what a value that was refused must look like, for the user

    int characters() const { return characters_; } // that the field must have room for
    bool hasGroups() const { return groups_; }     // digits stand at fixed places and are typed over

private:
    bool acceptNumber(QString& text, int& cursor, const QString& start) const;
    bool acceptGroups(QString& text, int& cursor) const;

    ValueKind kind_;
    int decimals_; // of the stored value
    QString picture_;
    int characters_ = 0;
    int whole_ = 0;       // digits before the point
    int fraction_ = 0;    // and behind it
    bool groups_ = false; // digits parted by fixed signs: dates, "99:99"
};

} // namespace windows
