/*
 * Tests the editing commands on small drawings whose outcome can be worked out by hand. A test
 * puts segments into the top layer, selects vertices directly or with a box, runs a command and
 * compares the layer with a path, a selection string or measured extents. Layer, mirrors and
 * switches are global, so the steps within one test build on each other, while the fixture resets
 * the switches between tests. The helpers build curves, rings and tapped figures and measure the
 * turn at a joint, because joined ends alone do not show whether a line runs smoothly.
 */
#include "designers/editing/drawingBoard.h"
#include "designers/editing/extents.h"
#include "designers/editing/history.h"
#include "designers/editing/Mirroring.h"
#include "designers/editing/nodeEdits.h"
#include "designers/editing/sketching.h"
#include "designers/editing/transformBox.h"
#include "geometry/curves/arcFlattener.h"
#include "geometry/points/mathBasics.h"
#include "pattern/Flatten.h"
#include "pattern/mirrorImages.h"
#include "support/scriptedAnswers.h"

#include <cmath>
#include <numbers>

using namespace ArrayHandler;
using Boxors::BoxPoint;
using Boxors::Step;
using editing::BoxMode;
using editing::makeLine;
using editing::Place;

using Editing = DrawingBoard;

TEST_F(Editing, leavesNoTrimWhereLinesAreMeantToMeetAlsoInTheFile) {
    // The makers run in this order on the same global state, so a switch set by one still holds
    // for those after it. An ASSERT inside a maker leaves only that lambda, and the checks in the
    // loop below still run.
    const std::pair<const char*, std::function<void()>> designs[] = {
        {"a line drawn on",
         [] {
             draw({{0, 0}, {100.4F, 50.3F}});
             preferences::state.autoContinuous = false;
             addSketchSegment(editing::strokeStart(topLayer(), {108, 55}), {300, 0});
         }},
        {"a polygon",
         [] {
             FunStuff::state.polygonSides = 7;
             FunStuff::drawPolygons();
             // trims() compares neighbours in the list only, so the joint from the last segment
             // back to the first needs a check of its own.
             EXPECT_EQ(topLayer().back().vertex2(), topLayer().front().vertex1());
         }},
        {"a spiral", FunStuff::drawSpirals},
        {"a Bowditch curve", FunStuff::drawBowditch},
        {"half a motif",
         [] {
             draw({{-200, 0}, {-100, -150}, {0, -50}});
             Mirroring::quickMirrors(Mirroring::Preset::vertical);
             plotMirrors();
         }},
        {"a ring",
         [] {
             FunStuff::state.polyMirrorSides = 8;
             FunStuff::makePolygonMirrors();
             draw({mirrors()[0].vertex1(), {450, 150}, mirrors()[0].vertex2()});
             plotMirrors();
             // The closing point of the ring is reached through reflections, so it is compared by
             // distance and not bit by bit.
             EXPECT_NEAR(MyMath::distancePoints(topLayer().back().vertex2(), topLayer().front().vertex1()), 0,
                         0.001);
         }},
        {"a Hilbert curve", [] {
             FunStuff::state.hilbertLevel = 3;
             FunStuff::drawHilberts();
             // A Hilbert curve of level 3 visits 4 x 4 x 4 = 64 cells, and 63 mirrors join them.
             ASSERT_EQ(mirrors().size(), 63U);
             draw({mirrors()[0].vertex1(), {0, 0}, mirrors()[0].vertex2()});
             plotMirrors();
         }}};
    for (const auto& [name, make] : designs) {
        make();
        EXPECT_GT(topLayer().size(), 1U) << name;
        EXPECT_EQ(trims(), 0) << name;
        // Writing and reading must not pull apart ends that met in memory, so the joints are
        // counted a second time on what comes back from the file.
        ASSERT_TRUE(PatternFiler::writePatternFile(install.path("design.kpf")));
        PatternFiler::readPatternIntoLayer(install.path("design.kpf"));
        EXPECT_EQ(trims(), 0) << name << ", read again";
    }
}

