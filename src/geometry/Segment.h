// One piece of a pattern as the designer edits it: a straight line, or a curve that its handles shape.
// Layers, pattern files and imports are arrays of them; the flatteners turn them into points.
#pragma once

#include "geometry/MyPoint.h"

struct Segment {
    enum LineType {
        line = 0,
        spline = 1,      // cubic, with a handle for each end
        arc = 2,         // of a circle, through handle 1; handle 2 is always the same
        twoHandles = 3,  // neither drawn nor flattened
        parabola = 4,    // a spline whose handles are one
        singleMirror = 5,
        flippedMirror = 6,
        doubleMirror = 7,
        boxEdge = 8  // of the designer's transform box
    };

    float Vx1 = 0, Vy1 = 0;
    float Vx2 = 0, Vy2 = 0;
    float Hx1 = 0, Hy1 = 0;
    float Hx2 = 0, Hy2 = 0;

    // 0 not selected, 1 selected, 2 picked by the pointer, 3 both.
    int SelV1 = 0, SelV2 = 0;
    int SelH1 = 0, SelH2 = 0;

    /// A LineType, or whatever else a file says. Writing it leaves the handles where they are.
    int linetype = line;
    int kolor = 0;

    MyPoint vertex1() const { return {Vx1, Vy1}; }
    MyPoint vertex2() const { return {Vx2, Vy2}; }
    MyPoint handle1() const { return {Hx1, Hy1}; }
    MyPoint handle2() const { return {Hx2, Hy2}; }

    /// Takes the points in the order of the path. The selection stays.
    void makeSeg(int type, float x1, float y1, float hx1, float hy1, float hx2, float hy2, float x2, float y2,
                 int colour);
    void Copy(const Segment& source) { *this = source; }
    /// Becomes the source run through backwards.
    void reverseCopy(const Segment& source);
    /// Changes the type and puts the handles where such a curve begins, along the chord.
    void SetLineType(int type);

    /// The direction from vertex 1 to vertex 2 in whole degrees, from +x towards +y: 0 to 360.
    int angle() const;
    /// The side of the chord on which handle 1 lies: 1 to the left with y upwards, -1 to the right, 0 on it.
    int ArcDir() const;
    /// From vertex to vertex, straight.
    float segLength() const;

    void setColor(int colour) { kolor = colour; }
    /// 0: the colour; 1: its inverse, for an inverting pen.
    int getColor(int index) const { return index == 0 ? kolor : 0xFFFFFF - (kolor & 0xFFFFFF); }
};
