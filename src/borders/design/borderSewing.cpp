/*
 * Turns a laid-out border into the paths that are sewn. piecesOf() picks the chosen gaps and parts
 * in sewing order; joined() makes one path of them, while fillHolder() stores them piece by piece
 * for zoning. makePlotData() runs all three, writes the hand-off files with the shift that
 * fillHolder() answers, and leaves the joined path in the border's plotPts, where loadPointArray()
 * finds it.
 */
#include "borders/design/borderSewing.h"

#include "borders/design/borderFile.h"
#include "borders/design/BorderObj.h"
#include "core/records/xmiUtils.h"
#include "geometry/paths/patternEnds.h"
#include "geometry/points/sewingValues.h"
#include "machines/quiltingFrame.h"
#include "pattern/files/OlvendPattern.h"
#include "pattern/plot/plotObject.h"
#include "zones/holder/QuiltInterfaceHolder.h"
#include "zones/model/ZoneMargins.h"

#include <algorithm>

namespace borderSewing {

namespace {

using Points = std::vector<MyPoint>;

void addSewPoints(Points& path, const Points& piece) {
    constexpr float widestJoin = 0.1F;
    const OlvendPattern::PointRules rules{.stitchLength = 0.05F, .preserveAngle = 2.4434609F, .store = {}};
    // Ends up to 0.1 apart are sewn across and wider ones get a break: 0.08 is bridged, 0.3 is
    // not. The piece must not be empty, which piecesOf() sees to.
    if (!path.empty() && !isPenUp(path.back()) && borders::distance(path.back(), piece.front()) > widestJoin)
        path.push_back(breakPoint);
    for (const MyPoint point : piece)
        OlvendPattern::buildPointAry(path, point, rules);
}

/// In the order and the direction in which they are sewn.
std::vector<Points> piecesOf(const BorderLayout& layout, const sewSelection::Lists& chosen) {
    const auto isListed = [](const std::vector<int>& list, int number) {
        return std::ranges::find(list, number) != list.end();
    };
    // Such as the line between two ends that meet already.
    const auto isNothing = [](const Points& piece) {
        return piece.size() < 2 || ExtentsTracker::of(piece).maxDim() < 0.01F;
    };
    const auto isBridged = [&](int gap) {
        return isListed(chosen.gaps, gap) && !isNothing(layout.gaps[gap].points);
    };
    std::vector<Points> pieces;
    // Gap i lies before part i, and the last gap behind the last part, so there is one gap more
    // than there are parts. Two parts give gap 0, part 0, gap 1, part 1, gap 2.
    for (int i = 0; i < std::ssize(layout.gaps); ++i) {
        if (isBridged(i)) pieces.push_back(layout.gaps[i].points);
        if (i == std::ssize(layout.parts) || !isListed(chosen.parts, i) || isNothing(layout.parts[i].points))
            continue;
        Points& part = pieces.emplace_back(layout.parts[i].points);
        // A bridge tells where the path goes on, even when a cut has left its ends the other way round.
        const bool runsLeft = isBridged(i) || isBridged(i + 1)
                                  ? layout.parts[i].isReversed
                                  : isOneLine(part) && part.back().x < part.front().x;
        // Turns the copy, not the layout. A single line without a bridge is sewn from left to
        // right.
        if (runsLeft) std::ranges::reverse(part);
    }
    return pieces;
}

Points joined(const std::vector<Points>& pieces) {
    Points path;
    for (const Points& piece : pieces)
        addSewPoints(path, piece);
    return path;
}

/// A bottom border keeps its own height clear above it, for the legs of its corners, as far as a zone has
/// room for that.
float zoneTop(const StripPoints& strip) {
    const float zoneHeight = ZoneMargins::zCurrentV() * sewingValues::state.safeAreaHeight;
    const float outer = std::max(strip[0].y, strip[3].y), inner = strip[7].y;
    // y grows downwards. With the inner edge at 20, the outer at 24 and a zone 10 high, the result
    // is 20 - 4 = 16. A zone 6 high has room only from 24 - 6 = 18, and one 3 high would give 21,
    // so the inner edge at 20 is the limit.
    return std::min(inner, std::max(inner - std::fabs(strip[0].y - inner), outer - zoneHeight));
}

/// Each piece is a pattern of one row. Answers how far they were moved for zoning, which begins at 0, 0.
MyPoint fillHolder(const BorderObj& border, const std::vector<Points>& pieces) {
    auto& holder = QuiltInterfaceHolder::shared();
    holder.init();
    const int row = holder.addRow();
    for (const Points& piece : pieces) {
        Points pattern;
        addSewPoints(pattern, piece);
        holder.startNewPattern(row);
        for (const MyPoint point : pattern)
            holder.addRowPoint(row, point);
        holder.closePattern(row);
    }
    holder.setPatternExtents();

    const StripPoints& strip = border.design.bLines.getBorder();
    MyPoint shift;
    if (needsZones(border)) {
        const bool isTop = border.design.borderEdge == BorderEdge::top;
        // The left end goes to 0. A top border puts its outer edge at 0, a bottom one whatever is
        // higher: the patterns or the room that zoneTop() keeps.
        shift = {-strip[0].x, isTop ? -strip[0].y : -std::min(holder.getPatternDims().top, zoneTop(strip))};
        holder.shiftAll(shift.x, shift.y);
    }
    holder.forceOverAllDims({0, 0, strip[3].x, sewingValues::state.safeAreaHeight});
    holder.finishQuilt();
    return shift;
}

bool writeHandOffFiles(const BorderDesign& design, MyPoint shift) {
    using sewSelection::handOffFile;
    const auto check = [](const std::string& path, bool isWritten) {
        if (!isWritten) borderFile::tellWriteError(path);
        return isWritten;
    };
    const std::string lines = handOffFile("borderLines.txt"), margins = handOffFile("marginLines.txt");
    // The first failure stops the rest, so the user is told of one file at most. write() tells its
    // own failure and needs no check().
    return check(lines, design.bLines.makeBorderLinesFile(lines, shift)) &&
           check(margins, design.bLines.makeMarginLinesFile(margins)) &&
           borderFile::write(handOffFile("borderEdge.txt"),
                             xmiUtils::makeTag(borders::wordOf(design.borderEdge), "BORDEREDGE"));
}

}  // namespace

Points getBorderData(const BorderObj& border, const sewSelection::Lists& chosen) {
    return joined(piecesOf(border.layout(), chosen));
}

bool needsZones(const BorderObj& border) {
    constexpr float rounding = 0.001F;
    return Utils::getFrameType() != "SCROLL" &&
           border.getBorderWidth() > sewingValues::state.safeAreaWidth + rounding;
}

bool makePlotData(BorderObj& border, const sewSelection::Lists& chosen) {
    // Cleared first, so that a failure leaves no older path to be sewn.
    border.plotPts.clear();
    const auto pieces = piecesOf(border.layout(), chosen);
    // An empty choice ends here, before the holder is touched. Otherwise the holder is filled
    // first, as the files need its shift.
    if (pieces.empty() || !writeHandOffFiles(border.design, fillHolder(border, pieces))) return false;
    border.plotPts = joined(pieces);
    return true;
}

void loadPointArray() {
    // Takes the shared border's path, so makePlotData() must have run on that one.
    plotObject::shared().loadMyPointArray(BorderObj::shared().plotPts);
}

}  // namespace borderSewing