// In the first path each node lies 42 from its neighbour, nearer than the 55 that the end at (39,
// 39) is moved further down. Reach alone would therefore merge nodes and leave segments without
// length; the path has to stay as it is.
TEST_F(Editing, snapsEndsWithoutEatingSegments) {
    editing::state.pointSnapOn = true;
    draw({{0, 0}, {30, 30}, {60, 60}});
    pointSnap();
    expectPath({{0, 0}, {30, 30}, {60, 60}});

    draw({{0, 0}, {200, 0}, {200, 200}, {39, 39}, {20, 50}});
    // The last segment is only 22 long and has to go first. Then (39, 39) is the end of the path
    // and can snap to the start at (0, 0), which closes the figure.
    dropShortEnd();
    pointSnap();
    expectPath({{0, 0}, {200, 0}, {200, 200}, {0, 0}});
}

TEST_F(Editing, takesTheNearestNodeUnderAFingertip) {
    editing::state.fingerReach = 65;
    draw({{0, 0}, {100, 0}, {200, 0}});
    topLayer()[1].SetLineType(Segment::spline);
    EXPECT_TRUE(findPointAt({133, 0}).isVertex()) << "the handle that lies there is not shown";
    clearPickedPoints();
    // The nearest node is 70 away, just beyond the reach of 65.
    EXPECT_FALSE(findPointAt({100, 70}));
    // Two nodes are within reach here: (100, 0) at a distance of 54 and (200, 0) at 63. The nearer
    // one wins, and only one of the two vertices that lie there is marked.
    const auto grab = findPointAt({145, 30});
    EXPECT_EQ(grab.place, (Place{100, 0}));
    EXPECT_EQ(selection(), "..x.");
    clearPickedPoints();

    // The box is drawn from its lower right to its upper left corner, so the order of the corners
    // must not matter. It takes both vertices at (100, 0), and that is why the joint holds when
    // the node moves.
    boxSelectSegments({110, 10}, {90, -10});
    moveSelectedPoints(movingSegments(), findPointAt({100, 0}), {100, 0}, {100, 80});
    expectPath({{0, 0}, {100, 80}, {200, 0}});
}

TEST_F(Editing, selectsSectionsAndRunsBetweenCorners) {
    // The path turns by about 6 degrees at (100, 0), 163 at (200, 10) and 79 at (0, 50). The
    // segment added after it starts elsewhere and forms a section of its own.
    draw({{0, 0}, {100, 0}, {200, 10}, {0, 50}, {0, 200}});
    addSketchSegment({500, 0}, {600, 0});
    editing::state.massSelection = editing::MassSelection::corners;
    boxSelectSegments({90, -5}, {110, 5});
    // The run ends before the start of the path and before the sharp turn at (200, 10), which
    // leaves the two vertices at (100, 0).
    EXPECT_EQ(selection(), ".xx.......");
    unselectAll();
    editing::state.massSelection = editing::MassSelection::sections;
    boxSelectSegments({90, -5}, {110, 5});
    EXPECT_EQ(selection(), "xxxxxxxx..");
    unselectSharpJoints();
    invertSelection();
    // Before the inversion only the two vertices at (200, 10) had been dropped from the first
    // section. The turn of 79 degrees at (0, 50) does not count as sharp.
    EXPECT_EQ(selection(), "...xx...xx");
}

