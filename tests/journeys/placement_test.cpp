/*
 * Places patterns and drawings on the quilt by touch, by a pushed carriage or by handle bar
 * buttons, and checks what reaches the sewing screen. PlacementJourney offers two ways to get
 * there: its sew() catches the plot in handed instead of opening that screen, and expectHanded()
 * then compares the outer box, while a plain touch on "Sew" goes on to the real screen. Values
 * used in then() or when() are read at that step of the journey, so their order among the touches
 * matters. go() closes each test.
 */
#include "carriage/control/carriagePlace.h"
#include "carriage/control/handleBars.h"
#include "core/asking/fileDialog.h"
#include "geometry/points/pointListText.h"
#include "journeys/Journey.h"
#include "pattern/files/OlvendPattern.h"
#include "pattern/plot/plotObject.h"
#include "pattern/speedSource.h"
#include "regions/marking/DrawList.h"
#include "sewing/placing/PlacementPoints.h"
#include "ui/launchers.h"

#include <algorithm>
#include <optional>
#include <string>

using testing::HasSubstr;

namespace {

/// The road ends at the door of the sewing screen.
class PlacementJourney : public Journey {
  protected:
    void open(std::string_view pattern) {
        touch("Open a Pattern");
        chooseFile(pattern);
        expectWindow("frmPlacement");
    }
    // The target is touched first, which sends the carriage there, and then the point, which jumps
    // to the carriage. The order of the touches is thus the reverse of the parameters.
    void bring(QPointF point, QPointF to) {
        touchAt(to);
        touchAt(point);
    }
    // The hook has to be in place before the touch on "Sew". When the program refuses to sew, the
    // hook is not called and handed stays as it was.
    void sew() {
        then([this] {
            Utils::screens.connecting = nullptr;
            Utils::screens.sewing = [this] { handed = plotObject::shared().aryA; };
        });
        touch("Sew");
    }
    /// A finger is as exact as a pixel.
    void expectHanded(std::array<float, 4> box) {
        // The box is smallest x, smallest y, largest x, largest y. It is captured by value because
        // it is a parameter of a function that may have returned when the check runs.
        then([this, box] {
            ASSERT_TRUE(handed);
            std::vector<MyPoint> points;
            for (const PlotLine& line : handed->lines)
                points.insert(points.end(), {line.start(), line.end()});
            EXPECT_THAT(ExtentsTracker::of(points).GetExtents(),
                        testing::Pointwise(testing::FloatNear(0.06F), box));
        });
    }

    // Empty until a plot has been handed over, which lets a test prove that nothing was.
    std::optional<SegmentArray> handed;
};

}  // namespace

TEST_F(PlacementJourney, placesABlockWithItsDitch) {
    open(R"(Block\Feather Wreath)");
    expectText("a tap on an empty spot moves the carriage");
    touch("Block");
    touchAt({5, 2});
    expectText("Now tap the round point");
    takePicture("frmPlacement-needle");
    touchAt({18, 3});
    // The first corner already lies on (5,2); this brings the opposite one to (15,10), and the two
    // make up the box expected below.
    bring({11, 8}, {15, 10});
    touch("Adjust");
    setNumber("Horizontal", "0.5");
    touch("Ditch");
    takePicture("frmPlacement-adjust");
    touch("Toolbox");
    touch("Show Pattern Size");
    touch("Show Grid");
    takePicture("frmPlacement-toolbox");
    touch("Place");
    sew();
    expectHanded({5, 2, 15, 10});  // the ditch is the seam, whatever the margins are
    then([this] {
        EXPECT_EQ(handOver::state.placedBoxType, "Block");
        EXPECT_THAT(folder.read(R"(supt\auxfiles\brevant.txt)"), HasSubstr("<PLACE>Block</PLACE>"));
    });
    takePicture("frmPlacement-placed");
    touch("Back");
    expectWindow("frmMaster");
    go();
}

