// A straight line of a sliced design, in inches. The sections of a slice are made of them; the pattern sizer,
// the plot object and the import take them as plain records.
#pragma once

#include "geometry/points/mathBasics.h"
#include "pattern/slices/SliceBox.h"

#include <optional>
#include <span>

class clippingBox;
namespace nativeText {
class Writer;
}

struct LineSegment {
    double x1 = 0, y1 = 0;
    double x2 = 0, y2 = 0;
    int lColor = 0;

    double LENGTH() const { return MyMath::distanceCoords(x1, y1, x2, y2); }
    SliceBox getBounds() const {
        return {std::min(x1, x2), std::min(y1, y2), std::max(x1, x2), std::max(y1, y2)};
    }
    LineSegment getScaledPoints(double scaX, double scaY) const {
        return {x1 * scaX, y1 * scaY, x2 * scaX, y2 * scaY, lColor};
    }
    /// Scaled, mirrored where `flip` is -1, and then moved to the centre.
    LineSegment getScaleOffsetPoints(MyPoint scale, MyPoint flip, MyPoint centre) const;

    void move(double dx, double dy);
    void Reverse();

    /// Whether the other line starts exactly where this one ends.
    bool isConnected(const LineSegment& next) const { return next.x1 == x2 && next.y1 == y2; }
    /// -1 for a point that lies beyond the ends, however near.
    double distancePointToSegment(double x, double y) const;
    bool isItMe(double x, double y, double tolerance) const;

    /// The part of the line within the region, its ends rounded to 4 decimals. Nothing when there is none.
    std::optional<LineSegment> clip(clippingBox& region) const;

    /// Appends the line to a pattern file, moved by minus the offset and then scaled.
    void writeSegmentToKPFfile(nativeText::Writer& file, double offx, double offy, double skale) const;

    bool operator==(const LineSegment&) const = default;
};

/// Draws lines in one of the looks of a section: 0 pale, 1 chosen, 2 lit up, 3 thin blue, else black.
void plotLines(platform::Picture& picture, std::span<const LineSegment> lines, int plotmode);
