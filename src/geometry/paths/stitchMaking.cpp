#include "geometry/paths/stitchMaking.h"

#include "core/text/numbers.h"
#include "geometry/lines/stitchSteps.h"
#include "geometry/paths/pointListClipping.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/pointListText.h"
#include "geometry/points/sewingValues.h"
#include "geometry/points/sharpTurn.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace PointListUtils {

namespace {

double squaredDistance(MyPoint a, MyPoint b) {
    const double dx = double{b.x} - a.x;
    const double dy = double{b.y} - a.y;
    return dx * dx + dy * dy;
}

// The next point that lies elsewhere than the one behind it, or the last.
std::size_t nextDistinctIndex(std::span<const MyPoint> section, std::size_t index) {
    constexpr float apart = 0.00005F;
    const auto last = section.size() - 1;
    while (++index < last) {
        const MyPoint& here = section[index];
        const MyPoint& next = section[index + 1];
        if (std::fabs(here.x - next.x) > apart || std::fabs(here.y - next.y) > apart) return index;
    }
    return last;
}

// Whether a run is no shorter than a step.
bool hasRoom(std::span<const MyPoint> run, float step) {
    double length = 0;
    for (std::size_t i = 1; i < run.size(); ++i) {
        length += std::sqrt(squaredDistance(run[i - 1], run[i]));
        if (length >= step) return true;
    }
    return false;
}

// Stitches along an edge until the last one is no more than a step away from its end. The stitch before them
// lies closer than that to its start.
void sewEdge(std::vector<MyPoint>& stitches, MyPoint from, MyPoint to, float step) {
    const double dx = double{to.x} - from.x;
    const double dy = double{to.y} - from.y;
    const double share = step / std::sqrt(dx * dx + dy * dy);
    // Damaged coordinates must not fill the memory.
    constexpr double mostStitches = 1e6;
    if (share * mostStitches < 1) {
        stitches.push_back(to);
        return;
    }
    // Where a stitch falls upon the start, rounding must not put it before, and so outside of the safe area.
    double along = std::max(MyMath::getNextStitchAlong(stitches.back(), from, to, step), 0.0);
    while (along < 1) {
        stitches.push_back(
            {static_cast<float>(from.x + along * dx), static_cast<float>(from.y + along * dy)});
        along += share;
    }
}

MyPoint farthestFrom(MyPoint place, std::span<const MyPoint> run) {
    return *std::max_element(run.begin(), run.end(), [place](const MyPoint& a, const MyPoint& b) {
        return squaredDistance(place, a) < squaredDistance(place, b);
    });
}

void sewRun(std::vector<MyPoint>& stitches, std::span<const MyPoint> run, float step) {
    const MyPoint end = run.back();
    const auto start = stitches.size();
    stitches.push_back(run.front());
    if (!hasRoom(run, step)) {
        stitches.push_back(end);
        return;
    }
    const double squaredStep = double{step} * step;
    for (std::size_t i = 1; i < run.size(); ++i) {
        // Points closer than a step are passed over.
        if (squaredDistance(stitches.back(), run[i]) <= squaredStep) continue;
        sewEdge(stitches, run[i - 1], run[i], step);
    }
    const auto isTooClose = [&](MyPoint place) {
        return squaredDistance(place, end) < 0.2 * 0.2 * squaredStep;
    };
    if (isTooClose(stitches.back())) {
        // A dot no wider than a stitch is sewn across and back, or nothing of it would be left.
        const bool isDot = stitches.size() == start + 1;
        const MyPoint across = isDot ? farthestFrom(end, run) : end;
        if (isTooClose(across)) {
            stitches.pop_back();
        } else {
            stitches.push_back(across);
        }
    }
    stitches.push_back(end);
}

void sewSection(std::vector<MyPoint>& stitches, std::span<const MyPoint> section, float step) {
    const auto corners = findCornerIndexes(section);
    for (std::size_t i = 1; i < corners.size(); ++i)
        sewRun(stitches, section.subspan(corners[i - 1], corners[i] - corners[i - 1] + 1), step);
}

std::string writeStitches(std::vector<MyPoint> stitches) {
    for (MyPoint& stitch : stitches)
        stitch = {numbers::roundTo(stitch.x, 7), numbers::roundTo(stitch.y, 7)};
    return pointArrayToList(stitches, -1, 0, 0, true);
}

}  // namespace

std::vector<std::size_t> findCornerIndexes(std::span<const MyPoint> section) {
    if (section.empty()) return {};
    const auto last = section.size() - 1;
    std::vector<std::size_t> corners{0};
    std::size_t previous = 0;
    std::size_t index = nextDistinctIndex(section, 0);
    while (index < last) {
        const auto next = nextDistinctIndex(section, index);
        if (turnsSharply(section[previous], section[index], section[next])) corners.push_back(index);
        previous = index;
        index = next;
    }
    corners.push_back(last);
    return corners;
}

std::vector<MyPoint> makeStitches(std::vector<MyPoint> path, float step) {
    // A missing point is no place to sew to.
    std::erase_if(path, [](const MyPoint& point) { return !isPlace(point) && !isPenUp(point); });
    std::vector<MyPoint> stitches;
    stitches.reserve(path.size());
    for (auto start = path.begin(); start != path.end();) {
        const auto end = std::find_if(start, path.end(), isPenUp);
        if (start != end) {
            if (!stitches.empty()) stitches.push_back(breakPoint);
            sewSection(stitches, {start, end}, step);
        }
        start = end == path.end() ? end : end + 1;
    }
    return stitches;
}

std::vector<MyPoint> makeClippedStitches(std::span<const MyPoint> path) {
    const auto& sewing = sewingValues::state;
    const BoxSides safeArea{0, 0, sewing.safeAreaWidth, sewing.safeAreaHeight};
    auto clipped = clipPath(path, safeArea);
    if (sewing.sewThru) clipped = joinCuts(clipped, safeArea);
    return makeStitches(std::move(clipped), sewing.stitchLength());
}

std::string makeStitchPoints(std::string_view list, float step) {
    auto path = pointListToArray(list);
    std::erase_if(path, [](const MyPoint& point) { return !isPlace(point); });
    return writeStitches(makeStitches(std::move(path), step));
}

std::string makeClippedStitchList(std::string_view list) {
    return writeStitches(makeClippedStitches(pointListToArray(list)));
}

}  // namespace PointListUtils
