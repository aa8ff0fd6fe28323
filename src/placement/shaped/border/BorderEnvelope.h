// The grid of points that outlines one zone's piece of a top or bottom border, and that the quilter fits to
// the fabric by touching its corners with the carriage. Points are numbered row by row from the quilt's outer
// edge, on a bottom border too; the last row holds the feet of the legs, in which the corner squares run on
// along the sides of the quilt:
//
//     all              left        next     right
//     0  1 ---  2  3   0  1 -- 2   0 -- 1   0 -- 1  2    outer edge
//     4  5 ---  6  7   3  4 -- 5   2 -- 3   3 -- 4  5    inner edge
//     8  9     10 11   6  7    8            6    7  8    feet
//
// Those on the outline are touched; the others lie where its lines would meet.
#pragma once

#include "geometry/points/MyPoint.h"
#include "placement/shaped/border/BorderEdge.h"
#include "placement/shaped/Quadrilateral.h"

#include <array>
#include <string>
#include <vector>

enum class BorderPiece { all, left, next, right };

class BorderEnvelope {
  public:
    using Points = std::array<MyPoint, 12>;

    /// Of the points only those on the outline are read.
    BorderEnvelope(BorderPiece which, BorderEdge where, const Points& outlinePoints);

    BorderPiece piece() const { return kind; }
    BorderEdge edge() const { return quiltEdge; }
    /// "TOPALL", "BOTTOMNEXT" and so on.
    std::string pieceCode() const;
    int columns() const;
    int pointCount() const;

    /// As touched, and as built; (0, 0) for an index that the piece does not have.
    MyPoint point(int index) const;
    MyPoint basePoint(int index) const;
    std::vector<MyPoint> outline() const;

    /// Moves a point of the outline to a touch, and with it those that depend on it. The inner corner A lays
    /// the whole piece down and B turns it; both take back earlier touches.
    void setEnvPoint(int index, MyPoint touch);
    /// A "1" for each touch button that may be pressed now, in the order of their points.
    const std::string& enableList() const { return enabled; }

    /// A cell is named by its upper left point. Places outside belong to the nearest one.
    int cellAt(MyPoint place) const;
    Quadrilateral cell(int upperLeft) const;

    /// The outline with a letter at each corner.
    void plotEnv(platform::Picture& picture) const;

  private:
    struct Leg;

    bool setMenvAll(int index, MyPoint touch);
    bool setMenvLeft(int index, MyPoint touch);
    bool setMenvNext(int index, MyPoint touch);
    bool setMenvRight(int index, MyPoint touch);
    bool setFoot(const Leg& leg, int index, MyPoint touch);
    void translateEnvelope(int index, MyPoint place);
    float turnOfInnerEdge(MyPoint a, MyPoint b) const;
    void completeEnvelope();

    BorderPiece kind;
    BorderEdge quiltEdge;
    Points envPoints;
    Points baseEnvPoints;
    std::string enabled;
};
