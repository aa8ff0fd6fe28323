#include "quilt/blocks/QuiltAxis.h"

#include "core/text/numbers.h"
#include "quilt/blocks/Quilt.h"

QuiltAxis::QuiltAxis(int blocks, float size)
    : count(blocks), blockSize(numbers::toDouble(numbers::toText(size))), quiltSize(blockSize * count) {}

void QuiltAxis::keepConsistent() {
    if (fromQuilt) blockSize = numbers::roundTo(quiltSize / count, 3);
    if (blockSize * count > QMAX) blockSize = numbers::roundTo(QMAX / count, 3);
    blockSize = std::max(blockSize, QMIN);
    quiltSize = blockSize * count;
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
