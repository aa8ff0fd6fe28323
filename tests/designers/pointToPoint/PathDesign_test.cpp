/*
 * Checks path geometry on its own, then a design driven by calls, and last the whole window worked
 * by a finger. The design tests feed points, a kind, a count and sometimes a pattern to the
 * fixture's PathDesign and compare what buildOutput returns. The window tests queue touches and
 * checks first; these run inside finger.walk while the dialog is open. Sessions leave their traces
 * in the global state and in files below the install folder, so the fixture resets the one and
 * owns the other.
 */
#include "designers/pointToPoint/PathDesign.h"

#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "designers/pointToPoint/dataFile.h"
#include "designers/pointToPoint/screen/frmPointToPoint.h"
#include "geometry/points/ExtentsTracker.h"
#include "geometry/points/mathBasics.h"
#include "platform/clock.h"
#include "support/house.h"
#include "support/installFolder.h"
#include "support/scriptedAnswers.h"
#include "support/TestFinger.h"

#include <cmath>
#include <gmock/gmock.h>
#include <numbers>

using namespace pointToPoint;
using MyMath::distancePoints;

namespace {

// The ASSERT ends this helper but not the calling test, and so keeps the loop from indexing past a
// shorter expected path. Breaks are points too and are compared like the rest.
void expectPath(const Path& path, const Path& expected, double tolerance = 0.001) {
    ASSERT_EQ(path.size(), expected.size()) << pointsToText(path);
    for (std::size_t i = 0; i < path.size(); ++i)
        EXPECT_LE(distancePoints(path[i], expected[i]), tolerance) << pointsToText(path);
}

// The 201 points include both ends, so a full turn closes on its first point up to rounding.
Path circle(double turns) {
    Path path;
    for (int i = 0; i <= 200; ++i) {
        const double angle = 2 * std::numbers::pi * turns * i / 200;
        path.push_back(MyMath::toPoint(10 * std::cos(angle), 10 * std::sin(angle)));
    }
    return path;
}

class PointToPoint : public testing::Test {
  protected:
    ~PointToPoint() override { state = {}; }

    // Each end has to be released before editPointList enters it as first or last, so the order of
    // these calls matters.
    void makeLine(MyPoint from, MyPoint to, int count) {
        design.setKind(Kind::line);
        design.release(from);
        design.editPointList(PathDesign::first);
        design.release(to);
        design.editPointList(PathDesign::last);
        design.setCount(count);
    }

    // Declared before the design, so that the folder is there when the design is made and outlives
    // it.
    TemporaryInstallFolder folder;
    PathDesign design{42, 12};
};

}  // namespace

TEST(PathGeometry, smoothingIsTheSameAnywhere) {
    // The second origin shows that the distance from {0, 0} has no influence. The peak drops to
    // the mean height of the three points, (0 + 1 + 0) / 3 = 0.333.
    for (const float origin : {0.0F, 100.0F}) {
        Path path{{origin, origin}, {origin + 1, origin + 1}, {origin + 2, origin}};
        smooth(path);
        expectPath(path, {{origin, origin}, {origin + 0.999F, origin + 0.333F}, {origin + 2, origin}});
    }
    Path zigzag{{0, 0}, {1, 2}, {2, 0}, {3, 2}, {4, 0}, {5, 2}, {6, 0}};
    smooth(zigzag);
    expectPath(zigzag, {{0, 0}, {1, 2}, {1.998667F, 0}, {3, 2}, {3.997333F, 0}, {5, 2}, {6, 0}}, 0.0001);
}

TEST(PathGeometry, curvesAreDividedIntoAsManyEqualChordsAsWereAskedFor) {
    // Chords are straight distances, not lengths along the path: ten of them round this square
    // measure 2.96 and not 32 / 10 = 3.2, because some cut a corner.
    const Path square{{17, 2}, {25, 2}, {25, 10}, {17, 10}, {17, 2}};
    // On the angled path the first chord goes from {10, 1} to about {13, 3.37}, which is sqrt(9 +
    // 5.6) = 3.82, and two more of that length up the side reach 11.
    for (const auto& [path, count, chord] :
         {std::tuple(circle(0.5), 5, 6.18), std::tuple(circle(1), 3, 17.32), std::tuple(circle(1), 2, 20.0),
          std::tuple(square, 10, 2.96), std::tuple(Path{{10, 1}, {13, 1}, {13.001F, 11}}, 3, 3.82)}) {
        const Path laid = divideCurve(path, count);
        ASSERT_EQ(std::ssize(laid), count + 1);
        EXPECT_EQ(laid.back(), path.back());
        for (int i = 0; i < count; ++i)
            EXPECT_NEAR(distancePoints(laid[i], laid[i + 1]), chord, 0.02) << count << ": " << i;
    }
    // A path without length gives two points, whatever the count.
    EXPECT_EQ(divideCurve({{1, 1}, {1, 1}, {1, 1}}, 200).size(), 2U);
}

