// Where a point lies among the borders: how far along and how far out from the border it refers to.
#pragma once

struct RATIOCOORDS {
    float borderRatio = 0;
    float radialRatio = 0;
    int borderIndex = 0;
};
