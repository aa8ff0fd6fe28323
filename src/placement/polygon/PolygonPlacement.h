// Puts a pattern into a polygon. A base border of the chosen shape is built around the pattern, every point
// is told by where it lies between that border's sides, and can then be rebuilt in any border of as many
// sides. "On Point" on the sewing screen uses the shared object, a quilt border one for each of its patterns.
//
//     placement.setBorderSides("on point");
//     placement.serializeSegments(lines);
//     placement.setPlaceBorder(corners);         // from here on as often as the corners move
//     placement.getTransformedPattern(placed);
//
// Without a pattern, or with a border that has too few corners, every mapping gives no points.
#pragma once

#include "geometry/shapes/pointByRatio.h"
#include "pattern/PlotLine.h"
#include "placement/polygon/BaseBorder.h"
#include "placement/polygon/NormalPattern.h"
#include "placement/polygon/PolygonSettings.h"

#include <array>
#include <span>
#include <string>
#include <string_view>
#include <vector>

class PolygonPlacement {
  public:
    using Points = std::vector<MyPoint>;

    std::string fileName;  // of the pattern, for whoever loaded it
    float margin = 0;      // inches between the placed border and the pattern

    // The shape

    /// A name or a number of sides, see PolygonSettings. All borders are emptied: a load has to follow.
    void setBorderSides(std::string_view shape);
    const std::string& borderSides() const { return shapeSettings.borderSides; }
    int borderSidesNum() const { return shapeSettings.borderSidesNum(); }

    /// The shape with its options; likewise.
    void setSettings(PolygonSettings settings);
    const PolygonSettings& settings() const { return shapeSettings; }
    /// The same from and to a file among the preferences.
    void readPolyPlace(std::string_view name) { setSettings(PolygonSettings::read(name)); }
    bool savePolyPlace(std::string_view name) const { return shapeSettings.save(name); }

    // The pattern and its base border

    /// Both loads build the base border, which becomes the placed one too. A pattern without extent or length
    /// leaves the object empty.
    void serializeSegments(std::span<const PlotLine> lines);
    void loadPointAry(Points points);
    bool hasPattern() const { return !ratioPoints.empty(); }

    /// Its ends, extents, kind and mitre points are asked there.
    const NormalPattern& pattern() const { return normalPattern; }

    /// A new base and placed border for the shape. ratioizePattern() has to follow.
    void makeNewBorder();
    /// For fitting it to the pattern by hand; finalizeBorderPoints() ends that.
    BaseBorder& baseBorder() { return base; }
    const BaseBorder& baseBorder() const { return base; }
    const Points& getNormalBorderPoints() const { return base.normalBorder(); }
    /// The border as it was fitted becomes the base and the placed border.
    void finalizeBorderPoints();
    void ratioizePattern();

    // The placed border

    /// Vertex for vertex in the order of the base border; points beyond its number do not count.
    void setPlaceBorder(std::span<const MyPoint> border);
    const Points& getBorderPoints() const { return placedBorder; }
    void movePlacedBorder(double dx, double dy);
    /// About 0,0.
    void scalePlacedBorder(double factor);

    /// Builds the border that the pattern goes into. A margin that leaves no room counts as 0.
    void createPatternMargin();
    const Points& getMarginPoints() const { return marginBorder; }

    /// Any polygon with its sides moved inwards. `marginSides`, such as "1,3:2,4", names the sides that take
    /// the first and those that take the second margin; without it all take the first.
    static Points createPolyMargins(std::span<const MyPoint> polygon, float margin, float margin2 = 0,
                                    std::string_view marginSides = {});

    // The placed pattern

    /// Builds the margin border and writes the pattern in it over the lines, whose sections are not analysed.
    /// Only for a pattern that came as lines.
    void getTransformedPattern(std::vector<PlotLine>& lines);

    // These map into the margin border as it stands. Percentages are parts of the path's length that are cut
    // off at its start and at its end. For `ortho` see pointByRatio.

    Points transformPoints() const;
    /// What the cuts leave. When that is nothing, the start cut twice.
    Points truncateAndTransformPoints(double startPerc, double endPerc, bool ortho = false) const;
    /// The start cut, the point after it, the point before the end cut, and that cut. Breaks when there is
    /// nothing to map.
    std::array<MyPoint, 4> truncAndTransGapPoints(double startPerc, double endPerc) const;
    /// The pieces that are cut off.
    Points getStartTruncPoints(double startPerc) const;
    Points getEndTruncPoints(double endPerc) const;

    /// Places a border without margin and maps one point: "LAST", "NEXTTOLAST" or its number from 1. A break
    /// when there is no such point. The time does not depend on the size of the pattern.
    MyPoint getSinglePlacedPoint(std::string_view which, std::span<const MyPoint> border, bool ortho = false);
    /// The same among the points that two cuts leave; "FIRST" and "SECOND" are known too.
    MyPoint getSinglePlacedPointTruncated(std::string_view which, std::span<const MyPoint> border,
                                          double startPerc, double endPerc);

  private:
    using Sides = std::vector<pointSegment>;

    Sides buildSideSegments(std::span<const MyPoint> border) const;
    Sides marginSides() const;
    Sides placeWithoutMargin(std::span<const MyPoint> border);
    MyPoint placedPoint(int number, const Sides& sides, bool ortho = false) const;
    MyPoint placedCut(MyPoint cut, const Sides& sides, bool ortho = false) const;
    void addPlacedPoints(Points& placed, int first, int last, const Sides& sides, bool ortho = false) const;

    PolygonSettings shapeSettings;
    NormalPattern normalPattern;
    std::vector<int> pointColors;
    BaseBorder base;
    Points placedBorder, marginBorder;
    Sides ratioSides;  // those that the ratios refer to
    std::vector<pointByRatio> ratioPoints;
};

namespace polygonPlacement {

/// The placement engine, the zones and the shape dialog use it in turn.
inline PolygonPlacement shared;

}  // namespace polygonPlacement