TEST_F(Editing, insertsDeletesAndSimplifies) {
    draw({{0, 0}, {100, 0}, {100, 100}, {0, 100}, {0, 0}});
    selectAll();
    insertSegments();
    // Each corner is cut 20 before and 20 after the node, and a new segment bridges the cut. The
    // figure is closed, so the corner at its start is cut too and the path now begins at (20, 0).
    expectPath({{20, 0}, {80, 0}, {100, 20}, {100, 80}, {80, 100}, {20, 100}, {0, 80}, {0, 20}, {20, 0}});

    draw({{0, 0}, {100, 0}, {200, 0}});
    selectAll();
    insertSegments();
    // An open path keeps its two ends; only the node at 100 is replaced, by nodes at 80 and 120.
    expectPath({{0, 0}, {80, 0}, {120, 0}, {200, 0}});

    // As an arc the first segment may not be merged, although it lies in line with the others. The
    // two straight lines behind it become one from 80 to 200.
    topLayer()[0].SetLineType(Segment::arc);
    simplify();
    expectPath({{0, 0}, {80, 0}, {200, 0}});

    topLayer()[1].SelV1 = 1;
    moveStartPoint();
    // With the start moved to (80, 0), the former first segment now stands at position 1. Deleting
    // that one leaves the line from 80 to 200.
    topLayer()[1].selectSeg();
    deleteSegments();
    expectPath({{80, 0}, {200, 0}});

    // The lines lean about 1 degree to either side, little enough to become one. Towards the left
    // their directions are near 179 and -179 degrees, so a plain difference would give almost 360
    // instead of 2.
    for (const float way : {1.0F, -1.0F}) {
        draw({{0, 0}, {way * 150, 3}, {way * 300, 0}, {way * 450, 3}, {way * 600, 0}});
        simplify();
        expectPath({{0, 0}, {way * 600, 0}});
    }
}

TEST_F(Editing, smoothsWithoutTearingOrCollapsing) {
    draw({{0, 0}, {30, 30}, {60, 0}});
    // A single selected segment has no joint inside the selection, so there is nothing to smooth
    // and its ends must stay on their neighbours.
    topLayer()[1].selectSeg();
    smoothSelected();
    expectPath({{0, 0}, {30, 30}, {60, 0}});

    FunStuff::drawPolygons();
    const auto triangle = designs::copyOf(topLayer());
    smoothSelected();
    EXPECT_EQ(designs::copyOf(topLayer()), triangle);

    draw({{0, 0}, {30, 60}, {60, 0}, {90, 30}, {120, 0}});
    selectAll();
    smoothSelected();
    EXPECT_EQ(trims(), 0);
    // The peak comes down from 60 to 40, yet the layer as a whole has to keep its height of 60.
    EXPECT_NEAR(topLayer()[1].Vy1, 40, 0.1);
    EXPECT_NEAR(Boxors::getExtents().height(), 60, 0.01);
}

/// How far the thread turns there, in degrees.
static double turnAfter(std::size_t position) {
    std::vector<MyPoint> first, second;
    const auto layer = topLayer();
    // Each segment is broken into points, and the chords next to the joint stand in for the
    // tangents. This needs at least two points from each segment and segments that meet, since the
    // joint is taken from the second one. For the last position the following segment is the
    // first, which makes sense for closed figures only.
    arcFlattener::getLineTypesPoints(first, layer[position], 100);
    arcFlattener::getLineTypesPoints(second, layer[(position + 1) % layer.size()], 100);
    const MyPoint from = first[first.size() - 2], joint = second[0], to = second[1];
    const double turn =
        std::atan2(to.y - joint.y, to.x - joint.x) - std::atan2(joint.y - from.y, joint.x - from.x);
    // The difference of two directions can be nearly a full turn although the thread hardly bends:
    // from 170 to -170 degrees gives -340. The remainder folds it to 20.
    return std::abs(std::remainder(turn, 2 * std::numbers::pi)) * 180 / std::numbers::pi;
}

// Both handles are placed by the caller, whereas makeLine is given only the ends. For arcs the
// tests pass the same point for both handles.
static Segment curve(int type, MyPoint from, MyPoint handle, MyPoint nextHandle, MyPoint to) {
    Segment segment;
    segment.makeSeg(type, from.x, from.y, handle.x, handle.y, nextHandle.x, nextHandle.y, to.x, to.y, 0);
    return segment;
}

