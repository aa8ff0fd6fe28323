// Where the objects of a DXF drawing lie: flat ones may be drawn on any plane, and a block is placed, scaled
// and turned. All that counts here is how it looks from above.
#pragma once

#include "pattern/files/dxfCurves.h"
#include "pattern/files/dxfObjects.h"

namespace dxfCurves {

/// x' = xx * x + xy * y + dx, and y' likewise.
struct Frame {
    double xx = 1, xy = 0, dx = 0;
    double yx = 0, yy = 1, dy = 0;

    Place operator()(Place place) const {
        return {xx * place.x + xy * place.y + dx, yx * place.x + yy * place.y + dy};
    }
    /// The other frame first, then this one.
    Frame after(const Frame& other) const;
};

/// Across a plane; not all 0.
struct Normal {
    double x = 0, y = 0, z = 1;
};
Normal normalOf(const DxfObject& object);

/// The plane of a flat object at a height above the origin. Drawn upon one that faces downwards it is
/// mirrored.
Frame planeOf(const DxfObject& object, double height);

}  // namespace dxfCurves