TEST_F(PlacementJourney, chainsCopiesAndSewsAMark) {
    touch("Advanced");
    touch("Multi-Pattern Placement");
    chooseFile(R"(Continous Line\Candy Ribbon)");
    touch("OK");
    // Nothing is captured yet, so the program must answer with a message and stay where it is.
    sew();
    expectText("You must capture at least one item");
    touch("OK");

    touch("Marks#1");
    for (const QPointF point : {QPointF(25, 3), QPointF(30, 3), QPointF(28, 9)}) {
        touchAt(point);
        touch("Add");
    }
    takePicture("frmPlacement-marks");
    touch("Place");
    touch("Two Points");
    touch("Fit");
    touch("Quick placement");
    touchAt({2, 6});
    touch("Next Point");
    touchAt({8, 6});
    takePicture("frmPlacement-quick");
    touch("Multi");
    // Three copies here and the mark added next make the four captured items.
    for (int i = 0; i < 3; ++i)
        touch("Next");
    touch("Marks#2");
    touch("Yes");
    expectText("4 captured");
    takePicture("frmPlacement-multi");

    // Each of these would throw the captures away. Escape declines, and the count of four after
    // sewing shows that they survived.
    for (const char* loss : {"Multi-Placement", "Reset", "Back"}) {
        touch(loss);
        expectText("This will remove your multi-pattern placements.");
        pressKey(Qt::Key_Escape);
    }
    touch("Save");
    saveAs("Chain");
    sew();
    // The left edge comes from the ribbon, which starts at x = 2; the right edge and both heights
    // come from the mark with its points at (25,3), (30,3) and (28,9).
    expectHanded({1.86F, 3, 30, 9});  // the ribbon swings back from its start
    then([this] {
        // The three copies join into one section and the mark is the other, so the saved file
        // holds a single break between them.
        EXPECT_EQ(handed->info.sections.size(), 2U);
        const auto saved = OlvendPattern::readKPFtoPoints(fileDialog::state.fileDialogResult);
        EXPECT_EQ(std::ranges::count_if(saved, isPenUp), 1);
    });
    expectText("4 captured");
    touch("Back");
    expectWindow("frmMaster");
    go();
}

TEST_F(PlacementJourney, keepsItsCapturesThroughATrial) {
    open(R"(Block\Garden Snail)");
    touch("Multi");
    touch("Multi-Placement");
    touch("OK");
    touch("Copy");
    touch("Copy");
    touch("Sew");
    expectWindow("frmRovanta");
    touch("Sew");
    expectText("Sewing Finished");
    // No carriage is plugged in, so the run was only a trial: both captures are still to be sewn,
    // and the next copy adds a third. With a carriage they would count as sewn, as
    // sewsTheNextPlacementWithoutWhatWasSewnBefore shows.
    touch("Back");
    expectText("2 captured to sew");
    touch("Copy");
    expectText("3 captured to sew");
    go();
}

TEST_F(PlacementJourney, followsTrimAutoCloseThatWasChangedAtSewing) {
    const auto expectLines = [this](int count) {
        touch("Sew");
        touch("Yes");
        expectWindow("frmRovanta");
        then([count] { EXPECT_EQ(plotObject::shared().stitchAry.info.totalSections(), count); });
    };
    // Two strokes with a break between (3,3) and (3.1,3), a gap of 0.1. It is closed on the first
    // pass, giving one section, and stays open once the setting is 0, giving two.
    OlvendPattern::savePointListAsKPF(folder.path(R"(Patterns\Block\Gap.kpf)"), "0,0:3,3:#:3.1,3:6,0");
    open(R"(Block\Gap)");
    expectLines(1);
    touch("More");
    touch("Options");
    setNumber("Trim Auto Close", "0");
    touch("OK");
    touch("Back");
    // The pattern is not opened again, so the new setting has to take effect on the one in hand.
    expectLines(2);
    go();
}

TEST_F(PlacementJourney, beginsWhereTheLastPlacementEnded) {
    using Points = std::vector<MyPoint>;
    // Each row gives a method, the points of one placement and those of the next, which starts at
    // or close to a point of the last. The table is static because the check below refers to its
    // rows, which must outlive the loop.
    static const struct {
        const char* method;
        Points last, next;
    } cases[] = {
        {"Two Points", {{3, 6}, {7, 6}}, {{7.1F, 6}, {11, 6}}},  // no hand is exact
        {"Triangle", {{3, 6}, {7, 6}, {5, 2}}, {{7, 6}, {11, 6}, {9, 2}}},
        {"Four Points", {{3, 2}, {7, 2}, {7, 6}, {3, 6}}, {{7, 2}, {11, 2}, {11, 6}, {7, 6}}},
        {"Block", {{3, 2}, {7, 6}}, {{7, 6}, {11, 10}}},
        {"Block", {{3, 2}, {7, 6}}, {{7, 6.1F}, {11, 10}}},
        {"Block", {{3, 2}, {3.6F, 2.6F}}, {{3, 2.1F}, {7, 6}}},  // its corners are closer than a fingertip
    };
    plugInCarriage();
    touch("Open a Pattern");
    chooseFile(R"(Block\Garden Snail)");
    touch("No");
    for (const auto& [method, last, next] : cases) {
        touch(method);
        touch("Quick placement");
        for (const MyPoint point : last) {
            pushCarriage(point);
            // The touch falls on the same empty spot each time; the place comes from the carriage.
            touchAt({30, 10});
            touch("Next Point");
        }
        touch("Quick placement");
        const MyPoint beside{next[0].x + 0.2F, next[0].y};  // it is corrected at once
        pushCarriage(beside);
        // The first point is picked up where the last placement left it and set down 0.2 too far
        // to the right. The next two steps pick it up there and move it to its proper place.
        touchAt({last[0].x, last[0].y});
        pushCarriage(next[0]);
        touchAt({beside.x, beside.y});
        for (std::size_t i = 1; i < last.size(); ++i) {
            pushCarriage(next[i]);
            touchAt({last[i].x, last[i].y});
        }
        sew();
        then([&] {
            Points placed = PointListUtils::pointListToArray(handOver::state.placedBoxCoords);
            // The box of a block lists four corners, while the table gives only two opposite ones,
            // the first and the third.
            if (std::string_view(method) == "Block") placed = {placed.at(0), placed.at(2)};
            const auto isSame = [](MyPoint one, MyPoint other) { return one.isEqualTo(other, 2); };
            EXPECT_TRUE(std::ranges::equal(placed, next, isSame))
                << method << ": " << handOver::state.placedBoxCoords;
        });
    }
    go();
}