TEST_F(Editing, smoothsAStrokeOfAFingerAtOnce) {
    for (const int type : {Segment::spline, Segment::arc, Segment::parabola}) {
        std::vector<Segment> stroke;
        for (int x = -400; x < 400; x += 40) {
            const auto place = [](int at) {
                return Place::nearest({static_cast<float>(at), 150 * std::sin(at / 60.0F)}).point();
            };
            // The end of one segment and the start of the next go through the same rounding of the
            // same x, so the stroke has no trims to begin with.
            stroke.push_back(makeLine(place(x), place(x + 40), type));
        }
        setTopLayer(stroke);
        selectAll();
        const editing::Extents before = Boxors::getExtents();
        smoothSelected();
        EXPECT_EQ(trims(), 0);
        // Around x = 280 the chords of the stroke turn by about 77 degrees, and one pass has to
        // bring each joint below 2.5. The loop stops before the last segment because the stroke is
        // open and its end has no joint.
        for (std::size_t i = 0; i + 1 < topLayer().size(); ++i)
            EXPECT_LT(turnAfter(i), 2.5) << "type " << type << ", joint " << i;
        EXPECT_NEAR(Boxors::getExtents().width(), before.width(), 1);
        EXPECT_NEAR(Boxors::getExtents().height(), before.height(), 15);
    }
}

// Splines from tap to tap, sharing their nodes exactly. Fewer than two points give an empty list.
static std::vector<Segment> tapped(std::span<const MyPoint> points) {
    std::vector<Segment> curves;
    for (std::size_t i = 1; i < points.size(); ++i)
        curves.push_back(makeLine(points[i - 1], points[i], Segment::spline));
    return curves;
}

TEST_F(Editing, calmsTheTrembleOfAFinger) {
    std::vector<MyPoint> level;
    for (int i = 0; i < 20; ++i)
        level.push_back({static_cast<float>(40 * i), i % 2 == 0 ? -3.0F : 3.0F});
    setTopLayer(tapped(level));
    selectAll();
    smoothSelected();
    // The taps swing by 3 to either side, a height of 6. The first and last of the 19 segments are
    // left out of the measure, so that only the inside of the row is judged.
    EXPECT_LT(editing::extentsOf(topLayer().subspan(1, 17)).height(), 4);
}

TEST_F(Editing, smoothsTappedFiguresInTheirSize) {
    const std::vector<MyPoint> figures[] = {
        {{-300, -300}, {300, -300}, {300, 300}, {-300, 300}, {-300, -300}},
        {{-400, 0}, {0, -150}, {400, 0}, {0, 150}, {-400, 0}},
        {{12, 0}, {6, -11}, {-6, -11}, {-12, 0}, {-6, 11}, {6, 11}, {12, 0}}};
    std::vector<Segment> design;
    for (const auto& figure : figures)
        std::ranges::copy(tapped(figure), std::back_inserter(design));
    // All three figures go into one layer and are smoothed in one call, so the command has to tell
    // them apart where one ends and the next begins.
    setTopLayer(design);
    selectAll();
    smoothSelected();
    std::size_t start = 0;
    for (const auto& figure : figures) {
        // A figure repeats its first point at the end, so it has one segment fewer than points.
        // Reading it back at the same position relies on smoothing to keep the number of segments.
        const std::size_t count = figure.size() - 1;
        const auto was = editing::extentsOf(std::span(design).subspan(start, count));
        const auto is = editing::extentsOf(topLayer().subspan(start, count));
        // The large figures may change by 12. The small one is 24 wide, where 12 would be half its
        // size, so a fifth applies there: 4.8.
        EXPECT_NEAR(is.width(), was.width(), std::min(12.0F, was.width() / 5)) << "from segment " << start;
        EXPECT_NEAR(is.height(), was.height(), std::min(12.0F, was.height() / 5)) << "from segment " << start;
        start += count;
    }
}

TEST_F(Editing, keepsTappedRowsLevelAlsoWhenTheyGoOnAfterSmoothing) {
    const MyPoint rows[] = {{-400, -100}, {400, -100}, {400, 0},   {-400, 0},
                            {-400, 100},  {400, 100},  {400, 200}, {-400, 200}};
    const auto expectLevelRows = [] {
        // Rows stand at even positions and the short steps between them at odd ones.
        for (std::size_t i = 0; i < topLayer().size(); i += 2)
            EXPECT_LT(editing::extentsOf(topLayer().subspan(i, 1)).height(), 20) << "segment " << i;
        for (std::size_t i = 0; i + 1 < topLayer().size(); ++i)
            EXPECT_LT(turnAfter(i), 20) << "joint " << i;
    };
    setTopLayer(tapped(std::span(rows).first(4)));
    selectAll();
    smoothSelected();
    expectLevelRows();
    editing::state.drawLineType = Segment::spline;
    // The first new segment is the step from point 3 to point 4 and gets position 3, so the rows
    // stay at even positions. The second smoothing then runs over segments that were already
    // smoothed.
    for (std::size_t i = 4; i < std::size(rows); ++i)
        addSketchSegment(rows[i - 1], Place::nearest(rows[i]));
    selectAll();
    smoothSelected();
    expectLevelRows();
}

