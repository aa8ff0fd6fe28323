// How the carriage travels when it does not sew: in short steps that speed up, cruise and slow down again.
// The settings are edited on frmMoveTo; carriageMove.h makes the move.
#pragma once

#include "geometry/points/MyPoint.h"

#include <string>
#include <string_view>
#include <vector>

namespace moveTo {

/// Speeds are levels, lengths inches.
struct State {
    int rampSpeedStep = 1;
    float rampStepDist = 0.1F;
    int rampMaxSpeed = 26;
    float rampMaxDist = 0.1F;        // of a step at full speed
    float needleWarningDist = 0.2F;  // a shorter move does not look at the needle
    /// "AUTO"; with any other word the quilter pushes the machine over more than `manualDistance` feet.
    std::string autoPrompt = "AUTO";
    int manualDistance = 2;
};
inline State state;

/// Writes the file when it is missing. What is no setting in it gives the default.
void readMoveTo();
bool writeMoveTo();
void initMoveTo();
std::string toString();
void toObject(std::string_view text);

struct Step {
    MyPoint place;
    int speed = 0;
};

/// The steps of a move, the last one at its target. None for a move that is too short for a ramp.
std::vector<Step> makeSpeedProfile(MyPoint from, MyPoint to);

}  // namespace moveTo