TEST_F(PlacementJourney, handsNothingOverByMistake) {
    open(R"(Block\Garden Snail)");
    sew();
    expectText("has not been placed");
    pressKey(Qt::Key_Escape);

    touch("One Point");
    touch("Center Point");
    // With its centre at (1,1) part of the pattern would lie beyond the sewing area, so the
    // warning must come at placing, before any sewing.
    bring({21, 6}, {1, 1});
    expectText("where the machine cannot sew");
    touch("OK");
    takePicture("frmPlacement-outside");

    touch("Marks");
    touch("Add");
    touchAt({5, 5});
    touch("Add");
    touch("Markings");
    // Switches the pattern off, while "Markings" has switched the drawing on. Once the last point
    // is removed too, nothing is left that could be sewn.
    touch("Pattern");
    touch("Remove Last");
    sew();
    expectText("You must select at least one item");
    touch("OK");
    then([this] { EXPECT_FALSE(handed); });
    go();
}

TEST_F(PlacementJourney, goesOnWithTheDrawingInHand) {
    const auto addPoint = [this](QPointF place) {
        touchAt(place);
        touch("Add");
    };
    open(R"(Block\Garden Snail)");
    touch("Marks");
    touch("Remove Selected");
    touch("Yes");
    // The first point asks for the name, and is kept.
    addPoint({3, 10});
    touch("OK");
    enterName("Seam");
    addPoint({9, 10});
    touch("Add Drawing");
    enterName("Leaf");
    addPoint({3, 2});
    sew();
    touch("Yes");
    // After the attempt to sew, this point must still join Leaf, the drawing that was in hand.
    addPoint({9, 2});
    then([] {
        std::string betweenPoints = DrawList::shared().getAllMarkings();
        // Only the signs between points are kept: a colon within a drawing, a hash between
        // drawings. Had the last point begun a third drawing, the result would be ":##".
        std::erase_if(betweenPoints, [](char sign) { return sign != ':' && sign != '#'; });
        EXPECT_EQ(betweenPoints, ":#:");  // two drawings of two points
    });
    go();
}

TEST_F(PlacementJourney, sewsADrawingAloneWithoutPlacingThePattern) {
    open(R"(Block\Garden Snail)");
    touch("Marks");
    for (const QPointF end : {QPointF(5, 5), QPointF(8, 5)}) {
        touchAt(end);
        touch("Add");
    }
    touch("Markings");
    touch("Pattern");
    sew();
    expectHanded({5, 5, 8, 5});
    go();
}