TEST_F(Editing, smoothsBentCurvesWithoutMovingTheirEnds) {
    const Segment wave = curve(Segment::spline, {0, 0}, {50, -40}, {150, -60}, {200, 0});
    const std::pair<const char*, std::vector<Segment>> designs[] = {
        {"two curves", {wave, curve(Segment::spline, {200, 0}, {220, 80}, {300, 120}, {400, 100})}},
        {"a line and a curve", {makeLine({-100, 20}, {0, 0}), wave}},
        {"a curve and an arc", {wave, curve(Segment::arc, {200, 0}, {280, 60}, {280, 60}, {300, 160})}}};
    for (const auto& [name, segments] : designs) {
        setTopLayer(segments);
        selectAll();
        // Makes sure there is a bend to smooth, or the check after the command would prove
        // nothing. The two curves, for example, meet at directions of about 50 and 76 degrees.
        ASSERT_GT(turnAfter(0), 5) << name;
        smoothSelected();
        EXPECT_LT(turnAfter(0), 1.5) << name;
        for (std::size_t i = 0; i < 2; ++i) {
            EXPECT_EQ(topLayer()[i].vertex1(), segments[i].vertex1()) << name;
            EXPECT_EQ(topLayer()[i].vertex2(), segments[i].vertex2()) << name;
        }
    }
}

TEST_F(Editing, smoothsLinesThatRunIntoACurveWithoutMovingTheirStart) {
    setTopLayer(std::vector{makeLine({-300, 0}, {-200, -200}), makeLine({-200, -200}, {-100, 100}),
                            makeLine({-100, 100}, {0, 100}), makeLine({0, 100}, {300, 0}, Segment::spline)});
    selectAll();
    smoothSelected();
    // The inner node between two lines has to move, which shows that smoothing took place at all;
    // the two ends of the whole path are compared exactly.
    EXPECT_NE(topLayer()[0].vertex2(), (MyPoint{-200, -200}));
    EXPECT_EQ(topLayer().front().vertex1(), (MyPoint{-300, 0}));
    EXPECT_EQ(topLayer().back().vertex2(), (MyPoint{300, 0}));
}

TEST_F(Editing, leavesWhatSmoothingWouldOnlySpoil) {
    const auto spline = [](MyPoint from, MyPoint handle, MyPoint nextHandle, MyPoint to) {
        return curve(Segment::spline, from, handle, nextHandle, to);
    };
    // The first design has no turn at its joints, since the handles lie in line with the
    // neighbouring lines. The scallops meet in a point where the direction changes by about 164
    // degrees, and rounding that would destroy the figure. The segments must come back exactly as
    // they were set.
    const std::pair<const char*, std::vector<Segment>> designs[] = {
        {"what is smooth",
         {makeLine({0, 0}, {100, 0}), spline({100, 0}, {170, 0}, {170, 100}, {100, 100}),
          makeLine({100, 100}, {0, 100})}},
        {"scallops",
         {spline({0, 0}, {5, -50}, {90, -55}, {100, 0}), spline({100, 0}, {105, -50}, {190, -55}, {200, 0})}},
        {"a loop",
         {makeLine({-200, 0}, {-1, 0}), spline({-1, 0}, {150, -180}, {-150, -180}, {1, 0}),
          makeLine({1, 0}, {200, 0})}},
        {"arcs",
         {curve(Segment::arc, {-200, 0}, {-213, -113}, {-213, -113}, {-100, -120}),
          curve(Segment::arc, {-100, -120}, {14, -82}, {14, -82}, {0, 40}), makeLine({0, 40}, {90, 60})}}};
    for (const auto& [name, segments] : designs) {
        setTopLayer(segments);
        selectAll();
        smoothSelected();
        EXPECT_EQ(designs::copyOf(topLayer()), segments) << name;
    }
}

