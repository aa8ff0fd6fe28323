/*
 * Measures between two needle positions and sends the carriage along the line between them. The
 * ends are taken from the needle or moved by a typed length, and after each such change
 * showRulerValues() derives the lines, the length and the coordinates again. Marks go into the
 * shared ruler state and appear through the view's redraw(). A move needs a known needle position
 * and runs under a cover with which it can be stopped.
 */
#include "sewing/placementScreen/RulerPanel.h"

#include "carriage/control/carriageMove.h"
#include "carriage/control/carriagePlace.h"
#include "carriage/control/motors.h"
#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "geometry/lines/perpendiculars.h"
#include "geometry/points/sewingValues.h"
#include "geometry/points/Vector.h"
#include "pattern/plot/plotDisplay.h"
#include "placement/box/PlacementPoints.h"
#include "sewing/placementScreen/PlacementView.h"
#include "sewing/placementScreen/ruler.h"
#include "ui/displayText.h"
#include "ui/launchers.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/NumberField.h"
#include "ui/PictureButton.h"
#include "ui/StopCover.h"

#include <QLabel>

namespace brevant {

namespace {

bool showRulerCoordinates() {
    const std::string file = Defines::installed(R"(supt\auxfiles\showRulerCoords.txt)");
    // The coordinates are shown unless the tag reads exactly "FALSE".
    return xmiUtils::getTag(fileManager::readTextFile(file), "SHOWRULERCOORDINATES") != "FALSE";
}

std::string formatRulerPoint(MyPoint point) {
    return numbers::toText(numbers::roundTo(point.x, 3)) + ", " +
           numbers::toText(numbers::roundTo(point.y, 3));
}

}  // namespace

RulerPanel::RulerPanel(PlacementView& itsView)
    : view(itsView), linRuler(view.box()), linCrossHair(view.box()), linMoveMachine(view.box()) {
    for (LineMark* line : {&linRuler, &linCrossHair, &linMoveMachine}) {
        line->setWidth(2);
        line->setColour(line == &linMoveMachine ? plotColours::red : plotColours::sewn);
    }
    btnRuler = add(new ButtonGrid(4));
    // The two buttons for the ends must stay first, because pointButtons() fetches them by the
    // indexes 0 and 1.
    btnRuler->add("Start Point", R"(Brevant\rulerStart)", [this] { takeEnd(start); });
    btnRuler->add("End Point", R"(Brevant\rulerEnd)", [this] { takeEnd(end); });
    btnRuler->add("Mark It", R"(Brevant\markRuler)", [this] { markIt(); });
    btnRuler->add("Clear Marks", R"(Brevant\clearRulerMarks)", [this] {
        ruler::state.rulerMarks.clear();
        view.redraw();
    });
    lblRuler = add(new NumberField("Length", {.unit = "in"}));
    lblRuler->onTouch = [this] { askLength(); };
    lblRulerEndPoints = addNote({});
    lblRulerEndPoints->setVisible(showRulerCoordinates());

    Panel* const move = addGroup("Move the carriage");
    ButtonGrid* const btnMoveTo = move->add(new ButtonGrid(3));
    btnMoveTo->add("To Start", R"(Brevant\MoveToStartRuler)",
                   [this] { moveCarriage(start, "Moving to the start point"); });
    btnMoveTo->add("To Center", R"(Brevant\MoveToMiddleRuler)",
                   [this] { moveCarriage(centre(), "Moving to the center"); });
    btnMoveTo->add("To End", R"(Brevant\MoveToEndRuler)",
                   [this] { moveCarriage(end, "Moving to the end point"); });
    move->add(new ButtonGrid(1))->add("Release Carriage", R"(Brevant\releaseCarriage)", [] {
        rvControlPanelProcs::disengageMotors();
    });
    // The cross keeps its size on the screen.
    connect(&view, &ZoomView::viewChanged, this, &RulerPanel::showRulerValues);
}

void RulerPanel::updateRulerLines(bool isInUse) {
    // The lines are brought to their current places before they become visible.
    showRulerValues();
    linRuler.setVisible(isInUse);
    linCrossHair.setVisible(isInUse);
}

std::vector<QAbstractButton*> RulerPanel::pointButtons() const {
    return {btnRuler->button(0), btnRuler->button(1)};
}

MyPoint RulerPanel::centre() const {
    return MyMath::averagePoints(start, end);
}

void RulerPanel::takeEnd(MyPoint& which) {
    // The reference is to start or end itself. When the needle cannot be located, that end stays
    // where it was.
    which = rvControlPanelProcs::locateNeedle().value_or(which);
    showRulerValues();
}

void RulerPanel::askLength() {
    const auto& area = sewingValues::state;
    // No line inside the safe area can be longer than its diagonal: an area of 30 by 40 gives 50.
    const float diagonal = numbers::roundTo(std::hypot(area.safeAreaWidth, area.safeAreaHeight), 3);
    const std::string typed = Utils::showKeypadInput("Ruler Length", {}, "decimal", numbers::toText(diagonal),
                                                     ".25", "Enter the desired ruler length");
    if (typed.empty()) return;
    // The start stays, and the end moves to the typed distance in the present direction. That
    // needs two different ends, so showRulerValues() disables the field at length 0.
    const MyPoint newEnd = MyMath::getNewSegmentByLength(start, end, numbers::toFloat(typed));
    if (!Utils::isInSafeArea(newEnd)) {
        TsUtilities::tsMessageBox("", "This value exceeds the safe area and will be ignored.", "OK");
        return;
    }
    end = newEnd;
    showRulerValues();
}

void RulerPanel::markIt() {
    const platform::Line cross = linCrossHair.line();
    // One unbroken line draws both the ruler and its cross: it returns to the centre after each
    // arm before it goes on to the end.
    ruler::state.rulerMarks.push_back(
        {start, centre(), {cross.x1, cross.y1}, centre(), {cross.x2, cross.y2}, centre(), end});
    view.redraw();
}

void RulerPanel::showRulerValues() {
    const MyMath::Vector way = MyMath::between(start, end);
    // Makes each arm of the cross a third of a touch point long, however long the ruler is. For a
    // ruler from (0, 0) to (10, 0) and a touch point size of 3 the share is 0.099, which puts the
    // arms 0.99 from (5, 0) on either side. A ruler without length gets 0 instead of a division by
    // zero.
    const double share = way.length() == 0 ? 0 : 0.33 * view.touchPointSize() / way.length();
    const MyPoint left = MyMath::moved(centre(), {way.y, -way.x}, share);
    const MyPoint right = MyMath::moved(centre(), {way.y, -way.x}, -share);
    linRuler.place({start.x, start.y, end.x, end.y});
    linCrossHair.place({left.x, left.y, right.x, right.y});
    lblRuler->setValue(way.length());
    lblRuler->setEnabled(way.length() != 0);
    lblRulerEndPoints->setText(displayText("Start Point: " + formatRulerPoint(start) +
                                           "\nCenter: " + formatRulerPoint(centre()) +
                                           "\nEnd Point: " + formatRulerPoint(end)));
}

void RulerPanel::moveCarriage(MyPoint target, const char* whatHappens) {
    const StopCover cover(whatHappens, carriageMove::requestStop);
    carriageMove::clearStop();
    const auto from = rvControlPanelProcs::locateNeedle();
    // Without a known needle position there is no start for the red line, so nothing moves. The
    // target itself is tested here, while the drive below goes to the nearest place in the safe
    // area.
    if (!from || !carriageMove::mayGoTo(rvCalibrate::toMachineUnits(target))) return;
    // Captures local variables by reference, so it may be called only while driveTo() runs.
    const auto follow = [&](MyPoint place) {
        linMoveMachine.place({from->x, from->y, place.x, place.y});
        linMoveMachine.setVisible(true);
        view.showCarriage();
    };
    carriageMove::driveTo(rvCalibrate::toMachineUnits(nearestInSafeArea(target)),
                          carriageMove::Scripts::without, follow, ruler::makeSteps);
    // The red line goes once driveTo() returns, also when the move was stopped on the way.
    linMoveMachine.setVisible(false);
}

}  // namespace brevant
