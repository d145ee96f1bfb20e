#include "apps/galvina/jpeg/colour_profile.h"

#include <algorithm>
#include <map>

namespace galvina::jpeg {
namespace {

constexpr QByteArrayView beginning("ICC_PROFILE\0", 12);
constexpr qsizetype numbers = 2; // of this piece, counted from 1, and how many there are
constexpr qsizetype longestPiece = Segment::largest - beginning.size() - numbers;

} // namespace

QByteArray colourProfile(const Segments& segments)
{
    std::map<quint8, QByteArray> pieces;
    for (const Segment& segment : segments) {
        if (segment.isColourProfile() && segment.data.size() > beginning.size() + numbers)
            pieces[quint8(segment.data[beginning.size()])] = segment.data.sliced(beginning.size() + numbers);
    }
    QByteArray profile;
    for (const auto& [number, piece] : pieces)
        profile += piece;
    return profile;
}

void addColourProfile(Segments& segments, const QByteArray& profile)
{
    const qsizetype count = (profile.size() + longestPiece - 1) / longestPiece;
    if (count > 255) // their number has one byte
        return;
    Segments added;
    for (qsizetype i = 0; i < count; ++i)
        added.push_back(
            {APP2, beginning.toByteArray() + char(i + 1) + char(count) + profile.mid(i * longestPiece, longestPiece)});
    segments.insert(std::ranges::find_if_not(segments, &Segment::isMetadata), added.begin(), added.end());
}

} // namespace galvina::jpeg
