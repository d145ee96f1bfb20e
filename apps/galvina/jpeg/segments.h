// A JPEG file as its segments up to the image data.
#pragma once

#include <QByteArray>
#include <QIODevice>
#include <QSize>

#include <optional>
#include <vector>

namespace galvina::jpeg {

enum Marker : quint8 { SOF0 = 0xC0, SOF1, SOF2, APP0 = 0xE0, APP1, APP2, APP13 = 0xED, APP14, APP15, COM = 0xFE };

struct Segment {
    static constexpr qsizetype largest = 65533;

    quint8 marker = 0;
    QByteArray data; // without marker and length

    bool isExif() const;
    bool isXmp() const;
    bool isExtendedXmp() const; // what has no room in the first segment: depth maps, second pictures, long histories
    bool isIptc() const;
    bool isColourProfile() const;
    bool isPictureIndex() const; // see picture_index.h
    bool isMetadata() const { return (marker >= APP0 && marker <= APP15) || marker == COM; }
    bool operator==(const Segment&) const = default;
};
using Segments = std::vector<Segment>;

struct Frame {
    quint8 marker = 0; // 0 = the file has no frame header
    QSize size = {0, 0};
    int components = 0;

    bool hasSizeOf(const Frame& other) const { return size == other.size || size == other.size.transposed(); }
};
Frame frameOf(const Segments& segments);

// Leaves the device at the start of the image data. Nothing = no JPEG file, or one that ends before them.
std::optional<Segments> readHead(QIODevice& device);

struct File {
    Segments segments;
    QByteArray rest; // from the first scan to the file's end

    static std::optional<File> parse(const QByteArray& bytes);
    QByteArray bytes() const;
    // What follows the picture's end: phones keep further pictures and films there. Nothing = it has no end.
    std::optional<QByteArray> trailer() const;
};

} // namespace galvina::jpeg
