// What the tools of the quilt layout do to blocks.
#pragma once

#include "quilt/blocks/Quilt.h"

namespace QuiltCtl {

/// Those from flipAcross on leave a block without a pattern alone.
enum class Operation {
    place,  // the pattern of the preview
    copy,   // the current cell, whichever is named
    paste,
    remove,     // also splits a region
    reload,     // the pattern as it is in its file, without any settings
    triangles,  // the value is the layout
    allTriangles,
    resetRipples,

    flipAcross,
    flipDown,
    resetFlips,
    rotateBy,
    resetRotation,
    scaleAcrossBy,
    scaleDownBy,
    resetScales,
    stretchAcross,
    stretchDown,
    stretchEndToEnd,
    nudgeAcrossBy,
    nudgeDownBy,
    resetNudges,
    alignEndsAcross,  // the start of a pattern that is not nudged goes to the side of the block
    alignEndsDown,

    topEnvelope,
    bottomEnvelope,
    topWaves,
    bottomWaves,
    topWavesBy,
    bottomWavesBy,
    invertTop,  // 1 or 0
    invertBottom,
    repeatCount,
    fillMode
};

/// How the tools are set. It lasts from one opening of the screen to the next.
struct Tools {
    int stepLevel = 1;  // to 5
    float moveStep = 0.05F;
    float scaleStep = 0.025F;
    bool aspectLock = false;
    bool bottomFollowsTop = false;  // in its number of waves
};
inline Tools tools;

/// Nothing is shown, and there is no undo step.
void doBlockCommand(Operation operation, Cell cell, float value = 0);
/// Shows what has been done since the last one, and makes it a step to undo.
void finishStep();

// Each of these is shown, and is a step to undo.

void applyToSelectedBlocks(Operation operation, float value = 0);
/// In the blocks that are cut like the first one.
void switchTriangle(int bit, bool isOn);
void clearAll();
/// Makes the cells of the last drag one empty block, and splits the regions that reach into it. False, with
/// nothing changed, unless they are all selected.
bool mergeSelectedBlocks();

/// Whether the repeats of a selected block lie on top of each other.
bool overLayWarningCheck();

}  // namespace QuiltCtl

namespace Defines {

/// From 1 to 5; after that comes 1 again. Moves go by the size that the quilt has now.
void setQuiltStepSize(int level);

}  // namespace Defines
