/*
 * Takes a design through the wizard for one row: reads it, sets its height and the spacing, places
 * its repeats and turns them into stitches. The box supplies the repeats, and the design is fitted
 * into one after another to give the placed path. That path is clipped to the fabric and bridged
 * for sewing, and what was cut off decides which marks the next part needs. Changing the height
 * discards the placed path and the stitches, so placeRepeats has to run again before
 * prepareRowStitches.
 */
#include "panto/edgeToEdge/WizardRow.h"

#include "core/asking/messageBox.h"
#include "core/files/fileManager.h"
#include "core/text/numbers.h"
#include "geometry/paths/patternEnds.h"
#include "geometry/paths/pointListBridging.h"
#include "geometry/paths/stitchMaking.h"
#include "geometry/points/fractions.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/sewingValues.h"
#include "placement/box/placementBox.h"
#include "regions/maskClipper/KeepInKeepOut.h"

#include <algorithm>
#include <map>

using TsUtilities::tsMessageBox;
using Next = PantoBox2point::Next;

namespace {

constexpr float eighth = 0.125F;
// A reference, so a change of the safe area is seen at the next use.
const auto& area = sewingValues::state;

// The keys are also the list of valid position codes. They are looked up as they stand, so the
// order of the letters counts: "qlt" is found and "qtl" is not.
const std::map<std::string_view, std::string_view> cornerPictures = {
    {"qlt", "tlc,tr,qm,lb"},      {"qt", "tl,tr,qm,qm"},     {"qrt", "tl,trc,rb,qm"},
    {"ql", "lt,qm,qm,lb"},        {"qm", "qm,qm,qm,qm"},     {"qr", "qm,rt,rb,qm"},
    {"qlb", "lt,qm,br,blc"},      {"qb", "qm,qm,br,bl"},     {"qrb", "qm,rt,brc,bl"},
    {"qltr", "tlc,trc,rb,lb"},    {"qlr", "lt,rt,rb,lb"},    {"qlbr", "lt,rt,brc,blc"},
    {"qltrb", "tlc,trc,brc,blc"}, {"qblt", "tlc,tr,br,blc"}, {"qtrb", "tl,trc,brc,bl"},
    {"qtb", "tl,tr,br,bl"}};

float toEighths(float inches) {
    // 3.3 inches are 26.4 eighths, which round to 26 and give 3.25.
    return numbers::roundTo(inches / eighth, 0) * eighth;
}

void addSection(std::vector<MyPoint>& path, const std::vector<MyPoint>& section) {
    if (section.empty()) return;
    // A break goes only between two sections, so the path neither begins nor ends with one.
    if (!path.empty()) path.push_back(breakPoint);
    path.insert(path.end(), section.begin(), section.end());
}

std::vector<MyPoint> clipToFabricRegion(std::vector<MyPoint> section, std::span<const MyPoint> region) {
    return KeepInKeepOut::doPixelClip(PointListUtils::makeStitches(std::move(section), 0.05F), region);
}

/// Without the breaks that are no longer than a stitch, and without points that stand twice.
std::vector<MyPoint> connectSections(const std::vector<MyPoint>& path) {
    std::vector<MyPoint> connected;
    bool isAfterBreak = false;
    for (const MyPoint point : path) {
        if (isPlace(point)) {
            const double gap = connected.empty() ? 0 : MyMath::distancePoints(connected.back(), point);
            // Measured from the last point that was kept. At a stitch length of 0.1 a gap of 0.08
            // is simply sewn across, and one of 0.3 keeps its break. Breaks are written only
            // before a following point, so those at either end of the path vanish.
            if (isAfterBreak && gap > area.stitchLength()) connected.push_back(breakPoint);
            if (connected.empty() || gap > 0.001) connected.push_back(point);
        }
        isAfterBreak = !isPlace(point);
    }
    return connected;
}

bool goesOnAfter(const std::string& question) {
    // The questions ask whether to change something, so "No" is the answer that goes on.
    return tsMessageBox("", question, "Yes,No") == "No";
}

}  // namespace