TEST_F(Editing, snapsNodesExactlyButNotThoseOfOneSegment) {
    ScriptedAnswers answers;
    setTopLayer(std::array{makeLine({0, 0}, {100.4F, 0}), makeLine({90, 0}, {200, 0}, Segment::arc)});
    selectAll();
    // With everything selected, both nodes of one segment would fall on one point, so the command
    // refuses and tells why.
    snapNodes();
    EXPECT_EQ(answers.questions.at(0).title, "Snap not Allowed");
    // Only the inner nodes at 100.4 and 90 stay selected. The second moves onto the first, and the
    // tolerance of 0 shows that the fraction is kept.
    topLayer()[0].SelV1 = topLayer()[1].SelV2 = 0;
    snapNodes();
    expectPath({{0, 0}, {100.4F, 0}, {200, 0}}, 0);
}

TEST_F(Editing, stepsAboutTheMiddleOfTheSelection) {
    Boxors::steps.stepSize.units = 100;
    // The selection spans (0, 0) to (200, 100), so its middle is (100, 50), and y grows downwards.
    // Wider adds 25 on either side; smaller multiplies by 0.8, which takes the corner 100 left of
    // the middle to 80 left of it, x = 20.
    const std::tuple<Step, double, std::vector<MyPoint>> steps[] = {
        {Step::up, 0, {{0, -100}, {200, 0}}},
        {Step::wider, 0, {{-25, 0}, {225, 100}}},
        {Step::smaller, 0, {{20, 10}, {180, 90}}},
        {Step::turn, 90, {{150, -50}, {50, 150}}},
        {Step::flipAcross, 0, {{200, 0}, {0, 100}}}};
    for (const auto& [step, angle, path] : steps) {
        draw({{0, 0}, {200, 100}});
        selectAll();
        Boxors::stepTransform(step, angle);
        expectPath(path);
    }
    Boxors::copySelection();
    EXPECT_EQ(selection(), "..xx");
    Boxors::flipVertical();
    EXPECT_EQ(topLayer()[1].vertex1(), (MyPoint{250, 50}));

    draw({{0, 0}, {100, 0}, {200, 0}, {300, 0}});
    // The box takes the nodes at 100 and 200, but only the middle segment has both its vertices
    // selected. It alone is copied, and the selection passes to the copy.
    boxSelectSegments({90, -10}, {210, 10});
    Boxors::copySelection();
    EXPECT_EQ(selection(), "......xx");
}

static void drawRing(int type) {
    FunStuff::state.polygonSides = 8;
    FunStuff::drawPolygons();
    // Handles of this length make each side an eighth of a circle: 4/3 times the tangent of a
    // quarter of its 45 degrees. They are laid at right angles to the radius, which works because
    // the ring is centred on (0, 0).
    const double reach = type == Segment::spline ? 4.0 / 3 * std::tan(std::numbers::pi / 16) : 0;
    for (Segment& side : topLayer()) {
        side.SetLineType(type);
        if (type != Segment::spline) continue;
        side.Hx1 = static_cast<float>(side.Vx1 - reach * side.Vy1);
        side.Hy1 = static_cast<float>(side.Vy1 + reach * side.Vx1);
        side.Hx2 = static_cast<float>(side.Vx2 + reach * side.Vy2);
        side.Hy2 = static_cast<float>(side.Vy2 - reach * side.Vx2);
    }
    // Leaves the choice of the selected part to the box of the caller.
    unselectAll();
}

