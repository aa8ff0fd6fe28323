/*
 * Draws the border being edited on its sewing area and turns taps into gap selections or, in
 * simulation, needle moves. show() takes the layers wanted and works out the box to display; it
 * then either redraws at the present zoom or loads new dimensions. Drawing runs through
 * viewChanged, and reads the border afresh from the editing object each time, so no copy of the
 * design is held here.
 */
#include "designers/borders/screen/BorderView.h"

#include "borders/design/borderDrawing.h"
#include "borders/design/BorderEditing.h"
#include "carriage/control/carriagePlace.h"
#include "carriage/link/linkState.h"
#include "geometry/points/sewingValues.h"
#include "pattern/plot/plotDisplay.h"
#include "placement/box/PlacementPoints.h"
#include "regions/marking/DrawList.h"
#include "ui/MyColors.h"

namespace borders {

BorderView::BorderView(BorderEditing& itsEditing) : editing(itsEditing), lblCursor(*box()) {
    setZoomFactors("1,1.5,2,3,4,6,8,12");
    connect(this, &ZoomView::viewChanged, this, &BorderView::draw);
    connect(this, &ZoomView::tapped, this, &BorderView::tap);
}

void BorderView::show(Layers wanted) {
    layers = wanted;
    const BorderObj& border = editing.border();
    ExtentsTracker box =
        isFitted ? borderDrawing::getBorderEnvelope(border) : border.design.bLines.getBorderExtents();
    if (!isFitted) {
        // The box is widened to the origin and the far corner of the design area, so the whole
        // area stays in sight even around a short border.
        box.updateExtents(0, 0);
        box.updatePointExtents(border.designArea());
    }
    // A change that leaves the size alone leaves the zoom alone.
    if (std::exchange(shownBox, box.GetExtents()) == box.GetExtents()) return redraw();
    // The margin is 2% of the longer side: a box of 100 by 10 gets 2 on each edge and is shown as
    // 104 by 14.
    const double rim = 0.02 * box.maxDim();
    loadDims(box.minX() - rim, box.minY() - rim, box.getWidth() + 2 * rim, box.getHeight() + 2 * rim);
}

void BorderView::fitToBorder(bool isWanted) {
    isFitted = isWanted;
    // Forgetting the last box makes show() load the dimensions again instead of keeping the user's
    // zoom.
    shownBox = {};
    show(layers);
}

void BorderView::draw() {
    platform::Picture& canvas = picture();
    const BorderObj& border = editing.border();
    // Later layers cover earlier ones, so the filled area comes first and the gap selectors last.
    drawArea();
    canvas.isSmooth = true;
    borderDrawing::drawBorderLines(canvas, border.design);
    DrawList::shared().drawMarks(canvas);
    if (layers.currentDrawing) DrawList::shared().drawCurrent(canvas, MyColors::brown());
    if (layers.gaps && showsCuts) borderDrawing::drawTruncations(canvas, border.layout());
    borderDrawing::drawPatterns(canvas, border.layout());
    borderDrawing::sewAlignDraw(canvas, border.design);
    if (layers.gaps) borderDrawing::drawGapSelectors(canvas, border);
    lblCursor.place(carriagePlace::state.position);
    lblCursor.setVisible(usbLink::isSimulation());
}

void BorderView::drawArea() {
    platform::Picture& canvas = picture();
    const auto [width, height] = editing.border().designArea();
    const float reach = sewingValues::state.safeAreaWidth, far = 4 * (width + height);
    canvas.isSmooth = false;
    canvas.drawWidth = 1;
    canvas.fillBox(-far, -far, far, far, MyColors::myRGB(236, 233, 225));
    canvas.fillBox(0, 0, width, height, plotColours::ground);
    // How much of a longer border the machine reaches at a time.
    if (editing.border().getBorderWidth() > reach + 0.001F)
        canvas.fillBox((width - reach) / 2, 0, (width + reach) / 2, height, plotColours::alarmGround);
    canvas.drawBox(0, 0, width, height, plotColours::areaEdge);
}

void BorderView::tap(const PictureBox::Pointer& pointer) {
    const MyPoint place{pointer.x, pointer.y};
    const int gap =
        layers.gaps ? editing.border().layout().whichGap(place, borderDrawing::gapReach(picture())) : -1;
    // A gap takes precedence over the needle, so a tap on one never moves the carriage position.
    if (gap >= 0) return editing.select([&](GapManager& gaps) { gaps.selectGaps(gap, selectsByGroup); });
    if (!usbLink::isSimulation()) return;
    carriagePlace::state.position = nearestInSafeArea(place);
    lblCursor.place(carriagePlace::state.position);
}

}  // namespace borders
