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
        {"a Hilbert curve", [] {
             FunStuff::state.hilbertLevel = 3;
             FunStuff::drawHilberts();
             ASSERT_EQ(mirrors().size(), 63U);
             draw({mirrors()[0].vertex1(), {0, 0}, mirrors()[0].vertex2()});
             plotMirrors();
         }}};
    for (const auto& [name, make] : designs) {
        make();
        EXPECT_GT(topLayer().size(), 1U) << name;
        EXPECT_EQ(trims(), 0) << name;
        ASSERT_TRUE(PatternFiler::writePatternFile(install.path("design.kpf")));
        PatternFiler::readPatternIntoLayer(install.path("design.kpf"));
        EXPECT_EQ(trims(), 0) << name << ", read again";
    }
}

TEST_F(Editing, snapsEndsWithoutEatingSegments) {
    editing::state.pointSnapOn = true;
    draw({{0, 0}, {30, 30}, {60, 60}});
    pointSnap();
    expectPath({{0, 0}, {30, 30}, {60, 60}});

    draw({{0, 0}, {200, 0}, {200, 200}, {39, 39}, {20, 50}});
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
    EXPECT_FALSE(findPointAt({100, 70}));
    const auto grab = findPointAt({145, 30});
    EXPECT_EQ(grab.place, (Place{100, 0}));
    EXPECT_EQ(selection(), "..x.");
    clearPickedPoints();

    boxSelectSegments({110, 10}, {90, -10});
    moveSelectedPoints(movingSegments(), findPointAt({100, 0}), {100, 0}, {100, 80});
    expectPath({{0, 0}, {100, 80}, {200, 0}});
}

TEST_F(Editing, selectsSectionsAndRunsBetweenCorners) {
    draw({{0, 0}, {100, 0}, {200, 10}, {0, 50}, {0, 200}});
    addSketchSegment({500, 0}, {600, 0});
    editing::state.massSelection = editing::MassSelection::corners;
    boxSelectSegments({90, -5}, {110, 5});
    EXPECT_EQ(selection(), ".xx.......");
    unselectAll();
    editing::state.massSelection = editing::MassSelection::sections;
    boxSelectSegments({90, -5}, {110, 5});
    EXPECT_EQ(selection(), "xxxxxxxx..");
    unselectSharpJoints();
    invertSelection();
    EXPECT_EQ(selection(), "...xx...xx");
}

TEST_F(Editing, insertsDeletesAndSimplifies) {
    draw({{0, 0}, {100, 0}, {200, 0}});
    selectAll();
    insertSegments();
    expectPath({{0, 0}, {80, 0}, {120, 0}, {200, 0}});

    topLayer()[0].SetLineType(Segment::arc);
    simplify();
    expectPath({{0, 0}, {80, 0}, {200, 0}});

    topLayer()[1].SelV1 = 1;
    moveStartPoint();
    topLayer()[1].selectSeg();
    deleteSegments();
    expectPath({{80, 0}, {200, 0}});
}

TEST_F(Editing, smoothsWithoutTearingOrCollapsing) {
    draw({{0, 0}, {30, 30}, {60, 0}});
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
    EXPECT_NEAR(topLayer()[1].Vy1, 40, 0.1);
    EXPECT_NEAR(Boxors::getExtents().height(), 60, 0.01);
}

TEST_F(Editing, smoothsTheCornersOfCurvesAndNothingElse) {
    const auto curve = [](MyPoint from, MyPoint handle, MyPoint nextHandle, MyPoint to) {
        Segment spline;
        spline.makeSeg(Segment::spline, from.x, from.y, handle.x, handle.y, nextHandle.x, nextHandle.y, to.x,
                       to.y, 0);
        return spline;
    };
    const Segment bend = curve({100, 0}, {170, 0}, {170, 100}, {100, 100});
    const Segment way = makeLine({0, 0}, {100, 0}), back = makeLine({100, 100}, {0, 100});
    const std::pair<const char*, std::vector<Segment>> designs[] = {
        {"a zigzag of curves",
         {curve({0, 0}, {10, 20}, {20, 40}, {30, 60}), curve({30, 60}, {40, 40}, {50, 20}, {60, 0}),
          curve({60, 0}, {70, 10}, {80, 20}, {90, 30})}},
        {"a loop",
         {makeLine({-200, 0}, {-1, 0}), curve({-1, 0}, {150, -180}, {-150, -180}, {1, 0}),
          makeLine({1, 0}, {200, 0})}},
        {"a bend before a corner", {way, bend, back, makeLine({0, 100}, {0, 50})}}};
    for (const auto& [name, segments] : designs) {
        setTopLayer(segments);
        selectAll();
        const editing::Extents before = Boxors::getExtents();
        smoothSelected();
        EXPECT_NEAR(Boxors::getExtents().width(), before.width(), 0.01) << name;
        EXPECT_NEAR(Boxors::getExtents().height(), before.height(), 0.01) << name;
        for (std::size_t i = 1; i < 3; ++i) {
            const Segment &first = topLayer()[i - 1], &second = topLayer()[i];
            const MyPoint from = first.linetype == Segment::line ? first.vertex1() : first.handle2();
            const MyPoint to = second.linetype == Segment::line ? second.vertex2() : second.handle1();
            EXPECT_NEAR(
                MyMath::distancePoints(from, second.vertex1()) + MyMath::distancePoints(second.vertex1(), to),
                MyMath::distancePoints(from, to), 0.01)
                << name << ", joint " << i;
        }
    }

    const std::vector<Segment> smooth{way, bend, back};
    const std::vector<Segment> arches{curve({0, 0}, {5, -50}, {90, -55}, {100, 0}),
                                      curve({100, 0}, {105, -50}, {190, -55}, {200, 0})};
    for (const auto& segments : {smooth, arches}) {
        setTopLayer(segments);
        selectAll();
        smoothSelected();
        EXPECT_EQ(designs::copyOf(topLayer()), designs::copyOf(segments));
    }
}

