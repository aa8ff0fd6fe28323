// The quilter pushes the needle to a place on the quilt and presses a point button: what follows from that.
#pragma once

#include <string>

namespace stitchSupport {

/// Takes the carriage's place for a point button, 1 to 4, and places the pattern anew; 0 only does the
/// latter. Without `add` nothing is stored or placed, and the answer is the place as "x,y". In every other
/// case it is empty, also when the place was refused or the quilter kept what a new placement would have
/// taken away.
std::string addPlacementPointAtCarriage(int pointNumber, bool add);
void removePlacementPoint();

/// Drives the carriage from where it stands, at x and y, to the nearest point of the marking tool's current
/// drawing. The caller shows Stop.
void moveToClosest(float x, float y);

}  // namespace stitchSupport
