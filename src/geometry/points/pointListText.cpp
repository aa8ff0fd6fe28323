#include "geometry/points/pointListText.h"

#include "core/text/numbers.h"

#include <algorithm>

namespace PointListUtils {

namespace {

constexpr MyPoint noPoint{emptyPoint, emptyPoint};

std::size_t takeColons(std::string_view& text) {
    const auto count = std::min(text.find_first_not_of(':'), text.size());
    text.remove_prefix(count);
    return count;
}

bool endsEntry(std::string_view text) {
    return text.empty() || text.front() == ':' || text.front() == '#' || text.front() == '%';
}

// Nearly every entry is two numbers and nothing else: they are read without looking for its end first.
bool takePlainPoint(std::string_view& text, MyPoint& point) {
    auto rest = text;
    if (!numbers::takeFloat(rest, point.x) || rest.empty() || rest.front() != ',') return false;
    rest.remove_prefix(1);
    if (!numbers::takeFloat(rest, point.y) || !endsEntry(rest)) return false;
    text = rest;
    return true;
}

MyPoint takePoint(std::string_view& text) {
    MyPoint point;
    if (takePlainPoint(text, point)) return point;
    const auto length = std::min(text.find_first_of(":#%"), text.size());
    point.toObject(text.substr(0, length));
    text.remove_prefix(length);
    return point;
}

}  // namespace

std::vector<MyPoint> pointListToArray(std::string_view text) {
    std::vector<MyPoint> points;
    if (text.empty()) return points;
    MyPoint entry = noPoint;
    bool afterEntry = false;
    bool afterBreak = false;
    for (;;) {
        auto colons = takeColons(text);
        const char next = text.empty() ? ':' : text.front();
        // A mark stands apart from its neighbours without colons too, and a break from an end of the list.
        if (next == '#' || afterBreak || (afterEntry && !text.empty()))
            colons = std::max<std::size_t>(colons, 1);
        // Two colons side by side count as one; only a third leaves an empty entry.
        for (; colons > 0; colons -= std::min<std::size_t>(colons, 2)) {
            points.push_back(entry);
            entry = noPoint;
        }
        if (text.empty()) break;
        afterEntry = true;
        afterBreak = next == '#';
        const bool isMark = afterBreak || next == '%';
        if (isMark) text.remove_prefix(1);
        entry = isMark ? breakPoint : takePoint(text);
    }
    points.push_back(entry);
    return points;
}

int pointListToArray(std::string_view text, std::vector<MyPoint>& points) {
    if (text.empty()) return 0;
    points = pointListToArray(text);
    return static_cast<int>(points.size());
}

std::string pointArrayToList(const std::vector<MyPoint>& points, int lastIndex, float dx, float dy,
                             bool compact) {
    const auto count = lastIndex < 0 ? points.size() : std::min<std::size_t>(lastIndex + 1, points.size());
    std::string text;
    text.reserve(count * 16);
    // In the compact form a break stands for the colons on both its sides, unless the break before it has
    // taken the one between them.
    bool colonTaken = false;
    for (std::size_t i = 0; i < count; ++i) {
        const MyPoint& point = points[i];
        const bool takesColons = compact && isPenUp(point) && !colonTaken && i > 0 && i + 1 < count;
        if (i > 0 && !colonTaken && !takesColons) text += ':';
        colonTaken = takesColons;
        if (isPenUp(point)) {
            text += '#';
        } else if (isPlace(point)) {
            MyPoint{point.x + dx, point.y + dy}.appendTo(text);
        } else {
            point.appendTo(text);
        }
    }
    return text;
}

}  // namespace PointListUtils
