// Reads the EXIF block of a JPEG file and changes single values in place, so that nothing else in it moves: maker
// notes hold offsets that nobody can follow. Whatever points outside the block counts as missing.
#pragma once

#include <QByteArray>
#include <QDateTime>
#include <QHash>
#include <QSize>

#include <optional>

namespace galvina::jpeg {

class Exif {
public:
    explicit Exif(QByteArray segmentData);

    const QByteArray& segmentData() const { return data_; }

    QByteArray bytes(quint16 tag) const;             // of a text: up to its zero
    std::optional<double> number(quint16 tag) const; // the first of its values
    bool isText(quint16 tag) const;

    QString make() const;
    QString model() const;
    int orientation() const; // 0 = missing
    // When the picture was shot; where that is not known, digitized or last edited. Its zone is UTC only so that every
    // hour exists.
    QDateTime taken() const;

    // In each of the three date entries that the block has. They can hold different moments, so an entry takes only
    // what is new; one that holds no moment yet takes both with a new date.
    struct NewMoment {
        QDate date;
        QTime time;
        bool isNewDate;
        bool isNewTime;
    };
    void setDateTime(const NewMoment& moment);
    void setOrientation(int value); // where the block has this entry
    void setPixelSize(QSize size);  // where the block has these entries
    void dropThumbnail();           // viewers then make their own

private:
    struct Entry {
        quint16 type;
        qsizetype at; // of the value
        qsizetype size;
    };
    void readDirectory(qsizetype offset);
    quint32 read(qsizetype at, int size) const;
    QDateTime momentOf(quint16 dateTag) const;
    void setNumber(quint16 tag, quint32 value);

    QByteArray data_;
    bool bigEndian_ = false;
    QHash<quint16, Entry> entries_;
};

} // namespace galvina::jpeg
