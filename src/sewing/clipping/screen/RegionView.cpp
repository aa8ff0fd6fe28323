/*
 * Draws the clipping screen in two layers. A change of view runs drawBackground(), which plots the
 * work area, the safe area and the pattern, keeps that sheet and ends in refreshDrawing(). That
 * one clears the picture and puts the regions on top, so it can also run alone after each change
 * to them. What is shown depends on the session's major mode.
 */
#include "sewing/clipping/screen/RegionView.h"

#include "carriage/control/carriagePlace.h"
#include "carriage/link/linkState.h"
#include "geometry/points/sewingValues.h"
#include "pattern/plot/plotDisplay.h"
#include "sewing/clipping/NoctenManager.h"
#include "sewing/clipping/noctenSession.h"

RegionView::RegionView() : needle(*box()) {
    needle.place(carriagePlace::state.position);
    needle.setVisible(usbLink::isSimulation());
    // Connected before loadDims(), so that a change of view which it reports is not missed.
    connect(this, &ZoomView::viewChanged, this, &RegionView::drawBackground);
    connect(box(), &PictureBox::pressed, this, [this](const PictureBox::Pointer& pointer) {
        // With a real carriage a touch must not alter the noted position.
        if (!usbLink::isSimulation()) return;
        carriagePlace::state.position = {pointer.x, pointer.y};
        needle.place(carriagePlace::state.position);
    });
    loadDims(0, 0, sewingValues::state.safeAreaWidth, sewingValues::state.safeAreaHeight);
}

void RegionView::drawBackground() {
    platform::Picture& sheet = picture();
    const NoctenManager& regions = NoctenManager::shared();
    sheet.isSmooth = true;
    clipping::plotPaths(sheet, clipping::Paths{clipping::closed(noctenSession::state.noctenWorkArea)},
                        plotColours::guide, 1);
    // Set only now, because plotPaths() leaves the width at 1.
    sheet.drawWidth = 2;
    sheet.drawBox(0, 0, sewingValues::state.safeAreaWidth, sewingValues::state.safeAreaHeight,
                  plotColours::areaEdge);
    if (regions.showBackground && noctenSession::state.majorMode != "APPLY")
        regions.plotBackground(sheet, plotColours::areaEdge, 1);
    // Keeping comes before the regions are drawn; otherwise they would become part of the
    // background and old ones would stay in sight.
    sheet.keep();
    refreshDrawing();
}

void RegionView::refreshDrawing() {
    using Look = NoctenEntity::Look;
    const std::string& mode = noctenSession::state.majorMode;
    picture().cls();
    // In "CREATE" neither branch applies and the picture stays without regions.
    if (mode == "BACKGROUND" || mode == "APPLY")
        NoctenManager::shared().refreshNoctens(picture(),
                                               mode == "APPLY" ? Look::withSelection : Look::plain);
}