TEST_F(PlacementJourney, measuresAndSendsTheCarriage) {
    plugInCarriage();
    touch("Open a Pattern");
    chooseFile(R"(Block\Garden Snail)");
    touch("No");
    touch("Ruler");
    // A hair's breadth goes slowly, and never under a running needle.
    pushCarriage({3.2F, 3.9F});
    touch("End Point");
    pushCarriage({3, 3.8F});
    then([this] {
        speedSource::state.profile.minSpeed = 6;
        // Empties the log so that the first move and the count of SEW0 below belong to "To End"
        // alone. The way is 0.2 by 0.1, about 0.22 long.
        controller.clearLog();
    });
    touch("To End");
    when([this] { return !controller.moves().empty(); });
    then([this] {
        EXPECT_EQ(controller.moves()[0].speeds, "FF");
        EXPECT_EQ(controller.count("SEW0"), 1);
    });
    touch("Release Carriage");

    pushCarriage({2, 2});
    touch("Start Point");
    pushCarriage({10, 8});
    touch("End Point");
    // From (2,2) to (10,8) is 8 across and 6 down, so 10 in a straight line, with the centre at
    // (6,5).
    expectText("10 in");
    touch("Mark It");
    touch("To Center");
    when([this] { return controller.position().isEqualTo({6, 5}, 2); });
    touch("Release Carriage");
    takePicture("frmPlacement-ruler");

    pushCarriage({40, 8});
    std::size_t movesBefore = 0;
    // The log already holds earlier moves, so the count is taken just before the touch; waiting
    // for it to grow makes sure that "Stop" meets a moving carriage.
    then([&] { movesBefore = controller.moves().size(); });
    touch("To Start");
    when([&] { return controller.moves().size() > movesBefore; });
    touch("Stop");
    // Gives a carriage that ignored "Stop" time to run on from x = 40 to the start at x = 2. An x
    // above 10 shows that it halted on the way.
    wait(5000);
    then([this] {
        EXPECT_GT(controller.position().x, 10);
        EXPECT_TRUE(controller.isEngaged());
    });
    touch("Back");
    touch("No");
    expectWindow("frmMaster");
    then([this] { EXPECT_FALSE(controller.isEngaged()); });
    go();
}

TEST_F(PlacementJourney, sewsTheNextPlacementWithoutWhatWasSewnBefore) {
    const auto place = [this](MyPoint first, MyPoint second) {
        touch("Place");
        pushCarriage(first);
        touchAt({30, 10});
        touch("Next Point");
        pushCarriage(second);
        touchAt({30, 10});
    };
    const auto sewWithin = [this](std::array<float, 4> box) {
        touch("Sew");
        sewAsShown();
        then([this, box] {
            EXPECT_THAT(ExtentsTracker::of(controller.sewnPath()).GetExtents(),
                        testing::Pointwise(testing::FloatNear(0.06F), box));
            // A pattern turned by half fills the same box, so the direction from start to end is
            // checked as well.
            EXPECT_LT(controller.sewnPath().front().x, controller.sewnPath().back().x) << "upside down";
        });
    };
    plugInCarriage();
    touch("Open a Pattern");
    chooseFile(R"(Block\Garden Snail)");
    touch("No");
    touch("Marks");
    for (const MyPoint end : {MyPoint{3, 8}, MyPoint{12, 8}}) {
        pushCarriage(end);
        touch("Add");
    }
    touch("Markings");
    touch("Place");
    touch("Block");
    touch("Quick placement");
    place({3, 2}, {7, 6});
    // The pattern reaches from (3,2) to (7,6) and the mark lies at y = 8 up to x = 12, so this box
    // holds both. In the next one the mark, once sewn, must be missing.
    sewWithin({3, 2, 12, 8});
    touch("Back");
    place({13, 2}, {17, 6});
    sewWithin({13, 2, 17, 6});
    touch("Back");
    place({17, 6}, {21, 10});
    sewWithin({17, 6, 21, 10});
    touch("Back");
    place({13, 2}, {17, 6});

    touch("Multi");
    touch("Multi-Placement");
    touch("OK");
    touch("Copy");
    sewWithin({13, 2, 17, 6});
    press("Continue");
    touch("Back");
    expectText("1 captured, all sewn");
    takePicture("frmPlacement-sewn");
    place({23, 2}, {27, 6});
    touch("Multi");
    touch("Copy");
    // Only the new copy may be sewn: the earlier capture at (13,2) would stretch the box to the
    // left.
    sewWithin({23, 2, 27, 6});
    go();
}

TEST_F(PlacementJourney, placesFromTheHandleBars) {
    const auto press = [this](int code) {
        then([code] { handleBars::setSelectedButton(code); });
        wait(600);
    };
    constexpr int mouse = 64;
    then([] { handleBars::state.masterEnable = true; });
    open(R"(Block\Garden Snail)");
    touch("Block");
    touch("Quick placement");
    for (const MyPoint corner : {MyPoint{3, 1}, MyPoint{12, 11}}) {
        // The position is set before the button is pressed, because the press takes the corner
        // from where the carriage stands.
        then([corner] { carriagePlace::state.position = corner; });
        press(mouse);
    }
    sew();
    expectHanded({3, 1, 12, 11});
    touch("Back");
    then([] { EXPECT_FALSE(handleBars::state.handleBarsON); });
    go();
}
