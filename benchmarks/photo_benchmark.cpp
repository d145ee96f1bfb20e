// Measures the photo organizer beside vipsthumbnail and jpegtran on camera photos of 12 megapixels: one thread each,
// in turn, median of five. Processor time is compared, so waiting for the disk does not count.
//   photo_benchmark [PHOTO...]      default: those of Debian's package forensics-samples-files
#include "apps/galvina/images/image_file.h"
#include "benchmarks/benchmark.h"

#include <QCoreApplication>
#include <QDirIterator>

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
    must(work(), "the work has failed");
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

void measure(const QDir& folder)
{
    const QStringList named = QCoreApplication::arguments().mid(1);
    const QStringList photos = named.isEmpty() ? samplePhotos().mid(0, isTrial() ? 1 : -1) : named;
    must(!photos.isEmpty(), "there are no photos to measure with");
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

    const double count = double(photos.size());
    for (const Work& work : works) {
        std::vector<double> our, their;
        for (int run = 0; run < runsOf(5); ++run) {
            our.push_back(processorSeconds(RUSAGE_SELF, [&] { return std::ranges::all_of(photos, work.ours); }));
            their.push_back(processorSeconds(RUSAGE_CHILDREN, work.theirs));
        }
        std::printf("%.1f ms for each of %.0f photos, theirs %.1f\n", median(our) * 1000 / count, count,
                    median(their) * 1000 / count);
        tell(work.name, median(our) / median(their), work.limit, "times");
    }
}
