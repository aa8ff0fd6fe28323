#include "pattern/mirrorImages.h"

#include "core/asking/messageBox.h"
#include "core/text/numbers.h"
#include "pattern/PlotCtl.h"
#include "pattern/segmentStore.h"

namespace ArrayHandler {

namespace {

// Carries segments from the first mirror to another one.
class Carrier {
  public:
    Carrier(const Segment& firstMirror, const Segment& mirror)
        : from(firstMirror),
          to(mirror),
          fromAngle(firstMirror.angle()),
          toAngle(mirror.angle()),
          turn((toAngle - fromAngle + 360) % 360) {
        const float length = firstMirror.segLength();
        scale = mirror.segLength() / (length == 0 ? 1 : length);
    }

    Segment forward(Segment segment) const {
        segment.RotateMove(from.Vx1, from.Vy1, to.Vx1, to.Vy1, PlotCtl::cosTable[turn],
                           PlotCtl::sinTable[turn], 1, 1, scale, scale);
        return segment;
    }
    Segment mirrored(Segment segment) const {
        segment.RotateMove(from.Vx1, from.Vy1, 0, 0, PlotCtl::cosTable[fromAngle],
                           PlotCtl::sinTable[fromAngle], 1, -1, 1, 1);
        segment.RotateMove(0, 0, to.Vx1, to.Vy1, PlotCtl::cosTable[toAngle], PlotCtl::sinTable[toAngle], 1, 1,
                           scale, scale);
        return segment;
    }

  private:
    const Segment& from;
    const Segment& to;
    int fromAngle, toAngle, turn;
    float scale;
};

int imagesIn(const Segment& mirror) {
    if (mirror.linetype == Segment::doubleMirror) return 2;
    return mirror.linetype == Segment::singleMirror || mirror.linetype == Segment::flippedMirror ? 1 : 0;
}

bool hasRoom() {
    constexpr int most = SegmentTable::mostSegments - 1;
    long long count = 0;
    for (const Segment& mirror : mirrors())
        count += static_cast<long long>(imagesIn(mirror)) * state.segmentCount;
    if (count <= most) return true;
    TsUtilities::tsMessageBox(
        "Pattern Size Over Limit",
        "With its reflections the pattern would have more than " + numbers::toText(most) + " segments.",
        "OK");
    return false;
}

}  // namespace

bool plotMirrors() {
    if (mirrors().empty()) return true;
    if (!hasRoom()) return false;
    setSpareBuffer();
    const auto layer = topLayer();
    SegmentTable& images = spareBuffer();
    int count = 0;
    for (const Segment& mirror : mirrors()) {
        const Carrier carrier(mirrors().front(), mirror);
        if (mirror.linetype == Segment::singleMirror || mirror.linetype == Segment::doubleMirror)
            for (const Segment& segment : layer)
                images[count++] = carrier.forward(segment);
        if (mirror.linetype == Segment::flippedMirror)
            for (const Segment& segment : layer)
                images[count++] = carrier.mirrored(segment);
        // Back along the other side, so that the thread runs on.
        if (mirror.linetype == Segment::doubleMirror)
            for (auto segment = layer.rbegin(); segment != layer.rend(); ++segment)
                images[count++].reverseCopy(carrier.mirrored(*segment));
    }
    flipBuffer(count);
    state.mirrorCount = 0;
    unselectAll();
    if (state.view) state.view->redrawPattern();
    return true;
}

}  // namespace ArrayHandler
