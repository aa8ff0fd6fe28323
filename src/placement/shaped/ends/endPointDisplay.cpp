// How EndPointAdjust shows its points.
#include "core/records/xmiUtils.h"
#include "core/text/flagWords.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/points/pointListText.h"
#include "pattern/plot/plotDisplay.h"
#include "placement/shaped/ends/EndPointAdjust.h"
#include "placement/shaped/guides.h"
#include "ui/launchers.h"

#include <utility>

using platform::Picture;

namespace {

// Its size is in dots, which are as large on the screen whatever the picture's scale.
void drawDisc(Picture& picture, MyPoint centre, double size, int rimColour, int fillColour) {
    picture.fillStyle = platform::FillStyle::solid;
    picture.fillColour = fillColour;
    picture.drawCircle(centre.x, centre.y, MyMath::toSingle(size * 1.2 * markUnit(picture)), rimColour);
    // Set back so that circles drawn later are not filled as well.
    picture.fillStyle = platform::FillStyle::transparent;
}

bool isOnShow(const Picture& picture, MyPoint point) {
    const platform::Scale& scale = picture.scale();
    return MyMath::inBounds(point.x, scale.left, scale.left + scale.width) &&
           MyMath::inBounds(point.y, scale.top, scale.top + scale.height);
}

}  // namespace

void EndPointAdjust::drawSelectedPoint(Picture& picture, int ringColour, int dotColour) const {
    // selected() would still answer with an entry of `idx` 0, and a mark would appear where there
    // is no point.
    if (entries.empty()) return;
    // The large disc goes first, with a radius of 2.4 mark units; the dot of 0.6 would vanish
    // beneath it in the other order.
    drawDisc(picture, selected().nudged, 2, plotColours::red, ringColour);
    drawDisc(picture, selected().nudged, 0.5, dotColour, dotColour);
}

// Expects the stitches before applyNudges(), as reshaping adds to what is there and would count a
// nudge twice. reshapedRun() hands back stitches of its own, so those passed in stay unchanged.
void EndPointAdjust::drawNudges(Picture& picture, std::span<const PlotLine> stitches) const {
    picture.drawWidth = 2;
    for (const EndPointEntry& entry : entries) {
        for (const PlotLine& line : reshapedRun(entry, stitches).stitches)
            picture.drawLine(line.x1, line.y1, line.x2, line.y2, plotColours::blue);
    }
    picture.drawWidth = 1;
}

void EndPointAdjust::drawEndNodes(Picture& picture, int colour) const {
    for (const EndPointEntry& entry : entries)
        drawDisc(picture, entry.nudged, 1, colour, colour);
}

void EndPointAdjust::labelEndPoints(Picture& picture) const {
    // The colour is borrowed for the labels and handed back at the end; the font stays changed.
    const int foreColour = std::exchange(picture.foreColour, plotColours::red);
    picture.font = QFont(QStringLiteral("Courier New"), 14, QFont::Bold);
    int number = 0;
    for (const EndPointEntry& entry : entries) {
        // Counts the points out of view too, so that a label is the position plus one: with the
        // second of three points off the picture, 1 and 3 are shown.
        ++number;
        if (isOnShow(picture, entry.found))
            guides::printCentred(picture, numbers::toText(number), entry.found);
    }
    picture.foreColour = foreColour;
}

// One tag to a line. The edge is written as the letter that is its enum value, and the zone, which
// belongs to the whole list, is repeated with each point.
std::string EndPointAdjust::endPointToText(const EndPointEntry& entry) const {
    using numbers::toText;
    using xmiUtils::makeTag;
    return text::join({makeTag(toText(entry.idx), "IDX"),
                       makeTag(entry.whichEnd == EndPointEntry::End::start ? "START" : "END", "WHICHEND"),
                       makeTag(toText(entry.totalSegs), "TOTALSEGS"), makeTag(toText(entry.found.x), "X"),
                       makeTag(toText(entry.found.y), "Y"), makeTag(toText(entry.nudged.x), "NEwX"),
                       makeTag(toText(entry.nudged.y), "NEWY"),
                       makeTag(Utils::formatOnOff(entry.pointNudged()), "POINTNUDGED"),
                       makeTag(std::string(1, static_cast<char>(entry.whichEdge)), "WHICHEDGE"),
                       makeTag(PointListUtils::pointArrayToList(zone), "BOUNDINGBOX")},
                      text::lineEnd);
}

void EndPointAdjust::showReport() const {
    const std::string lineEnd(text::lineEnd);
    std::vector<std::string> lines;
    for (int position = 0; position < getLastEndPoint(); ++position) {
        // The tag is the position, counted from 0, so the point labelled 1 on the picture stands
        // under 0 here.
        lines.push_back(xmiUtils::makeTag(lineEnd + endPointToText(entries[position]) + lineEnd, position));
        lines.push_back(lineEnd);
    }
    Utils::showQuickText(text::join(lines, lineEnd));
}
