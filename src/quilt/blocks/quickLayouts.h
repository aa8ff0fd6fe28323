// The tools that lay out many blocks at once: a row as a pantograph, and a ring of blocks as a border. Each
// is shown, and is one step to undo.
#pragma once

namespace QuiltCtl {

/// The pattern of the current cell, as wide as a block, in all blocks of its row.
void quickPantograph();

/// The pattern of one corner of the quilt in all four, that of one block at its edge all around, and both
/// made a clockwise border.
void quickBorder();

enum class Direction { clockwise, counterClockwise };
/// Turns and stretches the patterns in the outermost selected blocks until they run on into each other. A
/// corner pattern is one for the top right.
void makeBorderFromSelection(Direction direction);

}  // namespace QuiltCtl