std::string inEighths(float inches) {
    return MyMath::convertToFraction(inches, 8);
}

WizardRow::WizardRow() = default;
// Stands here because a unique_ptr needs the complete placementBox to destroy it.
WizardRow::~WizardRow() = default;

// The design

bool WizardRow::readPattern(const std::string& path, const ShowProgress& show) {
    // Read into an object of its own, so the present design stays in use if reading fails or the
    // new one is refused.
    auto read = std::make_unique<placementBox>();
    // Has to name the file before readPatternForProg, which is given no path.
    patternToPlace::state = {.selectedPatternFile = path, .handOverPlacement = {}};
    show("Reading pattern file", 10);
    if (!read->readPatternForProg()) return false;
    show("Characterizing pattern data", 20);
    read->mrhLoadPattern(false);
    show("Calculating pattern envelope", 50);
    read->mrhGetConvexHull();
    show("Normalizing pattern data", 60);
    read->mrhNormalizePoints();
    show("Calculating plot ratios", 70);
    read->mrhMakeRadialCoordProg(area.safeAreaWidth, area.safeAreaHeight, 0.5F, false);
    show("Simplifying pattern envelope", 80);
    read->mrhMakeShortestHull();
    show("Normalizing pattern data", 90);
    // Less than a thousandth as high as it is wide, or the reverse: 0.01 by 20 is refused, as the
    // bound is 0.02. The second test catches a single point, for which 0 < 0 would be false.
    if (read->getNormalExtents().minDim() < 0.001F * read->getNormalExtents().maxDim() ||
        read->getNormalExtents().maxDim() == 0) {
        tsMessageBox("",
                     "This design is only a straight line.\r\nRows need a design with a width and a height.",
                     "OK");
        return false;
    }
    // Taken before the design is replaced, since resetPattern sets a quarter of the safe area. A
    // height chosen for the former design thus carries over to the new one.
    const std::optional<float> chosenHeight = design ? std::optional(height) : std::nullopt;
    design = std::move(read);
    name = fileManager::getFileName(path);
    spacing = 0;
    resetPattern();
    if (chosenHeight) setPatternHeight(*chosenHeight);
    return true;
}

void WizardRow::resetPattern() {
    if (!design) return;
    design->setPlacementNode(0, "Four Points");
    design->initPlacement("Four Points", "Fit", area.safeAreaWidth, area.safeAreaHeight);
    setPatternHeight(area.safeAreaHeight / 4);
}

void WizardRow::forgetDesign() {
    design.reset();
    name.clear();
    box = {};
    preview = placed = stitches = {};
}

void WizardRow::setPatternHeight(float inches) {
    if (!design) return;
    // At least a quarter of an inch: 0.1 rounds to 0.125 and becomes 0.25.
    height = std::max(toEighths(inches), 2 * eighth);
    // The lower limit depends on the height. A spacing of -11 is allowed for rows 12 high, but at
    // a height of 4 it is raised to -3.75.
    spacing = std::max(spacing, spacingLimits().lower);
    placed = stitches = {};
    setBoxModeForPosition();
    box.initBox(height, design->getNormalExtents(), -1);

    auto repeatBoxes = box.populatePanto(height);
    // Shifts the preview so that its repeats lie centred. If they run from -2.2 to 25.8 their
    // middle is 11.8, and on an area 20 wide they move by -1.8.
    const float middle = repeatBoxes.empty() ? 0 : (repeatBoxes.front()[0].x + repeatBoxes.back()[1].x) / 2;
    for (auto& corners : repeatBoxes)
        for (MyPoint& corner : corners)
            corner.x += area.safeAreaWidth / 2 - middle;
    preview = fitInto(repeatBoxes);
}

void WizardRow::stepPatternHeight(int direction) {
    setPatternHeight(direction > 0 ? std::min(height + eighth, area.safeAreaHeight)
                                   : std::max(height - eighth, 0.5F));
}

