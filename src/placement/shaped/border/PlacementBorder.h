// A top or bottom border that is sewn zone by zone: which piece of the strip a zone holds, the envelope of
// that piece, its pattern bent into the envelope, and where the next zone takes over. The placement engine
// owns it. Without an envelope all answers are 0, (0, 0) or empty.
#pragma once

#include "pattern/plot/plotNeighbours.h"
#include "placement/shaped/border/BorderEnvelope.h"

#include <optional>

class PlacementBorder : public ZonedBorderPlace {
  public:
    // The strip

    /// From the file that the borders designer writes. False, after a message, when there is no border in it.
    bool readBorderPoints();
    /// The x of the middle of the right corner square.
    float rightCornerMidPoint() const;
    /// None for a zone that begins to the left of the strip.
    std::optional<BorderPiece> pieceOf(float left, float right) const;
    /// Where the sides of a zone cut the strip: upper left, lower left, upper right and lower right, joined
    /// by
    /// ":". At an end of the strip they are pen-up points, written as numbers.
    std::string getZoneBorderPoints(float left, float top, float right, float bottom) const;

    // The envelope

    /// For the zone of a top or a bottom border, whichever the active job is; the answer is the piece code.
    /// For another job it is empty and nothing changes. A zone that holds no piece has no envelope.
    std::string makeEnvelope(float left, float top, float right, float bottom);
    const std::optional<BorderEnvelope>& envelope() const { return current; }
    /// A touch, by the number of its "zb set" command. The buttons have to follow enableList() afterwards.
    void setEnvPoint(float x, float y, int index);
    std::string enableList() const { return current ? current->enableList() : ""; }
    MyPoint getEnvPoint(int index) const { return current ? current->point(index) : MyPoint{}; }
    void plotEnv(platform::Picture& picture) const;

    /// From the outer edge to the feet and to the inner edge, as the first zone was built.
    float outerHeight() const { return heightToFeet; }
    float innerHeight() const { return heightToInnerEdge; }
    // As touched.
    float getPlacementEnvHeight() const;
    float getTopEdge() const;
    float getNextBtmYplacement() const;
    // As built.
    float getZoneBorderHeight() const;
    float getZoneBorderlegLength() const;

    /// Where a point of the next zone lies on the fabric. It is given from the right end of the strip's "TOP"
    /// or "BOTTOM" line, and comes to lie on that line as it was touched. (0, 0) when no zone follows.
    MyPoint adjustForZonePlacement(MyPoint offset, std::string_view line) const;

    // The pattern

    /// Right after makeEnvelope(), before any touch.
    void ratioizePattern(std::span<const PlotLine> pattern) override;
    /// Replaces `result` by the pattern as it lies in the envelope now.
    void doDistortion(std::vector<PlotLine>& result);
    /// The box round that and the origin.
    void setMpoints(std::span<MyPoint> placementPoints) const override;

  private:
    struct RatioRecord {
        static constexpr int penIsUp = -1;
        int cell = penIsUp;
        float xRatio = 0;
        float yRatio = 0;
    };
    struct Sides {
        float left, right;
    };

    Sides snapped(float left, float right) const;
    BorderEnvelope::Points outlineOf(BorderPiece piece, BorderEdge edge, Sides sides, float top,
                                     float bottom) const;

    // In the order of the file. The last four give only the x of the sides of the legs.
    enum {
        outerLeft,
        outerRight,
        innerRight,
        innerLeft,
        leftEnd,
        leftCorner,
        rightCorner,
        rightEnd,
        pointCount
    };
    std::array<MyPoint, pointCount> borderPoints;
    std::optional<BorderEnvelope> current;
    float heightToFeet = 0;
    float heightToInnerEdge = 0;
    std::vector<RatioRecord> ratioPoints;
    MyPoint extentMin, extentMax;
};
