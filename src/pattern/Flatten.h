// The program's one table of straight lines, in which screens leave a pattern for others: the designer
// flattens its drawing here, printing, the pattern sizer and the sewing screen measure and move it, and the
// plot object takes it over. Whoever filled it last owns it.
#pragma once

#include "geometry/curves/Segment.h"
#include "geometry/points/ExtentsTracker.h"
#include "pattern/patternExtents.h"
#include "pattern/PlotLine.h"

#include <span>
#include <vector>

namespace Flatten {

/// As many lines as the table holds.
inline constexpr std::size_t mostLines = 499'999;

struct FlatLine : PlotLine {
    int segment = 0;  // of the drawing from which it came, counted from 0
};

struct State {
    std::vector<FlatLine> flatLines;
    /// How many lines the pattern has that was flattened or loaded last: 0 tells the whole program that there
    /// is none. It need not be the pattern in flatLines, as points and zones are loaded without them.
    int flatLineCount = 0;

    /// The first record tells of all lines, the others of one continuous piece each.
    std::vector<patternExtents> extentsRecords = std::vector<patternExtents>(1);
    /// Where on the path of a piece its number stands: 0 at the start, 1 at the end.
    float labelPositionFraction = 0.2F;
};
inline State state;

// Filling

void clearFlatLines();
/// Replaces the lines by those of a drawing. Curves become chains of lines; mirrors and the like give none.
void flattenSegments(std::span<const Segment> drawing);
/// Appends a line. One that runs on from the last in nearly the same direction makes that one longer instead,
/// which keeps its colour. A full table takes no more.
void addFlatLine(const PlotLine& line, int segment);

// Measuring

/// Describes the pieces in the records: a new one begins wherever a line does not start at the very same
/// place as the last one ended. Without lines the records stay as they are.
void makePrimitiveExtents();
ExtentsTracker computeFlatExtents();

// Moving. The first three go by the box in the first record and leave the records as they are.

/// Left becomes right, and the path is turned round, so that it still runs the same way.
void mirrorFlatHorizontal();
void mirrorFlatVertical();
/// Scales the lines about the middle of their box, which goes to (x, y).
void scaleFlatAboutCenter(float factor, float x, float y);
/// About the origin.
void scaleFlatLines(float factor);
void offsetFlatLines(float dx, float dy);

}  // namespace Flatten
