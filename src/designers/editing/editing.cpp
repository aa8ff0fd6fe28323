/*
 * Builds the lines, corner points and spacing tests that the designer's tools share, and switches
 * between design modes. The mode switch also ends what the previous mode had begun, such as a box
 * or a first tap.
 */
#include "designers/editing/editing.h"

#include "core/asking/messageBox.h"
#include "core/text/numbers.h"
#include "geometry/points/mathBasics.h"
#include "pattern/segmentStore.h"

#include <cmath>

namespace editing {

Place Place::nearest(MyPoint point) {
    return {numbers::toInt32(point.x), numbers::toInt32(point.y)};
}

bool NodeSpacing::isDue(MyPoint lastNode, Place pointer) const {
    const double dx = numbers::toInt32(pointer.x - double{lastNode.x});
    const double dy = numbers::toInt32(pointer.y - double{lastNode.y});
    // Compares squares, which saves a root: a spacing of 3 is due once the pointer is more than 30
    // units away, as 100 * 9 is 900.
    return isOn && dx * dx + dy * dy > 100.0 * spacing * spacing;
}

Segment makeLine(MyPoint from, MyPoint to, int type) {
    Segment line;
    line.makeSeg(type, from.x, from.y, 0, 0, 0, 0, to.x, to.y, ArrayHandler::state.lineColor);
    line.SetLineType(type);
    return line;
}

MyPoint cornerOf(int corner, int sides, float radius) {
    // The modulo makes corner number sides the very same point as corner 0, so outlines close
    // without a gap. Corner 1 of 4 at radius 400 is (0, 400).
    const double angle = 2 * MyMath::pi * (corner % sides) / sides;
    return MyMath::toPoint(radius * std::cos(angle), radius * std::sin(angle));
}

bool hasRoomFor(long long segments) {
    constexpr int limit = ArrayHandler::SegmentTable::mostSegments;
    // A count equal to the limit is already refused.
    if (segments < limit) return true;
    TsUtilities::tsMessageBox("Pattern Size Over Limit",
                              "The number of segments in your pattern is over " + numbers::toText(limit),
                              "OK");
    return false;
}

void clearQuickNeZ() {
    ArrayHandler::state.mirrorCount = ArrayHandler::state.mirrorRedoMark = 0;
    ArrayHandler::addSegmentCount(0);
}

}  // namespace editing

void PatDisplay::setDesignMode(editing::Mode mode) {
    using editing::Mode;
    auto& state = editing::state;
    state.designMode = mode;
    state.boxMode = editing::BoxMode::none;
    state.firstTap.reset();
    if (mode == Mode::hangMirrors) {
        state.mirrorNodeSpacing.isOn = false;
        state.currentMirrorType = state.hangsDoubleSided ? Segment::doubleMirror : Segment::singleMirror;
    }
    // Edit and tool mode work on the selection and so keep it; that of the mirrors is dropped in
    // every mode.
    if (mode != Mode::edit && mode != Mode::tool) ArrayHandler::unselectAll();
    for (Segment& mirror : ArrayHandler::mirrors())
        mirror.UnSelectSeg();
}
