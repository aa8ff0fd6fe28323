/*
 * Replaces the top layer by its images in the mirrors, which are built in the spare buffer and
 * then flipped into use. For each mirror a Carrier works out the turn and scale from the first
 * mirror, and plotMirrors writes the segments it shows: forward, mirrored or both. hasRoom counts
 * them beforehand, since the loops that write do not check for the end of the table.
 */
#include "pattern/mirrorImages.h"

#include "core/asking/messageBox.h"
#include "core/text/numbers.h"
#include "pattern/PlotCtl.h"
#include "pattern/segmentStore.h"

#include <ranges>

using MyMath::between;
using MyMath::quotient;
using MyMath::Vector;

namespace ArrayHandler {

namespace {

/// Rounding leaves the images that are meant to meet a hair apart, and the thread would be cut there.
void closeSeam(const Segment& before, Segment& after) {
    if (PlotCtl::pointDistance(before.Vx2, before.Vy2, after.Vx1, after.Vy1) > 0.05F) return;
    after.Vx1 = before.Vx2;
    after.Vy1 = before.Vy2;
}

bool hasRoom() {
    constexpr int most = SegmentTable::mostSegments - 1;
    long long count = 0;
    for (const Segment& mirror : mirrors()) {
        const Carrier carrier(mirrors().front(), mirror);
        count += (carrier.showsForward() + carrier.showsMirrored()) * state.segmentCount;
    }
    if (count <= most) return true;
    TsUtilities::tsMessageBox(
        "Pattern Size Over Limit",
        "With its reflections the pattern would have more than " + numbers::toText(most) + " segments.",
        "OK");
    return false;
}

}  // namespace

// Both mirrors are kept as references, so they must outlive the Carrier and stay in place.
Carrier::Carrier(const Segment& firstMirror, const Segment& mirror) : from(firstMirror), to(mirror) {
    // A first mirror without a length counts as one unit to the right.
    const Vector chord = from.segLength() == 0 ? Vector{1, 0} : between(from.vertex1(), from.vertex2());
    turn = quotient(between(to.vertex1(), to.vertex2()), chord);
    // For an upright chord (0, 1) this is (0, 1) / (0, -1) = (-1, 0), a half turn: after the flip
    // it takes (x, y) to (-x, y), the reflection in an upright line.
    reflection = quotient(chord, {chord.x, -chord.y});
}

Segment Carrier::forward(Segment segment) const {
    segment.RotateMove(from.Vx1, from.Vy1, to.Vx1, to.Vy1, MyMath::toSingle(turn.x), MyMath::toSingle(turn.y),
                       1, 1, 1, 1);
    return segment;
}

Segment Carrier::mirrored(Segment segment) const {
    segment.RotateMove(from.Vx1, from.Vy1, from.Vx1, from.Vy1, MyMath::toSingle(reflection.x),
                       MyMath::toSingle(reflection.y), 1, -1, 1, 1);
    // The reflection comes before the carrying, because it is worked out for the first mirror's
    // place and direction.
    return forward(segment);
}

bool plotMirrors() {
    if (mirrors().empty()) return true;
    if (!hasRoom()) return false;
    setSpareBuffer();
    const auto layer = topLayer();
    SegmentTable& images = spareBuffer();
    int count = 0;
    for (const Segment& mirror : mirrors()) {
        const Carrier carrier(mirrors().front(), mirror);
        if (carrier.showsForward())
            for (const Segment& segment : layer)
                images[count++] = carrier.forward(segment);
        if (mirror.linetype == Segment::flippedMirror)
            for (const Segment& segment : layer)
                images[count++] = carrier.mirrored(segment);
        // Back along the other side, so that the thread runs on.
        if (mirror.linetype == Segment::doubleMirror)
            for (const Segment& segment : std::views::reverse(layer))
                images[count++].reverseCopy(carrier.mirrored(segment));
    }
    // An image is segmentCount segments long and a double mirror gives two, so a layer of 100 with
    // one double and one single mirror has its seams at 100 and 200.
    for (int first = state.segmentCount; first < count; first += state.segmentCount)
        closeSeam(images[first - 1], images[first]);
    flipBuffer(count);
    state.mirrorCount = 0;
    unselectAll();
    if (state.view) state.view->redrawPattern();
    return true;
}

}  // namespace ArrayHandler
