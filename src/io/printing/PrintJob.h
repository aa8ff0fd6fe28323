// What a screen hands over to be printed: its lines, put into the area that is offered for printing.
//
//     frmPrint(PrintHandler::prepareSizedJob(lines)).showModal();
//
// A job has lines of its own, so printing changes nothing of what is about to be sewn. All lengths are
// inches, and y grows downward.
#pragma once

#include "pattern/PlotLine.h"
#include "platform/drawTypes.h"

#include <optional>
#include <string>
#include <vector>

namespace PrintHandler {

struct Area {
    double minX = 0, minY = 0;
    double maxX = 0, maxY = 0;

    double width() const { return maxX - minX; }
    double height() const { return maxY - minY; }
    bool operator==(const Area&) const = default;
};

/// Lengths up to this, in inches, need no paper.
constexpr double hair = 0.01;

struct Job {
    std::vector<PlotLine> lines;
    Area extents;  // of the lines
    Area bounds;   // what can be printed; no side is 0
    std::vector<platform::Line> blockLines;
};

/// The flat lines, for screens that have their pattern there.
std::vector<PlotLine> flatLines();

/// The lines stay where they are on the quilt. Offered are the blocks that they touch, and what sticks out.
Job prepareQuiltJob(std::vector<PlotLine> lines, double quiltWidth, double quiltHeight, double blockWidth,
                    double blockHeight);
/// Lines across an area, from its upper left corner on.
std::vector<platform::Line> gridOf(const Area& area, double stepX, double stepY);
/// The outlines of these blocks, as far as they lie within the bounds.
std::vector<platform::Line> outlinesOf(const std::vector<Area>& blocks, const Area& bounds);
/// At their own size in the middle of the design, which becomes twice as high when they reach below it.
Job preparePantographJob(std::vector<PlotLine> lines, double width, double height);
/// At their own size.
Job prepareSizedJob(std::vector<PlotLine> lines);
/// A pattern without a size of its own, fitted into a box.
Job prepareBoxedJob(std::vector<PlotLine> lines, double boxWidth = 8, double boxHeight = 8);
/// A pattern file of any format: a pantograph at the size that it names, any other in the box. Nothing when
/// it cannot be read, which the user has been told.
std::optional<Job> prepareFileJob(const std::string& path, double boxWidth = 8, double boxHeight = 8);

std::vector<platform::Line> makePrintStitches(const Job& job, int stitchesPerInch);

/// Small crosses on the corners, the middles of the sides and the centre.
std::vector<platform::Line> patternMarkers(const Area& extents);

/// "Pattern Size (h x w): 6 x 12.5"
std::string sizeText(const Job& job);

}  // namespace PrintHandler
