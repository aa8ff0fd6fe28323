// What leaves the quilt layout: the lines for printing and export, the rows for sewing, and what is told
// about them. Sewing takes the selected blocks; the others take all when no selected block has a pattern.
#pragma once

#include "quilt/blocks/Quilt.h"

#include <string>

namespace QuiltCtl {

bool hasPatternsToSew();
/// Before an export: asks whether to select the patterns that are left out. False when the user gives up.
bool checkAllPatternsSelected();
/// The features that the quilt uses, as parameters of an event. Empty while events are not recorded.
std::string getUsageSummary();

}  // namespace QuiltCtl

namespace PatternCtl {

/// Makes the blocks the flat lines. There are none, after a message, when they are too many.
void plotQuiltForOutput();

struct BlockExtents {
    Cell cell;
    DesignBox box;
};
/// Around the lines of each block that would be sewn. When there is none the user has been told.
std::vector<BlockExtents> makeBlockStitchList();

/// A row of the holder for each of those blocks.
void loadQuiltIntoHolder();

}  // namespace PatternCtl

namespace copyrighthandler {

/// The notices of the blocks that are put out, from the patterns that the quilt holds, become the notice in
/// hand.
void listQuiltCopyrights();

}  // namespace copyrighthandler
