/*
 * Keeps block count, block size and quilt size of one direction in step, and joins two directions
 * into a Quilt.
 */
#include "quilt/blocks/QuiltAxis.h"

#include "core/text/numbers.h"
#include "quilt/blocks/Quilt.h"

QuiltAxis::QuiltAxis(int blocks, float size)
    : count(blocks),
      blockSize(numbers::toDouble(numbers::toText(size))),
      quiltSize(numbers::roundTo(blockSize * count, 3)) {}

void QuiltAxis::keepConsistent() {
    if (fromQuilt) blockSize = quiltSize / count;
    // With 5 blocks and an entered quilt of 300, blocks of 60 are cut to 40 and the quilt becomes
    // 200. Hence the quilt's size is worked out last.
    blockSize = std::max(std::min(blockSize, QMAX / count), QMIN);
    quiltSize = numbers::roundTo(blockSize * count, 3);
}

Quilt QuiltAxis::makeQuilt(const QuiltAxis& across, const QuiltAxis& down) {
    return {.width = static_cast<float>(across.quiltSize),
            .height = static_cast<float>(down.quiltSize),
            .Columns = across.count,
            .rows = down.count,
            .BlockWidth = static_cast<float>(across.blockSize),
            .BlockHeight = static_cast<float>(down.blockSize),
            .MaxRowHeight = QuiltCtl::state.quilt.MaxRowHeight};
}
