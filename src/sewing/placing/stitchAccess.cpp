/*
 * Reads the shared plot object's stitches and placed pattern and hands them out as counts, texts,
 * paths, drawings or listings. No state is kept here: each call reads the shared object afresh, so
 * an answer holds only until the stitches change. showSegmentAry alone works on lines that the
 * caller passes in.
 */
#include "sewing/placing/stitchAccess.h"

#include "carriage/control/rvCalibrate.h"
#include "core/program/Debug.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "core/text/textHelpers.h"
#include "geometry/points/singleSegment.h"
#include "pattern/files/ImportExportHolder.h"
#include "pattern/plot/plotDisplay.h"
#include "pattern/plot/plotObject.h"
#include "pattern/plot/stitchCutting.h"
#include "ui/launchers.h"

namespace stitchAccess {

namespace {

const std::vector<PlotLine>& stitches() {
    return plotObject::shared().stitchAry.lines;
}

}  // namespace

int getStitchCount() {
    return plotObject::shared().stitchAry.count();
}

PlotLine getBdims() {
    const sectionInfo& placed = plotObject::shared().GetExtents("b");
    return {placed.xMin, placed.yMin, placed.xMax, placed.yMax};
}

std::string getStitchCoordinate(std::string_view whichCoord, int idx) {
    // Stitches count from 1 but the vector from 0, so idx 1 reads element 0. 0 and anything above
    // the count leave before the vector is touched.
    if (idx < 1 || idx > getStitchCount()) return {};
    const PlotLine& stitch = stitches()[idx - 1];
    if (whichCoord == "first") return stitch.start().toString();
    if (whichCoord == "last") return stitch.end().toString();
    // A name that ends in 1 takes the start, any other the end. An unknown name gets this far too,
    // and becomes empty only in the last line.
    const MachinePoint place =
        rvCalibrate::toMachineUnits(whichCoord.ends_with('1') ? stitch.start() : stitch.end());
    if (whichCoord == "x1" || whichCoord == "x2") return numbers::toText(MyMath::toSingle(place.x));
    return whichCoord == "y1" || whichCoord == "y2" ? numbers::toText(MyMath::toSingle(place.y)) : "";
}

std::vector<MyPoint> getNoctenPoints(std::string_view source) {
    if (source == "a") return linesToPath(plotObject::shared().aryA.lines);
    if (source == "b") return linesToPath(plotObject::shared().aryB.lines);
    return source == "stitches" ? linesToPath(stitches()) : std::vector<MyPoint>();
}

void copyStitchesToHolder(ImportExportHolder& holder) {
    holder.initPrimAry();
    holder.initSegAry();
    for (const PlotLine& stitch : stitches())
        holder.addSeg(stitch.x1, stitch.y1, stitch.x2, stitch.y2);
    // Runs once, after the last segment has been added.
    holder.segsToPrims();
}

void plotStitchAry(platform::Picture& picture, int colour, int lineWidth) {
    picture.drawWidth = lineWidth;
    drawManyLines(picture, shownStitches(stitches(), nullptr), {colour, colour});
    // Back to 1, not to the width that the picture had before; a caller that draws with another
    // width must set it again.
    picture.drawWidth = 1;
}

void showSegmentAry(std::span<const PlotLine> lines) {
    std::vector<std::string> listing;
    singleSegment before;
    for (std::size_t i = 0; i < lines.size(); ++i) {
        singleSegment segment;
        segment.setWithPoints(lines[i].start(), lines[i].end());
        // A row of dashes marks a gap between two lines. The first line has none before it, and
        // `before` is still blank then.
        if (i > 0 && !before.segConnected(segment)) listing.emplace_back(79, '-');
        listing.push_back(Utils::padString(numbers::toText(static_cast<int>(i + 1)), 7, 0, " ") +
                          segment.formatCoords());
        before = segment;
    }
    Utils::showQuickText(text::join(listing, text::lineEnd));
}

void showStitchData() {
    using numbers::toText;
    Debug::clearDebug();
    const PlotLine* before = nullptr;
    for (const PlotLine& stitch : stitches()) {
        if (before != nullptr && before->end() != stitch.start()) Debug::debugPrint("-------");
        Utils::debugColumns(toText(stitch.x1), toText(stitch.y1), toText(stitch.x2), toText(stitch.y2));
        // Points into the shared table, which must therefore not be rebuilt while this loop runs.
        // Null marks the first stitch, which has nothing to be compared with.
        before = &stitch;
    }
}

}  // namespace stitchAccess
