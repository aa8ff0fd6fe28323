/*
 * Thins a path by flagging points and then copying out those with both flags set. Text and arrays
 * are first turned into the same elements, which the marking cuts into sections at the pen-up
 * points. Three passes then run over a section, and their order matters: ends and corners get both
 * flags, bends get the angle flag, and among the bends distance decides. The later passes have no
 * bounds check in their inner loops, because they rely on the last point having been flagged by
 * the first one.
 */
#include "geometry/paths/pointListReduction.h"

#include "core/text/text.h"
#include "core/text/textHelpers.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/sewingValues.h"
#include "geometry/points/sharpTurn.h"
#include "geometry/points/slopes.h"

#include <algorithm>

std::string reductionPoint::getString() const {
    return Utils::padString(text, 14, 0, " ") + (keepAngle ? '1' : '0') + (keepSeg ? '1' : '0');
}

namespace PointListUtils {

namespace {

using Section = std::span<reductionPoint>;

// The section must not be empty. With one or two points the loop does not run, since both are ends
// already.
void keepEndsAndCorners(Section section) {
    section.front().setKeepBoth();
    section.back().setKeepBoth();
    // Of a point that stands there several times, only the first can be the corner.
    MyPoint next = section.back().point;
    // Runs from the last but one down to the second, so that the next differing point is already
    // known at each step.
    for (auto i = section.size() - 1; i-- > 1;) {
        // In A, B, B, C the first B is still measured against C, not against its own repeat.
        if (section[i].point != section[i + 1].point) next = section[i + 1].point;
        if (turnsSharply(section[i - 1].point, section[i].point, next)) section[i].setKeepBoth();
    }
}

// The last point on the straight run that begins here. Directions are taken from its start, so that a slow
// curve is not lost.
std::size_t endOfRun(Section section, std::size_t start) {
    // Needs a point after the start that is not fully kept, and at least one more behind it. From
    // (0, 0), (1, 0), (2, 0), (3, 1) the last leaves the direction by about 18 degrees, so index 2
    // is returned.
    const MyPoint from = section[start].point;
    const MyPoint toward = section[start + 1].point;
    for (auto end = start + 2;; ++end) {
        const MyPoint point = section[end].point;
        if (!MyMath::isParallel(from, toward, from, point, getReductionAngleTolerance())) return end - 1;
        if (section[end].getKeepBoth()) return end;
    }
}

void markBends(Section section) {
    for (std::size_t start = 0; start + 2 < section.size();) {
        // The search for the end of a run first looks two points ahead and would step over a
        // corner right here.
        if (section[start + 1].getKeepBoth()) {
            ++start;
        } else {
            start = endOfRun(section, start);
            section[start].keepAngle = true;
        }
    }
}

// Of the bends, keeps the last one within reach of each point kept, or the first one beyond. A corner counts
// as a bend: from far away it must not straighten out what lies between.
void keepDistantBends(Section section, float reach) {
    std::size_t start = 0;
    while (start + 1 < section.size()) {
        auto lastBend = start;
        auto end = start + 1;
        for (;; ++end) {
            if (!section[end].keepAngle) continue;
            if (MyMath::distancePoints(section[start].point, section[end].point) >= reach) {
                // With reach 0.095 and bends 0.03, 0.06 and 0.12 away at indexes 1, 2 and 3, the
                // third is beyond, so index 2 is kept and the search goes on from there. A bend
                // directly behind the start does not count as such a last one.
                if (lastBend > start + 1) end = lastBend;
                section[end].keepSeg = true;
                break;
            }
            // A corner within reach is kept anyway; the bends before it stay without their second
            // flag and go.
            if (section[end].getKeepBoth()) break;
            lastBend = end;
        }
        start = end;
    }
}

void markKept(std::vector<reductionPoint>& elements, float factor) {
    // Ten stitches per inch and factor 1 give 0.095, a little less than one stitch.
    const double reach = 1.0 / sewingValues::state.stitchesPerInch() * 0.95 * factor;
    const auto isMark = [](const reductionPoint& element) { return isPenUp(element.point); };
    for (auto start = elements.begin(); start != elements.end();) {
        const auto end = std::find_if(start, elements.end(), isMark);
        // Two marks in a row leave an empty section, which has no ends to flag.
        if (start != end) {
            const Section section(start, end);
            keepEndsAndCorners(section);
            markBends(section);
            keepDistantBends(section, MyMath::toSingle(reach));
        }
        if (end == elements.end()) return;
        end->setKeepBoth();
        start = end + 1;
    }
}

bool isMissing(const MyPoint& point) {
    return !isPlace(point) && !isPenUp(point);
}

// The elements hold views into the list, so its text must outlive them.
std::vector<reductionPoint> readElements(std::string_view list) {
    std::vector<reductionPoint> elements;
    const auto take = [&elements](std::string_view entry) {
        reductionPoint element;
        element.text = entry;
        element.point.toObject(entry);
        if (!isMissing(element.point)) elements.push_back(element);
    };
    const auto separates = [](char c) { return c == ':' || c == '#' || c == '%'; };
    for (;;) {
        const auto end = std::find_if(list.begin(), list.end(), separates);
        take({list.begin(), end});
        if (end == list.end()) return elements;
        // A colon only separates, while a break or mark becomes an element of its own and can be
        // written back.
        if (*end != ':') take({end, end + 1});
        list = {end + 1, list.end()};
    }
}

std::string writeKept(const std::vector<reductionPoint>& elements) {
    std::string list;
    bool needsColon = false;
    for (const reductionPoint& element : elements) {
        if (!element.getKeepBoth()) continue;
        const bool isMark = element.text == "#" || element.text == "%";
        // A colon stands only between two points: A, B, #, C becomes A:B#C.
        if (needsColon && !isMark) list += ':';
        list += element.text;
        needsColon = !isMark;
    }
    return list;
}

}  // namespace

std::vector<MyPoint> reducePath(std::span<const MyPoint> path, float factor) {
    std::vector<reductionPoint> elements;
    elements.reserve(path.size());
    for (const MyPoint& point : path) {
        // Dropped before marking, so that a missing point can't become the end of a section.
        if (!isMissing(point)) elements.push_back({{}, point});
    }
    markKept(elements, factor);
    std::vector<MyPoint> reduced;
    for (const reductionPoint& element : elements) {
        if (element.getKeepBoth()) reduced.push_back(element.point);
    }
    return reduced;
}

std::string reducePointList(std::string_view list, float factor) {
    const auto blocks = text::split(list, "$");
    if (blocks.empty()) return {};
    auto elements = readElements(blocks[0]);
    // Only the first block is thinned: A:B:C$rest becomes A:C$rest when B lies on the straight way
    // between.
    markKept(elements, factor);
    auto reduced = writeKept(elements);
    if (blocks.size() > 1 && !blocks[1].empty()) reduced.append("$").append(blocks[1]);
    return reduced;
}

// Scale 0.5 gives factor 2 and so twice the reach. Zero and negative scales count as 1, which also
// avoids dividing by zero.
std::string reduceAtScale(std::string_view list, float scale) {
    // At half the size half as many points are a stitch apart.
    return reducePointList(list, scale > 0 && scale < 1 ? 1 / scale : 1);
}

}  // namespace PointListUtils