// Each path makes five loops of radius 2 while it advances by the width, so it crosses itself and
// a chord of one length can end in several places. Neighbouring chords may still differ by a
// quarter at most.
TEST(PathGeometry, noCopyOnARowOfLoopsStandsOut) {
    for (const auto& [width, start] :
         {std::pair(30, 1.5), std::pair(26, 1.0), std::pair(35, 1.0), std::pair(28, 0.5)}) {
        Path path;
        for (int i = 0; i <= 500; ++i) {
            const double angle = std::numbers::pi * (i / 50.0 + start);
            path.push_back(MyMath::toPoint(width * i / 500.0 - 2 * std::sin(angle), 2 * std::cos(angle)));
        }
        const Path laid = divideCurve(path, 20);
        ASSERT_EQ(laid.size(), 21U);
        for (int i = 1; i < 20; ++i) {
            const double change = distancePoints(laid[i], laid[i + 1]) / distancePoints(laid[i - 1], laid[i]);
            EXPECT_NEAR(change, 1, 0.25) << width << " wide, copy " << i + 1;
        }
    }
}

// Each of the two copies gets 4 of the 8 units, the width of the pattern, so the scale is 1. The
// second pattern is the first after half a turn and must give the same output. {4, 5}, where the
// copies meet, appears once.
TEST_F(PointToPoint, copiesRunAlongThePathHoweverThePatternWasDrawn) {
    const Path expected{{0, 5}, {1, 7}, {4, 5}, {5, 7}, {8, 5}};
    for (const Path& pattern : {Path{{0, 0}, {1, 2}, {4, 0}}, Path{{4, 0}, {3, -2}, {0, 0}}}) {
        makeLine({0, 5}, {8, 5}, 2);
        design.copies.setPattern("pattern", pattern);
        expectPath(design.buildOutput(), expected);
        // Of two copies this selects the second. Flipped both ways, its dot at {5, 7} goes to x =
        // 4 + 8 - 5 = 7 and y = 5 + 5 - 7 = 3. The next pass expects no flips, so laying out the
        // line and pattern anew has to drop them.
        design.copies.selectAlternate();
        design.copies.flip(Copies::horizontal);
        design.copies.flip(Copies::vertical);
        expectPath(design.buildOutput(), {{0, 5}, {1, 7}, {4, 5}, {7, 3}, {8, 5}});
    }
}

TEST_F(PointToPoint, copiesThatAreTurnedOrFlippedStayOneGarland) {
    makeLine({0, 5}, {8, 5}, 4);
    const auto expectOneGarland = [this](const char* what) {
        const Path sewn = design.buildOutput();
        EXPECT_EQ(std::ranges::count(sewn, breakPoint), 0) << what;
        for (const MyPoint dot : design.copies.laidPath())
            EXPECT_TRUE(std::ranges::any_of(sewn, [&](MyPoint p) { return distancePoints(p, dot) < 0.01; }))
                << what;
    };
    design.copies.setPattern("level", {{0, 0}, {1, 2}, {4, 0}});
    design.copies.selectAlternate();
    design.copies.rotateSelected(180);
    expectOneGarland("turned");
    design.copies.setPattern("slanted", {{0, 0}, {4, 0}, {4, 4}});
    design.copies.flip(Copies::vertical);
    expectOneGarland("flipped");
    // The flips outlast a change from 4 to 6 copies, and the new fifth copy starts with default
    // attributes.
    design.setCount(6);
    EXPECT_TRUE(design.copies.patternAttributes[1].vFlip != design.copies.patternAttributes[0].vFlip);
    EXPECT_EQ(design.copies.patternAttributes[4], PatternAttributes());
    expectOneGarland("of another number");
    design.setKind(Kind::arc);
    EXPECT_EQ(design.copies.patternAttributes.front(), PatternAttributes());
}

