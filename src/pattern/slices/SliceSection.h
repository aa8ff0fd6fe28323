// A run of lines that is sewn without a break. A slice is a list of them and never holds one without lines,
// so all that asks for an end or a direction may rely on there being one.
#pragma once

#include "pattern/PlotLine.h"
#include "pattern/slices/LineSegment.h"

#include <vector>

struct SliceSection {
    std::vector<LineSegment> lines;  // in sewing order; clipping can leave gaps between them
    bool selected = false;
    bool auxFlag = false;

    int getCount() const { return static_cast<int>(lines.size()); }
    const LineSegment& first() const { return lines.front(); }
    const LineSegment& last() const { return lines.back(); }

    /// False, and no change, when the line does not start exactly where the section ends.
    bool addNewLine(const LineSegment& line);
    /// A copy without marks, moved down.
    SliceSection cloneMe(double verticaloffset = 0) const;
    /// The parts of its lines within the region, perhaps none, without marks.
    SliceSection clip(clippingBox& region) const;

    void move(double dx, double dy);
    /// Turns the order of the lines and each of them round.
    void Reverse();
    /// Turns the section so that it runs downwards, or, where its ends are level, to the right. Takes away a
    /// last line that only repeats the one before.
    void Optimize(bool leftToRight, bool topDown);

    SliceBox bounds() const;
    /// Whether it is shorter than nine tenths of a stitch.
    bool isSingularity() const;
    /// Whether a line passes near the point.
    bool isItMe(double x, double y) const;

    /// Appends its lines, rounded to 3 decimals.
    void getData(std::vector<PlotLine>& table) const;
    void writeSegmentToKPFfile(nativeText::Writer& file, double offx, double offy, double skale) const;

    void plot(platform::Picture& picture, int plotmode) const { plotLines(picture, lines, plotmode); }
    /// A red disc at its end and a smaller green one at its start, which stay the same size on the screen
    /// whatever the scale.
    void plotEndPoints(platform::Picture& picture, double size = 0.6) const;
    /// Whether a finger at that place means the start, or the end, of the section.
    bool isItMyStartPoint(const platform::Picture& picture, double x, double y) const;
    bool isItMyEndPoint(const platform::Picture& picture, double x, double y) const;
};
