/*
 * Keeps the design that is being worked on together with its loaded patterns, its string of parts
 * and the layout made from them. Most changes touch the design only, and the layout is stale until
 * renderBorder runs. That brings the patterns into their base form, chooses the number of fills if
 * this is automatic, and lays everything out. How the corners were fitted is not stored: cornerFit
 * finds it by calculating, so it is to be asked before a change, and its answer given to
 * refitCorners afterwards, as layLevel does.
 */
#include "borders/design/BorderObj.h"

#include "borders/design/designText.h"
#include "core/asking/messageBox.h"
#include "core/files/fileManager.h"
#include "geometry/points/sewingValues.h"
#include "pattern/files/PatternFiler.h"

#include <algorithm>
#include <cmath>
#include <utility>

using borders::CornerFit;

BorderObj& BorderObj::shared() {
    static BorderObj border;
    return border;
}

void BorderObj::initBorderObject() {
    *this = {};
    design.ghostMirroring = true;
    const auto& area = sewingValues::state;
    // The width is 4 at most, and no more than a third of the area either way: an area 9 high and
    // 60 wide gives 3.
    makeBorderByDesign(area.safeAreaWidth, std::min({4.0F, area.safeAreaHeight / 3, area.safeAreaWidth / 3}));
}

// The strip

void BorderObj::setSafeArea(float width) {
    design.bLines.setLineSpace(sewingValues::state.safeAreaHeight, width, design.borderEdge);
}

// A border that reaches beyond the safe area to the right widens the area; the height is fixed.
MyPoint BorderObj::designArea() const {
    const auto& area = sewingValues::state;
    return {std::max(area.safeAreaWidth, design.bLines.getBorderExtents().maxX()), area.safeAreaHeight};
}

// Lays a level strip in the middle of the area and forgets all that was marked on the old one: end
// points, sewing ends and marks. With an area of 100, a length of 80 starts at 10; a length of 120
// widens the area to 120 and starts at 0.
void BorderObj::makeBorderByDesign(float length, float thickness) {
    const auto& area = sewingValues::state;
    const float width = std::max(area.safeAreaWidth, length);
    setSafeArea(width);
    const float y = area.safeAreaHeight * (design.borderEdge == BorderEdge::top ? 0.05F : 0.95F);
    design.bLines.makeDesignBorder({(width - length) / 2, y}, length, thickness);
    design.autoBorderWidth = thickness;
    design.areaWidth = area.safeAreaWidth;
    design.clearEndPoints();
    design.sewAlign = {};
    design.markedFrom.clear();
}

void BorderObj::layLevel() {
    // Asked first, since the same fit comes to other values on the new strip and might not be
    // recognised there.
    const auto fit = cornerFit();
    const MyPoint size = design.bLines.getAvgDims();
    makeBorderByDesign(size.x, size.y);
    refitCorners(fit);
    renderBorder();
}

// Compares the strip with a level one that has the same left outer corner, length and left height.
// An end set by hand counts as marked even on a level strip.
bool BorderObj::isMarked() const {
    constexpr float unseen = 0.01F;
    const StripPoints& strip = design.bLines.getBorder();
    const StripPoints level = borders::levelStrip(strip[0], strip[3].x - strip[0].x, strip[7].y - strip[0].y);
    const auto areAlike = [](MyPoint a, MyPoint b) { return borders::distance(a, b) <= unseen; };
    return isPlace(design.userEdge.left) || isPlace(design.userEdge.right) ||
           !std::ranges::equal(strip, level, areAlike);
}

void BorderObj::setBorderEdge(BorderEdge edge) {
    // Setting the same edge again must do nothing, as the flips below would turn the corners and
    // gaps round. The new edge has to be in place before makeBorderByDesign, which takes the
    // strip's height in the area from it.
    if (std::exchange(design.borderEdge, edge) == edge) return;
    design.flipBorderParms();
    design.gapManager.reverseGaps();
    const MyPoint size = design.bLines.getAvgDims();
    makeBorderByDesign(size.x, size.y);
}

void BorderObj::setBorderPoint(MyPoint place, int handle, bool byWid, bool lockVert) {
    design.bLines.setBorderPoint(place, handle,
                                 {design.autoBorderWidth, byWid, lockVert, design.hasBareEnds()});
}

// The patterns