TEST_F(Editing, smoothsTheNotchBetweenArcs) {
    const auto arc = [](MyPoint from, MyPoint middle, MyPoint to) {
        Segment segment;
        segment.makeSeg(Segment::arc, from.x, from.y, middle.x, middle.y, middle.x, middle.y, to.x, to.y, 0);
        return segment;
    };
    const auto notch = [] {
        std::vector<MyPoint> first, second;
        arcFlattener::getArc(first, topLayer()[0], 100);
        arcFlattener::getArc(second, topLayer()[1], 100);
        const MyPoint before = first[first.size() - 2], joint = second[0], after = second[1];
        const double turn = std::atan2(after.y - joint.y, after.x - joint.x) -
                            std::atan2(joint.y - before.y, joint.x - before.x);
        return std::abs(std::remainder(turn, 2 * std::numbers::pi));
    };
    setTopLayer(
        std::array{arc({-200, 0}, {-213, -113}, {-100, -120}), arc({-100, -120}, {14, -82}, {0, 40})});
    selectAll();
    const double before = notch();
    const editing::Extents size = Boxors::getExtents();
    smoothSelected();
    EXPECT_LT(notch(), before / 2);
    EXPECT_NEAR(Boxors::getExtents().width(), size.width(), 10);
    EXPECT_NEAR(Boxors::getExtents().height(), size.height(), 10);
}

TEST_F(Editing, snapsNodesExactlyButNotThoseOfOneSegment) {
    ScriptedAnswers answers;
    setTopLayer(std::array{makeLine({0, 0}, {100.4F, 0}), makeLine({90, 0}, {200, 0}, Segment::arc)});
    selectAll();
    snapNodes();
    EXPECT_EQ(answers.questions.at(0).title, "Snap not Allowed");
    topLayer()[0].SelV1 = topLayer()[1].SelV2 = 0;
    snapNodes();
    expectPath({{0, 0}, {100.4F, 0}, {200, 0}}, 0);
}

TEST_F(Editing, stepsAboutTheMiddleOfTheSelection) {
    Boxors::steps.stepSize.units = 100;
    const std::tuple<Step, double, std::vector<MyPoint>> steps[] = {
        {Step::up, 0, {{0, -100}, {200, 0}}},
        {Step::wider, 0, {{-25, 0}, {225, 100}}},
        {Step::smaller, 0, {{25, 12.5}, {175, 87.5}}},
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
    boxSelectSegments({90, -10}, {210, 10});
    Boxors::copySelection();
    EXPECT_EQ(selection(), "......xx");
}

TEST_F(Editing, carriesTheSelectionIntoTheDraggedBox) {
    struct Drag {
        BoxMode mode;
        Place press, to;
        std::vector<MyPoint> path;
    };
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
        Boxors::dragBox(held, drag.to, drag.to);
        Boxors::applyEnvelope();
        expectPath(drag.path, 0.02F);
    }
    draw({{0, 0}, {100, 0}});
    selectAll();
    EXPECT_FALSE(Boxors::applyBoxors(BoxMode::stretch));
    EXPECT_EQ(editing::state.designMode, editing::Mode::edit);
}

TEST_F(Editing, keepsMirrorsSound) {
    Mirroring::redoMirror();
    EXPECT_TRUE(mirrors().empty());

    Mirroring::quickMirrors(Mirroring::Preset::cross);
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
    EXPECT_EQ(mirrors()[1].vertex2(), (MyPoint{10, 100}));

    ScriptedAnswers answers;
    FunStuff::state.hilbertLevel = 9;
    FunStuff::drawHilberts();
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

    designer.reset();
    EXPECT_TRUE(editing::beginHistory());
    expectPath({{0, 0}, {100, 50}});

    designer.reset();
    EXPECT_FALSE(editing::beginHistory());
    editing::undoStep();
    expectPath({{0, 0}, {100, 50}});

    editing::endHistory();
    editing::beginHistory();
    EXPECT_EQ(answers.questions.size(), 2U);
}
