// Measures the photo organizer beside vipsthumbnail and jpegtran on camera photos of 12 megapixels: one thread each,
// in turn, median of five. Processor time is compared, so waiting for the disk does not count.
//   photo_benchmark [PHOTO...]      default: those of Debian's package forensics-samples-files
// Ends with failure when a ratio is above its limit.
#include "apps/galvina/images/image_file.h"
#include "benchmarks/median.h"
#include "platform/text/literals.h"

#include <QCoreApplication>
#include <QDirIterator>
#include <QProcess>
#include <QTemporaryDir>

#include <cstdio>

#include <sys/resource.h>

using namespace galvina;

namespace {

using Step = std::function<bool(const QString& photo)>;

struct Work {
    const char* name;
    double limit;
    Step ours;
    std::function<bool()> theirs; // all photos; in one process where the program allows it
};

double processorSeconds(int whose, const std::function<bool()>& work)
{
    const auto used = [whose] {
        rusage usage;
        getrusage(whose, &usage);
        return double(usage.ru_utime.tv_sec + usage.ru_stime.tv_sec)
               + double(usage.ru_utime.tv_usec + usage.ru_stime.tv_usec) / 1e6;
    };
    const double before = used();
    if (!work())
        qFatal("The work has failed");
    return used() - before;
}

QStringList samplePhotos()
{
    QStringList photos;
    QDirIterator all(u"/usr/share/forensics-samples/original-files"_s, {u"IMG_20*.jpg"_s}, QDir::Files,
                     QDirIterator::Subdirectories);
    while (all.hasNext())
        photos += all.next();
    return photos;
}

} // namespace

int main(int argc, char** argv)
{
    const QCoreApplication application(argc, argv);
    const QStringList photos = argc > 1 ? QCoreApplication::arguments().mid(1) : samplePhotos();
    if (photos.isEmpty())
        qFatal("There are no photos to measure with");
    const QTemporaryDir folder;
    const QString result = folder.filePath(u"result.jpg"_s);
    qputenv("VIPS_CONCURRENCY", "1");
    const auto vips = [&](const QString& size) {
        return QProcess::execute(u"vipsthumbnail"_s, photos + QStringList{u"-s"_s, size, u"-o"_s, result + u"[Q=90]"_s})
               == 0;
    };
    const auto fitInto = [&](QSize box) -> Step {
        return [&result, box](const QString& photo) {
            const std::optional<Picture> picture = Get_Preview_BitMap(photo, box);
            return picture && Encode_Bitmap(result, picture->image, photo);
        };
    };
    const Step jpegtran = [&](const QString& photo) {
        return QProcess::execute(u"jpegtran"_s, u"-copy all -trim -rotate 90 -outfile"_s.split(u' ') << result << photo)
               == 0;
    };

    const Work works[] = {{"thumbnail 160", 0.9, fitInto({160, 160}), [&] { return vips(u"160x160"_s); }},
                          {"resize to 800 x 600", 1.0, fitInto({800, 600}), [&] { return vips(u"800x600"_s); }},
                          {"lossless turn", 1.15,
                           [&](const QString& photo) { return Jpeg_Loseless_Rotate_Make(photo, result, Angle::Right); },
                           [&] { return std::ranges::all_of(photos, jpegtran); }}};

    bool tooSlow = false;
    const double count = double(photos.size());
    std::printf("%.0f photos; milliseconds for one\n%-20s %8s %8s %8s %8s\n", count, "", "ours", "theirs", "ratio",
                "limit");
    for (const Work& work : works) {
        std::vector<double> our, their;
        for (int run = 0; run < 5; ++run) {
            our.push_back(processorSeconds(RUSAGE_SELF, [&] { return std::ranges::all_of(photos, work.ours); }));
            their.push_back(processorSeconds(RUSAGE_CHILDREN, work.theirs));
        }
        const double ratio = median(our) / median(their);
        tooSlow = tooSlow || ratio > work.limit;
        std::printf("%-20s %8.1f %8.1f %8.2f %8.2f%s\n", work.name, median(our) * 1000 / count,
                    median(their) * 1000 / count, ratio, work.limit, ratio > work.limit ? "  too slow" : "");
    }
    return tooSlow ? 1 : 0;
}
