#include "apps/galvina/images/resample.h"

#include <QColorSpace>

#include <algorithm>
#include <cmath>
#include <numbers>
#include <vector>

namespace galvina {
namespace {

using std::numbers::pi;
constexpr int channels = 4;

struct Kernel {
    double radius;
    double (*weight)(double distance); // 0 <= distance <= radius
};

// The family of cubic filters with the two parameters B and C.
double cubic(double x, double b, double c)
{
    if (x < 1)
        return ((12 - 9 * b - 6 * c) * x * x * x + (12 * b + 6 * c - 18) * x * x + 6 - 2 * b) / 6;
    return ((-b - 6 * c) * x * x * x + (6 * b + 30 * c) * x * x - (12 * b + 48 * c) * x + 8 * b + 24 * c) / 6;
}

double sinc(double x)
{
    return x == 0 ? 1 : std::sin(pi * x) / (pi * x);
}

Kernel kernelOf(Filter filter)
{
    switch (filter) {
    case Filter::Nearest:
    case Filter::Draft: return {0.5, [](double) { return 1.0; }};
    case Filter::Cosine: return {1, [](double x) { return (1 + std::cos(pi * x)) / 2; }};
    case Filter::Spline: return {2, [](double x) { return cubic(x, 1, 0); }};
    case Filter::Lanczos: return {3, [](double x) { return sinc(x) * sinc(x / 3); }};
    case Filter::Mitchell: return {2, [](double x) { return cubic(x, 1.0 / 3, 1.0 / 3); }};
    case Filter::Linear: break;
    }
    return {1, [](double x) { return 1 - x; }};
}

// The neighbouring source pixels that make one new pixel; their weights add up to 1.
struct Taps {
    int first;
    std::vector<float> weights;
};

Taps tapsAt(double centre, int sourceSize, double stretch, Kernel kernel)
{
    const double reach = kernel.radius * stretch + 1e-9;
    const int last = std::min(sourceSize - 1, int(std::floor(centre + reach - 0.5)));
    Taps taps{std::max(0, int(std::ceil(centre - reach - 0.5))), {}};
    float sum = 0;
    for (int source = taps.first; source <= last; ++source)
        sum += taps.weights.emplace_back(float(kernel.weight(std::abs(source + 0.5 - centre) / stretch)));
    for (float& weight : taps.weights)
        weight /= sum;
    return taps;
}

std::vector<Taps> tapsAlong(int sourceSize, int newSize, Filter filter)
{
    const double step = double(sourceSize) / newSize;
    std::vector<Taps> all;
    for (int pixel = 0; pixel < newSize; ++pixel) {
        const double centre = (pixel + 0.5) * step;
        if (filter == Filter::Nearest || sourceSize == newSize)
            all.push_back({int(centre), {1}});
        else
            all.push_back(tapsAt(centre, sourceSize, std::max(step, 1.0), kernelOf(filter)));
    }
    return all;
}

// In blocks of a fixed length, which the compiler turns into vector instructions.
void addRow(float* __restrict sums, const uchar* __restrict row, size_t length, float weight)
{
    constexpr size_t block = 16;
    size_t at = 0;
    for (; at + block <= length; at += block) {
        for (size_t i = 0; i < block; ++i)
            sums[at + i] += weight * row[at + i];
    }
    for (; at < length; ++at)
        sums[at] += weight * row[at];
}

void scaleRow(const float* __restrict sums, const std::vector<Taps>& columns, uchar* __restrict target)
{
    for (const Taps& column : columns) {
        float pixel[channels] = {0.5F, 0.5F, 0.5F, 0.5F};
        const float* source = sums + column.first * channels;
        for (const float weight : column.weights) {
            for (int channel = 0; channel < channels; ++channel)
                pixel[channel] += weight * source[channel];
            source += channels;
        }
        for (const float value : pixel)
            *target++ = uchar(std::clamp(int(value), 0, 255));
    }
}

// A filter that overshoots can leave a premultiplied colour brighter than its alpha allows.
void limitToAlpha(QRgb* row, int width)
{
    for (QRgb* pixel = row; pixel != row + width; ++pixel) {
        const int alpha = qAlpha(*pixel);
        *pixel = qRgba(std::min(qRed(*pixel), alpha), std::min(qGreen(*pixel), alpha), std::min(qBlue(*pixel), alpha),
                       alpha);
    }
}

} // namespace

QImage resampled(const QImage& image, QSize size, Filter filter)
{
    constexpr int longestSide = 65500; // that of a JPEG file
    if (size.isEmpty() || qint64(size.width()) * size.height() > mostPixels
        || std::max(size.width(), size.height()) > longestSide)
        return {};
    const bool transparent = image.hasAlphaChannel();
    const QImage source =
        image.convertToFormat(transparent ? QImage::Format_ARGB32_Premultiplied : QImage::Format_RGB32);
    QImage result(size, source.format());
    if (source.isNull() || result.isNull())
        return {};

    const std::vector<Taps> columns = tapsAlong(source.width(), size.width(), filter);
    const std::vector<Taps> rows = tapsAlong(source.height(), size.height(), filter);
    std::vector<float> sums(size_t(source.width()) * channels);
    for (int y = 0; y < size.height(); ++y) {
        std::ranges::fill(sums, 0.0F);
        int sourceRow = rows[y].first;
        for (const float weight : rows[y].weights)
            addRow(sums.data(), source.constScanLine(sourceRow++), sums.size(), weight);
        scaleRow(sums.data(), columns, result.scanLine(y));
        if (transparent)
            limitToAlpha(reinterpret_cast<QRgb*>(result.scanLine(y)), size.width());
    }
    result.setColorSpace(image.colorSpace());
    return transparent ? result.convertToFormat(QImage::Format_ARGB32) : result;
}

} // namespace galvina
