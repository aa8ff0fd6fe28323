// Which points of the top layer are selected, and how a finger takes and drags them. The states of a point
// are those of geometry/curves/Segment.h.
#pragma once

#include "designers/editing/editing.h"

#include <span>
#include <string_view>
#include <vector>

namespace editing {

/// What a press has picked, and where that lies.
struct Grab {
    Segment::Hit part = Segment::hitNothing;
    Place place;

    explicit operator bool() const { return part != Segment::hitNothing; }
    bool isVertex() const { return part == Segment::hitVertex1 || part == Segment::hitVertex2; }
};

}  // namespace editing

namespace ArrayHandler {

/// Picks one point. Later segments win over earlier ones, and vertices over handles.
editing::Grab findPointAt(editing::Place press);
/// Lets go of what was picked, also of mirrors.
void clearPickedPoints();

/// The positions of the segments that a drag would change, in their order.
std::vector<int> movingSegments();
/// One step of a drag.
void moveSelectedPoints(std::span<const int> moving, const editing::Grab& grab, editing::Place from,
                        editing::Place to);

/// Turns the selection within a rubber band over, or with a mass selection that of the first segment in it
/// and all that belongs to it.
void boxSelectSegments(editing::Place corner, editing::Place otherCorner);

void selectAll();
void invertSelection();
/// Those at which the line turns by 95 degrees or more.
void unselectSharpJoints();

/// "Line", "Spline", "Arc", "Parabola" or "Mirror", for every segment that is selected as a whole.
void setSelectedLineType(std::string_view name);

}  // namespace ArrayHandler