WizardRow::Limits WizardRow::spacingLimits() const {
    const float upper = numbers::roundTo(area.safeAreaHeight - height, 0);
    // Whole inches, about 95 percent of the height. For 12 that is 11.4, so 11; for 4 it is 3.8,
    // which rounds to the full height, and 3.75 is used instead.
    const auto overlap = static_cast<float>(numbers::roundTo(0.95 * height, 0));
    // Each row has to begin below the one before.
    return {0 - (overlap >= height ? height - 0.25F : overlap), upper == 0 ? 1 : upper};
}

void WizardRow::setRowSpacing(float inches) {
    const auto [lower, upper] = spacingLimits();
    // A value outside the limits is ignored and not pulled in, so the old spacing stays.
    if (inches >= lower && inches <= upper) spacing = numbers::roundTo(inches, 3);
}

void WizardRow::stepRowSpacing(int direction) {
    const auto [lower, upper] = spacingLimits();
    // Goes to the eighth grid first: from 0.2 a step up leads to 0.375. Holding the result within
    // the limits lets the last step land on the limit, where setRowSpacing would otherwise ignore
    // it.
    setRowSpacing(std::min(std::max(toEighths(spacing) + (direction > 0 ? eighth : -eighth), lower), upper));
}

bool WizardRow::checkHeightAndSpacing(Check kind) const {
    if (height + spacing >= area.safeAreaHeight) {
        tsMessageBox("",
                     "The panto height plus the row spacing\r\nare too high for the safe area.\r\n\r\n"
                     "You must adjust these settings to continue.",
                     "OK");
        return false;
    }
    const float comfortable = area.safeAreaHeight - 2;
    // Rows that fill the safe area are refused above; from here on the quilter may go on
    // regardless. On an area 15 high a height of 14 brings this question alone, and a height of 12
    // with a spacing of 1.5 brings the one below.
    if (kind == Check::size && height > comfortable)
        return goesOnAfter(
            "The panto height is almost the same\r\nas the safe area height. \r\n\r\n"
            "We recommend the panto height should\r\nbe about 3 inches less than the safe\r\n"
            "height to allow for easy placement.\r\n\r\nDo you wish to change this setting?");
    return height + spacing <= comfortable ||
           goesOnAfter(
               "The panto height plus the row spacing\r\nis almost the same as the safe area.\r\n\r\n"
               "We recommend their combined height\r\nshould be about 3 inches less than the\r\n"
               "safe area height.\r\n\r\nDo you wish to change these settings?");
}

// Placing

void WizardRow::setBoxModeForPosition() {
    // Without the left edge in reach, a row on a hoop continues an earlier part. Its left touch
    // point then lies where the pattern starts, so that the lines can meet.
    const bool joinsRow = isOnHoop && !namesEdge(positionCode, "l");
    box.boxMode = joinsRow ? PantoBox2point::startTop : PantoBox2point::TOPTOP;
    box.updateTouchPoints();
}

std::vector<MyPoint> WizardRow::fitInto(std::span<const PantoBox2point::Quad> repeatBoxes) {
    std::vector<MyPoint> row;
    for (const auto& corners : repeatBoxes) {
        design->setBox(corners, "ff", true);
        addSection(row, design->getPlacedData());
    }
    return row;
}

void WizardRow::placeRepeats() {
    if (!design) return;
    setBoxModeForPosition();
    auto repeatBoxes = box.populatePanto(height);
    if (repeatBoxes.empty()) {
        // A box set backwards gives no repeats. The reset makes it level and the second try uses
        // that.
        box.resetPlacement();
        repeatBoxes = box.populatePanto(height);
    }
    // A lone repeat is kept, or the row would be empty.
    if (repeatBoxes.size() > 1 && box.getPatOffset(positionCode) == 1) repeatBoxes.pop_back();
    placed = fitInto(repeatBoxes);
    // Without repeats there is no last box to read, and the end and next start keep their former
    // values.
    if (repeatBoxes.empty()) return;
    // The design still lies in the last of them. Its last line may be a leaf.
    placedEnd = patternEnds(design->getPlacedData()).end;
    nextStart = box.startBehind(repeatBoxes.back(), placedEnd);
}

// Sewing