bool BorderObj::readPattern(PatternKind kind, const std::string& path) {
    // On failure the design keeps the file name it had, and its joins.
    if (path.empty() || !Utils::checkPatternReadResult(patterns[kind].read(path))) return false;
    design.fileName(kind) = path;
    if (kind == PatternKind::center) design.centerPatterns = std::max(design.centerPatterns, 1);
    design.updateJoinCode();
    // The joins are checked after this because they depend on the pattern types, which are read
    // from the transformed patterns.
    transformPatterns();
    joinByEdgesWithoutEnds(BorderDesign::CornerToBorder);
    return true;
}

void BorderObj::removePattern(PatternKind kind) {
    design.fileName(kind).clear();
    patterns[kind] = {};
    if (kind == PatternKind::center) design.centerPatterns = 0;
    design.updateJoinCode();
}

void BorderObj::transformPatterns() {
    for (const PatternKind kind : patternKinds)
        if (!design.fileName(kind).empty()) patterns[kind].transform(kind, design);
}

// Changes joins by ends ('E') to 'W' where a pattern has none. Each join is judged as itself or as
// `firstAsked`, whichever is later: asked from BorderToBorder on, the corner's join is judged by
// the fills alone.
void BorderObj::joinByEdgesWithoutEnds(BorderDesign::Join firstAsked) {
    for (const auto join : {BorderDesign::CornerToBorder, BorderDesign::BorderToBorder,
                            BorderDesign::BorderToMiddle, BorderDesign::MiddleToMiddle})
        if (design.joinCode[join] == 'E' && !mayJoinByEnds(std::max(join, firstAsked)))
            design.joinCode[join] = 'W';
}

bool BorderObj::mayJoinByEnds(BorderDesign::Join join) const {
    const auto hasEnds = [&](PatternKind kind) {
        // A kind without a file forbids nothing.
        return design.fileName(kind).empty() || patterns[kind].pattern().patternType(false) != "BLOCK";
    };
    const bool hasFill = !design.fillPatternFileName.empty();
    switch (join) {
        case BorderDesign::CornerToBorder:
            // Without fills the corner's neighbour is the center pattern.
            return hasEnds(PatternKind::corner) && hasEnds(hasFill ? PatternKind::fill : PatternKind::center);
        case BorderDesign::BorderToBorder:
            return hasEnds(PatternKind::fill);
        case BorderDesign::BorderToMiddle:
            return hasEnds(PatternKind::fill) && hasEnds(PatternKind::center);
        case BorderDesign::MiddleToMiddle:
            break;
    }
    return hasEnds(PatternKind::center);
}

std::string BorderObj::getCopyRightInfo() const {
    std::string notices;
    for (const PatternKind kind : patternKinds)
        if (!design.fileName(kind).empty() && !patterns[kind].header().empty())
            notices += patterns[kind].header() + "\r\n\r\n";
    return notices;
}

// L-shaped corners

float BorderObj::fitCorners(CornerFit fit) {
    // The corner values are written into the design at once, because doAutoFill measures the room
    // between the corners from there. With automatic fills the fit is made twice: for the present
    // number, then for the number that suits the new corners. The number itself is not stored;
    // renderBorder does that.
    transformPatterns();
    const auto fitTo = [&](int repeats) {
        const auto fitted = borders::makeCornerParms(fit, design, design.makeBorderString(repeats), patterns);
        design.CornerScale = fitted.CornerScale;
        design.cornerParms = fitted.parms;
        return fitted.figure();
    };
    const float figure = fitTo(design.fillPatternReps);
    // Which way the last fill lies can depend on their number, and that on the size of the corners.
    return design.autoFill ? fitTo(borders::doAutoFill(design, patterns)) : figure;
}

void BorderObj::refitCorners(std::optional<CornerFit> fit) {
    // No fit means corners set by hand, or none that are L-shaped: they are left alone.
    if (!fit || !hasLCorners()) return;
    if (borders::isJoined(fit)) {
        // Two of the letters are the corners, so a third is needed for them to be joined to
        // something.
        const bool hasNeighbour = design.makeBorderString().letters.size() > 2;
        fit = hasNeighbour && mayJoinByEnds(BorderDesign::CornerToBorder) ? bestJoinedFit()
                                                                          : CornerFit::spacedOuter;
    }
    fitCorners(*fit);
}

