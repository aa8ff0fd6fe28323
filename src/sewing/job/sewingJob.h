// The job of the sewing screen from its beginning to its end: what the controller and the sewing machine are
// told, and how each kind of job (pattern/activeJob.h) comes to be loaded. The screen calls, in this order:
//
//     begin();  startJob();  and once it is seen, continueJob();  at last end().
//
// Beside this file: patternFiles and zoneProjectFile read and save, panelRules says what the screen offers.
#pragma once

#include "pattern/PlotLine.h"

#include <optional>
#include <span>
#include <string>
#include <vector>

namespace sewingJob {

struct State {
    /// The front panel that "HOME" stands for: "Placement", "Ruler Functions.txt" or "Record.txt".
    std::string homePanel = "Placement";
    bool isSizable = false;  // the pattern sizer may work on it
    /// The quilter's placement and fill method, while a job that comes placed has put its own there.
    std::optional<std::pair<std::string, std::string>> ownMethods;
    std::string ownSewThru;  // a zone project brings its own
};
inline State state;

/// In place of the file of a single pattern: a point list that has its size and its place in the safe area.
inline std::string pointsInPlace;

void begin();
/// False when there is no job after all: the screen does not open.
bool startJob();
/// What the quilter is asked about a zoned design, with that in sight.
void continueJob();
void end();

/// Begins the placement of a pattern that has not been placed yet anew, by the methods of the settings.
void restartPatternAfterSettings();
/// The Open button: another pattern, or another zone project. Answers one that is to be sewn in place of a
/// pattern, for which the screen has to open anew.
std::string readAnother();
/// Loads the pattern again when the options have changed how that is done. One that was edited since stays.
void followOptions(float gapToleranceBefore);
/// Answers the lines in the sewing order that the quilter has chosen; nothing when he gave up.
using OrderEditor = std::optional<std::vector<PlotLine>> (*)(std::span<const PlotLine>);
/// Lets the quilter choose another sewing order.
void startRvOptimize(OrderEditor editOrder);

bool isZoned();
bool hasPlacement();

}  // namespace sewingJob
