/*
 * Holds one pattern together with the matrix layout made from it, and turns both into text and
 * back. init reads and measures a pattern file, take stores the result, and refresh builds the
 * layout. The editing methods change a copy of the settings and pass it to refresh, which replaces
 * the layout as a whole. Reading a saved design has two stages: read checks the text without
 * changing anything, then loadEmbeddedPattern finds the pattern and restores the layout. The
 * placement box is shared by the drawing methods and keeps the last flip set, so they set theirs
 * before reading.
 */
#include "panto/matrix/Quennet.h"

#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/flagWords.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/paths/pointListChains.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/sewingValues.h"
#include "panto/common/designFit.h"
#include "pattern/files/nativeText.h"
#include "pattern/files/PatternFiler.h"
#include "pattern/metadata/MetaData.h"
#include "placement/box/placementBox.h"

#include <QScopedValueRollback>

#include <algorithm>
#include <cmath>

using numbers::roundTo;
using numbers::toText;

namespace {

constexpr std::string_view fieldSeparator = "##";
// Matches the number of entries in toString. read uses indexes up to 28 and accepts longer lists.
constexpr std::size_t fieldCount = 29;

float clampThickness(float thickness) {
    // 0.97 becomes 1, 0.6 stays and 0.1 becomes 0.25, so a row always claims at least a quarter of
    // its height.
    return thickness > 0.95F ? 1 : std::max(thickness, 0.25F);
}

/// As a share of the pattern's height. Measuring takes its time, so it is kept with the file's metadata.
float getPatternThickness(const placementBox& box, const std::string& path) {
    const auto cached = [&path](const char* key, const auto& measure) {
        std::string value = MetaData::getMeta(path, key);
        // Measured only while the key is empty. A change in how the value is measured therefore
        // does not reach files that already carry it.
        if (value.empty()) MetaData::saveMeta(path, key, value = measure());
        return value;
    };
    const float thickness =
        numbers::toFloat(cached("PATTERNTHICKNESS", [&] { return toText(box.getPatternThickness()); }));
    MyPoint normalDims;
    normalDims.toObject(cached("NORMALDIMS", [&] { return box.getNormalDims().toString(); }));
    // A thickness of 3 on a normal height of 4 gives 0.75; without a height there is nothing to
    // divide by.
    return normalDims.y > 0 ? thickness / normalDims.y : thickness;
}

QScopedValueRollback<patternToPlace::State> namePattern(const std::string& path) {
    // The caller must keep the returned guard in a variable, since the earlier state comes back as
    // soon as the guard is destroyed.
    return QScopedValueRollback(patternToPlace::state,
                                {.selectedPatternFile = path, .handOverPlacement = {}});
}

MyPoint readPoint(std::string_view field) {
    MyPoint point;
    point.toObject(field);
    return point;
}

bool isSize(float size) {
    // A NaN fails both comparisons and so is not a size.
    return size >= 0.001F && size <= 100 * designFit::largestQuilt;
}

bool countSuits(float count, float pitch, float quiltSize, float copySize) {
    // The slack of four places and two copies allows for copies beyond the edges. With a quilt of
    // 60 and pitch and copies of 12, up to 11 pass.
    return count >= 1 && (count - 4) * pitch <= quiltSize + 2 * copySize;
}

}  // namespace

// Loading

bool Quennet::init(const std::string& path, float quiltWidth, float quiltHeight,
                   const LoadProgress& progress) {
    const auto tell = [&progress](std::string_view work, int step) {
        if (progress) progress(work, step);
    };
    tell("Initializing sizing", 1);
    std::string text = fileManager::readTextFile(path);
    if (text.empty()) return Utils::checkPatternReadResult(nativeText::isDamaged);
    const auto named = namePattern(path);
    // All work is done on a local box. Until take is called the present pattern stays, so a failed
    // read leaves this object as it was.
    auto box = std::make_shared<placementBox>();
    if (!box->readPatternForProg()) return false;
    tell("Characterizing pattern", 3);
    box->mrhLoadPattern(true);
    tell("Calculating pattern envelope", 4);
    box->mrhGetConvexHull();
    tell("Normalizing pattern", 5);
    box->mrhNormalizePoints();
    tell("Creating plot ratios", 6);
    box->mrhMakeRadialCoordProg(quiltWidth, std::min(quiltHeight, sewingValues::state.safeAreaHeight), 0.333F,
                                true);
    tell("Minimizing pattern envelope", 7);
    box->mrhMakeShortestHull();
    tell("Calculating nesting parameters", 8);
    const float thickness = getPatternThickness(*box, path);
    tell("Sizing pattern for display", 9);
    take(std::move(box), path, std::move(text), thickness);

    MatrixSettings fresh = settings();
    fresh.quiltWidth = quiltWidth;
    fresh.quiltHeight = quiltHeight;
    // Has to come before resetPattern, which takes the quilt size from the current settings.
    refresh(fresh);
    resetPattern();
    return true;
}