TEST_F(PointToPoint, aQuickStrokeIsSmoothedAsASlowOne) {
    // Draws four lines between the heights 6 and 2 and returns the length after smoothing. The
    // path is laid out as 100 equal chords, so a hundred times the first is the whole.
    const auto lengthOfZigzag = [this](int movesPerLine) {
        design.setKind(Kind::freeHand);
        design.startFreeHand();
        design.press({10, 6});
        for (int i = 1; i <= 4 * movesPerLine; ++i) {
            const float along = static_cast<float>(i) / static_cast<float>(movesPerLine);
            // The remainder folds the way into a zigzag: along = 1 gives 6 - 4 = 2, along = 2
            // gives 6 again.
            design.drag({10 + 2 * along, 6 - 4 * std::fabs(std::remainder(along, 2.0F))});
        }
        design.release({18, 6});
        design.stopCapture();
        design.setCount(100);
        design.smoothFreeHand();
        const Path& laid = design.copies.laidPath();
        return 100 * distancePoints(laid[0], laid[1]);
    };
    EXPECT_NEAR(lengthOfZigzag(1), lengthOfZigzag(50), 0.2);
}

TEST_F(PointToPoint, copiesThatDoNotMeetHaveOneBreakBetweenThem) {
    makeLine({0, 5}, {8, 5}, 2);
    design.copies.setPattern("closed", {{0, 0}, {1, 0}, {1, 2}, {0, 0}});
    // The pattern ends where it starts, so it has no two ends to join and setPattern chooses
    // centered.
    EXPECT_EQ(design.copies.spacing, Copies::Spacing::centered);
    design.copies.spacing = Copies::Spacing::byEnds;  // which such a pattern cannot have
    // The pattern is 1 by 2 and a copy gets 4 units, so it grows four times and stands 8 high
    // around the line at 5, from 1 to 9.
    expectPath(design.buildOutput(),
               {{0, 1}, {4, 1}, {4, 9}, {0, 1}, breakPoint, {4, 1}, {8, 1}, {8, 9}, {4, 1}});

    // Peaks that are sewn from the right
    design.copies.setPattern("peaks", {{4, 0}, {3, 1}, breakPoint, {1, 1}, {0, 0}});
    design.setCount(1);
    expectPath(design.buildOutput(), {{8, 5}, {6, 7}, breakPoint, {2, 7}, {0, 5}});
    design.setCount(2);

    design.copies.setPattern("upright", {{0, 0}, {0, 3}});
    design.copies.rotateSelected(-90);
    expectPath(design.buildOutput(), {{0, 5}, {4, 5}, {8, 5}});
}

TEST_F(PointToPoint, anArcKeepsItsMiddle) {
    design.setKind(Kind::arc);
    design.activePoint = Curve::H1;
    design.press({10, 1});
    // The handle goes to the middle, 42 / 2 = 21, although x = 10 was pressed, and the arc reaches
    // the pressed height of 1.
    expectPath({design.curve().points[Curve::H1]}, {{21, 1}});
    EXPECT_NEAR(ExtentsTracker::of(design.path()).minY(), 1, 0.01);
    design.activePoint = Curve::V2;
    design.press({8.4F, 6});  // onto the start
    EXPECT_TRUE(std::ranges::all_of(design.buildOutput(), [](MyPoint p) {
        return distancePoints(p, {8.4F, 6}) < 0.01;
    }));
}

TEST_F(PointToPoint, aShapeIsThereFromTheStartAndAfterAReset) {
    design.setKind(Kind::shape);
    // A triangle has 4 points because the first is repeated to close it. Further down, removeAll
    // brings back these three sides instead of leaving nothing.
    EXPECT_EQ(design.path().size(), 4U);
    design.makeShape({5});
    design.editPointList(PathDesign::removeAll);
    EXPECT_EQ(design.shape().sides, 3);
    EXPECT_EQ(design.path().size(), 4U);
}

