// The sizes of the quilt and of a stack's pattern in the pantograph designer. A keypad that is closed changes
// nothing.
#pragma once

#include <string_view>

class PantoDesign;

namespace sizeEntries {

// In all modes

void enterTotalWidth(PantoDesign& design);
void enterTotalHeight(PantoDesign& design);
/// An EZ pattern that no longer fits is made smaller.
void applyQuiltSize(PantoDesign& design, double width, double height);
/// One from the list of quilt sizes. On rails one that is wider than the safe area is refused with these
/// words.
void applyStandardSize(PantoDesign& design, double width, double height, std::string_view refusal);

// Of a stack

void enterPatternHeight(PantoDesign& design);
void enterPatternWidth(PantoDesign& design);
/// Outside the EZ mode a width can only be given to repeats that are not stretched.
bool takesPatternWidth(const PantoDesign& design);
/// In the EZ mode.
void enterRowHeight(PantoDesign& design);

// What the three above do with a number
void setPatternHeight(PantoDesign& design, double height);
void setPatternWidth(PantoDesign& design, double width);
void setRowHeight(PantoDesign& design, double height);

}  // namespace sizeEntries
