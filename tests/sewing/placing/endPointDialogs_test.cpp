/*
 * Runs the dialogs for adjusting a pattern's end points against a simulated carriage. A test
 * usually places a pattern, registers what is to be pressed in the modal window, and then makes
 * the call that opens it, since that call returns only when the window has closed. Afterwards it
 * compares the carriage's position and the stitches. The dialogs are reached through the hooks in
 * endPointFlow, which the fixture fills and clears.
 */
#include "carriage/control/carriageMove.h"
#include "carriage/control/motors.h"
#include "sewing/placing/endPointFlow.h"
#include "sewing/placing/placementPicture.h"
#include "sewing/placing/PlacingTest.h"
#include "sewing/placing/screen/frmEndPointAdjust.h"
#include "sewing/placing/screen/frmPointPicker.h"
#include "simulator/SimulatedCarriage.h"
#include "support/installFolder.h"
#include "support/ModalWindow.h"
#include "support/scriptedAnswers.h"
#include "ui/zoom/ZoomView.h"
#include "zones/holder/QuiltInterfaceHolder.h"
#include "zones/model/currentZone.h"
#include "zones/model/ZoneMargins.h"
#include "zones/model/zoneQuilt.h"
#include "zones/model/ZoneSettings.h"
#include "zones/model/ZoningParms.h"

#include <QApplication>

using rvQuiltTransformations::updatePlacement;

namespace {

// The cover is taken as the sign of a move under way; a hidden one counts as none.
QWidget* stopCoverOf(const QWidget& window) {
    for (QWidget* cover : window.findChildren<QWidget*>(QStringLiteral("stopCover"))) {
        if (cover->isVisible()) return cover;
    }
    return nullptr;
}

class EndPointDialogs : public PlacingTest {
  protected:
    EndPointDialogs() {
        // The base class has set simulation; the former mode returns before the carriage is made.
        Encryption::state.operatingMode = modeBefore;
        carriage.emplace();
        carriage->controller.push({5, 5});
        endPointFlow::dialogs = {frmPointPicker::adjust, frmPointPicker::pick,
                                 [] { frmEndPointAdjust().showModal(); }};
    }
    ~EndPointDialogs() override {
        endPointFlow::dialogs = {};
        endPointFlow::state = {};
        motors::state = {};
        ZoneSettings::state = {};
        ZoneMargins::state = {};
        ZoningParms::state = {};
        QuiltInterfaceHolder::shared() = {};
        zoneQuilt::shared() = {};
    }

    void place(std::string_view pattern) {
        load(pattern);
        // This pair leaves the pattern at the coordinates it was loaded with, so the tests can
        // name places on it directly.
        choose("Rotate", "Stretch");
        updatePlacement();
    }

    /// The first of two zones, whose pattern starts on its left edge at (4, 5).
    void placeZone() {
        ZoneSettings::state.sewMode = "LEFTTORIGHT";
        ZoneMargins::state.current = {0.8F, 0.8F};
        ZoningParms::init();
        folder.add(R"(supt\auxfiles\frametype.txt)", "<FRAMETYPE>HOOP</FRAMETYPE>");
        QuiltInterfaceHolder& holder = QuiltInterfaceHolder::shared();
        // One row of two patterns that meet at (30, 8), 60 wide in all. A width of 42 cannot hold
        // that in one zone, so makeZones gives two.
        holder.addRow();
        holder.addPattern(PointListUtils::pointListToArray("0,4:15,0:30,8"));
        holder.addPattern(PointListUtils::pointListToArray("30,8:45,0:60,4"));
        holder.setPatternExtents();
        holder.forceOverAllDims({0, 0, 60, 8});
        holder.finishQuilt();
        ASSERT_EQ(holder.makeZones(42), "OK");
        ASSERT_EQ(zoneQuilt::shared().getZoneCount(0), 2);
        currentZone::state = {};
        load("0,4:15,0:30,8");
        service.setMethods("Zone", "Top Left");
        ZonePlacing::shared().placementZone.init(0, 0, 30, 8);
        // Moves the zone's top left corner to (4, 1), so the zone of 30 by 8 covers 4,1 to 34,9.
        ZonePlacing::shared().doPlaceZone("zone toplft anchor", "4,1");
        updatePlacement();
    }

