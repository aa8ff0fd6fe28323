// A circular arc over a chord. The effects of a full fill and the borders that follow a stretched quilt lay
// their points on one, each above a place on the chord.
#pragma once

#include "geometry/points/MyPoint.h"

class MyArc {
  public:
    /// From p1 to p2, rising in its middle as far from the chord as the bulge point lies, on its side, but no
    /// higher than a half circle, nor than percLimit times the chord unless that is 0.
    void init(MyPoint p1, MyPoint p2, MyPoint bulge, double percLimit = 0);

    /// The place on the arc above the one on the chord at a distance from p1. Beyond an end it is that end.
    MyPoint getArcPoint(float d) const;
    /// The same at a fraction of the chord.
    MyPoint getArcPointPerc(float perc) const;

  private:
    MyPoint start;
    MyPoint end;
    double chord = 0;
    double height = 0;  // negative to the right of the chord
};
