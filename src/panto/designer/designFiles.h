// How patterns and designs come into the pantograph designer and leave it as files. A dialog that is closed,
// and a file that cannot be read or does not fit, change nothing.
#pragma once

#include "pattern/PlotLine.h"

#include <functional>
#include <string>
#include <vector>

class PantoDesign;

namespace designFiles {

/// Asked of a saved stack, which can also serve as one pattern.
using OpensAsStack = std::function<bool()>;

/// Lets the user choose a pattern of any format or, outside the Dusker mode, a saved stack.
void choosePattern(PantoDesign& design, const OpensAsStack& opensAsStack);
/// Such a file. A pattern goes into all rows, in the advanced mode into the selected ones.
void openFile(PantoDesign& design, const std::string& path, const OpensAsStack& opensAsStack);
void openDuskerDesign(PantoDesign& design);

/// The design of the mode, under a name that the user chooses. False when nothing was written.
bool saveStackDesign(PantoDesign& design);

// Both can be undone.
void deleteDesign(PantoDesign& design);
/// Begins anew with the pattern, that of the first row.
void resetDesign(PantoDesign& design);

/// The notices of its patterns become the notice in hand, and no others stay: before the design is sewn or
/// exported.
void takeNotices(const PantoDesign& design);

/// All stitches, for printing and exporting. None when there are too many, or none: the user has been told
/// so, of the latter in these words.
std::vector<PlotLine> flatLines(PantoDesign& design, const std::string& whenEmpty);

/// The menu of batch import, export and lettering.
void runPlugin(PantoDesign& design);

}  // namespace designFiles
