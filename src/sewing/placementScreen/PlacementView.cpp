/*
 * Draws the safe area with everything placed, captured and marked on it, and turns taps into
 * placed points. A tap asks the carriage where its needle is and offers tap and needle together to
 * Placing, which decides whether a touch point was meant. If none was, a simulated needle moves to
 * the tap. A change in Placing redraws the view, and a change of zoom first centres it on the
 * touch points.
 */
#include "sewing/placementScreen/PlacementView.h"

#include "carriage/control/carriageMove.h"
#include "carriage/control/carriagePlace.h"
#include "carriage/control/motors.h"
#include "carriage/link/linkState.h"
#include "geometry/paths/pointListDrawing.h"
#include "geometry/points/sewingValues.h"
#include "pattern/plot/plotDisplay.h"
#include "pattern/plot/preferences.h"
#include "regions/marking/DrawList.h"
#include "sewing/placementScreen/Placing.h"
#include "sewing/placementScreen/ruler.h"
#include "ui/MyColors.h"

#include <algorithm>
#include <utility>

namespace brevant {

PlacementView::PlacementView(Placing& itsPlacing) : placing(itsPlacing), lblCursor(*box()) {
    setZoomFactors("1,1.2,1.4,1.6,1.8,2,2.2,2.4,2.6,2.8,3,3.2,3.4,3.6,3.8,4,4.2,0");
    loadSafeArea();
    connect(this, &ZoomView::viewChanged, this, &PlacementView::replotView);
    connect(this, &ZoomView::tapped, this, &PlacementView::tap);
    connect(&placing, &Placing::changed, this, &ZoomView::redraw);
}

void PlacementView::loadSafeArea() {
    const auto& area = sewingValues::state;
    // Room for the points on its edge, and for a glimpse of what sticks out.
    const double rim = 0.02 * std::max(area.safeAreaWidth, area.safeAreaHeight);
    // An area of 24 by 12 gets a rim of 0.48 on each side, so the view begins at -0.48 and
    // measures 24.96 by 12.96.
    loadDims(-rim, -rim, area.safeAreaWidth + 2 * rim, area.safeAreaHeight + 2 * rim);
    showCarriage();
}

float PlacementView::touchPointSize() const {
    constexpr double twips = 432;
    // The reach is fixed on the screen and so shrinks in inches as the view zooms in: a picture
    // 8640 wide that shows 24 inches gives 1.2, and 0.6 when it shows 12. A picture without width
    // yet gives 0 and avoids the division.
    return picture().width() > 0 ? static_cast<float>(picture().scale().width * twips / picture().width())
                                 : 0;
}

// The needle

void PlacementView::setCursorPosition(MyPoint place) {
    if (usbLink::isSimulation()) carriagePlace::state.position = place;
    showCarriage();
}

void PlacementView::showCarriage() {
    lblCursor.place(carriagePlace::state.position);
    lblCursor.setVisible(usbLink::isSimulation());
}

std::optional<MyPoint> PlacementView::locatePoint() {
    const auto needle = rvControlPanelProcs::locateNeedle();
    // Each check runs only if those before it passed, so a carriage that does not answer brings no
    // further questions.
    if (!needle || !motors::checkForRestart() || !carriageMove::ensureOrigin()) return std::nullopt;
    return needle;
}

void PlacementView::tap(const PictureBox::Pointer& pointer) {
    const MyPoint place{pointer.x, pointer.y};
    // A right click, or a view that only moves the needle, skips the touch points and goes
    // straight on to the simulated needle.
    const bool mayTakePoint = !movesNeedleOnly && pointer.button != Qt::RightButton;
    if (mayTakePoint) {
        // Quick placement puts the simulated needle at the tap first, so that the position asked
        // for below is already the new one. On a real machine this moves nothing.
        if (placing.isQuick()) setCursorPosition(nearestInSafeArea(place));
        // Waiting for the controller's answer must not let the next tap in.
        mouseLocked = true;
        const auto carriage = locatePoint();
        mouseLocked = false;
        // Without a position, or once Placing has taken the point, the tap is used up and the
        // needle is not moved any further.
        if (!carriage || placing.moveCorner({place, touchPointSize(), *carriage})) return;
    }
    if (!usbLink::isSimulation()) return;
    setCursorPosition(nearestInSafeArea(place));
    Q_EMIT needleMoved();
}

// Drawing

void PlacementView::replotView() {
    if (!isVisible()) return;
    // The new level is stored before centring, so the redraw that centring causes finds both equal
    // and goes on to draw. Going from level 0 to 2 compares 0 with 2 the first time and 2 with 2
    // the second.
    if (std::exchange(drawnZoomLevel, zoomLevel()) != zoomLevel()) {
        const MyPoint centre = ExtentsTracker::of(placing.touchPoints()).getCenterPoint();
        return centerAtPoint(centre.x, centre.y);  // which has it drawn
    }
    platform::Picture& canvas = picture();
    // Has to come first, since it fills the whole ground and would cover what was drawn before.
    plotSafeArea();
    canvas.isSmooth = true;
    // The discs are smaller than their reach, to leave the pattern in sight.
    if (showNodes) placing.plotNodes(canvas, 0.6F * touchPointSize());
    for (const Path& mark : ruler::state.rulerMarks)
        PointListUtils::plotPointArray(canvas, mark, {.colour = plotColours::red, .drawWidth = 5});
    DrawList::shared().drawMarks(canvas);
    if (showsCurrentDrawing) DrawList::shared().drawCurrent(canvas, MyColors::brown());

    canvas.drawWidth = 1;
    drawPlacedPattern(canvas, placing.placed(), {!placing.isMulti(), 0.2F * touchPointSize()});
    // Drawn last, so captures lie over the pattern that is still being placed.
    for (const Captures::Item& item : placing.captures().items())
        drawPlacedPattern(canvas, item.path, {});
}

void PlacementView::plotSafeArea() {
    platform::Picture& canvas = picture();
    const PlotLine area{0, 0, sewingValues::state.safeAreaWidth, sewingValues::state.safeAreaHeight};
    const bool isInside = placing.isInSafeArea();
    // More than either side, so the surroundings are covered however the view is moved near the
    // area: for 24 by 12 the fill reaches at least 36 each way from the corner at zero.
    const float far = area.x2 + area.y2;
    canvas.isSmooth = false;
    canvas.drawWidth = 1;
    canvas.fillBox(-far, -far, 2 * far, 2 * far,
                   isInside ? MyColors::myRGB(236, 233, 225) : MyColors::myRGB(248, 228, 221));
    canvas.fillBox(0, 0, area.x2, area.y2, plotColours::ground);
    if (preferences::state.plotGridFlag) drawGrid(canvas, area);
    // The edge follows ground and grid so that neither paints over it. Red warns that something
    // sticks out, together with the tinted surroundings.
    canvas.drawWidth = 2;
    canvas.drawBox(0, 0, area.x2, area.y2, isInside ? plotColours::areaEdge : plotColours::red);
    canvas.drawWidth = 1;
}

}  // namespace brevant
