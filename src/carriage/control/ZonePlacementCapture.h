// The log of a design that is sewn zone by zone: where the corners were taken, where the marks were stitched,
// and how large what was sewn came out. The sewing screen shows it.
#pragma once

#include "geometry/points/ExtentsTracker.h"

#include <string>
#include <string_view>
#include <vector>

namespace ZonePlacementCapture {

struct State {
    State() { sewnExtents.init(); }

    std::vector<std::string> lines;
    ExtentsTracker sewnExtents;  // in machine units
};
inline State state;

/// Empties the log.
void init();
void addCoords(std::string_view cmd, float x, float y);
/// Is shown with whatever comes next.
void addLine(std::string_view text);
std::string toString();
void toNotepad();

// The box around all stitches since a run began. The last one writes it into the log, in inches.
void clearExtents();
void updateExtents(float x, float y);
void getSewnExtents();

}  // namespace ZonePlacementCapture

/// Notes who wants to sew a design of which width, and warns of the safe area.
struct SafeAreaEvaluator {
    void captureCallingInfo(float width, std::string_view app, std::string_view function);
    void resetCapture() { *this = {}; }
    /// "YES" for a recording and "Yes" for nobody; anybody else is warned, and gets the quilter's answer.
    std::string evaluateDims() const;

    float designWidth = penUp, safeAreaWidth = penUp, safeAreaHeight = penUp;
    std::string callingApp, callingFunction;
};
