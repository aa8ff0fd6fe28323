// One piece of a pattern as the designer edits it: a straight line, or a curve that its handles shape.
// Layers, pattern files and imports are arrays of them; the flatteners turn them into points.
#pragma once

#include "geometry/points/MyPoint.h"

#include <string>
#include <string_view>

namespace platform {
class Picture;
}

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

    // 0 not selected, 1 selected, 2 picked by the pointer, 3 both. Whatever is above 0 is moved and shown as
    // selected.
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
    /// 0: the colour; 1: its inverse, for an inverting pen. There is no other: -1.
    int getColor(int index) const {
        return index == 0 ? kolor : index == 1 ? 0xFFFFFF - (kolor & 0xFFFFFF) : -1;
    }

    // Selecting

    /// Only when both vertices are selected and neither is picked.
    bool SegSelected() const { return SelV1 == 1 && SelV2 == 1; }
    void selectSeg() { SelV1 = SelV2 = 1; }
    void UnSelectSeg() { SelV1 = SelV2 = SelH1 = SelH2 = 0; }
    void UnSelectHandles() { SelH1 = SelH2 = 0; }

    /// What a rubber band changed: these added up.
    enum BoxChange { vertex1Cleared = 1, vertex1Selected = 2, vertex2Cleared = 4, vertex2Selected = 8 };
    /// Turns the selection of every vertex within the box over, then that of the handles if the whole segment
    /// is selected. Afterwards the first corner is the smaller one, also for the caller.
    int BoxSel(int& x1, int& y1, int& x2, int& y2);

    enum Hit { hitNothing = 0, hitHandle1 = 1, hitHandle2 = 2, hitVertex1 = 3, hitVertex2 = 4 };
    /// Picks the first point within reach of the pointer.
    Hit PointSelected(int x, int y, int handleSize);
    /// Lets go of what was picked.
    void ClearPointSelect();

    // Moving

    void move(double dx, double dy);
    /// About the origin.
    void scaleXY(float sx, float sy);
    /// Moves the selected vertices; the handles stay.
    void moveVertex(double dx, double dy);
    /// Moves the selected points. An arc keeps its shape when one of its ends moves, and the handles of any
    /// segment follow when both do.
    void MoveSelected(int dx, int dy);
    /// Moves the selected handles of a selected segment by a step; that of an arc to the pointer instead.
    void MoveSelectedHandles(int x, int y);
    /// Makes an arc as high as the pointer lies above its chord.
    void MoveArcHandle(int x, int y);
    /// Puts handle 2 on the line of the chord, beside the pointer.
    void MoveEllipseHandles(int x, int y);
    /// After the selected end of an arc has moved: its handle follows, turned and scaled about the other end.
    void CenterArcHandle(const Segment& before);
    /// Takes over what is selected of a changed copy: a vertex together with its handle. With one end only,
    /// an arc or a parabola keeps its shape.
    void TakeSelected(const Segment& changed);

    /// Flips (by 1 or -1), turns and scales about a centre, which goes to the offset.
    void RotateMove(float centreX, float centreY, float offsetX, float offsetY, float cosine, float sine,
                    int flipX, int flipY, float scaleX, float scaleY);
    /// Scales the segment about vertex 1.
    void StretchV2(float factor);
    /// Scales the segment about vertex 2.
    void StretchV1(float factor);

    // Drawing. Selected points are filled.

    /// Vertices are circles; the handles of a selected segment are squares. Those of any other are
    /// deselected.
    void DrawVertices(platform::Picture& picture, int vertexColour, int handleColour, int handleSize);
    /// The same without the vertices.
    void DrawHandlesOnly(platform::Picture& picture, int handleColour, int handleSize);
    void DrawHandles(platform::Picture& picture, int handleColour, int handleSize) const;
    /// Marks an end of the pattern: 0 its start at vertex 1, else its end at vertex 2, larger still.
    void DrawLargeVertex(platform::Picture& picture, int which, int colour, int handleSize) const;

    // As text. Selection and colour are no part of it.

    /// "Vx1,Vy1,Vx2,Vy2,Hx1,Hy1,Hx2,Hy2,linetype"
    std::string toStringNew() const;
    /// Reads that text. False when fields are missing; those before them are taken.
    bool toObject(std::string_view text);
    /// The same text with veiled coordinates, shifted by an offset.
    std::string enCryptToString(int offset) const;
    /// Reads a veiled text whose offset was 0, and tells the caller so.
    bool deCryptToObject(std::string_view text, int& offset);
    /// The points as "x,y" with 3 decimals, and the type: in columns, or as short as they can be.
    std::string toStringFormatted(bool unformatted) const;
    /// The points in the order of the path, in columns of whole numbers.
    std::string toString() const;
};
