// Strokes become segments of the top layer, and ends that lie close together are joined. Called by the
// designer's tools.
#pragma once

#include "designers/editing/editing.h"

#include <span>

namespace editing {

/// Where a stroke begins that goes on from these lines, or from the first tap: exactly at their end if the
/// press is near it, or if the user wants every line to continue the last.
MyPoint strokeStart(std::span<const Segment> lines, Place press);

}  // namespace editing

namespace ArrayHandler {

/// Appends a segment of the type that is being drawn. False when it would have no length, or no room.
bool addSketchSegment(MyPoint from, editing::Place to);

// Both only while Point Snap is on.

/// After a stroke that has laid something: its last piece goes if it is no more than a slip of the finger.
void dropShortEnd();
/// Joins mirrors among themselves, the last segment to the others, and the pattern to the first mirror.
void pointSnap();

}  // namespace ArrayHandler