bool WizardRow::prepareRowStitches(const ShowProgress& show) {
    // One that was left half sewn keeps the order that it was given on the sewing screen.
    if (isPrepared()) return true;
    show("Preparing data for stitching..", 0);
    const PantoBox2point::Quad region = box.getFabricRegion(positionCode);
    std::vector<MyPoint> pieces;
    // Each unbroken stretch is clipped by itself, so no line is drawn across a break. The search
    // for the next place also skips breaks that follow one another.
    for (auto start = placed.begin(); start != placed.end();) {
        const auto end = std::find_if_not(start, placed.end(), isPlace);
        show("Clipping Panto..", static_cast<int>((end - placed.begin()) * 100 / std::ssize(placed)));
        addSection(pieces, clipToFabricRegion({start, end}, region));
        start = std::find_if(end, placed.end(), isPlace);
    }
    show("Optimizing stitching path..", 100);
    stitches = PointListUtils::bridgePath(connectSections(pieces), region, "");
    if (stitches.size() < 2) {
        stitches.clear();
        tsMessageBox("", "There is nothing to stitch.", "OK");
        return false;
    }
    // Remembers the path these stitches were made from.
    preparedFrom = placed;
    ends = {stitches.front(), stitches.back()};
    alignment = {};
    const auto isRowEnd = [this](MyPoint stitch) { return stitch.isEqualTo(placedEnd, 2); };
    // The row is to go on to the right, but clipping has removed its end. The stitching then gives
    // no point to continue from, and nextStart is kept to be marked separately.
    const bool goesOnElsewhere = !namesEdge(positionCode, "r") && std::ranges::none_of(stitches, isRowEnd);
    rowEndPoint = goesOnElsewhere ? std::optional(nextStart) : std::nullopt;
    return true;
}

void WizardRow::setStitches(std::vector<MyPoint> path, const Ends& itsEnds) {
    stitches = std::move(path);
    ends = itsEnds;
}

void WizardRow::startNewRow() {
    // Design, height and spacing stay, so the next row only has to be placed.
    box.resetPlacement();
    placed = stitches = {};
    rowEndPoint.reset();
}

WizardRow::Plan WizardRow::planRowMarks() const {
    Plan plan{box.isNextBoxInBounds(spacing, positionCode), {}};
    // Only the quilt's top or bottom edge can cut the end off a row that is to go on.
    if (rowEndPoint && namesEdge(positionCode, "tb")) plan.pendingMarks.push_back(Mark::end);
    // No row follows below, so its corners need no marks. A mark for the end of this row, added
    // above, is still returned.
    if (plan.nextRowMode == Next::atBottom || plan.nextRowMode == Next::quiltDone) return plan;
    plan.pendingMarks.push_back(Mark::right);
    if (namesEdge(positionCode, "l")) plan.pendingMarks.push_back(Mark::left);
    return plan;
}

MyPoint WizardRow::placeOf(Mark mark) const {
    // value() throws without a row end, so Mark::end may be asked for only when planRowMarks has
    // listed it. The comparison serves as the index: 1 for the right corner, 0 for the left.
    return aligned(mark == Mark::end ? rowEndPoint.value()
                                     : box.nextRowCorners(spacing)[mark == Mark::right]);
}

MyPoint WizardRow::placeClearOfEdge() const {
    constexpr float edgeClearance = 5;
    const PantoBox2point::Quad region = box.getFabricRegion(positionCode);
    const MyPoint end = stitchEnds().end;
    // Moves five inches to the left if the fabric reaches that far, and otherwise to the right.
    // With the left edge at 0, an end at 18 leads to 13 and one at 4 leads to 9. Of the two left
    // corners the one further in counts.
    const bool hasRoomLeft = end.x - std::max(region[0].x, region[3].x) >= edgeClearance;
    return {end.x + (hasRoomLeft ? -edgeClearance : edgeClearance), end.y};
}

std::string_view WizardRow::getCornerImageList() const {
    const auto found = cornerPictures.find(positionCode);
    return found == cornerPictures.end() ? std::string_view() : found->second;
}

bool WizardRow::isPositionCode(std::string_view word) {
    return cornerPictures.contains(word);
}
