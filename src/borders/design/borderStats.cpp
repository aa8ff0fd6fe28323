/*
 * Builds a text with CRLF line ends from a border that has been laid out: first the measures of
 * the whole strip and of the strip inside its margins, then those of its patterns. The strips come
 * from the design, while the pattern lengths are measured on the points of the layout's parts.
 */
#include "borders/design/borderStats.h"

#include "borders/design/BorderObj.h"
#include "core/text/numbers.h"

#include <algorithm>

namespace borders {

namespace {

std::string inches(float length) {
    return numbers::toText(numbers::roundTo(length, 3)) + " in";
}

std::string describe(const char* title, const StripPoints& strip) {
    const StripMeasures size(strip);
    // The parentheses make a std::string first, since a character pointer and a literal cannot be
    // added.
    return title + ("\r\nOuter length: " + inches(size.outerLength)) +
           "\r\nInner length: " + inches(size.innerLength) + "\r\nHeight: " + inches(size.avgHeight) +
           " (left " + inches(size.leftHeight) + ", right " + inches(size.rightHeight) + ")\r\n\r\n";
}

// With a center the repeats count for one side of it: 4 gives "8 (4 x 2)", and without a center
// "4".
std::string getTotalBorderPatterns(const BorderDesign& design) {
    const std::string repeats = numbers::toText(design.fillPatternReps);
    return design.hasCenter() ? numbers::toText(2 * design.fillPatternReps) + " (" + repeats + " x 2)"
                              : repeats;
}

}  // namespace

std::string getStats(const BorderObj& border) {
    const BorderDesign& design = border.design;
    std::string report = describe("BORDER", design.bLines.getBorder()) +
                         describe("INSIDE THE MARGINS", design.bLines.getMargins());
    // The first fill and the first center met give the lengths; later ones only widen the span
    // from left to right.
    std::optional<float> fillLength, centerLength;
    float left = noMinimum, right = penUp;
    for (const auto& part : border.layout().parts) {
        if (part.kind == PatternKind::corner) continue;
        const auto box = ExtentsTracker::of(part.points);
        auto& length = part.kind == PatternKind::fill ? fillLength : centerLength;
        if (!length) length = box.getSides().width;
        left = std::min(left, box.minX());
        right = std::max(right, box.maxX());
    }
    // Still in their starting order, the limits show that no part but corners was met.
    if (left > right) return report;
    report += "PATTERNS\r\nTotal length without corners: " + inches(right - left);
    if (fillLength)
        report += "\r\nFill patterns: " + getTotalBorderPatterns(design) +
                  "\r\nLength of a fill: " + inches(*fillLength);
    if (centerLength) report += "\r\nLength of a center: " + inches(*centerLength);
    return report;
}

}  // namespace borders
