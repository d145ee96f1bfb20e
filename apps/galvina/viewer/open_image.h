// A picture, the file that it came from, and what was done to it since. They are one value, so that no picture can be
// saved over the file of another.
#pragma once

#include "apps/galvina/images/image_file.h"

namespace galvina {

class OpenImage {
public:
    static std::optional<OpenImage> load(const QString& path, QString* reason = nullptr);

    const QString& path() const { return path_; }
    qint64 fileSize() const { return fileSize_; }
    const QImage& pixels() const { return picture_.image; } // as shown
    bool isDamaged() const { return picture_.damaged; }     // it cannot be saved anywhere

    void turn(Orientation turn);
    void setPixels(const QImage& pixels);

    bool isChanged() const { return !stored_ && (edited_ || !turn_.changesNothing()); } // since it was last stored
    bool savesLosslessly() const; // a JPEG file that was only turned or mirrored

    // False = the file is as it was. After save() the image is to be loaded anew; saveAs() is for other files.
    [[nodiscard]] bool save(QString* reason) const;
    [[nodiscard]] bool saveAs(const QString& target, QString* reason);

private:
    QString path_;
    qint64 fileSize_ = 0;
    Picture picture_;
    Orientation turn_; // all turns and mirrorings as one
    bool edited_ = false;
    bool stored_ = false; // in another file, as it is now
};

} // namespace galvina