TEST_F(Editing, keepsTogetherWhatIsJoinedWhenAPartOfItChanges) {
    using Change = std::function<void()>;
    const Change warp = [] {
        Boxors::applyBoxors(BoxMode::warp);
        Boxors::dragBox(Boxors::hitBoxPoint({-410, -410}), {-410, -410}, {-500, -600});
        Boxors::applyEnvelope();
    };
    const std::pair<const char*, Change> changes[] = {
        {"turned", [] { Boxors::stepTransform(Step::turn, 15); }},
        {"enlarged", [] { Boxors::stepTransform(Step::larger); }},
        {"flipped", Boxors::flipHorizontal},
        {"warped", warp}};
    Boxors::steps.stepSize.units = 200;
    for (const int type : {Segment::line, Segment::spline, Segment::arc, Segment::parabola}) {
        for (const auto& [name, change] : changes) {
            SCOPED_TRACE(testing::Message() << name << ", of type " << type);
            drawRing(type);
            // Takes the nodes of the upper part only, so some segments are selected at one end.
            // Their free end must follow the change while the other stays.
            boxSelectSegments({-450, -450}, {450, -100});
            const auto before = designs::copyOf(topLayer());
            change();
            EXPECT_NE(designs::copyOf(topLayer()), before);
            EXPECT_EQ(trims(), 0);
            EXPECT_EQ(topLayer().back().vertex2(), topLayer().front().vertex1());
            EXPECT_EQ(topLayer()[1].vertex1(), before[1].vertex1()) << "this one is not selected";
            // The name is compared as text, since two character pointers would be compared by
            // address. Flipping a part of a ring does not keep it round, so that change is left
            // out.
            for (std::size_t i = 0; type == Segment::spline && name != std::string("flipped") && i < 8; ++i)
                EXPECT_LT(turnAfter(i), 4) << i;
        }
    }

    draw({{0, 0}, {100, 0}, {200, 100}});
    // Only one point is selected. It is its own middle, so turning and flipping may not move it at
    // all.
    boxSelectSegments({90, -10}, {110, 10});
    Boxors::stepTransform(Step::turn, 45);
    Boxors::flipVertical();
    expectPath({{0, 0}, {100, 0}, {200, 100}}, 0);
}

TEST_F(Editing, carriesTheSelectionIntoTheDraggedBox) {
    struct Drag {
        BoxMode mode;
        Place press, to;
        std::vector<MyPoint> path;
    };
    // The box stands 10 outside the drawing, at 100 to each side, and stretching works about its
    // middle: a side pulled from 100 to 200 doubles x. For skew, (-90, -90) lies a twentieth in
    // from the left and the top; there the left edge is at -5 and the row 105 wide, so x = -5 +
    // 5.25 = 0.25. In the warp only the 80 downwards counts: at the middle, 80 x 0.375 x 0.95 =
    // 28.5 takes 90 to 118.5.
    const Drag drags[] = {
        {BoxMode::stretch, {0, 0}, {30, -20}, {{-60, -110}, {30, 70}, {120, -110}}},
        {BoxMode::stretch, {100, 0}, {200, 0}, {{-180, -90}, {0, 90}, {180, -90}}},
        {BoxMode::stretch, {100, 100}, {200, 200}, {{-180, -180}, {0, 180}, {180, -180}}},
        {BoxMode::skew, {-100, -100}, {0, -100}, {{0.25F, -90}, {2.5F, 90}, {94.75F, -90}}},
        {BoxMode::warp, {33, 100}, {90, 180}, {{-90, -89.97F}, {0, 118.5F}, {90, -89.46F}}}};
    for (const Drag& drag : drags) {
        draw({{-90, -90}, {0, 90}, {90, -90}});
        selectAll();
        ASSERT_TRUE(Boxors::applyBoxors(drag.mode));
        const BoxPoint held = Boxors::hitBoxPoint(drag.press);
        Boxors::dragBox(held, drag.press, drag.to);
        // A move of the finger without any distance must not add to the drag.
        Boxors::dragBox(held, drag.to, drag.to);
        Boxors::applyEnvelope();
        expectPath(drag.path, 0.02F);
    }
    draw({{-500, -30}, {500, 30}});
    selectAll();
    Boxors::applyBoxors(BoxMode::stretch);
    Boxors::dragBox(Boxors::hitBoxPoint({510, 40}), {510, 40}, {510, 40});
    Boxors::applyEnvelope();
    expectPath({{-500, -30}, {500, 30}}, 0.001F);

    draw({{0, 0}, {100, 0}});
    selectAll();
    // A level line has no height to stretch, so no box is opened and the mode stays as it was.
    EXPECT_FALSE(Boxors::applyBoxors(BoxMode::stretch));
    EXPECT_EQ(editing::state.designMode, editing::Mode::edit);
}

