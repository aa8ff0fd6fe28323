/*
 * Scales, turns and flips a copy of the loaded pattern. init() has to succeed first: it copies the
 * lines into segAry and derives normAry, the same lines about the origin with the longer side 1.
 * Each sizing builds a transform and lets apply() write normAry, transformed, into segAry.
 * Drawing, saving and handing back all read segAry, so they show the last sizing. The loaded
 * pattern itself stays untouched until reloadAary().
 */
#include "sewing/sizer/PatternSizer.h"

#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/flagWords.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/paths/pointListDrawing.h"
#include "pattern/files/ImportExportHolder.h"
#include "pattern/files/Thumbs.h"
#include "pattern/plot/plotDisplay.h"
#include "pattern/plot/plotObject.h"

namespace {

ExtentsTracker extentsOf(std::span<const PlotLine> lines) {
    ExtentsTracker extents;
    extents.init();
    for (const PlotLine& line : lines) {
        extents.updateExtents(line.x1, line.y1);
        extents.updateExtents(line.x2, line.y2);
    }
    return extents;
}

// The corners go round the box, so that they can be drawn as a closed outline. A box of 4 by 2
// gives (-2,-1), (2,-1), (2,1), (-2,1).
std::vector<MyPoint> boxAboutOrigin(double width, double height) {
    const auto [x, y] = MyMath::toPoint(width / 2, height / 2);
    return {{-x, -y}, {x, -y}, {x, y}, {-x, y}};
}

transform scaledAndTurned(double scaleX, double scaleY, const PatternSizer::Sizing& sizing) {
    transform steps;
    steps.resetTransform();
    // A flip is a negative scale. It comes before the rotation, so the pattern is mirrored along
    // its own axes and not along those of the screen.
    steps.SetScaleMatrix(sizing.flipH ? -scaleX : scaleX, sizing.flipV ? -scaleY : scaleY);
    steps.SetRotateMatrixDeg(sizing.rotation);
    return steps;
}

void writeConfigFile(std::string_view content) {
    const std::string folder = Defines::installed(R"(Plugins\Pattern Sizing)");
    fileManager::createFolder(folder);
    fileManager::writeTextFile(folder + R"(\sizeConfig.txt)", content);
}

}  // namespace

PatternSizer& PatternSizer::shared() {
    static PatternSizer sizer;
    return sizer;
}

bool PatternSizer::init() {
    segAry = plotObject::shared().aryA.lines;
    srcExtents = xfExtents = extentsOf(segAry);
    // A pattern that is a single point has no longer side to divide by. A straight line has one
    // and is accepted.
    if (segAry.empty() || srcExtents.maxDim() == 0) {
        shutDown();
        return false;
    }
    normalizeSegments();
    return initFlag = true;
}

void PatternSizer::shutDown() {
    // Fresh vectors are assigned because clear() would keep the memory.
    segAry = std::vector<PlotLine>();
    normAry = std::vector<PlotLine>();
    initFlag = false;
}

void PatternSizer::normalizeSegments() {
    const float longer = srcExtents.maxDim();
    // A pattern of 8 by 4 gets 1 and 0.5. A side without extent counts as 1, because
    // transformAry() divides by it.
    normWidth = srcExtents.getWidth() == 0 ? 1 : srcExtents.getWidth() / longer;
    normHeight = srcExtents.getHeight() == 0 ? 1 : srcExtents.getHeight() / longer;
    const auto [x, y] = srcExtents.getCenterPoint();
    normAry.clear();
    normAry.reserve(segAry.size());
    for (const PlotLine& line : segAry)
        normAry.push_back(
            {(line.x1 - x) / longer, (line.y1 - y) / longer, (line.x2 - x) / longer, (line.y2 - y) / longer});
}

