// What has to be known of a pattern before it is placed: its points in a box of side 1 about the origin,
// without those that add nothing; whether it closes; whether it is a mere line; and its shell. The ratio hull
// of a placement box has one.
#pragma once

#include "geometry/points/ExtentsTracker.h"
#include "geometry/points/MyPoint.h"
#include "placement/analysis/edgePoints.h"

#include <array>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// By the distance between the ends. An empty pattern has no two different places.
enum class PatternNature { empty, closed, semiClosed, open };
/// All but the first are straight lines. From left to right, y falls on an upward diagonal.
enum class PatternType { standard, hLine, vLine, upDiagonal, downDiagonal };

/// "EMPTY", "CLOSED", "SEMICLOSED", "OPEN"; "STANDARD", "HLINE", "VLINE", "UDIAG", "DDIAG".
std::string_view wordFor(PatternNature nature);
std::string_view wordFor(PatternType type);

class PatternCharacterization {
  public:
    /// Analyses afresh. `cachedAs` is the file whose metadata may be used and written: the one that the
    /// points come from, its digest checked. Edge points are looked for in development mode only.
    void loadPattern(std::vector<MyPoint> points, bool doClosedLoopEdges, std::string_view cachedAs = {});
    /// Drops what would not show in the stitches of the pattern at the size of the safe area.
    void simplifySource();

    PatternNature nature() const { return patternNature; }
    PatternType typeOfPattern() const { return patternType; }
    bool isLine() const { return patternType != PatternType::standard; }
    bool internalBreaks() const;
    /// NATURE, TYPE, WINDING, RLALIGNMENT and TBALIGNMENT as tagged lines.
    std::string getCharacteristics() const;

    // The normalised pattern

    /// With its breaks. A single open line runs from left to right; a closed one ends exactly on its start.
    const std::vector<MyPoint>& getNormalSourceList() const { return sourceList; }
    /// As patternEnds tells them.
    ExtentsTracker::EndPoints ends() const;
    /// Of the pattern before it was simplified.
    const ExtentsTracker& GetExtents() const { return normalExtents; }
    float myWidth() const { return normalExtents.getSides().width; }
    float myHeight() const { return normalExtents.getSides().height; }
    MyPoint getNormalDims() const { return {myWidth(), myHeight()}; }
    /// How far across the width its ends lie, from 0 to 1.
    float getStartPointXratio() const;
    float getEndPointXratio() const;
    float getEndToEndXratio() const;

    /// The shell: see placementShell.h.
    const std::vector<MyPoint>& getConvexHullArray() const { return shrinkWrapList; }
    int convexHullSidesCount() const { return static_cast<int>(shrinkWrapList.size()); }

    const std::optional<EdgePoints>& edgePoints() const { return edges; }
    /// A half of a closed pattern. Nothing without edge points.
    std::optional<IndexRange> getIndices(std::string_view half) const;

    /// The pattern stretched over four corners: top left, top right, bottom right, bottom left.
    std::vector<MyPoint> transform(const std::array<MyPoint, 4>& box) const;
    /// A straight line laid between two places, with its end that is nearer the first point on the first.
    std::vector<MyPoint> stretchLine(MyPoint from, MyPoint to) const;

    // The pattern as it came

    const ExtentsTracker& getOriginalExtents() const { return originalExtents; }
    MyPoint getOriginalSize() const;
    /// Of its ends(), but of a single line in the direction in which it was drawn.
    MyPoint startPoint() const { return start; }
    MyPoint endPoint() const { return end; }
    float endPointLength() const;
    float endPointAngle() const;
    /// The share of its lines that the simplification has left.
    float reductionRatio() const { return reduction; }

  private:
    void normalizePoints(std::string_view cachedAs);
    void classifyNature();
    void orientLeftToRight(std::string_view cachedAs);
    void makePlacementShell(std::string_view cachedAs);
    void findEdges();
    float shareOfWidth(float length) const { return myWidth() == 0 ? 0 : length / myWidth(); }

    std::vector<MyPoint> sourceList, shrinkWrapList;
    PatternNature patternNature = PatternNature::empty;
    PatternType patternType = PatternType::standard;
    ExtentsTracker originalExtents, normalExtents;
    MyPoint start, end;
    float reduction = 1;
    std::optional<EdgePoints> edges;
    std::string rlAlignment, tbAlignment;
};

/// The points without those that are missing, and without breaks at either end.
void trimPattern(std::vector<MyPoint>& points);