void Quennet::take(std::shared_ptr<placementBox> box, std::string path, std::string text, float thickness) {
    placeBox = std::move(box);
    placeBox->initWithBlock(sewingValues::state.safeAreaWidth, sewingValues::state.safeAreaHeight);
    fileName = std::move(path);
    fileText = std::move(text);
    // Tiny or missing sides become a quarter inch, because placeScale and snappedHeight divide by
    // them.
    const auto side = [](float size) { return size >= 0.001F ? size : 0.25F; };
    const MyPoint size = placeBox->getInitSize();
    shape = {{side(size.x), side(size.y)},
             placeBox->getStartXratio(),
             placeBox->getEndXratio(),
             clampThickness(thickness)};
    isCleared = false;
}

// Editing

float Quennet::snappedHeight(const MatrixSettings& wanted, int more) const {
    // What is counted, as a height: a column by the height of a copy that is as wide as the quilt.
    const double whole = wanted.colSnap
                             ? double{wanted.quiltWidth} * shape.patternSizeInit.y / shape.patternSizeInit.x
                             : wanted.quiltHeight;
    // A quilt 60 high with a height of 12 counts 5 rows; one fewer gives 4 rows of 15. With column
    // snap, a quilt 60 wide and a pattern 8 wide by 4 high make the whole 30, so a height of 10
    // means 3 columns, each 20 wide. Column snap decides when both are on.
    const double count = std::max(1.0, 1.0 * numbers::toInt32(whole / wanted.patternHeight) + more);
    // The safe area has the last word, even where the count then no longer fills the quilt.
    return std::min(static_cast<float>(whole / count), sewingValues::state.safeAreaHeight);
}

void Quennet::refresh(MatrixSettings wanted) {
    // Raised before snapping, since snappedHeight divides by this height.
    wanted.patternHeight = std::max(wanted.patternHeight, leastPatternHeight);
    if (wanted.hFlips != settings().hFlips || wanted.vFlips != settings().vFlips ||
        wanted.stagger != settings().stagger) {
        // A provisional layout: getRowThickness reads flips and stagger from cells, so the new
        // ones must be there before it measures. The layout below then uses the new thickness.
        cells = MatrixLayout(wanted, shape);
        shape.patternThickness = clampThickness(getRowThickness());
    }
    // Snapping may go down to half the least height, so that the whole count can be kept; read
    // accepts the same bound.
    if (wanted.rowSnap || wanted.colSnap)
        wanted.patternHeight = std::max(snappedHeight(wanted, 0), leastPatternHeight / 2);
    cells = MatrixLayout(std::move(wanted), shape);
}

void Quennet::resetPattern() {
    const MatrixSettings& old = settings();
    // An odd number of rows, each about two fifths of the safe area.
    const int rows =
        numbers::toInt16(std::floor(old.quiltHeight / (0.4 * sewingValues::state.safeAreaHeight) + 1e-6)) | 1;
    // For a quilt 80 high and a safe area of 20, 80 / 8 gives 10, which the lowest bit turns into
    // 11, so rows are 7.273 high. A count of 0 becomes 1. Margins, flips and stagger return to
    // their defaults, while the quilt size and snaps stay.
    refresh({.quiltWidth = old.quiltWidth,
             .quiltHeight = old.quiltHeight,
             .patternHeight = roundTo(old.quiltHeight / static_cast<float>(rows), 3),
             .rowSnap = old.rowSnap,
             .colSnap = old.colSnap});
}

