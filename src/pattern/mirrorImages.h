// Makes the reflections that the pattern designer's mirrors show a part of the design. Called when the user
// keeps them, and when a design is saved with them.
#pragma once

#include "geometry/curves/Segment.h"
#include "geometry/points/Vector.h"

namespace ArrayHandler {

/// Carries segments from the first mirror to another one.
class Carrier {
  public:
    Carrier(const Segment& firstMirror, const Segment& mirror);

    bool showsForward() const {
        return to.linetype == Segment::singleMirror || to.linetype == Segment::doubleMirror;
    }
    bool showsMirrored() const {
        return to.linetype == Segment::flippedMirror || to.linetype == Segment::doubleMirror;
    }

    Segment forward(Segment segment) const;
    Segment mirrored(Segment segment) const;

  private:
    const Segment& from;
    const Segment& to;
    MyMath::Vector turn;        // with the scale
    MyMath::Vector reflection;  // in the first mirror: the turn after a flip
};

/// The images of the top layer in all mirrors take its place, and the mirrors go. The first mirror is the one
/// that the design was drawn at; the others show it carried over from there. False when that would be too
/// large a design, which the user is told; then all stays as it was.
bool plotMirrors();

}  // namespace ArrayHandler
