/*
 * Keeps three lengths in step, outer = inner + 2 × width, by recomputing one of the two edges
 * whenever a value is set. Typed input runs through ask, which bounds the keypad by the frame and
 * the present size, then through fitToFrame for the outer edge, and ends in set. The reference
 * edge decides what a new width moves. Since set takes a number as it comes, objection has to be
 * asked before the size is used.
 */
#include "designers/borders/BorderDimensions.h"

#include "core/asking/messageBox.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/points/sewingValues.h"
#include "machines/quiltingFrame.h"
#include "ui/launchers.h"
#include "zones/model/frameChange.h"

#include <algorithm>

using TsUtilities::tsMessageBox;

namespace {

constexpr double narrowest = 0.25, longestOnHoop = 200;

double threeDecimals(double inches) {
    return numbers::roundTo(inches, 3);
}

double safeWidth() {
    return threeDecimals(sewingValues::state.safeAreaWidth);
}

bool isOnRails() {
    return Utils::getFrameType() == "SCROLL";
}

/// On rails the fabric cannot be moved sideways. Without a frame the quilter is asked for it first.
double fitToFrame(double outer) {
    // With a known frame the upper bound in ask has already dealt with the safe area, so the
    // question comes up just for a longer edge without one.
    if (outer <= safeWidth() || !Utils::getFrameType().empty()) return outer;
    Utils::setFrameType(text::upperCase(tsMessageBox("FILE:AboutFrameStyle", "Frame Style", "OK")));
    if (!isOnRails()) return outer;
    tsMessageBox("", "The width will be set to the Safe Area width.", "OK");
    return safeWidth();
}

}  // namespace

BorderDimensions::BorderDimensions(double outerLength, double width)
    : outer(threeDecimals(outerLength)),
      inner(threeDecimals(outerLength - 2 * width)),
      wid(threeDecimals(width)) {}

void BorderDimensions::set(Value value, double inches) {
    (value == outerEdge ? outer : value == innerEdge ? inner : wid) = threeDecimals(inches);
    // An edge recomputes the other edge, a width the edge that is not the reference. From outer
    // 60, inner 48, width 6, a new width of 8 gives inner 44, or outer 64 if the inner edge is the
    // reference.
    if ((value == borderWidth ? referenceEdge : value) == outerEdge) {
        inner = threeDecimals(outer - 2 * wid);
    } else {
        outer = threeDecimals(inner + 2 * wid);
    }
}

void BorderDimensions::ask(Value value) {
    const double longest = isOnRails() ? safeWidth() : longestOnHoop;
    // A third of the outer edge leaves at least about as much between the corners: 60 allows 20.
    // From a fixed inner edge, the border may grow on both sides up to the longest length, hence
    // the half.
    const double widest = referenceEdge == outerEdge ? numbers::roundTo(outer / 3, 2) : (longest - inner) / 2;
    const struct {
        const char *title, *instruction;
        double lower, upper;
    } questions[] = {
        {"Outer Edge", "Enter the border's outer length.", 3 * wid, longest},
        {"Inner Edge", "Enter the border's inner length.", 3 * wid, longest - (isOnRails() ? 2 : 1) * wid},
        {"Border Width", "Enter the border's width.", narrowest, std::max(widest, narrowest)}};
    const auto& [title, instruction, lower, upper] = questions[value];
    // The edge becomes the reference even if the keypad is then left without a number.
    if (value != borderWidth) referenceEdge = value;
    const std::string typed =
        Utils::showKeypadInput(title, {}, "decimal", numbers::toText(threeDecimals(upper)),
                               numbers::toText(threeDecimals(std::min(lower, upper))), instruction);
    if (typed.empty()) return;
    set(value, value == outerEdge ? fitToFrame(numbers::toDouble(typed)) : numbers::toDouble(typed));
}

std::string BorderDimensions::objection() const {
    if (wid < narrowest) return "The border must be at least 0.25 inch wide.";
    if (inner <= 0) return "The border is too wide for its length: its corners would overlap.";
    if (isOnRails() && outer > safeWidth())
        return "On this frame the outer edge cannot be longer than the safe area, " +
               numbers::toText(safeWidth()) + " inches.";
    return {};
}
