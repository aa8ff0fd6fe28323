// Every shipped pattern, and the odd ones that none of them is, through every method and fill.
#include "geometry/lines/angles.h"
#include "geometry/points/Vector.h"
#include "geometry/shapes/Polygon.h"
#include "placement/box/placing.h"

#include <QDirIterator>

namespace placing {
namespace {

// One way to place a pattern, the fills to try with it, and the marks it is placed by. The number
// of marks also decides what is checked: with two, the ends of the pattern have to meet them; with
// three or four, the pattern has to fill the shape they make.
struct Method {
    const char* name;
    std::vector<const char*> fills;
    const char* marks;
};
const Method methods[] = {
    {"Block", {"Stretch", "Fit"}, "10,1:22,1:22,11:10,11"},
    {"Tilted Block", {"Stretch", "Fit"}, "10,1:22,4:20.5,10:8.5,7"},
    {"Four Points", {"Stretch", "Fit"}, "9,2:23,1:21,11:10,9"},
    {"On Point", {"Stretch", "Fit"}, "20,1:26,6:20.5,11:15,6"},
    {"Cube Side", {"Stretch", "Fit"}, "10,6:18,1.5:27,6:18,10.5"},
    {"Triangle", {"Stretch", "Fit"}, "10,11:17,1:23,10"},
    {"Two Points", {"Stretch", "Fit", "Start Point", "End Point"}, "10,5:20,7"},
    {"One Point", {"Start Point", "End Point", "Center Point", "Block Corner"}, "10,1:22,1:22,11:10,11"},
};

// Lines that are level, upright or slanted, lines sewn there and back, almost flat ones, and a few
// with breaks. With no height or no width there is nothing to divide by when such a pattern is
// scaled to a shape, which makes these the hard cases.
const char* const oddPatterns[] = {
    "0,0:10,0",
    "3,9:3,1",
    "10,0:0,5",
    "0,0:10,5",
    "0,0:10,0:0,0",
    "0,0:10,0:5,0",
    "0,0:10,0.4:20,0",
    "0,0:0,1:10,1.4:20,1:20,0",
    "0,0:2,3:#:5,-2:8,1",
    "0,0:10,0.0002:20,0:3,0.0001",
    "0,0:2,0:2,3:0,0:#:4,1:6,1:6,2:4,1",
};

// How far the farthest point lies outside a convex shape; negative when all are inside.
double overhangOf(const Points& points, const Points& shape) {
    using namespace MyMath;
    // The sign of the area tells which way round the corners run. Taking it into account makes
    // outside positive in both directions.
    const double outwards = Polygon::polyAreaArray(shape) < 0 ? 1 : -1;
    double most = -noMinimum;
    // Measures against the line through each side and keeps the largest distance. In a square from
    // 0,0 to 4,4 the point 5,2 gives 1 and 3,2 gives -1. The corners must differ from their
    // neighbours, because the length of the side is divided by.
    for (std::size_t i = 0; i < shape.size(); ++i) {
        const Vector side = between(shape[i], shape[(i + 1) % shape.size()]);
        for (const MyPoint point : points)
            if (!isPenUp(point))
                most = std::max(most, outwards * cross(side, between(shape[i], point)) / side.length());
    }
    return most;
}

// Holds the checks shared by the tests below. They nest: the outermost runs through all methods
// and fills twice, plain and then edited, and each pair goes on to the check that suits its marks.
// A pattern has to be loaded before the outermost check is called.
class EveryPlacement : public Placing {
  protected:
    /// As many points as the pattern has, with its breaks and no others, and all within reach.
    void expectThePattern(const Points& placed) const {
        // The sum is compared so that a coordinate that is infinite or not a number fails too, as
        // it would after a division by zero.
        const auto isSound = [](MyPoint point, MyPoint source) {
            return isPenUp(source) ? point == breakPoint : std::fabs(point.x) + std::fabs(point.y) < 5000;
        };
        EXPECT_TRUE(std::ranges::equal(placed, box.analysis().getNormalSourceList(), isSound));
    }