TEST_F(Editing, keepsMirrorsSound) {
    Mirroring::redoMirror();
    EXPECT_TRUE(mirrors().empty());

    Mirroring::quickMirrors(Mirroring::Preset::cross);
    // The pick has to take the ends of all mirrors that meet there, or the move would pull the
    // cross apart.
    ASSERT_TRUE(Mirroring::findMirrorPointAt({5, 5}));
    Mirroring::moveSelectedMirrorPoints({0, 0}, {50, 0});
    clearPickedPoints();
    for (const Segment& mirror : mirrors())
        EXPECT_EQ(mirror.vertex2(), (MyPoint{50, 0}));

    Mirroring::selectAllMirrors();
    Mirroring::setAlternatingFlipped();
    EXPECT_THAT((std::array{mirrors()[0].linetype, mirrors()[1].linetype, mirrors()[2].linetype}),
                testing::ElementsAre(7, 6, 5));
    Mirroring::undoMirror();
    Mirroring::redoMirror();
    EXPECT_EQ(mirrors().size(), 4U);
    Mirroring::deleteSelectedMirrors();
    Mirroring::redoMirror();
    EXPECT_TRUE(mirrors().empty());

    FunStuff::state.matrixColumns = 2;
    FunStuff::makeMatrixMirrors();
    EXPECT_EQ(mirrors()[1].vertex2(), (MyPoint{200, 100})) << "four inches on";

    ScriptedAnswers answers;
    FunStuff::state.hilbertLevel = 9;
    FunStuff::drawHilberts();
    // The curve leaves room for exactly one more mirror. The next is refused, and a single
    // question is expected in all.
    EXPECT_TRUE(Mirroring::addMirror({}, {1, 1}, Segment::singleMirror));
    EXPECT_FALSE(Mirroring::addMirror({}, {1, 1}, Segment::singleMirror));
    EXPECT_EQ(answers.questions.size(), 1U);
}

TEST_F(Editing, flattensUnlessThatIsTooMuch) {
    setTopLayer(designs::allTypes());
    flattenCurves();
    EXPECT_EQ(topLayer().size(), 77U);
    EXPECT_EQ(trims(), 1);

    ScriptedAnswers answers;
    // So many curves would grow into far more lines. The command then has to leave the layer whole
    // instead of flattening a part of it.
    setTopLayer(std::vector(20'001, designs::allTypes()[1]));
    flattenCurves();
    EXPECT_EQ(topLayer().size(), 20'001U);
    EXPECT_EQ(answers.questions.at(0).title, "Pattern Size Over Limit");
}

TEST_F(Editing, resumesWhatWasNeverEnded) {
    ScriptedAnswers answers({"Yes", "Cancel"});
    editing::beginHistory();
    draw({{0, 0}, {100, 50}});
    editing::saveStep();
    selectAll();
    editing::saveStep();
    EXPECT_EQ(state.undoStack.stackPointer(), 2) << "a selection is no step";

    // Emptying the designer without endHistory stands for a program that stopped in the middle of
    // work; the history is still in the install folder. The first answer takes it up again.
    designer.reset();
    EXPECT_TRUE(editing::beginHistory());
    expectPath({{0, 0}, {100, 50}});

    designer.reset();
    EXPECT_FALSE(editing::beginHistory());
    // The second answer declines to resume, yet the earlier work can still be reached by undo.
    editing::undoStep();
    expectPath({{0, 0}, {100, 50}});

    editing::endHistory();
    editing::beginHistory();
    // After a proper end there is nothing to resume, so the count stays at the two questions from
    // before.
    EXPECT_EQ(answers.questions.size(), 2U);
}