void Quennet::incrHeight(float step) {
    MatrixSettings wanted = settings();
    if (wanted.rowSnap || wanted.colSnap) {
        // Only the sign of the step counts here: a taller pattern means one row or column fewer, a
        // lower one means one more.
        wanted.patternHeight = snappedHeight(wanted, step > 0 ? -1 : 1);
    } else {
        const float height = roundTo(wanted.patternHeight + step, 3);
        wanted.patternHeight = std::min(height, sewingValues::state.safeAreaHeight);
    }
    refresh(wanted);
}

void Quennet::incrVMargin(float step) {
    MatrixSettings wanted = settings();
    // The lower limit is applied after rounding, so rounding cannot push the margin below it. With
    // a spacing of 4 it is -3.75.
    wanted.vMargin =
        std::max(roundTo(wanted.vMargin + step, 3), MatrixLayout::leastRowPitch - cells.verticalSpacing);
    wanted.vMargin = std::min(wanted.vMargin, sewingValues::state.safeAreaHeight / 2);
    refresh(wanted);
}

// The pattern

float Quennet::getRowThickness() const {
    const auto isAlike = [this](int column) {
        return cells.getCellFlip(0, column) == cells.getCellFlip(1, column);
    };
    // Flips repeat every two columns, so two comparisons cover the row. When both rows look the
    // same and are not staggered, the pattern's own thickness is enough and the slower outlines
    // are not needed.
    if (isAlike(0) && isAlike(1) && cells.staggerOf(0) == cells.staggerOf(1)) {
        const float height = placeBox->getNormalDims().y;
        return height > 0 ? placeBox->getPatternThickness() / height : 0;
    }
    const auto even = outlineOf(0), odd = outlineOf(1);
    // The distance must suit an even row above an odd one and the reverse. Where the even row
    // spans 0 to 3 and the odd one 1 to 4, the two need 2 and 4, so 4 counts. Strips that either
    // row leaves empty set no limit.
    float distance = 0;
    for (std::size_t i = 0; i < even.size(); ++i) {
        if (!even[i].isEmpty() && !odd[i].isEmpty())
            distance = std::max({distance, even[i].btm - odd[i].top, odd[i].btm - even[i].top});
    }
    return distance / cells.patternPlacedSize.y;
}

std::vector<DesignBox> Quennet::outlineOf(int row) const {
    constexpr int stripCount = 1000;
    // The strips span two column pitches, after which the alternation of flips repeats.
    const float stripWidth = 2 * cells.colPitch / stripCount;
    // Copies may be wider than the pitch and reach over their neighbours. A copy 10 wide at a
    // pitch of 4 gives 4 extra columns on each side.
    const int overhanging = static_cast<int>(cells.patternPlacedSize.x / cells.colPitch) + 2;
    // Taken from row 0 for both rows, so that their strips line up and a stagger shows up as a
    // shift.
    const float left = cells.getCellBox(0, overhanging).lft;
    std::vector<DesignBox> strips(stripCount, DesignBox::none());
    for (int column = 0; column < 2 * overhanging + 2; ++column) {
        const float shift = cells.getCellBox(row, column).lft - left;
        const auto copy = getCellPlacedData(cells.getCellFlip(row, column));
        for (std::size_t i = 1; i < copy.size(); ++i) {
            const MyPoint from = copy[i - 1], to = copy[i];
            // Lines to or from a pen-up mark are not sewn and do not belong to the outline.
            if (!isPlace(from) || !isPlace(to)) continue;
            // Samples lie no further apart than one strip is wide, so a long line leaves no strip
            // out.
            const int steps = 1 + static_cast<int>(MyMath::distancePoints(from, to) / stripWidth);
            for (int step = 0; step <= steps; ++step) {
                const float share = static_cast<float>(step) / static_cast<float>(steps);
                const float strip = (std::lerp(from.x, to.x, share) + shift) / stripWidth;
                // What falls outside the two pitches is dropped. The range is tested before the
                // cast, as a negative value would not fit an index.
                if (strip >= 0 && strip < stripCount)
                    strips[static_cast<std::size_t>(strip)].widen(MyPoint{0, std::lerp(from.y, to.y, share)});
            }
        }
    }
    return strips;
}

