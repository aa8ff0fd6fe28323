// The sewing screen's way through the sliced quilt: one slice at a time is the loaded pattern, and is placed
// as a block (sewing/placing/VlPlacing.h).
#pragma once

#include "pattern/slices/slice.h"

#include <optional>
#include <string>

namespace vlSlices {

struct State {
    int sliceNum = 0;  // from 1; 0 for none
    slice activeSlice;
    std::string vlSectionSelection;  // the sections of it that are sewn, as "1,4"; empty for all
    /// The front panel that "Placement" stands for.
    std::string placementScreenName = "VL Block Placement.txt";
    /// The quilter has been led to a corner of the slice that follows, so that is what she places it by.
    bool isNextCornerMarked = false;
    std::string preciseAlignPoint;  // "START" or "END": the one that is being nudged
};
inline State state;

/// Begins with the first slice, all of it, at the origin of the safe area. A simulated needle goes there too.
void startVirtualLongarm();

enum class Direction { previous, next };
/// Round in a ring. The slice that follows lies where the current one leads to, any other at the origin. It
/// counts as placed only when it follows and its pattern is within reach, as that of the next column may be.
void getNextSlice(Direction direction);
/// Behind it nothing is left to sew.
bool isLastSlice();
bool isEmptySlice();
/// "Slice 2 of 5"
std::string sliceTitle();

// Where the next slice begins, as the quilt lies now. Behind the last slice, its own lower corners.
MyPoint getNextSliceTopLeftCorner();
MyPoint getNextSliceTopRightCorner();

/// The loaded pattern has been put in another order: the slice keeps that until the sewing screen closes.
void refreshActiveSliceFile();

}  // namespace vlSlices

namespace TsUtilities {

// The slices that have been loaded lie in a folder of their own while the sewing screen is open.
void clearTempSlices();
void deleteTempSlices();

}  // namespace TsUtilities
