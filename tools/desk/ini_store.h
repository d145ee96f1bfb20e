// The settings file of a desk tool. It keeps order, comments, spelling and encoding; names know no letter case.
#pragma once

#include "platform/text/marked_text.h"

#include <QRect>
#include <QStringList>

#include <array>
#include <vector>

namespace desk {

// The number at the beginning of a text: decimal, or hexadecimal after "$". What is no number is 0.
int leadingNumber(QStringView text);
QString hexNumber(int number); // "$FF00"; a negative number has sixteen digits

QStringList trimmedLines(const QString& text); // empty ones too

class IniStore {
public:
    explicit IniStore(QString path); // a missing or unreadable file gives an empty store

    void reload(); // before a save, so that what others have changed in the file stays

    // A file that is there but could not be read as text is left as it is: that is a failure too.
    [[nodiscard]] bool save(QString* reason = nullptr) const;
    const QString& path() const { return path_; }

    void select(const QString& section);                                   // all that follows works in it
    QString read(const QString& key, const QString& otherwise = {}) const; // the key "?" gives all keys, parted by ";"
    int readNumber(const QString& key, int otherwise = 0) const;
    void write(const QString& key, const QString& value);
    void writeNumber(const QString& key, int value) { write(key, QString::number(value)); }
    using PlaceKeys = std::array<QString, 4>; // of a window: left, top, width, height
    QRect readPlace(const PlaceKeys& keys, const QRect& otherwise) const;
    void writePlace(const PlaceKeys& keys, const QRect& place);
    void remove(const QString& key);
    void rename(const QString& key, const QString& newKey);

private:
    struct Entry {
        qsizetype section; // 0 = above the first header
        QString key;
        QString value;
    };
    qsizetype find(const QString& key) const; // -1 = none

    QString path_;
    QString unreadable_; // why
    text::Encoding encoding_ = text::Encoding::Utf8;
    QStringList sections_;
    qsizetype selected_ = 0;
    std::vector<Entry> entries_;
};

} // namespace desk