void Quennet::placeInCell(int flip) const {
    constexpr std::string_view flipCodes[] = {"XX", "HX", "XV", "HV"};
    // The box starts at the origin, so the points come out relative to the cell; clipPts adds the
    // cell's position later. The flip must be 0 to 3, as it is used as an index.
    const MyPoint corners[] = {{0, 0}, cells.patternPlacedSize};
    placeBox->setBox(corners, flipCodes[flip], false);
}

std::vector<MyPoint> Quennet::getCellPlacedData(int flip) const {
    if (isEmpty()) return {};
    placeInCell(flip);
    auto copy = placeBox->getPlacedData();
    // One stitch length is the limit for the breaks that are closed.
    PointListUtils::closeSmallBreaks(copy, sewingValues::state.stitchLength());
    return copy;
}

std::vector<MyPoint> Quennet::getCellClosedData(int flip, std::string_view half) const {
    if (isEmpty()) return {};
    placeInCell(flip);
    return placeBox->getClosedData(half);
}

bool Quennet::isClosedPattern() const {
    return !isEmpty() && placeBox->analysis().nature() == PatternNature::closed;
}

/// Sides that lie at different heights meet only where every other copy of a row is mirrored.
bool Quennet::endsMeet() const {
    // placeBox is used without a test, so callers rule out an empty pattern first and ask this
    // last.
    const std::string alignment = xmiUtils::getTag(placeBox->getPatternCharacteristics(), "RLALIGNMENT");
    const std::string& flips = settings().hFlips;
    return (alignment != "D" && alignment != "Y") ||
           (flips != "ALL" && flips != "NONE" && !flips.starts_with("ALTROW"));
}

bool Quennet::isClosed() const {
    // The pitch equals the full width only when copies touch side by side, so a horizontal margin
    // above 0.001 rules it out.
    return isClosedPattern() && !placeBox->analysis().isLine() &&
           std::fabs(cells.colPitch - cells.patternPlacedSize.x) <= 0.001F && endsMeet();
}

bool Quennet::isContinuous() const {
    // Here the pitch must equal the distance between the two ends, so that one copy starts where
    // its neighbour stops.
    return !isEmpty() && !isClosedPattern() && std::fabs(cells.colPitch - cells.startEndSpan) <= 0.001F &&
           endsMeet();
}

// As text

std::string Quennet::toString() const {
    const MatrixSettings& chosen = settings();
    // The order is the file format: read picks fields by index, so an entry can't be moved or
    // removed, and "NOT USED" holds its place. The separator is replaced in the file name, as it
    // would shift every later field. Row and column counts are only checked on reading; the layout
    // works them out again.
    const std::vector<std::string> designFields{"HEADER",
                                                toText(chosen.quiltWidth),
                                                toText(chosen.quiltHeight),
                                                text::replaceAll(fileName, fieldSeparator, "_"),
                                                toText(chosen.patternHeight),
                                                shape.patternSizeInit.toString(),
                                                cells.patternPlacedSize.toString(),
                                                toText(cells.startPointX),
                                                toText(cells.startOffset),
                                                toText(cells.startEndSpan),
                                                cells.joinsEnds ? "ENDPOINTS" : "WIDTH",
                                                toText(cells.firstRowTop),
                                                toText(cells.firstColLeft),
                                                toText(cells.numRows),
                                                toText(cells.numCols),
                                                toText(shape.patternThickness),
                                                toText(cells.verticalSpacing),
                                                toText(cells.endPointX),
                                                toText(cells.endOffset),
                                                toText(cells.colPitch),
                                                toText(chosen.vMargin),
                                                toText(chosen.hMargin),
                                                toText(cells.placeScale),
                                                chosen.hFlips,
                                                chosen.vFlips,
                                                "NOT USED",
                                                Utils::formatOnOff(chosen.rowSnap),
                                                Utils::formatOnOff(chosen.colSnap),
                                                chosen.stagger};
    return text::join(designFields, fieldSeparator);
}