    /// From the middle of one side to that of the other.
    void expectToReachAcross(const Points& marks) const {
        // A copy is turned around the first mark until both marks lie level, so the extents can be
        // compared with them directly. For the marks 10,5 and 20,7, which are 10.198 apart, the
        // turned pattern has to reach from 10,5 to 20.198,5.
        Points level = box.getPlacedData();
        MyMath::rotateArray(level, marks[0], static_cast<float>(-MyMath::getAnglePoints(marks[0], marks[1])));
        const auto extents = ExtentsTracker::of(level);
        const float y = extents.getCenterPoint().y;
        const float end = marks[0].x + static_cast<float>(MyMath::distancePoints(marks[0], marks[1]));
        EXPECT_TRUE(lieAt({{extents.minX(), y}, {extents.maxX(), y}},
                          marks[0].toString() + ':' + MyPoint{end, marks[0].y}.toString()));
    }

    void expectEndsOnTheirMarks(std::string_view fill, const Points& marks, bool isMirrored) const {
        Points ends = placedEnds();
        // A flipped pattern runs from the second mark to the first.
        if (isMirrored) std::ranges::reverse(ends);
        const bool isBoth = fill == "Stretch" || fill == "Fit";
        // The ends of a closed pattern lie together, so they cannot be on two marks at once. Its
        // outer sides have to meet the marks instead.
        if (isBoth && box.analysis().nature() == PatternNature::closed) return expectToReachAcross(marks);
        // Only Stretch and Fit hold both ends. Start Point and End Point tie down one end each and
        // leave the other wherever the size of the pattern puts it.
        if (fill != "End Point") {
            EXPECT_TRUE(lieAt({ends[0]}, marks[0].toString()));
        }
        if (fill == "End Point" || isBoth) {
            EXPECT_TRUE(lieAt({ends[1]}, marks[1].toString()));
        }
    }

    void expectHandleOnTheCarriage(std::string_view fill) {
        box.setPrenloCorner(true);
        // The touch at 0,0 is away from the handle and still has to take it. The second round
        // finds the handle already on the carriage, where it must stay.
        for (int twice = 0; twice < 2; ++twice)
            EXPECT_TRUE(bring({}, {12, 5}));
        const MyPoint handle = fill == "Start Point"    ? placedEnds()[0]
                               : fill == "End Point"    ? placedEnds()[1]
                               : fill == "Block Corner" ? box.getPlaceBoxCoords()[0]
                                                        : box.touchPoints().centerPoint();
        EXPECT_TRUE(lieAt({handle}, "12,5"));
    }

    void expectEveryPairToHold(bool isMirrored) {
        // Set once before the loops, so the margins have to outlast every change of method and
        // fill. A negative margin lies inside the shape.
        box.setMargins("SET", -0.5F, -0.25F);
        for (const Method& method : methods) {
            for (const char* fill : method.fills) {
                SCOPED_TRACE(std::string(method.name) + ", " + fill);
                start(method.name, fill);
                const Points marks = pointsOf(method.marks);
                box.loadPlaceBox(marks);
                const Points placed = box.getPlacedData();
                expectThePattern(placed);
                if (placed.empty()) continue;
                if (marks.size() == 2) {
                    expectEndsOnTheirMarks(fill, marks, isMirrored);
                    continue;
                }
                // Close to 0 means two things: nothing sticks out of the margin box, and the
                // pattern is large enough to touch it.
                EXPECT_NEAR(overhangOf(placed, box.makeMarginBox()), 0, 0.01);
                // The smaller of the two margins is 0.25, so the pattern has to stay at least that
                // far inside the marks, less 0.01 for rounding.
                EXPECT_LT(overhangOf(placed, marks), -0.24);
                if (box.placementMethod == "One Point") expectHandleOnTheCarriage(fill);
            }
        }
    }