// Relies on normAry and segAry having the same lines in the same order. The colour is taken from
// segAry, as normAry does not carry it.
void PatternSizer::apply(const transform& steps) {
    for (std::size_t i = 0; i < segAry.size(); ++i) {
        const MyPoint start = steps.transformToNewPoint(normAry[i].x1, normAry[i].y1);
        const MyPoint end = steps.transformToNewPoint(normAry[i].x2, normAry[i].y2);
        segAry[i] = {start.x, start.y, end.x, end.y, segAry[i].colour};
    }
    xfExtents = extentsOf(segAry);
}

void PatternSizer::transformAry(const Sizing& sizing) {
    const transform steps =
        scaledAndTurned(std::abs(sizing.width / normWidth), std::abs(sizing.height / normHeight), sizing);
    apply(steps);
    // The outline goes through the same steps as the lines, so it is turned with the pattern.
    xfCorners = boxAboutOrigin(normWidth, normHeight);
    steps.transformPoints(xfCorners);
}

void PatternSizer::rotateResize(const Sizing& sizing) {
    // A first pass only turns, to measure how large the turned pattern is. An 8 by 4 pattern
    // turned by 90 degrees measures 0.5 by 1, so a size of 6 by 6 needs the factors 12 and 6.
    transform steps = scaledAndTurned(1, 1, sizing);
    apply(steps);
    // By the rounded sides: a straight line that was turned must not be blown up from its rounding errors.
    const auto [width, height] = getTransformedExtents();
    const double scaleX = width == 0 ? 1 : sizing.width / width;
    const double scaleY = height == 0 ? 1 : sizing.height / height;
    steps.SetScaleMatrix(scaleX, scaleY);
    // The box of a turned pattern need not lie about the origin, so its lower bounds are moved to
    // minus half the size. This uses xfExtents from the first pass and must come before the
    // second.
    steps.SetTranslateMatrix(-scaleX * xfExtents.minX() - sizing.width / 2,
                             -scaleY * xfExtents.minY() - sizing.height / 2);
    // Starts from normAry again, with steps now holding the turn, the scale and the shift
    // together.
    apply(steps);
    xfCorners = boxAboutOrigin(sizing.width, sizing.height);
}

void PatternSizer::plotArray(platform::Picture& picture) const {
    // front() and back() below need at least one line.
    if (segAry.empty()) return;
    PointListUtils::plotPointArray(picture, xfCorners, {.colour = plotColours::trim, .close = true});
    picture.drawWidth = 2;
    drawManyLines(picture, shownStitches(segAry, nullptr), {plotColours::blue, plotColours::blue});
    drawEndPoint(picture, segAry.front().start(), plotColours::green, 2, false);
    drawEndSquare(picture, segAry.back().end(), plotColours::red, 1.2);
}

bool PatternSizer::saveAsKPF(const std::string& path) const {
    ImportExportHolder holder;
    holder.copySegAryToHolder(segAry);
    if (!holder.saveHolderAsKPF(path)) return false;
    // Only after the file has been written, as a failed save leaves the thumbnails valid.
    Thumbs::cleanThumbnails();
    return true;
}

void PatternSizer::reloadAary() const {
    plotObject& plot = plotObject::shared();
    plot.aryA.lines = segAry;
    plot.finishAary();
}

void PatternSizer::writeSizeConfig(const Sizing& sizing) {
    using xmiUtils::makeTag;
    const std::string lines[] = {makeTag(Utils::formatOnOff(sizing.flipH), "FLIPH"),
                                 makeTag(Utils::formatOnOff(sizing.flipV), "FLIPV"),
                                 makeTag(numbers::toText(sizing.rotation), "ROTATE"),
                                 makeTag(numbers::toText(static_cast<float>(sizing.width)), "WIDTH"),
                                 makeTag(numbers::toText(static_cast<float>(sizing.height)), "HEIGHT")};
    writeConfigFile(text::join(lines, text::lineEnd));
}

void PatternSizer::clearSizeConfigFile() {
    // The file stays, but empty, so no earlier sizing can be read from it.
    writeConfigFile({});
}
