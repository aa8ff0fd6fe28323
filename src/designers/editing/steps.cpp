/*
 * Carries out single button steps on the selected parts of the top layer or of the mirrors, and
 * copies, centres or scales the pattern. A step and its size become a Transform, whose factors are
 * neutral for everything but that step, and which is then applied to each line in place. The step
 * sizes are shared state, one for the layer and one for the mirrors.
 */
#include "designers/editing/steps.h"

#include "core/asking/messageBox.h"
#include "core/text/numbers.h"
#include "designers/editing/transformBox.h"
#include "pattern/segmentStore.h"

#include <algorithm>
#include <cmath>

using namespace editing;
using ArrayHandler::topLayer;

namespace Boxors {

namespace {

struct NamedSize {
    int units;
    std::string_view name;
};
constexpr std::array<NamedSize, 5> sizes{
    {{1, "tiny"}, {10, "small"}, {50, "Medium"}, {100, "LARGE"}, {200, "JUMBO"}}};

// A size that is not in the table finds the end, 5, which the remainder turns into 0, so it counts
// as the smallest.
std::size_t indexOf(const StepSize& size) {
    return (std::ranges::find(sizes, size.units, &NamedSize::units) - sizes.begin()) % sizes.size();
}

/// Of whole segments with their bulges, and of single nodes.
MyPoint middleOfSelection(std::span<const Segment> lines) {
    Extents selection = extentsOf(lines, [](const Segment& line) { return line.SegSelected(); });
    for (const Segment& line : lines) {
        if (line.SelV1 == 1) selection.add(line.vertex1());
        if (line.SelV2 == 1) selection.add(line.vertex2());
    }
    return selection.middle();
}

// With size 100 the growth is 0.25: larger scales by 1.25 and smaller by 1 / 1.25 = 0.8, so that
// one step undoes the other.
struct Transform {
    Transform(Step step, int units, double angle) {
        constexpr double degree = 0.0174533;
        // Gives 1 for the first step, -1 for the second and 0 for others. As an exponent 0 means a
        // scale of 1, as a shift it means no move.
        const auto sign = [step](Step more, Step less) { return (step == more) - (step == less); };
        const float growth = static_cast<float>(units) / 400;
        const int both = sign(Step::larger, Step::smaller);
        shiftX = units * sign(Step::right, Step::left);
        shiftY = units * sign(Step::down, Step::up);
        scaleX = std::pow(1 + growth, static_cast<float>(both + sign(Step::wider, Step::narrower)));
        scaleY = std::pow(1 + growth, static_cast<float>(both + sign(Step::taller, Step::shorter)));
        flipX = step == Step::flipAcross ? -1 : 1;
        flipY = step == Step::flipDown ? -1 : 1;
        const double turn = step == Step::turn ? std::fmod(angle, 360) * degree : 0;
        cosine = static_cast<float>(std::cos(turn));
        sine = static_cast<float>(std::sin(turn));
    }

    void applyTo(std::span<Segment> lines) const {
        // Taken once before the loop, or each changed line would shift the centre for the next.
        const MyPoint centre = middleOfSelection(lines);
        for (Segment& line : lines) {
            if (!hasSelectedVertex(line)) {
                line.UnSelectHandles();
                continue;
            }
            // The whole copy is transformed, but the line takes over only its selected parts, so
            // an unselected end stays joined to its neighbour.
            Segment changed = line;
            changed.RotateMove(centre.x, centre.y, centre.x, centre.y, cosine, sine, flipX, flipY, scaleX,
                               scaleY);
            line.TakeSelected(changed);
            line.MoveSelected(shiftX, shiftY);
        }
    }

    int shiftX, shiftY, flipX, flipY;
    float scaleX, scaleY, cosine, sine;
};

}  // namespace

std::string_view StepSize::name() const {
    return sizes[indexOf(*this)].name;
}

void StepSize::advance() {
    units = sizes[(indexOf(*this) + 1) % sizes.size()].units;
}

void stepTransform(Step step, double angle) {
    Transform(step, steps.stepSize.units, angle).applyTo(topLayer());
}

void stepMirrorTransform(Step step, double angle) {
    Transform(step, steps.mirrorStepSize.units, angle).applyTo(ArrayHandler::mirrors());
}

void flipVertical() {
    stepTransform(Step::flipDown);
}

void flipHorizontal() {
    stepTransform(Step::flipAcross);
}

void copySelection() {
    constexpr int limit = ArrayHandler::SegmentTable::mostSegments;
    endBoxMode();
    const auto layer = topLayer();
    // Measured by the whole layer, even if only a few segments are selected.
    if (2 * std::ssize(layer) > limit) {
        TsUtilities::tsMessageBox("Pattern Size Limit",
                                  "This operation cannot be performed,\r\n"
                                  "it will make the pattern size over the limit of " +
                                      numbers::toText(limit) + " segments.",
                                  "OK");
        return;
    }
    const auto copied = std::ranges::count_if(layer, &Segment::SegSelected);
    if (copied == 0 || !hasRoomFor(std::ssize(layer) + copied)) return;
    // The span was taken before the count grows, so the loop does not reach the new copies. Each
    // copy is made before its original is unselected and so keeps the selection.
    for (Segment& segment : layer) {
        if (segment.SegSelected()) {
            Segment& copy = ArrayHandler::activeBuffer()[ArrayHandler::state.segmentCount] = segment;
            copy.move(unitsToAnInch, -unitsToAnInch);
            ArrayHandler::addSegmentCount(1);
        }
        // Also the neighbours, or their selected ends would go along with the copy.
        segment.UnSelectSeg();
    }
}

void centreAndScale(float factor) {
    // Measured before anything moves, since every segment needs the same shift.
    const MyPoint middle = getExtents().middle();
    for (Segment& segment : topLayer()) {
        segment.move(-middle.x, -middle.y);
        segment.scaleXY(factor, factor);
    }
}

void normalizePattern() {
    const Extents extents = getExtents();
    // A pattern of 540 by 270 is scaled by 2 to 1080 by 540. One with practically no extent keeps
    // its size, which avoids a division by zero, but is still centred.
    const float longer = std::max(extents.width(), extents.height());
    centreAndScale(longer > 1e-20F ? 1080 / longer : 1);
}

}  // namespace Boxors
