// The edits that give the top layer other nodes, or the same ones in another order. One that would make it
// too large tells the user and changes nothing.
#pragma once

namespace ArrayHandler {

/// A new segment at every selected joint, for which both neighbours make room.
void insertSegments();
/// Those that are selected as a whole.
void deleteSegments();
/// Straight lines that run on in nearly one direction become one.
void simplify();

/// Selected corners between lines become blunter, and the lines keep their size. Curves become smooth: where
/// they begin and end stays, but for those that nobody has bent yet. Arcs keep their shape.
void smoothSelected();
/// Puts all selected vertices onto the first of them. Both of one segment are refused.
void snapNodes();
/// The pattern begins at the first selected start vertex; what stood before it comes last.
void moveStartPoint();

/// Every curve becomes 25 straight lines.
void flattenCurves();
/// The layer becomes the lines that are sewn and printed of it.
void flattenPattern();

}  // namespace ArrayHandler
