// The IPTC block of a JPEG file: datasets inside one resource of the APP13 segments.
#pragma once

#include <QByteArray>
#include <QStringList>

#include <optional>
#include <vector>

namespace galvina::jpeg {

QString tagText(const QByteArray& bytes); // of unknown encoding: UTF-8 where it is valid, else code page 1250

class Iptc {
public:
    Iptc() = default;
    explicit Iptc(const std::vector<QByteArray>& segmentData); // a long block goes on in further segments

    // Parts could not be read; writing the block anew would lose them.
    bool damaged() const { return damaged_; }

    // Datasets of record 2. New values take the place of the old ones, or go to the end; none removes the dataset.
    QStringList values(int number) const;
    void setValues(int number, const QStringList& values);

    // Texts are stored in code page 1250 while all of them fit and the file has none in UTF-8; else in UTF-8, marked.
    // Further segments hold what other programs keep there, such as paths. Nothing = too long for a segment.
    std::optional<std::vector<QByteArray>> segmentData() const;

private:
    struct Dataset {
        int record;
        int number;
        QByteArray stored;
        std::optional<QString> newText = {};

        bool isText() const { return record == 2 && number < 200; }
    };
    void readResources(const QByteArray& resources);
    void readDatasets(const QByteArray& block);
    QString textOf(const Dataset& dataset) const;
    bool needsUtf8() const;

    std::vector<Dataset> datasets_;
    QByteArray link_;
    QByteArray otherResources_;
    bool markedUtf8_ = false;
    bool foundUtf8_ = false; // many programs write it without the mark
    bool damaged_ = false;
};

} // namespace galvina::jpeg
