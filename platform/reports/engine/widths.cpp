#include "platform/reports/engine/widths.h"

#include "platform/reports/engine/markup.h"
#include "platform/text/literals.h"

#include <algorithm>
#include <numeric>

namespace reports::engine {
namespace {

constexpr int ninePoints = 32;
constexpr int sevenPoints = 25;
constexpr int smallest = 10;

// Steps from what a column cannot do without to all that it can use.
using Wish = double (*)(const Need&);
constexpr Wish least = [](const Need& need) { return std::max(need.numbers, std::min(need.word, 5.0)); };
constexpr Wish wholeWords = [](const Need& need) { return std::max(need.numbers, std::min(need.word, 12.0)); };
constexpr Wish fewLines = [](const Need& need) { return std::max(wholeWords(need), std::min(need.line, 12.0)); };
constexpr Wish oneLine = [](const Need& need) { return std::max(need.numbers, need.line); };

std::vector<double> wished(const std::vector<Need>& needs, Wish wish, int fontSize)
{
    std::vector<double> widths;
    for (const Need& need : needs)
        widths.push_back((wish(need) + 2 * Widths::padding) * fontSize);
    return widths;
}

double sum(const std::vector<double>& widths)
{
    return std::accumulate(widths.begin(), widths.end(), 0.0);
}

} // namespace

Widths fitColumns(const std::vector<Need>& needs, double room)
{
    int size = ninePoints;
    while (size > sevenPoints && sum(wished(needs, fewLines, size)) > room)
        --size;
    while (sum(wished(needs, least, size)) > room) {
        if (--size < smallest)
            throw Failure(u"the columns do not fit on the page"_s);
    }

    std::vector<double> widths = wished(needs, least, size);
    for (const Wish wish : {wholeWords, fewLines, oneLine}) {
        const std::vector<double> wanted = wished(needs, wish, size);
        const double missing = sum(wanted) - sum(widths);
        const double share = missing > 0 ? std::min(1.0, (room - sum(widths)) / missing) : 0;
        for (size_t i = 0; i < widths.size(); ++i)
            widths[i] += (wanted[i] - widths[i]) * share;
    }
    const double stretch = room / sum(widths);
    for (double& width : widths)
        width *= stretch;
    return {size, widths};
}

} // namespace reports::engine
