#pragma once
// Hands a quilt to the sewing screen as a designer does, without drawing it first.
#include "sewing/zones/ZoneManagement.h"
#include "zones/holder/QuiltInterfaceHolder.h"
#include "zones/model/ZoneSettings.h"

#include <vector>

/// Each row has its patterns, each pattern its points; the quilt reaches from 0, 0 to its last corner.
inline void handOver(const std::vector<std::vector<std::vector<MyPoint>>>& rows, MyPoint lastCorner) {
    QuiltInterfaceHolder& holder = QuiltInterfaceHolder::shared();
    holder.init();
    for (const std::vector<std::vector<MyPoint>>& row : rows) {
        holder.addRow();
        for (const std::vector<MyPoint>& pattern : row)
            holder.addPattern(pattern);
    }
    holder.setPatternExtents();
    holder.forceOverAllDims({0, 0, lastCorner.x, lastCorner.y});
    holder.finishQuilt();
    ZoneManagement::pantoToRovanta();
}

/// Two zones of a quilt that is 20 wide, each with one zigzag.
inline void handOverZigzags() {
    ZoneSettings::setFrameDefaults();
    const auto zigzag = [](float top) {
        return std::vector<MyPoint>{{5, top}, {8, top + 8}, {12, top}, {15, top + 8}};
    };
    handOver({{zigzag(0)}, {zigzag(8)}}, {20, 16});
}
