/*
 * Collects points into one path while a reader works, and checks the result at the end. Readers
 * add lines, breaks and notices and then call finish, which either tidies the notice or turns the
 * pattern into a refusal that holds just the reason.
 */
#include "pattern/files/ForeignPattern.h"

#include "core/text/numbers.h"
#include "core/text/text.h"
#include "pattern/Flatten.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace {

constexpr float farthestPlace = 900'000;

bool isTooFar(const MyPoint& point) {
    if (point == breakPoint) return false;
    // Written as a negation so that NaN, which fails both comparisons, counts as too far.
    return !(std::fabs(point.x) <= farthestPlace && std::fabs(point.y) <= farthestPlace);
}

std::size_t countLines(const std::vector<MyPoint>& path) {
    std::size_t lines = 0;
    for (std::size_t i = 1; i < path.size(); ++i)
        if (path[i - 1] != breakPoint && path[i] != breakPoint) ++lines;
    return lines;
}

}  // namespace

void ForeignPattern::addBreak() {
    if (!path.empty() && path.back() != breakPoint) path.push_back(breakPoint);
}

void ForeignPattern::addLine(MyPoint from, MyPoint to) {
    if (path.empty() || path.back() != from) {
        addBreak();
        path.push_back(from);
    }
    path.push_back(to);
}

void ForeignPattern::addNotice(std::string_view line) {
    if (!notice.empty()) notice += text::lineEnd;
    notice += line;
}

// The reason is taken by value, so it outlives the reset even if it came from this object's own
// error.
void ForeignPattern::refuse(std::string reason) {
    *this = {};
    error = std::move(reason);
}

void ForeignPattern::finish() {
    if (isRefused()) return;
    if (path.size() > mostPoints) return refuse("The pattern has too many points.");
    if (std::any_of(path.begin(), path.end(), isTooFar)) return refuse("A point lies too far away.");
    const auto lines = std::max(countLines(path), primitives.size());
    if (lines > Flatten::mostLines)
        return refuse("The pattern has " + numbers::toText(static_cast<int>(lines)) +
                      " lines, and the program can hold only " +
                      numbers::toText(static_cast<int>(Flatten::mostLines)) + '.');
    // When the notice holds nothing but line ends, the search gives npos, and adding 1 makes the
    // new length 0.
    notice.resize(notice.find_last_not_of(text::lineEnd) + 1);
}
