// A placement from its beginnings: the default safe area, a picture, a carriage that is pushed by a simulated
// hand, and a screen that notes what it is told.
#pragma once

#include "carriage/control/carriagePlace.h"
#include "carriage/control/runState.h"
#include "core/program/runMode.h"
#include "geometry/points/pointListText.h"
#include "geometry/points/sewingValues.h"
#include "machines/SewParameters.h"
#include "pattern/activeJob.h"
#include "pattern/files/Encryption.h"
#include "pattern/plot/plotObject.h"
#include "pattern/plot/stitchCutting.h"
#include "platform/picture.h"
#include "sewing/placing/PlacementService.h"
#include "sewing/placing/PlacingView.h"
#include "sewing/placing/pointCapture.h"
#include "sewing/placing/SewnJob.h"

#include <gmock/gmock.h>

// These objects are shared by the whole program and outlive a test, so the fixture calls this both
// before and after each one.
inline void forgetPlacement() {
    activeJob::state = {};
    SewnJob::begin();
    // What stays from job to job
    PlacementManager::regions = {};
    // Assigned in place, so references to the shared object and its members, such as plot and
    // stitches in the fixture, stay valid.
    plotObject::shared() = {};
    sewingValues::state = {};
    placingView::state = {};
    SewParameters& settings = SewParameters::shared();
    settings.placementMethod = settings.fillMethod = "";
    settings.patternMarginWidth = settings.patternMarginHeight = 0;
    settings.ditchMarginWidth = settings.ditchMarginHeight = 0;
}

MATCHER_P2(IsAt, x, y, "") {
    *result_listener << arg.toString();
    // Each axis is compared by itself, so a point that is off by 0.009 in both still matches.
    return std::fabs(arg.x - x) <= 0.01 && std::fabs(arg.y - y) <= 0.01;
}

// The fixture is itself the screen and the progress listener, so a test can read what was reported
// from its fields.
class PlacingTest : public testing::Test, public PlacingView, public PlacementProgress {
  protected:
    PlacingTest() {
        // Comes first, as it would wipe the view, the area and the picture set below.
        forgetPlacement();
        service.connect();
        placingView::state.view = this;
        plot.placementProgress = this;
        plot.loadArea(0, 0, 42, 12);
        picture.setScale({-1, -1, 44, 14});
        plot.destObj = &picture;
    }
    ~PlacingTest() override {
        // Also drops the shared pointers to this fixture, which is about to go.
        forgetPlacement();
        Encryption::state.operatingMode = modeBefore;
    }

    void load(const std::vector<MyPoint>& path) {
        // Replaces the pattern but not the stitches; these change when updatePlacement runs.
        // analyzeSections must follow, as the extents and ends are taken from the new lines.
        plot.aryA.lines = pathToLines(path);
        plot.aryA.analyzeSections();
    }
    void load(std::string_view pointList) { load(PointListUtils::pointListToArray(pointList)); }

    void choose(const std::string& method, const std::string& fill) {
        // pointsInit lays out starting points for the new method, so choose comes before capture.
        service.setMethods(method, fill);
        rvQuiltTransformations::pointsInit();
    }

    /// Presses the point buttons from 1 on.
    void capture(const std::vector<MyPoint>& places) {
        int button = 0;
        for (const MyPoint& place : places)
            press(++button, place);
    }
    static std::string press(int button, MyPoint place, bool add = true) {
        // The capture reads the carriage's position, so it is set first.
        carriagePlace::state.position = place;
        return stitchSupport::addPlacementPointAtCarriage(button, add);
    }

    // With no stitches the answer is breakPoint, so a check fails instead of reading an empty
    // vector.
    MyPoint first() const { return stitches.empty() ? breakPoint : stitches.front().start(); }
    MyPoint last() const { return stitches.empty() ? breakPoint : stitches.back().end(); }
    /// Of the stitches, to a hundredth: "left,top:right,bottom".
    std::string box() const {
        if (stitches.empty()) return "nothing";
        const sectionInfo& info = plot.stitchAry.info;
        return MyPoint::makeString(info.xMin, info.yMin, 2) + ':' +
               MyPoint::makeString(info.xMax, info.yMax, 2);
    }
    int colourAt(double x, double y) const {
        return picture.pixel(picture.toPixel(x, y).x(), picture.toPixel(x, y).y());
    }

    void setWarningLabel(const std::string& text) override { warning = text; }
    void showEmptyZone(bool isShown) override { isEmptyZoneShown = isShown; }
    void setCurrentFrontPanelFile(const std::string& name) override { frontPanelFile = name; }
    // Counts the reports with this one text and ignores the others.
    void setPlacementProgress(std::string_view text, double) override { cuts += text == "Creating Stitches"; }

    plotObject& plot = plotObject::shared();
    SewParameters& settings = SewParameters::shared();
    const std::vector<PlotLine>& stitches = plot.stitchAry.lines;
    platform::Picture picture{1100 * 15, 350 * 15};
    PlacementService service;
    std::string warning, frontPanelFile;
    bool isEmptyZoneShown = false;
    int cuts = 0;
    // Runs before the constructor body, so the mode is already simulation there; the old one is
    // kept for the destructor.
    int modeBefore = std::exchange(Encryption::state.operatingMode, runMode::simulation);
};