TEST_F(PointToPoint, aConnectionNeedsBothEndsAndFollowsItsSlopes) {
    design.setKind(Kind::connections);
    Connection& link = design.connection;
    link.targetPoints = {MyPoint{0, 1}, MyPoint{0, 0}, {}, {}};
    link.start(Connection::spline);
    EXPECT_TRUE(design.buildOutput().empty());

    link.targetPoints[Connection::endPoint] = MyPoint{10, 0};
    link.start(Connection::spline);
    // The slope from {0, 1} to {0, 0} goes on below the start. Each handle is 0.4 of the distance
    // of 10 from its end; the second lies on the straight line because the end has no slope point.
    expectPath({link.curve().points.begin(), link.curve().points.end()}, {{0, 0}, {0, -4}, {6, 0}, {10, 0}});
    EXPECT_EQ(design.buildOutput().size(), 101U);

    link.start(Connection::freeHand);
    design.press({5, 5});
    link.resetFreeHand();
    design.stopCapture();
    const Path drawn = design.buildOutput();
    ASSERT_EQ(drawn.size(), 32U);
    expectPath({drawn.front(), drawn.back()}, {{0, 0}, {10, 0}}, 0);
}

TEST_F(PointToPoint, theDataFileHoldsThePointsOrNothing) {
    const std::string_view file = R"(Plugins\PointToPoint\PointToPointFile.txt)";
    ASSERT_TRUE(clearDataFile());
    EXPECT_TRUE(readDataFile().empty());
    const Path points{{1, 2}, breakPoint, {3.5, 2}};
    ASSERT_TRUE(writeDataFile(points));
    // A break is written as a point with both coordinates -9999999 and is included in COUNT.
    EXPECT_EQ(folder.read(file), "<COUNT>3</COUNT><DATA>1,2#-9999999,-9999999#3.5,2</DATA>\r\n");
    EXPECT_EQ(readDataFile(), points);
    // COUNT says 3 but one point follows, so nothing is returned, not even that point.
    folder.add(file, "<COUNT>3</COUNT><DATA>1,2</DATA>");
    EXPECT_TRUE(readDataFile().empty());
}

TEST_F(PointToPoint, opensAgainWithWhatWasSewn) {
    house::layOut(platform::realPath(folder.path()));
    clearDataFile();
    makeLine({1, 6}, {41, 6}, 12);
    const std::string pattern = folder.path(R"(Patterns\Continous Line\Candy Ribbon.kpf)");
    ASSERT_TRUE(design.choosePattern(pattern));
    design.copies.spacing = Copies::Spacing::centered;
    design.copies.selectAlternate();
    design.copies.rotateSelected(15);
    design.copies.resize(Copies::vertical, -1, false);
    ASSERT_TRUE(design.saveSession());

    // The same file name now leads to other points. A session that finds its pattern file uses
    // what the file holds now.
    folder.add(R"(Patterns\Continous Line\Candy Ribbon.kpf)",
               folder.read(R"(Patterns\Continous Line\Bedspring.kpf)"));
    PathDesign corrected(42, 12);
    corrected.readSession();
    EXPECT_NE(corrected.copies.patternPoints(), design.copies.patternPoints());

    // Without the file, the session has to supply the pattern itself and still give the output
    // that was saved.
    fileManager::deleteFile(pattern);
    PathDesign next(42, 12);
    next.readSession();
    expectPath(next.buildOutput(), design.buildOutput());

    next.copies.spacing = Copies::Spacing::byEnds;
    next.copies.rotateSelected(0);
    EXPECT_EQ(std::ranges::count(next.buildOutput(), breakPoint), 0);
}

TEST_F(PointToPoint, aDamagedSessionStillOpens) {
    folder.add(
        R"(Plugins\PointToPoint\lastSession.txt)",
        "<LASTSESSION><PLACEMENT>Spline</PLACEMENT><PATTERNNAME>gone.kpf</PATTERNNAME><PATTERNCOUNT>1E9"
        "</PATTERNCOUNT><POINTLIST>x#1E30,2#</POINTLIST><PATATTRUBOUND>-5</PATATTRUBOUND><SPLINE>1,1"
        "</SPLINE></LASTSESSION>");
    // The count of 1E9 is limited to mostPatterns, the missing file leaves no pattern, and the
    // spline with a single point still becomes a curve of 101 points.
    design.readSession();
    EXPECT_EQ(design.count(), mostPatterns);
    EXPECT_FALSE(design.copies.hasPattern());
    EXPECT_EQ(design.buildOutput().size(), 101U);
}

