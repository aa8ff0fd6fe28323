// The sewing order of a slice, and how it is cut and folded at the edges of the quilt.
#include "geometry/lines/clippingBox.h"
#include "pattern/slices/slice.h"

#include <algorithm>
#include <cmath>
#include <tuple>

namespace {

// Heights that differ by less belong to one edge.
constexpr double level = 0.05;

// How far right a section can end.
struct Reach {
    double x;
    bool isItsEnd;
};

// A slanted section is not turned round in the end, so it counts by its start.
Reach reachOf(const SliceSection& section, bool mayReverse) {
    const LineSegment& first = section.first();
    const LineSegment& last = section.last();
    const bool isLevel = std::fabs(last.y2 - first.y1) <= level;
    if ((isLevel || !mayReverse) && last.x2 > first.x1) return {last.x2, true};
    return {first.x1, false};
}

// Lets the end of one section and the start of the next meet half way.
void removeGap(SliceSection& section, SliceSection& next) {
    constexpr float smallest = 0.2F;
    LineSegment& last = section.lines.back();
    LineSegment& first = next.lines.front();
    const float gap = MyMath::toSingle(MyMath::distanceCoords(last.x2, last.y2, first.x1, first.y1));
    if (!(gap < smallest)) return;
    last.x2 = first.x1 = (last.x2 + first.x1) / 2;
    last.y2 = first.y1 = (last.y2 + first.y1) / 2;
}

}  // namespace

void slice::Reverse(int number) {
    if (hasSection(number)) sections[number - 1].Reverse();
}

void slice::reverseAll() {
    std::reverse(sections.begin(), sections.end());
    for (SliceSection& section : sections)
        section.Reverse();
}

bool slice::amIaTopSection(const SliceSection& section) const {
    return std::fabs(section.first().y1 - border.y1) < level ||
           std::fabs(section.last().y2 - border.y1) < level;
}

void slice::Optimize(bool leftToRight, bool topDown, bool reverseLastSection) {
    for (SliceSection& section : sections)
        section.Optimize(leftToRight, topDown);
    const auto isTop = [this](const SliceSection& section) { return amIaTopSection(section); };
    if (!leftToRight || std::count_if(sections.begin(), sections.end(), isTop) < 2) return;

    const auto top = sections.begin();
    const auto inner = std::stable_partition(top, sections.end(), isTop);
    std::stable_sort(
        top, inner, [](const SliceSection& a, const SliceSection& b) { return a.first().x1 < b.first().x1; });
    // The section at the left is where the band begins, however far it reaches.
    const auto chosen = std::max_element(top + 1, inner, [&](const SliceSection& a, const SliceSection& b) {
        return reachOf(a, reverseLastSection).x < reachOf(b, reverseLastSection).x;
    });
    if (reverseLastSection && !reachOf(*chosen, true).isItsEnd) chosen->Reverse();
    std::rotate(chosen, chosen + 1, sections.end());
}

void slice::reOrderSections() {
    std::stable_sort(sections.begin(), sections.end(), [](const SliceSection& a, const SliceSection& b) {
        return std::tie(a.first().y1, a.first().x1) < std::tie(b.first().y1, b.first().x1);
    });
    for (SliceSection& section : sections)
        section.selected = section.auxFlag = false;
}

void slice::appendPart(const SliceBox& box, double dx, std::vector<SliceSection>& parts) const {
    clippingBox region;
    region.setRegion(MyMath::toSingle(box.x1), MyMath::toSingle(box.y1), MyMath::toSingle(box.x2),
                     MyMath::toSingle(box.y2));
    for (const SliceSection& section : sections) {
        SliceSection part = section.clip(region);
        if (part.lines.empty()) continue;
        part.move(dx, 0);
        parts.push_back(std::move(part));
    }
}

slice slice::clip(const SliceBox& box) const {
    slice part;
    appendPart(box, 0, part.sections);
    part.setPatternExtents();
    return part;
}

bool slice::needsClipping(const SliceBox& box) {
    patternBounds = patternBounds.rounded(3);
    return patternBounds.x1 < box.x1 || patternBounds.x2 > box.x2 || patternBounds.y1 < box.y1 ||
           patternBounds.y2 > box.y2;
}

void slice::wrapHorizontal(const SliceBox& box) {
    constexpr double margin = 0.001;
    std::vector<SliceSection> parts;
    if (patternBounds.x2 > box.x2 + margin)
        appendPart({box.x2 + margin, box.y1, 2 * box.x2, box.y2}, -box.width(), parts);
    appendPart(box.grown(margin), 0, parts);
    appendPart({-box.x2, box.y1, -margin, box.y2}, box.width(), parts);
    sections = std::move(parts);
}

void slice::removeSmallGaps() {
    for (std::size_t i = 1; i < sections.size(); ++i)
        removeGap(sections[i - 1], sections[i]);
}