    // Runs plain first and then with a flip and a turn, which stay in force for the whole second
    // round. Loading the next pattern has to clear them, or its plain round would start out
    // mirrored.
    void expectEveryPairToHoldAlsoEdited() {
        expectEveryPairToHold(false);
        SCOPED_TRACE("flipped and turned");
        box.setEditParm("HFLIP", "FLIP");
        box.setEditParm("ROTATE", "15");
        expectEveryPairToHold(true);
    }
};

TEST_F(EveryPlacement, OfAShippedPatternFillsItsShapeOrMeetsItsMarks) {
    int count = 0;
    // The count goes up in the loop header, so the templates that are skipped below count towards
    // the 31 as well.
    for (QDirIterator files(shippedPatterns(), {QStringLiteral("*.kpf")}, QDir::Files,
                            QDirIterator::Subdirectories);
         files.hasNext(); ++count) {
        const QString name = QDir(shippedPatterns()).relativeFilePath(files.next());
        if (name.startsWith(u"Templates/")) continue;  // these have guide lines only
        SCOPED_TRACE(name.toStdString());
        select(name);
        ASSERT_TRUE(box.readPattern(false, false));
        expectEveryPairToHoldAlsoEdited();
    }
    EXPECT_GE(count, 31);
    // No shipped pattern may bring up a message, neither on loading nor on being placed.
    EXPECT_TRUE(messages.questions.empty());
}

TEST_F(EveryPlacement, OfALineOrAFlatPatternDoesToo) {
    for (const char* pattern : oddPatterns) {
        SCOPED_TRACE(pattern);
        ASSERT_TRUE(load(pattern));
        expectEveryPairToHoldAlsoEdited();
    }
}

TEST_F(EveryPlacement, GivesThePatternWhateverTheCornersAndTheMargin) {
    // In turn: all corners in one spot, all on one line, crossed sides, a square run the other way
    // round, one corner doubled, and one pushed in. No fit can be asked for in such shapes, only
    // that the points and breaks are all there and within reach.
    const char* const corners[] = {"5,5:5,5:5,5:5,5", "1,1:3,2:5,3:9,5", "1,1:9,9:9,1:1,9",
                                   "1,1:1,9:9,9:9,1", "1,1:1,1:9,9:1,9", "1,1:9,1:2,2:1,9"};
    for (const char* pattern : {"0,0:2,3:#:5,-2:8,1", "0,0:10,0", "10,0:0,5", "0,0:4,0:4,4:0,0"}) {
        ASSERT_TRUE(load(pattern));
        for (const Method& method : methods) {
            for (const char* fill : method.fills) {
                start(method.name, fill);
                for (const char* list : corners) {
                    SCOPED_TRACE(testing::Message()
                                 << pattern << ' ' << method.name << ' ' << fill << ' ' << list);
                    Points marks = pointsOf(list);
                    // The lists have four corners; a method with two or three marks uses the first
                    // ones.
                    marks.resize(pointsOf(method.marks).size());
                    box.loadPlaceBox(marks);
                    // The last margin is wider than any of these shapes, so nothing would be left
                    // between the two sides.
                    for (const float margin : {0.0F, -0.25F, -20.0F}) {
                        box.setMargins("SET", margin, margin);
                        expectThePattern(box.getPlacedData());
                    }
                }
            }
        }
    }
}

TEST_F(EveryPlacement, KeepsTheMarginInsideCornersThatRunTheOtherWayRound) {
    load("0,0:2,3:8,1");
    start("Four Points", "Stretch");
    // The first corner is the upper right one. The margins leave 2 to 8 across and 1.5 to 6.5
    // down, and the pattern's 0,0 has to go to 8,1.5 and run leftwards. Its 2,3 is a quarter of
    // the way across, at 8 - 1.5 = 6.5.
    box.loadPlaceBox(pointsOf("9,1:1,1:1,7:9,7"));
    box.setMargins("SET", -1, -0.5F);
    EXPECT_TRUE(lieAt(box.getPlacedData(), "8,1.5:6.5,6.5:2,3.167"));
}

TEST_F(EveryPlacement, InTheTriangleOfItsHullLiesWithinItOrIsRefused) {
    // Returns the size reached, after checking that the pattern touches the triangle in use and
    // does not stick out. That triangle need not be the hull's, as the second pattern below shows.
    const auto sizeInHullTriangle = [this](const char* name) {
        select(QString::fromLatin1(name));
        box.readPattern(false, false);
        box.setTriangleMode("HULL");
        start("Triangle", "Stretch");
        EXPECT_NEAR(overhangOf(box.getPlacedData(), box.getPlaceBoxCoords()), 0, 0.01);
        return box.getCurrentSize();
    };
    const MyPoint size = sizeInHullTriangle("Triangle/Water Lily.kpf");
    EXPECT_NEAR(size.x, 12, 0.05);
    EXPECT_NEAR(size.y, 6, 0.05);
    EXPECT_TRUE(messages.questions.empty());

    // Here the triangle of the hull is refused: there is one message, and the mode goes back to
    // "EQ". The check in the helper still has to hold for the triangle used instead.
    sizeInHullTriangle("Pantos/Brookside Meander.kpf");
    EXPECT_EQ(messages.questions.size(), 1U);
    EXPECT_EQ(box.getTriangleMode(), "EQ");
}

}  // namespace
}  // namespace placing
