// What a stitching file of another program holds, as its reader hands it over and as the writers take it: one
// path with breaks and the notice of its author. In the program's own directions, y growing downwards.
#pragma once

#include "geometry/curves/Segment.h"

#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

struct ForeignPattern {
    std::vector<MyPoint> path;        // breakPoint where the needle is up
    std::vector<Segment> primitives;  // of a format that holds curves; then there is no path
    std::string notice;               // lines joined by text::lineEnd
    std::string texts;                // what else is written in a drawing, each line ended
    bool hasSplines = false;
    std::string error;  // why the file was refused, in words; then there is nothing else

    /// Beyond this many points a damaged file is at work, not a designer: readers refuse it.
    static constexpr std::size_t mostPoints = 2'000'000;

    /// A break where there is none already.
    void addBreak();
    /// A straight line. It goes on from the last point when it starts at exactly that place.
    void addLine(MyPoint from, MyPoint to);
    void addNotice(std::string_view line);

    /// Empties it and says why.
    void refuse(std::string reason);
    /// To be called when the file has been read: refuses too many points, more lines than the program can
    /// hold and save, and places beyond all quilts, where the coordinates of breaks and missing points lie.
    /// Drops empty lines at the end of the notice.
    void finish();
    bool isRefused() const { return !error.empty(); }
};