    TemporaryInstallFolder folder;
    ScriptedAnswers answers;
    std::optional<SimulatedCarriage> carriage;
    // What one press of a nudge button moves, about 0.044.
    const float largeStep = 100 / 2286.0F;
};

TEST_F(EndPointDialogs, NudgedEndsAreSewnUntilTheyAreTakenBack) {
    place("5,5:8,2:12,7:15,5");
    const auto plain = stitches;
    ModalWindow nudge("frmPointPicker", [&](QWidget& window) {
        // The tap is beside the last point, and the carriage goes to that end itself.
        Q_EMIT window.findChild<ZoomView*>()->tapped(
            {.x = 14.8F, .y = 5.2F, .pixel = {}, .buttons = {}, .modifiers = {}});
        EXPECT_THAT(carriage->controller.position(), IsAt(15, 5));
        for (const char* button : {"Down", "Down", "Left"})
            ::press(window, button);
        ::press(window, "OK");
    });
    EXPECT_EQ(endPointFlow::adjustEndPoints(), std::nullopt);
    EXPECT_THAT(carriage->controller.position(), IsAt(15 - largeStep, 5 + 2 * largeStep));
    EXPECT_FALSE(motors::state.motorsEngaged);
    updatePlacement();
    EXPECT_THAT(last(), IsAt(15 - largeStep, 5 + 2 * largeStep));
    EXPECT_EQ(stitches.size(), plain.size());

    const auto nudged = stitches;
    // Cancel comes first: it keeps the nudges, so OK still has something to take back.
    for (const char* wayOut : {"Cancel", "OK"}) {
        ModalWindow look("frmPointPicker", [&](QWidget& window) {
            ::press(window, "Reset All");
            ::press(window, wayOut);
        });
        endPointFlow::adjustEndPoints();
        EXPECT_EQ(stitches, wayOut == std::string("OK") ? plain : nudged) << wayOut;
    }

    load("");
    endPointFlow::adjustEndPoints();
    EXPECT_EQ(answers.questions.back().message, "There is no pattern. This request has been ignored.");
}

TEST_F(EndPointDialogs, StopEndsOneMoveAndTheSewingStartsAtTheChosenPiece) {
    place("5,5:6,5#15,5:16,5");
    ModalWindow picker("frmPointPicker", [&](QWidget& window) {
        carriage->controller.onCommand = [&](const std::string&) {
            QWidget* const cover = stopCoverOf(window);
            // More than three moves make sure that the carriage has set out from (5, 5) before
            // Stop is pressed.
            if (cover && carriage->controller.moves().size() > 3 && !carriageMove::isStopped())
                ::press(*cover, "Stop");
        };
        ::press(window, "Last");
        // Removed so that the nudge below can finish. It ends at 16 plus one step, which shows
        // that Stop held for the one move alone.
        carriage->controller.onCommand = {};
        EXPECT_LT(carriage->controller.position().x, 12);
        ::press(window, "Right");
        EXPECT_THAT(carriage->controller.position(), IsAt(16 + largeStep, 5));
        ::press(window, "OK");
    });
    ModalWindow start("frmCombo", [](QWidget& window) { ::press(window, "3"); });
    const auto chosen = endPointFlow::adjustEndPoints();
    EXPECT_FALSE(carriageMove::isStopped());
    ASSERT_TRUE(chosen);
    // The answer counts stitches from 1; the chosen one starts the second piece.
    EXPECT_THAT(stitches.at(*chosen - 1).start(), IsAt(15, 5));
}

TEST_F(EndPointDialogs, ThePickedEndBecomesThePivot) {
    place("5,5:10,5");
    RotatePlacing& rotate = RotatePlacing::shared();
    rotate.doPlaceRotate("rotate place", "20,6");
    // The pivot is (20, 6), and (24, 9) is 5 away, the pattern's own length, so the pattern runs
    // from one to the other. When its last end becomes the pivot the direction stays, and the
    // start comes to (20 - 4, 6 - 3), which is (16, 3).
    rotate.doPlaceRotate("rotate pattern", "24,9");
    updatePlacement();
    for (const std::string answer : {"Cancel", "OK"}) {
        ModalWindow picker("frmPointPicker", [&](QWidget& window) {
            ::press(window, "Auto Move");
            ::press(window, "Last");
            ::press(window, answer);
        });
        rotate.doPlaceRotate("rotate select point");
        updatePlacement();
        EXPECT_THAT(answer == "OK" ? last() : first(), IsAt(20, 6));
    }
    EXPECT_THAT(first(), IsAt(16, 3));
    // Auto Move was switched off in the picker, so choosing Last did not drive the carriage.
    EXPECT_THAT(carriage->controller.position(), IsAt(5, 5));
}

TEST_F(EndPointDialogs, TheLettersOfAZoneGoWithoutItsOutline) {
    placeZone();
    const QImage lettered = picture.image().copy();
    stitchSupport::eraseCornerLabels();
    EXPECT_NE(picture.image(), lettered);
    const QRect inside(picture.toPixel(4, 1), picture.toPixel(34, 9));
    EXPECT_EQ(picture.image().copy(inside), lettered.copy(inside));
}

TEST_F(EndPointDialogs, TheStartOfARowOfZonesIsOfferedForNudgingOnce) {
    placeZone();
    const int last = plot.stitchAry.count();
    EXPECT_EQ(stitchSupport::zoneEndPointCheck(last, "TSSTARTSEWING"), last);

    QTimer atRest;
    // The panel runs its own event loop inside zoneEndPointCheck, so the buttons are pressed from
    // a timer, once the carriage is at rest.
    atRest.callOnTimeout([&] {
        QWidget* const panel = QApplication::activeModalWidget();
        if (!panel || stopCoverOf(*panel) || !PlacedStitches::ends().nudgesActive()) return;
        atRest.stop();
        EXPECT_THAT(carriage->controller.position(), IsAt(4, 5));
        // Reset takes back the step to the right, and the later press without a wait is ignored,
        // so one step down remains.
        for (const char* button : {"Nudge Right", "Reset", "Nudge Down"}) {
            platform::sleep(3000);
            ::press(*panel, button);
        }
        ::press(*panel, "Nudge Down");  // too soon
        ::press(*panel, "Continue");
    });
    atRest.start(1);
    EXPECT_EQ(stitchSupport::zoneEndPointCheck(1, "TSPLACEMENTPULLBOBBIN"), 1);
    EXPECT_EQ(endPointFlow::state.endPointPanelResult, "OK");
    EXPECT_THAT(first(), IsAt(4, 5 + largeStep));
    EXPECT_TRUE(motors::state.motorsEngaged);

    // The timer is stopped, so a second panel would find nobody to close it.
    EXPECT_EQ(stitchSupport::zoneEndPointCheck(1, "TSSTARTSEWING"), 1);
}

}  // namespace
