// How one pattern file comes into the sewing screen, and how what is placed there is saved. The
// file at work is fileDialogResult; a read or a save that came to nothing leaves that, and the pattern, as
// they were.
#pragma once

#include <string>

namespace patternFiles {

/// As a design of one zone in the middle of the safe area, made smaller if need be. Of any format; without a
/// name the quilter chooses one. False when there is no new pattern, which he has been told unless he gave
/// up. The caller places it.
bool rvReadPattern(std::string fileName);
/// Makes the first zone of the holder the pattern, with the points that its placement starts from.
void rvLoadHolderdata();
void resetSizer();

/// The stitches as they are placed.
void rvSave();

}  // namespace patternFiles
