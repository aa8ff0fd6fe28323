// The box around the selection by which a finger stretches, skews and warps it. A drag only changes the box;
// at its end the selection is carried from the box as it was laid into the box as it is.
#pragma once

#include "designers/editing/editing.h"
#include "designers/editing/extents.h"

#include <array>
#include <vector>

namespace Boxors {

struct TransformBox {
    /// Top, right, bottom, left, clockwise on the screen: each starts at the corner where the one before
    /// ends.
    std::array<Segment, 4> boxEdges;
    editing::Extents asLaid;
};
inline TransformBox box;

/// A corner or a handle of an edge, the inside of the box, or nothing.
struct BoxPoint {
    enum Kind { nothing, corner, handle1, handle2, inside };
    Kind kind = nothing;
    int edge = 0;  // a corner belongs to the edge that starts there
};

/// Lays a box of that kind around the selection. False when that has no width or no height; then there is
/// no box.
bool applyBoxors(editing::BoxMode mode);
/// If there is a box, editing goes on without it.
void endBoxMode();

/// Those that can be dragged in this kind of box.
std::vector<BoxPoint> boxPoints();
MyPoint placeOf(const BoxPoint& point);
BoxPoint hitBoxPoint(editing::Place press);
/// One step of a drag.
void dragBox(const BoxPoint& held, editing::Place from, editing::Place to);

/// The segments with a selected vertex, as the box would make them.
std::vector<Segment> previewEnvelope();
/// Makes them so, and lays the box anew.
void applyEnvelope();

}  // namespace Boxors
