/*
 * Keeps a model of the quilt in step with the simulated carriage. Most methods queue steps, and
 * their lambdas read the fabric and the controller when the step is taken, since both have changed
 * by then. Sewn moves go from the controller's log into the fabric, marks are set at the needle's
 * place, and the fabric is laid anew by those marks. Between two days it is carried over in a text
 * file.
 */
#include "journeys/FabricJourney.h"

#include "sewing/frontPanel/buttonPress.h"
#include "zones/model/currentZone.h"
#include "zones/model/zoneQuilt.h"

void FabricJourney::useRails() {
    folder.add(R"(supt\auxfiles\frametype.txt)", "<FRAMETYPE>SCROLL</FRAMETYPE>");
    folder.add(R"(supt\auxfiles\framenames.txt)", "<NAMES></NAMES><SELECTED>SCROLL</SELECTED>");
}

void FabricJourney::showSafeArea(MyPoint size, Where where) {
    expectText("Safe Area: First Corner", where);
    pressAt({0, 0}, "Top Left", where);
    pressAt(size, "Bottom Right", where);
}

void FabricJourney::pressOver(std::function<MyPoint()> onQuilt, std::string_view button, Where where) {
    // The needle is led when the last button's action has ended.
    when([] { return !TsUtilities::isButtonActionRunning(); }, where);
    // The place is asked for inside the step, so it follows the fabric as it lies then. An empty
    // text means success, any other is the reason why the push failed.
    const auto lead = [this, onQuilt = std::move(onQuilt)](QWidget&, Hand&) {
        return controller.push(fabric.toMachine(onQuilt())) ? QString()
                                                            : QStringLiteral("the motors hold it");
    };
    step(QStringLiteral("lead the needle over the quilt"), lead, where);
    press(button, where);
}

void FabricJourney::sewIntoFabric(std::string_view button, Where where) {
    sewAsShown(button, where);
    const auto keep = [this] {
        const auto& moves = controller.moves();
        // A stitch line runs from the place of the move before, so the first move has no line.
        // Moves without sewing leave no thread.
        for (std::size_t i = 1; i < moves.size(); ++i)
            if (moves[i].isSewing) fabric.sew(moves[i - 1].at, moves[i].at);
    };
    then(keep, where);
}

MyPoint FabricJourney::markOf(ZoneCorner corner) const {
    const MyPoint place = zoneQuilt::shared().zone(currentZone::state.zone).getZoneCorner(corner);
    const auto mark = fabric.markFor(place);
    EXPECT_TRUE(mark) << "No mark was stitched for the corner at " << place.toString();
    // A missing mark fails the test, but the designed place lets the journey go on.
    return mark.value_or(place);
}

void FabricJourney::goToNextZone(int marks, ZoneCorner first, double degrees, Where where) {
    press("Next Zone", where);
    expectWindow("frmMarkZoneOptions", where);
    wait(500, where);
    touch("One Stitch", where);
    for (int mark = 1; mark <= marks; ++mark) {
        // The first mark needs no "Next": three marks take three stitches and two of these
        // touches.
        if (mark > 1) touch("Next", where);
        touch("Single Stitch", where);
        then([this] { fabric.mark(controller.position()); }, where);
    }
    touch("OK", where);
    touch("Yes", where);
    touch("OK", where);
    expectText("Loosen the fabric", where);
    // markOf asks for the zone that is current when this step runs, so it has to stand behind the
    // touches that lead to the next zone.
    then([=, this] { fabric.lay(markOf(first), controller.position(), degrees); }, where);
    touch("OK", where);
    touch("OK", where);
}

void FabricJourney::leaveUntilNextDay() {
    // The steps are taken inside go, so the fabric holds its thread and marks only afterwards and
    // is written then.
    go();
    folder.add("fabric.txt", fabric.toText());
    goOnNextDay();
}

void FabricJourney::goOnWithTheQuilt(std::string_view project, MyPoint safeArea, std::string_view zone,
                                     Where where) {
    // Read at once and not as a step, because the file is already there from the day before.
    fabric = Fabric::read(folder.read("fabric.txt"));
    touch("Sew a Quilt", where);
    chooseFile(R"(Up\Patterns\Zone Projects\)" + std::string(project), where);
    touch("Yes", where);
    showSafeArea(safeArea, where);
    expectWindow("frmZoneManager", where);
    setNumber("Zone", zone, where);
    touch("OK", where);
    touch("No", where);
}
