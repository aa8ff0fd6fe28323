// Puts a pattern into a triangle marked on the quilt: stretched to its shape, or centred in it. The
// placement engine holds one for its method "Triangle". Everything is in inches.
#pragma once

#include "geometry/shapes/triangles.h"
#include "placement/polygon/ColouredPath.h"

#include <span>
#include <vector>

/// The corners of all triangles here are base left, base right and apex.
class TriangleBorders {
  public:
    using Triangle = MyMath::Triangle;

    // How far the pattern and the ditch line stay inside the placed triangle; outside it when negative.
    float margin = 0;
    float marginTriBorder = 0;

    // The pattern

    /// Takes a pattern and builds its base triangle, which becomes the placed one too. Lines without any
    /// extent leave no pattern.
    void serializeSegments(std::span<const PlotLine> lines);
    bool hasPattern() const { return !ratioTable.empty(); }

    // The placed triangle

    const Triangle& getTrianglePoints() const { return placedTriangle; }
    MyPoint placedCenter() const { return centre; }

    /// These leave the centre where it is until setNewCenterPoint(). Corners count from 1.
    void setPlaceBorder(const Triangle& corners) { placedTriangle = corners; }
    void setNewBorderPoint(MyPoint point, int corner);
    void setNewCenterPoint();

    /// Moves it with its centre and its margin triangle.
    void moveTrianglePoints(float dx, float dy);

    /// The base triangle in its own size, its base turned like the target's, centre on centre. Sets the
    /// margin to 0 and builds the margin triangle.
    void centerWithinTriangle(const Triangle& target);

    // Margins and the placed pattern

    /// Builds the triangle that the pattern goes into. A margin that leaves no room counts as 0.
    void createPatternMargin();
    const Triangle& getMarginPoints() const { return marginTriangle; }
    /// The ditch line.
    Triangle getTriangleBorderMargins() const;

    /// The pattern in the margin triangle as it stands; nothing in one without area.
    std::vector<MyPoint> transformPattern() const;
    /// The same as lines, in place of those that were there. Their sections are not analysed.
    void getTransformedPattern(std::vector<PlotLine>& lines) const;

  private:
    void ratioizePattern(std::span<const MyPoint> points);
    Triangle baseTurnedLike(const Triangle& target) const;
    MyMath::Spokes marginSpokes() const;

    Triangle baseTriangle, placedTriangle, marginTriangle;
    MyPoint centre;
    std::vector<MyMath::SectorPlace> ratioTable;  // one for each point; a break lies in no sector
    std::vector<int> pointColors;
};

/// The smallest right triangle around some points that has its long side on their largest y.
MyMath::Triangle createBaseBorder(std::span<const MyPoint> points);
