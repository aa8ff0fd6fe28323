// The commands by which a single pattern is placed: its points, turning, flipping, the ditch.
#include "machines/SewParameters.h"
#include "pattern/activeJob.h"
#include "pattern/Flatten.h"
#include "pattern/plot/plotObject.h"
#include "placement/box/placementExtras.h"
#include "sewing/frontPanel/buttonPress.h"
#include "sewing/frontPanel/commands.h"
#include "sewing/frontPanel/fpManager.h"
#include "sewing/placing/ditchBorder.h"
#include "sewing/placing/PlacedStitches.h"
#include "sewing/placing/PlacementPoints.h"
#include "sewing/placing/pointCapture.h"
#include "sewing/placing/RotatePlacing.h"
#include "sewing/placing/rvQuiltTransformations.h"
#include "sewing/placing/SewnJob.h"
#include "sewing/run/sewingRun.h"

namespace frontPanel {

namespace {

using rvQuiltTransformations::updatePlacement;

/// A change that would take compensation, clipping and nudged ends with it: the quilter is asked first.
Command changingPlacement(std::function<void()> change) {
    // A true answer from confirmPlacementReset means that the change is dropped. Otherwise the
    // change comes first and updatePlacement second, because the placement has to be worked out
    // from the changed points or pattern.
    return {[change = std::move(change)] {
        if (Utils::confirmPlacementReset()) return;
        change();
        updatePlacement();
    }};
}

void addPointCommands(Commands& commands) {
    // The words of different placing pages share the numbers 1 to 4. "get upper right point" and
    // "get left point", for example, both take the carriage's place as point 2.
    constexpr std::pair<const char*, int> pointButtons[] = {
        {"get upper left point", 1}, {"get upper point", 1},         {"get top point", 1},
        {"get single point", 1},     {"get start point", 1},         {"get triangle base left", 1},
        {"multi point add", 1},      {"get upper right point", 2},   {"get left point", 2},
        {"get end point", 2},        {"get triangle base right", 2}, {"get lower right point", 3},
        {"get right point", 3},      {"get triangle apex", 3},       {"get lower left point", 4},
        {"get bottom point", 4}};
    // The number is captured by value, since the command runs long after this loop has ended.
    for (const auto& [word, number] : pointButtons)
        commands[word] = {[number] { stitchSupport::addPlacementPointAtCarriage(number, true); }};
    // Taking points away goes through the question about the placement, while the buttons above
    // hand the place straight to addPlacementPointAtCarriage.
    commands["multi point remove"] = changingPlacement(stitchSupport::removePlacementPoint);
    commands["multi point close"] = changingPlacement([] { PlacementPoints::shared().closeMultiPoints(); });
    commands["multi point clear"] = changingPlacement(rvControlPanelProcs::initPlacementPoints);
}

void addRotateCommands(Commands& commands) {
    // These two turns need the place of the carriage, which the other rotate words do without.
    // They are not wrapped in changingPlacement, so they must call updatePlacement themselves.
    for (const char* word : {"rotate place", "rotate pattern"}) {
        commands[word] = {[word] {
            const std::string place = stitchSupport::addPlacementPointAtCarriage(1, false);
            // An empty text means that there is no place to turn by, so neither the turn nor the
            // placement is touched.
            if (place.empty()) return;
            RotatePlacing::shared().doPlaceRotate(word, place);
            updatePlacement();
        }};
    }
    for (const char* word : {"rotate select point", "rotate set", "rotate reset", "rotate reset all",
                             "rotate grow all", "rotate grow length", "rotate grow height"})
        commands[word] = changingPlacement([word] { RotatePlacing::shared().doPlaceRotate(word); });
}

// The flat lines need not be the loaded pattern any more: its sewing order may have been edited.
void flipPattern(void (*mirror)()) {
    // The mirror functions take no arguments and work on the shared flat lines. So the lines of
    // the plot are copied there, mirrored, and loaded back into the plot. An empty plot returns
    // before the flat lines are cleared.
    plotObject& plot = plotObject::shared();
    if (plot.aryA.lines.empty()) return;
    Flatten::clearFlatLines();
    for (const PlotLine& line : plot.aryA.lines)
        Flatten::state.flatLines.push_back({line, 0});
    // The count and the extents are kept apart from the lines, so both must be brought up to date
    // before the mirroring.
    Flatten::state.flatLineCount = plot.aryA.count();
    Flatten::makePrimitiveExtents();
    mirror();
    plot.loadArray();
    SewnJob::shared().part.isPatternEdited = true;
}

// What comes placed, or is one zone of many, has to fit its neighbours.
bool mayBeFlipped() {
    // Both conditions must hold: one of the three job types, and a placement method that does not
    // begin with "Zone". A single pattern placed by a zone method is therefore not offered the
    // flip.
    const int job = activeJob::state.activeJobType;
    return (job == activeJob::singlePattern || job == activeJob::designerPattern ||
            job == activeJob::pantographPattern) &&
           !SewParameters::shared().placementMethod.starts_with("Zone");
}

// The test is handed over as a function, not as its result, so a later change of job or placement
// method is seen when it is next called.
Command flipping(void (*mirror)()) {
    Command command = changingPlacement([mirror] { flipPattern(mirror); });
    command.isOffered = mayBeFlipped;
    return command;
}

Command ditch() {
    // The button is a switch: a second confirmed press brings back the first state. The placement
    // is worked out anew after either press.
    Command command =
        changingPlacement([] { PlacedStitches::shared().ditchMode = !PlacedStitches::shared().ditchMode; });
    command.isOffered = [] {
        // The placing method must have a border for the ditch, and the filling must be something
        // other than "Border Only".
        const SewParameters& settings = SewParameters::shared();
        return rvQuiltTransformations::hasDitchBorder(settings.placementMethod) &&
               settings.fillMethod != "Border Only";
    };
    command.imageIndex = [] { return PlacedStitches::shared().ditchMode ? 1 : 0; };
    return command;
}

}  // namespace

void addPlacingCommands(Commands& commands) {
    addPointCommands(commands);
    addRotateCommands(commands);
    commands["flip pattern horz"] = flipping(Flatten::mirrorFlatHorizontal);
    commands["flip pattern vert"] = flipping(Flatten::mirrorFlatVertical);
    commands["ditch"] = ditch();
}

}  // namespace frontPanel