// A figure of 1 is a perfect fit. With 0.9 for the inner and 1.2 for the outer edge the misfits
// are 0.1 and 0.2, and the inner is taken; a tie goes to the outer. The design is not changed
// here.
CornerFit BorderObj::bestJoinedFit() {
    transformPatterns();
    const auto misfit = [&](CornerFit fit) {
        return std::fabs(1 -
                         borders::makeCornerParms(fit, design, design.makeBorderString(), patterns).figure());
    };
    return misfit(CornerFit::joinedInner) < misfit(CornerFit::joinedOuter) ? CornerFit::joinedInner
                                                                           : CornerFit::joinedOuter;
}

// Calculates each fit anew and answers the first whose values all agree with the design's, on both
// sides. It uses the parts of the last layout, so it describes the border as it was last laid out.
std::optional<CornerFit> BorderObj::cornerFit() const {
    if (!hasLCorners()) return std::nullopt;
    std::array fits{CornerFit::spacedOuter, CornerFit::spacedInner, CornerFit::joinedOuter,
                    CornerFit::joinedInner};
    // Several fits may come to the same: then the join tells which is meant.
    if (design.joinCode[BorderDesign::CornerToBorder] == 'E') std::ranges::rotate(fits, fits.begin() + 2);
    for (const CornerFit fit : fits) {
        const auto fitted = borders::makeCornerParms(fit, design, borderParts, patterns).parms;
        const auto isAlike = [&](float CornerParms::*parm) {
            return std::fabs(fitted.left.*parm - design.cornerParms.left.*parm) < 0.001F &&
                   std::fabs(fitted.right.*parm - design.cornerParms.right.*parm) < 0.001F;
        };
        if (std::ranges::all_of(CornerParms::all(), isAlike)) return fit;
    }
    return std::nullopt;
}

// Laying it out

void BorderObj::renderBorder(std::string_view guiAction) {
    transformPatterns();
    if (design.autoFill && !design.fillPatternFileName.empty())
        design.fillPatternReps = borders::doAutoFill(design, patterns);
    // The number of fills must be settled by now, since the string of parts is made from it.
    layOut(guiAction);
}

// Unlike renderBorder this keeps the stored number of fills, so a design comes back as it was
// saved.
void BorderObj::renderAsStored() {
    transformPatterns();
    // A corner can be without ends only as it is turned now, and keeps its join for when it is turned back.
    joinByEdgesWithoutEnds(BorderDesign::BorderToBorder);
    layOut({});
}

void BorderObj::layOut(std::string_view guiAction) {
    // The old parts are kept for a moment because the gaps are adjusted by comparing them with the
    // new ones. This must come before the layout, which reads one gap more than there are parts.
    const BorderParts before = std::exchange(borderParts, design.makeBorderString());
    design.resetGapsForAction(guiAction, before, borderParts);
    borderLayout = borders::layOut(design, borderParts, patterns);
}

// Looks at the height only: in an area 50 high, sewing from -0.1 to 50.1 passes.
bool BorderObj::limitCheck() const {
    constexpr float tolerance = 0.1F;
    const ExtentsTracker& box = borderLayout.extents;
    return box.minY() >= -tolerance && box.maxY() <= sewingValues::state.safeAreaHeight + tolerance;
}

// As text

std::string BorderObj::toString() const {
    return borders::toString(design, getCopyRightInfo());
}

bool BorderObj::toObject(std::string_view text) {
    // Read into a copy, so that text which cannot be read leaves the design and its layout as they
    // are.
    BorderDesign read = design;
    if (!borders::toObject(text, read)) return false;
    take(std::move(read));
    return true;
}

void BorderObj::take(BorderDesign read) {
    design = std::move(read);
    // The area is measured from the strip just taken over, so this has to follow the move.
    setSafeArea(designArea().x);
    std::string missing;
    for (const PatternKind kind : patternKinds) {
        const std::string& name = design.fileName(kind);
        // A slot that already holds the file is not read again.
        if (name.empty() || name == patterns[kind].fileName() ||
            PatternSlot::isRead(patterns[kind].read(name)))
            continue;
        // `name` refers into the design, and removePattern clears it, so it has to be noted first.
        missing += "\r\n" + fileManager::getFileName(name);
        removePattern(kind);
    }
    // Laid out before the message appears, so that the border is complete while it is shown.
    renderAsStored();
    if (!missing.empty())
        TsUtilities::tsMessageBox("", "These patterns could not be read, and have been left out:" + missing,
                                  "OK");
}
