// Carries a pattern through a placement. Its points are held against its shell, and the shell, at the size,
// flips and rotation asked for, against an envelope: a block, a triangle, a diamond. Wherever the envelope's
// corners are put, the shell follows, and the pattern follows the shell. Each placement box has one.
#pragma once

#include "placement/analysis/BoundingBoxes.h"
#include "placement/analysis/PatternCharacterization.h"
#include "placement/analysis/placementShell.h"
#include "placement/box/radialCoordinates.h"

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

class RatioHull {
  public:
    /// How large a pattern starts: at its own size; or, when that does not fit or `forceFit` is set, at a
    /// fraction of the area's height.
    struct Sizing {
        float xArea = 0, yArea = 0;
        float fraction = 0.5F;
        bool forceFit = false;
    };

    // Loading: at once, or in five steps in this order. The last three can be taken again. Afterwards there
    // is no envelope, and nothing is flipped or turned.

    void init(std::vector<MyPoint> points, const Sizing& sizing, bool doClosedLoopEdges,
              std::string_view cachedAs);
    void mpcLoadPattern(std::vector<MyPoint> points, bool doClosedLoopEdges, std::string_view cachedAs);
    void mpcGetConvexHull();
    void mpcNormalizePoints(bool reverse);
    void makeRadialCoordProg(const Sizing& sizing);
    void mpcMakeShortestHull();

    const PatternCharacterization& analysis() const { return characterization; }
    /// With the pattern's ends, in the direction of sewing.
    const ExtentsTracker& getNormalExtents() const { return normalExtents; }

    // Size, flips and rotation

    /// "HFLIP" or "VFLIP" with "FLIP" or "RESET"; "FLIPRESET"; "SETSIZE" with "w,h"; "ROTATESET" with
    /// degrees; "ROTATE" or "ROTATEINCR" adds degrees, but "0" turns back. It shows with the next envelope.
    void setEditParm(std::string_view command, std::string_view value);
    MyPoint getInitSize() const { return initSize; }
    MyPoint getSize() const { return size; }
    /// -1 for a direction that is flipped, else 1.
    MyPoint getFlips() const { return flips; }
    /// In degrees, to one decimal.
    float getRotate() const;

    // The envelope, in inches about the origin

    /// "EQ" for the equilateral triangle, "HULL" for one shaped after the pattern. Empty before the first.
    std::string triangleMode;

    /// A shape of BoundingBoxes; "TRIANGLE"; or "POWER:5", the shell shortened to so many corners.
    const std::vector<MyPoint>& makeEnvelope(std::string_view command);
    void reMakeEnvelope() { makeEnvelope(std::string(envelopeCmd)); }
    const std::vector<MyPoint>& getEnvelope() const { return shapePoints; }
    const SlantDefinition& slantDefinition() const { return slant; }
    /// Whether "Fit" holds the pattern as it was drawn, and does not turn it with its shape. In an uneven
    /// envelope the corners that are level in the regular shape are not.
    bool isUpright = false;
    /// The shell as it lies in the envelope. However it is turned, it keeps its height.
    const std::vector<MyPoint>& getTransformedHull() const { return transHullPoints; }

    // In a placed envelope. Nothing comes of one that has another number of corners.

    std::vector<MyPoint> doTransform(std::span<const MyPoint> placed) const;
    std::vector<MyPoint> doTransform(std::span<const MyPoint> placed, IndexRange range) const;
    /// The pattern's ends only, as patternEnds tells them.
    std::optional<ExtentsTracker::EndPoints> placeEnds(std::span<const MyPoint> placed) const;
    /// Where its sewing begins and ends.
    std::optional<ExtentsTracker::EndPoints> placeFirstAndLast(std::span<const MyPoint> placed) const;

    // For developers

    void plotHulls(platform::Picture& picture, std::span<const MyPoint> placed) const;
    void showRadials() const;

  private:
    void sizeForArea(const Sizing& sizing);
    void transformHull();
    void fitShape(BoundingBoxes& boxes, std::string_view command);
    std::vector<MyPoint> chooseTriangle();
    std::vector<MyPoint> placeHull(std::span<const MyPoint> placed) const;
    std::optional<ExtentsTracker::EndPoints> placePair(std::span<const MyPoint> placed,
                                                       std::span<const RadialCoord> pair) const;

    PatternCharacterization characterization;
    ExtentsTracker normalExtents;
    bool isReversed = false;
    std::vector<MyPoint> hullPoints;
    std::vector<RadialCoord> patternRadials, endRadials;
    ShortenedHulls shortenedHulls;  // of the hull as it was loaded, in inches

    MyPoint initSize, size;
    MyPoint flips{1, 1};
    double degrees = 0;

    std::string envelopeCmd;
    std::vector<MyPoint> transHullPoints, shapePoints;
    std::vector<RadialCoord> hullRadials;
    SlantDefinition slant;
};
