/*
 * Turns a pattern file, a placement method, touch points and edits into one list of placed points.
 * Reading fills the placement box and the list of methods, setPlacementMethod() lays the pattern
 * out, and edits change the box; these paths end in place(), which computes the points anew and
 * emits changed(). A full border goes through borderPlacement instead of the box, which is why so
 * many methods branch on isFullBorder(). The selected file, its notice and the safe area are
 * shared global state, and the file must be set there before the box reads it.
 */
#include "sewing/placementScreen/Placing.h"

#include "core/asking/messageBox.h"
#include "core/asking/progressTexts.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/lines/angles.h"
#include "geometry/paths/pointListChains.h"
#include "geometry/points/mathBasics.h"
#include "geometry/points/sewingValues.h"
#include "geometry/points/Vector.h"
#include "geometry/shapes/fitting.h"
#include "geometry/shapes/Polygon.h"
#include "online/analytics/Analytics.h"
#include "pattern/metadata/copyrighthandler.h"
#include "placement/analysis/placementShell.h"
#include "ui/MyColors.h"

#include <algorithm>
#include <cmath>
#include <utility>

namespace brevant {

namespace {

// Empty pieces are dropped, so "A,,B" gives two names and an empty list gives none. No name
// returned here is ever empty, and setPlacementMethod() relies on that.
std::vector<std::string> namesIn(std::string_view list) {
    std::vector<std::string> names;
    for (const std::string_view name : text::split(list, ","))
        if (!name.empty()) names.emplace_back(name);
    return names;
}

/// Adds the notice of a pattern that has just been read to those that stay. The reader of a foreign file has
/// put that file's in hand.
void takeNotice(const std::string& path, std::string staying) {
    const bool isNative = text::equalIgnoringCase(fileManager::getExtension(path), "kpf");
    // The notice in hand is lifted out before the staying one takes its place, because for a
    // foreign file it is the only copy. For a native file it is dropped, and the header of the
    // file is used.
    const std::string read = std::exchange(copyrighthandler::state.currentCopyright, std::move(staying));
    copyrighthandler::appendOnce(isNative ? copyrighthandler::getPatternHeader(path) : read);
}

/// Of a pattern whose marks lie on one line only a line is left.
bool hasWidth(const Path& path) {
    const Path outer = placementShell::outermost(path);
    // The outline must enclose more than a hundredth of its diagonal. One 10 long and 0.005 wide
    // has an area of 0.05 against a limit of about 0.1 and counts as a line. Points on a single
    // spot compare 0 with 0 and have no width either.
    return Polygon::polyAreaArray(outer) > 0.01F * ExtentsTracker::of(outer).getDiagonal();
}

// Decides isHandedOver, by which patternName() hides the file name. The two scratch files must
// match exactly, while in the tmp folder any file counts.
bool isScratchFile(const std::string& path) {
    return path == Defines::getTmpPlacementFile() || path == Defines::getTmpPantoFile() ||
           path.starts_with(Defines::installed(R"(tmp\)"));
}

}  // namespace

// The pattern

bool Placing::readInitialPattern() {
    Utils::showTransferStatus("Reading Pattern File...");
    if (!placeBox.readPattern(false, false) || !readFullBorder(patternToPlace::state.selectedPatternFile))
        return false;
    name = fileManager::getFileName(patternToPlace::state.selectedPatternFile);
    isHandedOver = isScratchFile(patternToPlace::state.selectedPatternFile);
    // Whoever hands a design over has put its notice in hand.
    takeNotice(patternToPlace::state.selectedPatternFile, copyrighthandler::state.currentCopyright);
    // The list must hold the methods of this pattern before the last one used can be selected in
    // it, and setPlacementMethod() comes last because it goes by that method and its fill.
    refreshMethodList();
    restoreMethodAndFill();
    setPlacementMethod();
    return true;
}

bool Placing::readPatternWithProgress(const std::string& path, const ShowProgress& show) {
    show("Reading pattern file", 10);
    // readPatternForProg() is given no path, so the selected file has to be in the shared state
    // first. A placement handed over with the earlier pattern goes with the exchange.
    const auto before =
        std::exchange(patternToPlace::state, {.selectedPatternFile = path, .handOverPlacement = {}});
    // Both are kept because readFullBorder() sets hasFullBorder before it parses anything, and a
    // good border may already be loaded when the box then fails to read.
    const auto borderBefore = std::pair(borderPlacement, hasFullBorder);
    const std::string noticeBefore = std::exchange(copyrighthandler::state.currentCopyright, {});
    if (!readFullBorder(path) || !placeBox.readPatternForProg()) {
        copyrighthandler::state.currentCopyright = noticeBefore;
        patternToPlace::state = before;
        std::tie(borderPlacement, hasFullBorder) = borderBefore;
        return false;
    }
    name = fileManager::getFileName(path);
    isHandedOver = isScratchFile(path);
    // Captures may hold lines of earlier patterns, so the earlier notice stays as long as there
    // are some. Without captures only the notice of the new pattern counts.
    takeNotice(path, multiPlacements.isEmpty() ? "" : noticeBefore);
    // Must come before prepareEnvelope(), which picks between reversed and normalized points by
    // this flag.
    patternReversed = false;
    refreshMethodList();
    show("Characterizing pattern data", 20);
    placeBox.mrhLoadPattern(false);
    show("Calculating pattern envelope", 50);
    placeBox.mrhGetConvexHull();
    show("Normalizing pattern data", 60);
    prepareEnvelope(show);
    return true;
}

/// False for a damaged one; any other kind of file just has none.
bool Placing::readFullBorder(const std::string& path) {
    hasFullBorder = text::equalIgnoringCase(fileManager::getExtension(path), "kfb");
    if (!hasFullBorder) return true;
    const auto border = fullBorder::read(fileManager::readTextFile(path));
    // The border in use is replaced only once the new one has been parsed in full.
    if (border) borderPlacement.load(*border);
    return border.has_value();
}

// The flag is flipped first, since prepareEnvelope() acts on it. A second call therefore goes back
// to the normalized points.
void Placing::reversePatternDirection(const ShowProgress& show) {
    patternReversed = !patternReversed;
    show("Reversing Pattern Direction", 10);
    prepareEnvelope(show);
}

// The common end of reading, reversing and resetting. The points are reversed or normalized first,
// because the radial coordinates and the shortest hull are made from them afterwards. It ends in
// placeAfresh(), so callers need not place the pattern themselves.
void Placing::prepareEnvelope(const ShowProgress& show) {
    if (patternReversed) {
        placeBox.mrhReversePoints();
    } else {
        placeBox.mrhNormalizePoints();
    }
    show("Calculating plot ratios", 70);
    const auto& area = sewingValues::state;
    placeBox.mrhMakeRadialCoordProg(area.safeAreaWidth, area.safeAreaHeight, 0.5F, false);
    show("Simplifying pattern envelope", 80);
    placeBox.mrhMakeShortestHull();
    show("Normalizing pattern data", 90);
    placeAfresh();
}

void Placing::reset() {
    multiPlacements = {};
    placeBox.setMargins("CLEAR");
    // Only a reversed pattern needs its envelope made again, here with a progress callback that
    // shows nothing. That way ends in placeAfresh() too, so the pattern is placed once in either
    // case.
    if (std::exchange(patternReversed, false)) return prepareEnvelope([](std::string_view, int) {});
    placeAfresh();
}

// Flips and turns are taken back before the method is set up, because setPlacementMethod() already
// computes the placed points.
void Placing::placeAfresh() {
    placeBox.setEditParm("FLIPRESET");
    placeBox.setEditParm("ROTATE", "0");
    setPlacementMethod();
}

void Placing::showPatternInformation() const {
    const std::string report =
        name + "\r\n\r\n" + placeBox.MakeReport() + "\r\n\r\n(This is only available inBETA)";
    // Any answer other than "OK" opens the plot.
    if (TsUtilities::tsMessageBox("Pattern Information", report, "Continue,OK") != "OK") placeBox.showPlot();
}

// The methods

/// After every read, since the methods on offer go by the pattern.
void Placing::refreshMethodList() {
    // Read before the list is loaded anew, so that a method which the new pattern also offers can
    // be selected again by its name.
    const std::string before = method();
    methodTable.init();
    // The fills after the colon must stand in the order of the values of borderSel, because
    // fillMethod() uses that value as an index into them.
    if (hasFullBorder) methodTable.appendPlacement("Full Border:Both,Inner,Outer");
    methodList.loadList(methodTable.getPlacementList());
    methodList.getPlacementIdx(before);
}

void Placing::restoreMethodAndFill() {
    placeBox.readPlacement();
    methodList.getPlacementIdx(placeBox.placementMethod);
    const bool isPanto = patternToPlace::state.selectedPatternFile == Defines::getTmpPantoFile();
    // A panto handed over does not keep these two methods. Its fill is cleared with the method, so
    // that setPlacementMethod() picks the default one of "Four Points".
    if (isPanto && (method() == "Triangle" || method() == "On Point")) {
        methodList.getPlacementIdx("Four Points");
        placeBox.fillMethod.clear();
    }
}

std::vector<std::string> Placing::methods() const {
    return namesIn(methodList.getListString());
}

std::vector<std::string> Placing::fillMethodNames() const {
    return namesIn(methodTable.getFillList(method()));
}

std::string Placing::fillMethod() const {
    if (!isFullBorder()) return placeBox.fillMethod;
    // The box's own fillMethod plays no part for a full border. A borderSel beyond the list of
    // fills would make at() throw.
    return fillMethodNames().at(static_cast<std::size_t>(borderPlacement.borderSel));
}

// The new method is selected first, as setPlacementMethod() asks method() for it. The cleared fill
// matches none of the names on offer, which brings in the default fill.
void Placing::chooseMethod(std::string_view newMethod) {
    methodList.getPlacementIdx(newMethod);
    placeBox.fillMethod.clear();
    placeBox.setTriangleMode("EQ");
    setPlacementMethod();
}

// Lays the pattern out from the start by the current method, fill and safe area. It runs after a
// new method, a reset, a new safe area and some fills, so touch points already set are given up. A
// full border needs none of the box's settings and leaves early.
void Placing::setPlacementMethod() {
    if (isFullBorder()) {
        borderPlacement.initPlacement(placeBox.getInitSize());
        return place();
    }
    const auto fills = fillMethodNames();
    // A fill that the method offers is kept, so a new safe area or a toggled triangle does not
    // change it. Any other gives way to the default.
    if (std::ranges::find(fills, fillMethod()) == fills.end())
        placeBox.fillMethod = methodTable.getDefaultFill(method());
    if (!marginsApply()) placeBox.setMargins("CLEAR");
    // Methods that cannot have two different margins force the lock. It stays on when a method
    // that may unlock them is chosen later.
    if (!mayUnlockMargins()) {
        marginsLocked = true;
        placeBox.setMargins("LOCK");
    }
    if (method() == "Triangle") placeBox.setEditParm("ROTATE", "0");

    const auto& area = sewingValues::state;
    placeBox.setPlacementNode(0, method());
    placeBox.initPlacement(method(), fillMethod(), area.safeAreaWidth, area.safeAreaHeight);
    if (const auto& laidOut = patternToPlace::state.handOverPlacement) {
        // Where it lies is a matter of the pattern alone.
        const MyPoint kept = placeBox.getMargins();
        // Margins would shrink the placed data whose extents are passed on here, so they are
        // cleared for the measuring and set back afterwards. The handed-over placement is not used
        // up, and the next call lays it out again.
        placeBox.setMargins("CLEAR");
        placeBox.loadAltPlacement(method(), *laidOut, ExtentsTracker::of(placeBox.getPlacedData()));
        placeBox.setMargins("SET", kept.x, kept.y);
    }
    place();
}

void Placing::chooseFill(std::string fill) {
    if (isFullBorder()) {
        using enum FullBorderPlacement::Selection;
        // Any name other than "Inner" and "Outer" selects both boxes.
        borderPlacement.borderSel = fill == "Inner" ? inner : fill == "Outer" ? outer : both;
    } else if (method() == "Two Points" && !isPlaced()) {
        // Its marks still wait where the fill leaves it in the middle.
        placeBox.fillMethod = std::move(fill);
        return setPlacementMethod();
    } else {
        // Changes the fill without setting the method up anew, unlike the branch above.
        placeBox.setPlaceAndFill(method(), std::move(fill));
    }
    place();
}

void Placing::toggleTriangle() {
    placeBox.setTriangleMode("TOGGLETRIANGLE");
    setPlacementMethod();
}

// The captures are checked against the new area too. The touch points start again, since
// setPlacementMethod() reads the size of the area from the shared state.
void Placing::takeNewSafeArea() {
    multiPlacements.checkSafeArea();
    setPlacementMethod();
}

void Placing::place() {
    placedPoints = isFullBorder() ? borderPlacement.placePattern() : placeBox.getPlacedData();
    // The box already holds reversed points from prepareEnvelope(), but the border does not know
    // of the reversal, so its result is turned round here.
    if (isFullBorder() && patternReversed) std::ranges::reverse(placedPoints);
    PointListUtils::closeTrims(placedPoints, sewingValues::state.GAPTOL);
    // Measured after the trims are closed, so that the extents belong to the points that are shown
    // and sewn.
    placeBox.measurePlaced(placedPoints);
    Q_EMIT changed();
}

// The touch points

bool Placing::moveCorner(const PlacementTouch& touch) {
    if (isFullBorder()) {
        const auto& [tapped, reach, carriage] = touch;
        // A negative index means that no corner lies within reach of the tapped place.
        const int corner = borderPlacement.isItMe(tapped, reach);
        if (corner < 0) return false;
        borderPlacement.movePoint(corner, carriage);
    } else {
        // The box must know whether quick placement is on before it decides which corner to move.
        placeBox.setPrenloCorner(prenloChecked);
        if (!placeBox.moveCorner(touch, method(), fillMethod())) return false;
    }
    place();
    return true;
}

Path Placing::touchPoints() const {
    if (!isFullBorder()) return placeBox.getPlaceBoxCoords();
    const auto corners = borderPlacement.outerBox();
    return {corners.begin(), corners.end()};
}

void Placing::setQuick(bool isOn) {
    prenloChecked = isOn;
    stepNode(0);
}

void Placing::stepNode(int step) {
    placeBox.setPlacementNode(step, method());
    Q_EMIT changed();
}

// Edits

MyPoint Placing::margins() const {
    // Both placements hold an inset as a negative number, while the screen shows it as positive.
    // Taking it from 0 instead of negating it gives 0 for no margin, not a negative zero.
    if (isFullBorder())
        return {0 - borderPlacement.getMargins().inner, 0 - borderPlacement.getMargins().outer};
    return {std::abs(placeBox.getMargins().x), std::abs(placeBox.getMargins().y)};
}

// With margins of 0.5 and 0.25, setting the horizontal one to 1 passes on -1 and -0.25, or -1 and
// -1 when they are locked.
void Placing::setMargin(Side side, float inches) {
    MyPoint both = margins();
    if (marginsLocked || side == Side::horizontal) both.x = inches;
    if (marginsLocked || side == Side::vertical) both.y = inches;
    if (isFullBorder()) {
        borderPlacement.setMargins({.inner = -both.x, .outer = -both.y});
    } else {
        placeBox.setMargins("SET", -both.x, -both.y);
    }
    place();
}

void Placing::lockMargins(bool isLocked) {
    marginsLocked = isLocked;
    // The flag is already set, so setMargin() gives the inner margin to the outer one as well. It
    // also places the pattern, hence the early return.
    if (isLocked && isFullBorder()) return setMargin(Side::horizontal, margins().x);
    if (isLocked) placeBox.setMargins("LOCK");
    place();
}

void Placing::clearMargins() {
    // Both placements are cleared whatever the method, so that old margins do not come back when
    // the method changes.
    borderPlacement.setMargins({});
    placeBox.setMargins("CLEAR");
    place();
}

void Placing::setSide(Side side, float inches) {
    MyPoint size;
    size.toObject(
        MyMath::setSize(side == Side::horizontal ? "SETSIZEX" : "SETSIZEY", boxSize(), inches, sizeLocked));
    setBoxSize(size);
}

void Placing::resetSize() {
    setBoxSize(placeBox.getInitSize());
}

/// With one point, what was marked stays where it is.
void Placing::edit(const std::function<void()>& change) {
    // Found out before the change. If the mark was at (10, 5) and the change brings it to (12, 4),
    // the box is moved by (-2, 1) to bring it back.
    const bool holdsMark = sizeApplies() && isPlaced();
    const MyPoint before = placeBox.markedPoint();
    change();
    const MyPoint after = placeBox.markedPoint();
    if (holdsMark) placeBox.moveBox(before.x - after.x, before.y - after.y);
    place();
}

/// About its centre, at its angle.
void Placing::setBoxSize(MyPoint size) {
    // The corners are first laid out upright and then turned about the centre. A size of 4 by 2
    // around (10, 10) gives x from 8 to 12 and y from 9 to 11. Going through edit() then keeps the
    // marked point in its place.
    const MyPoint centre = placeBox.touchPoints().centerPoint();
    const float left = centre.x - size.x / 2, right = centre.x + size.x / 2;
    const float top = centre.y - size.y / 2, bottom = centre.y + size.y / 2;
    Path corners{{left, top}, {right, top}, {right, bottom}, {left, bottom}};
    MyMath::rotateArray(corners, centre, placeBox.getBoxAngle());
    edit([&] { placeBox.setBox(corners, {}, true); });
}

// With one point the whole box turns; within several, the pattern.
float Placing::rotation() const {
    if (!sizeApplies()) return placeBox.getRotate();
    // The box angle is in radians. It is shown in degrees with one decimal, from above 180 as a
    // negative turn: 270 becomes -90, while 180 stays.
    const double degrees = numbers::roundTo(placeBox.getBoxAngle() * 180 / MyMath::pi, 1);
    return static_cast<float>(degrees > 180 ? degrees - 360 : degrees);
}

void Placing::turn(float degrees) {
    edit([&] {
        if (sizeApplies()) return placeBox.rotatePlacementBox(degrees);
        placeBox.setEditParm("ROTATE", numbers::toText(degrees));
    });
}

void Placing::setRotation(float degrees) {
    edit([&] {
        if (!sizeApplies()) return placeBox.setEditParm("ROTATESET", numbers::toText(degrees));
        // Turning the box adds to its angle, so the earlier turns are taken back first. From 30 to
        // 45 it goes by way of 0; without this step it would end at 75.
        placeBox.rotatePlacementBox(0);
        if (degrees != 0) placeBox.rotatePlacementBox(degrees);
    });
}

void Placing::flip(std::string_view command) {
    edit([&] { placeBox.setEditParm(command, "FLIP"); });
}

// The result

bool Placing::hasSize() const {
    Captures pattern;
    pattern.add(placedPoints);
    // What was drawn all but straight has no width to lose. Of one on a single spot only a dot is left.
    constexpr float dot = 0.1F;
    // A pattern that is a line by nature passes, although it encloses nothing. Refused is one that
    // has width of its own but lost it in the placement, for instance because its touch points
    // coincide.
    const bool isStraight =
        placeBox.analysis().isLine() || (!hasWidth(placeBox.analysis().getConvexHullArray()) &&
                                         placeBox.getPlacedExtents().getDiagonal() > dot);
    if (!pattern.isEmpty() && (isStraight || hasWidth(placedPoints))) return true;
    TsUtilities::tsMessageBox("",
                              "The pattern has no size, as its points lie on one another.\r\n"
                              "Bring each of them to its own place.",
                              "OK");
    return false;
}

Path Placing::ditchOutline() const {
    return isFullBorder() ? borderPlacement.getBoxLines() : placeBox.getPointsList("DITCH");
}

Path Placing::marginOutline() const {
    return isFullBorder() ? borderPlacement.getBoxLines() : placeBox.getPointsList("MARGINS");
}

void Placing::plotNodes(platform::Picture& picture, float radius) const {
    if (isFullBorder()) {
        borderPlacement.plotTouchPoints(picture, radius);
        return borderPlacement.plotPlacementLines(picture);
    }
    if (marginsApply()) placeBox.plotMarginBox(picture, MyColors::scaledGray(50), 1);
    placeBox.plotPlaceBox(picture, radius, method(), prenloChecked);
}

std::string Placing::usageParameters() const {
    // With analytics off nothing is put together. The rotation is given only for "One Point";
    // other methods pass an empty text.
    if (!Analytics::state.analyticsOn) return {};
    return Analytics::parameter("PATTERN", name) +
           placeBox.getJSONparms(sizeApplies() ? numbers::toText(rotation()) : "") +
           (multiPlace ? ",MULTI,ON" : "");
}

// Multi-pattern placement

void Placing::setMulti(bool isOn) {
    // Set before removeCaptures(), whose signal makes the panels read the new mode.
    multiPlace = isOn;
    removeCaptures();
}

bool Placing::mayLoseCaptures() const {
    // The question comes up only when there are captures that were neither saved nor sewn. Any
    // answer other than "Yes" keeps them.
    return multiPlacements.isEmpty() || multiPlacements.areKept ||
           TsUtilities::tsMessageBox(
               "", "This will remove your multi-pattern placements.\r\nDo you wish to proceed?", "Yes,No") ==
               "Yes";
}

void Placing::noteCapturesSewn() {
    multiPlacements.areKept = multiPlacements.areSewn = true;
    Q_EMIT changed();
}

void Placing::capture(Path path) {
    multiPlacements.add(std::move(path));
    Q_EMIT changed();
}

void Placing::captureAndCopy() {
    // Captured before anything is placed again, since place() overwrites placedPoints.
    multiPlacements.add(placedPoints);
    if (isFullBorder()) return setPlacementMethod();
    placeBox.copyPlacement();
    placeBox.setPlacementNode(0, method());
    place();
}

void Placing::captureAndGoOn() {
    // One that runs against its marks, such as a flipped one, is sewn from the first mark to the second.
    const Path& marks = placeBox.getPlaceBoxCoords();
    // Needs two marks and at least one placed point. With marks from (0, 0) to (10, 0) and a
    // pattern running from (9, 1) to (1, 0), the product is 10 × -8 = -80, so the points are
    // reversed.
    const bool runsBack = MyMath::dot(MyMath::between(marks[0], marks[1]),
                                      MyMath::between(placedPoints.front(), placedPoints.back())) < 0;
    if (runsBack) std::ranges::reverse(placedPoints);
    // The points are moved away, not copied, so placedPoints must not be read until place() at the
    // end fills it again.
    multiPlacements.add(std::move(placedPoints));
    multiPlacements.chainPlacements = true;
    placeBox.moveTwoPoints();
    placeBox.setPlacementNode(0, method());
    placeBox.setPlacementNode(1, method());
    place();
}

void Placing::removeLastCapture() {
    multiPlacements.removeLast();
    Q_EMIT changed();
}

void Placing::removeCaptures() {
    // A new Captures also takes back the marks for kept, sewn and chained.
    multiPlacements = {};
    Q_EMIT changed();
}

}  // namespace brevant