std::string Quennet::toFileText() const {
    // The pattern's text travels along, so the design can be opened without the pattern file.
    return toString().append(fieldSeparator).append(xmiUtils::makeTag(fileText, "PATFILE"));
}

std::optional<Quennet::Saved> Quennet::read(std::string_view text) {
    // Without the tag, find returns npos and the whole text is the head. Only its first line holds
    // fields.
    const std::string_view head = text.substr(0, text.find(xmiUtils::openTag("PATFILE")));
    const auto fields = text::split(head.substr(0, head.find_first_of("\r\n")), fieldSeparator);
    if (fields.size() < fieldCount) return std::nullopt;
    const auto number = [&fields](std::size_t index) { return numbers::toFloat(fields[index]); };
    Saved saved{.patFileName = std::string(fields[3]),
                .settings = {number(1), number(2), number(4), number(20), number(21), std::string(fields[23]),
                             std::string(fields[24]), std::string(fields[28]), Utils::isOn(fields[26]),
                             Utils::isOn(fields[27])},
                .patternSizeInit = readPoint(fields[5]),
                .patternPlacedSize = readPoint(fields[6]),
                .patternThickness = clampThickness(number(15)),
                .patternText = xmiUtils::viewTag(text, "PATFILE")};
    const MatrixSettings& chosen = saved.settings;
    const auto sizes = {chosen.quiltWidth,        chosen.quiltHeight,      chosen.patternHeight,
                        saved.patternSizeInit.x,  saved.patternSizeInit.y, saved.patternPlacedSize.x,
                        saved.patternPlacedSize.y};
    // Everything is checked before a layout is built from it. Margins have just an upper bound
    // here, because MatrixLayout raises those that are too low.
    const bool isSound =
        std::ranges::all_of(sizes, isSize) && chosen.patternHeight >= leastPatternHeight / 2 &&
        std::max({chosen.quiltWidth, chosen.quiltHeight, chosen.vMargin, chosen.hMargin}) <=
            designFit::largestQuilt &&
        countSuits(number(13), number(16) + chosen.vMargin, chosen.quiltHeight, saved.patternPlacedSize.y) &&
        countSuits(number(14), number(19), chosen.quiltWidth, saved.patternPlacedSize.x);
    // A head shorter than the text means that the pattern tag was opened; without its closing tag
    // the file ends too early.
    const bool isCutOff =
        head.size() < text.size() && text.find(xmiUtils::closeTag("PATFILE")) == std::string_view::npos;
    if (!isSound || isCutOff) return std::nullopt;
    return saved;
}

void Quennet::toObject(const Saved& saved) {
    isCleared = false;
    shape.patternThickness = saved.patternThickness;
    // Goes past refresh on purpose of keeping saved values: height and thickness are neither
    // snapped nor measured again. The rest of shape must already belong to this pattern.
    cells = MatrixLayout(saved.settings, shape);
}

bool Quennet::loadEmbeddedPattern(const Saved& saved) {
    const std::string& path = saved.patFileName;
    const auto named = namePattern(path);
    auto box = std::make_shared<placementBox>();
    std::string text(saved.patternText);
    // Sources are tried in order: the text inside the design, then the pattern already loaded
    // under the same path, then the installed patterns.
    if (text.empty() && placeBox && !path.empty() && path == fileName) text = fileText;
    // The name comes from the design file, and the next save would take along whatever it names.
    if (text.empty() && platform::liesBelow(path, Defines::installed("Patterns")))
        text = fileManager::readTextFile(path);
    if (text.empty()) {
        TsUtilities::tsMessageBox("",
                                  "This pattern file (" + fileManager::getFileName(path) +
                                      ")\r\ncannot be found. You will need to locate it\r\nand re-read it.",
                                  "OK");
        return false;
    }
    // Until this succeeds nothing has been replaced, so the present design survives a failure.
    if (!box->extractPattern(text, false)) return false;
    take(std::move(box), path, std::move(text), saved.patternThickness);
    // take has just stored the measured size. The saved one replaces it before toObject builds the
    // layout, so that the scale comes out as it was when saved.
    shape.patternSizeInit = saved.patternSizeInit;
    toObject(saved);
    return true;
}
