#include "geometry/points/ExtentsTracker.h"
#include "journeys/Journey.h"
#include "quilt/holder/QuiltInterfaceHolder.h"
#include "zones/model/ZoneSettings.h"
#include "zones/sewing/ZoneManagement.h"

#include <QTimer>

using testing::FloatNear;
using testing::Pointwise;

namespace {

/// Five rows of 5 inches on a quilt that is 20 wide. Each is a stroke, 2 inches right of the one above.
void handOverStrokes() {
    ZoneSettings::setFrameDefaults();
    QuiltInterfaceHolder& holder = QuiltInterfaceHolder::shared();
    holder.init();
    for (const float row : {0.0F, 1.0F, 2.0F, 3.0F, 4.0F}) {
        holder.addRow();
        holder.addPattern(std::vector<MyPoint>{{2 + 2 * row, 5 * row}, {3 + 2 * row, 5 * row + 5}});
    }
    holder.setPatternExtents();
    holder.forceOverAllDims({0, 0, 20, 25});
    holder.finishQuilt();
    ZoneManagement::pantoToRovanta();
}

}  // namespace

TEST_F(Journey, sewsOnRailsByTheCentreAndResumesWhatWasRezoned) {
    // The middle of the quilt lies at x = 20 on the machine.
    const auto sewRows = [this](float first, float last) {
        sewAsShown();
        then([=, this] {
            EXPECT_THAT(
                ExtentsTracker::of(controller.sewnPath()).GetExtents(),
                Pointwise(FloatNear(0.12F), {12 + 2 * first, 1.0F, 13 + 2 * last, 6 + 5 * (last - first)}));
        });
    };
    const auto expectCarriageAt = [this](float x, float y) {
        then([=, this] {
            const MyPoint place = controller.position();
            EXPECT_THAT((std::array{place.x, place.y}), Pointwise(FloatNear(0.02F), {x, y}));
        });
    };
    folder.add(R"(supt\auxfiles\frametype.txt)", "<FRAMETYPE>SCROLL</FRAMETYPE>");
    plugInCarriage();
    then([] { QTimer::singleShot(0, handOverStrokes); });
    expectText("Save it now?");
    touch("No");
    pressAt({20, 1}, "Point A");
    touch("OK");
    sewRows(0, 1);
    press("Next Zone");
    expectText("Mark 1 of 1");
    touch("Right and Back");
    expectCarriageAt(21, 11);
    touch("Single Stitch");
    expectCarriageAt(20, 11);
    takePicture("frmMarkZoneOptions-centre");
    touch("OK");
    touch("Yes");
    for (int advice = 0; advice < 3; ++advice)
        touch("OK");
    expectText("Zone 2");
    expectCarriageAt(20, 1);

    touch("Zone Manager");
    touch("Yes");
    touch("Show Zones");
    takePicture("frmZoneManager-rails");
    touch("Rezone");
    setNumber("Zone Number", "2");
    pushCarriage({20, 3});
    touch("Measure Remaining Space");
    takePicture("frmZoneManager-rest");
    touch("OK");
    expectText("Zone 1 of 3");
    touch("OK");
    expectText("Save it now?");
    touch("Yes");
    saveAs("Strokes");
    pressAt({20, 1}, "Point A");
    sewRows(2, 2);
    touch("Back");

    touch("Open a Pattern");
    chooseFile(R"(Patterns\Zone Projects\strokes)");
    touch("No");
    touch("Yes");
    expectText("Zone 1 of 3");
    setNumber("Zone", "2");
    touch("OK");
    touch("No");
    pressAt({20, 1}, "Point A");
    sewRows(3, 3);
    touch("Back");
    go();
}