TEST_F(PointToPoint, asksBeforeAPathIsLost) {
    house::layOut(platform::realPath(folder.path()));
    const platform::JumpingClock clock;
    ScriptedAnswers answers({"No", "Cancel", "Yes"});
    TestFinger finger;
    const auto select = [&](const char* kind, std::size_t points) {
        finger.touch("Select");
        finger.touch(kind);
        // This step runs after select has returned, so points is captured by value, and the
        // window, which is made further down, is looked up by name.
        finger.then([points] {
            const auto* screen = static_cast<frmPointToPoint*>(Form::findLoaded("frmPointToPoint"));
            EXPECT_EQ(screen->design.path().size(), points);
        });
    };
    for (const QPointF point : {QPointF(3, 3), QPointF(9, 6)}) {
        finger.touchAt(point);
        finger.touch("Add");
    }
    select("Point to Point", 2);
    select("Line", 2);
    finger.touch("Cancel");
    select("Line", 0);
    finger.then([&] { EXPECT_EQ(answers.questions.size(), 3U); });
    finger.touch("Cancel");
    frmPointToPoint screen(42, 12);
    finger.walk([&screen] { screen.showModal(); });
    EXPECT_FALSE(screen.isLoaded());
}

TEST_F(PointToPoint, keepsAConnectionThatWasDrawnByHand) {
    house::layOut(platform::realPath(folder.path()));
    const platform::JumpingClock clock;
    const ScriptedAnswers answers({"No", "Yes"});
    TestFinger finger;
    const auto touch = [&](std::initializer_list<const char*> captions) {
        for (const char* caption : captions)
            finger.touch(caption);
    };
    const auto expectDrawn = [&](std::size_t questions) {
        finger.then([&answers, questions] {
            EXPECT_GT(state.connection.points().size(), 40U);
            EXPECT_EQ(answers.questions.size(), questions);
        });
    };
    touch({"Select", "Connections"});
    finger.touchAt({3, 3});
    touch({"StartPoint"});
    finger.touchAt({20, 3});
    touch({"End Point", "Spline", "Free Hand"});
    finger.drag({{5, 4}, {10, 9}, {18, 4}});
    // Touching Free Hand again after Stop neither restarts the stroke nor asks. Target Points does
    // ask: No keeps the stroke, and the later Yes gives it up.
    touch({"Stop", "Free Hand"});
    expectDrawn(0);
    touch({"Target Points"});
    expectDrawn(1);
    touch({"Target Points", "Cancel"});
    finger.walk([] { frmPointToPoint(42, 12).showModal(); });
    EXPECT_EQ(state.connection.type(), Connection::line);
}

TEST_F(PointToPoint, sewCompletesAStrokeAndStaysOpenWhenItCannotWrite) {
    house::layOut(platform::realPath(folder.path()));
    const platform::JumpingClock clock;
    const ScriptedAnswers answers;
    TestFinger finger;
    for (const char* kind : {"Shape", "Spline", "Connections", "Free Hand"}) {
        finger.touch("Select");
        finger.touch(kind);
        finger.takePicture(std::string("frmPointToPoint-") + kind);
    }
    finger.touch("Start");
    finger.drag({{3, 3}, {10, 9}, {20, 3}});
    // A folder of the same name takes the place of the data file, so that writing fails until it
    // is removed again.
    const QString file = platform::realPath(Defines::getPointToPointFile());
    finger.then([&] { EXPECT_TRUE(QFile::remove(file) && QDir().mkdir(file)); });
    // Nobody has touched Stop, so Sew itself has to end the stroke. After the failure the window
    // must stay open for the second Sew.
    finger.touch("Sew");
    finger.then([&] {
        EXPECT_EQ(answers.questions.size(), 1U);
        QDir().rmdir(file);
    });
    finger.touch("Sew");
    finger.walk([] { frmPointToPoint(42, 12).showModal(); });
    const Path sewn = readDataFile();
    ASSERT_GE(sewn.size(), 3U);
    expectPath({sewn.front(), sewn.back()}, {{3, 3}, {20, 3}}, 0.1);
}
