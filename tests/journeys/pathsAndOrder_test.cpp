/*
 * Walks through the program by touches and typed names, and checks the order and the direction in
 * which a path is sewn: copies along an arc or a line, lettering, loose imported lines and a
 * reversed pattern. State that the screen does not show is read inside then(), which puts the
 * check between the touches around it, and go() closes each test. runsOf() boils the plotted lines
 * down to unbroken stretches, so that a needle jump shows up as one run more.
 */
#include "designers/pointToPoint/dataFile.h"
#include "journeys/Journey.h"
#include "machines/SewParameters.h"
#include "pattern/files/OlvendPattern.h"
#include "pattern/plot/plotObject.h"

namespace {

/// What is to be sewn without lifting the needle.
std::vector<PlotLine> runsOf(const std::vector<PlotLine>& lines) {
    // Each run is kept as a single PlotLine from its first start to its latest end. Lines
    // (0,0)-(1,0), (1,0)-(1,1) and (5,5)-(6,5) give two runs, (0,0)-(1,1) and (5,5)-(6,5); no
    // lines give no runs.
    std::vector<PlotLine> runs;
    for (const PlotLine& line : lines) {
        // The test for empty comes first because back() needs an element. A gap of up to 0.003
        // still counts as joined.
        if (runs.empty() || MyMath::distancePoints(runs.back().end(), line.start()) > 0.003)
            runs.push_back(line);
        runs.back().x2 = line.x2;
        runs.back().y2 = line.y2;
    }
    return runs;
}

}  // namespace

TEST_F(Journey, sewsAGarlandAlongAnArcWithoutAJump) {
    plugInCarriage();
    touch("Point to Point");
    touch("No");
    touch("Select");
    touch("Arc");
    touch("Mid");
    touchAt({21, 2.5});
    setNumber("Patterns", "5");
    touch("Pattern");
    touch("Choose a Pattern");
    chooseFile("Star Garland");
    expectText("5 copies");
    takePicture("frmPointToPoint-pattern");
    touch("Copies");
    touch("Alternate");
    touch("Flip");
    touch("Vertical");
    takePicture("frmPointToPoint-copies");
    touch("Path");
    takePicture("frmPointToPoint-arc");
    touch("Sew");
    expectWindow("frmRovanta");
    takePicture("frmRovanta-garland");
    then([] {
        EXPECT_EQ(SewParameters::shared().placementMethod, "Four Points");
        EXPECT_EQ(SewParameters::shared().fillMethod, "Center");
        const auto runs = runsOf(plotObject::shared().stitchAry.lines);
        // A wrong count leaves the lambda here, so runs[0] is read only when it exists. The ends
        // expected below lie 12.6 to either side of x = 21, where Mid was touched.
        ASSERT_EQ(runs.size(), 1U);
        EXPECT_LT(MyMath::distancePoints(runs[0].start(), {8.4F, 6}), 0.05);
        EXPECT_LT(MyMath::distancePoints(runs[0].end(), {33.6F, 6}), 0.05);
    });
    sewAsShown();
    go();
}

TEST_F(Journey, reopensALineOfCopiesAndGoesOnToAConnection) {
    const auto mark = [this](QPointF place, std::string_view button) {
        touchAt(place);
        touch(button);
    };
    touch("Point to Point");
    touch("Select");
    touch("Line");
    mark({3, 6}, "Start Point");
    mark({39, 6}, "End Point");
    setNumber("Patterns", "3");
    touch("Pattern");
    touch("Choose a Pattern");
    chooseFile("Star Garland");
    touch("Sew");
    expectWindow("frmRovanta");
    touch("Back");
    touch("Point to Point");
    expectText("3 copies");
    touch("Select");
    touch("Connections");
    mark({2, 10}, "Start Slope");
    mark({6, 6}, "StartPoint");
    mark({30, 6}, "End Point");
    mark({34, 10}, "End Slope");
    takePicture("frmPointToPoint-targets");
    touch("Spline");
    takePicture("frmPointToPoint-connection");
    touch("Sew");
    expectWindow("frmRovanta");
    // Going back in and sewing again without touching the path shows that the connection was kept;
    // the data file is read only after this second round.
    for (const char* step : {"Back", "Point to Point", "Sew"})
        touch(step);
    expectWindow("frmRovanta");
    then([] { EXPECT_EQ(pointToPoint::readDataFile().size(), 101U); });
    go();
}

TEST_F(Journey, sewsAWordAsClosedFigures) {
    plugInCarriage();
    touch("Advanced");
    touch("Fonts");
    touch("All Fonts");
    touch("DejaVu Sans");
    takePicture("frmFontSelect-chosen");
    touch("OK");
    for (const char* key : {"Bold", "l", "o", "v", "e"})
        touch(key);
    takePicture("frmFontPad-word");
    touch("Placement");
    saveAs("Love");
    touch("No");
    expectWindow("frmPlacement");
    touch("Sew");
    touch("Yes");  // where it lies
    expectWindow("frmRovanta");
    then([] {
        // A closed outline returns to its start, so its run has almost no length. The l and the v
        // have one outline, the o and the e an outer and an inner one: 1 + 2 + 1 + 2 = 6.
        const auto figures = runsOf(plotObject::shared().stitchAry.lines);
        EXPECT_EQ(figures.size(), 6U);
        for (const PlotLine& figure : figures)
            EXPECT_LT(figure.length(), 0.01);
    });
    sewAsShown();
    go();
}

TEST_F(Journey, handsLetteringToTheScreenThatAskedForIt) {
    const auto letter = [this](std::string_view key, const std::string& name) {
        // The list type is spelled out because literals and a string_view stand side by side, from
        // which the loop could not deduce one type.
        for (const std::string_view each :
             std::initializer_list<std::string_view>{"Plug-ins", "Fonts", key, "OK", "Yes"})
            touch(each);
        saveAs(name);
        expectText(name);
        takePicture("lettering-" + name);
    };
    touch("Quilt Layout");
    touch("More");
    letter("a", "InLayout");
    touch("Back");
    touch("Open a Pattern");
    // Needs the pattern that the first round of lettering saved.
    chooseFile("InLayout");
    letter("b", "InPlacement");
    touch("Back");
    touch("Pantograph");
    touch("More");
    letter("c", "InRows");
    go();
}

TEST_F(Journey, putsAnImportOfThreeLooseLinesInOrder) {
    std::string drawing = "0\nSECTION\n2\nENTITIES\n";
    // Three level lines from x = 0 to x = 6 at heights 0, 2 and 4. They share no end, hence the
    // three sections expected at first.
    for (const char* y : {"0", "2", "4"})
        drawing += std::string("0\nLINE\n8\n0\n10\n0\n20\n") + y + "\n11\n6\n21\n" + y + "\n";
    folder.add(R"(Patterns\Block\Lines.dxf)", drawing + "0\nENDSEC\n0\nEOF\n");
    touch("Quilt Layout");
    touch("Read Pattern");
    chooseFile(R"(Block\Lines)");
    touch("Yes");
    expectText("3 sections");
    // These are the left ends of the lines at heights 4 and 0, since y changes its sign on import.
    // Joining them leaves two sections.
    touchAt({0, -4});
    touchAt({0, 0});
    touch("Auto Reverse");
    touch("Undo");
    touch("Redo");
    takePicture("frmOptimize-import");
    touch("Check for Breaks");
    touch("Animate");
    touch("Yes");
    touch("No");
    expectText("2 sections");
    touch("Done");
    saveAs("Tidy");
    expectWindow("frmMorvane");
    expectText("Tidy");
    then([&] {
        EXPECT_EQ(OlvendPattern::readKPFtoPoints(folder.path(R"(Patterns\Block\Tidy.kpf)")),
                  (std::vector<MyPoint>{{6, -4}, {0, -4}, {0, 0}, {6, 0}, breakPoint, {6, -2}, {0, -2}}));
    });
    go();
}

TEST_F(Journey, turnsAPatternRoundOnTheSewingScreen) {
    touch("Options");
    touch("Open straight on the sewing screen");
    touch("OK");
    touch("Open a Pattern");
    chooseFile(R"(Continous Line\Bedspring)");
    expectWindow("frmRovanta");
    std::vector<PlotLine> before;
    // Taken before Reverse All, as the plot is compared with its own earlier state.
    then([&] { before = plotObject::shared().aryA.lines; });
    touch("Optimize");
    touch("Reverse All");
    touch("Save");
    saveAs("Backwards");
    touch("Done");
    expectWindow("frmRovanta");
    then([&] {
        const auto& after = plotObject::shared().aryA.lines;
        ASSERT_EQ(after.size(), before.size());
        EXPECT_LT(MyMath::distancePoints(after.front().start(), before.back().end()), 0.001);
        const auto copy =
            OlvendPattern::readKPFtoPoints(folder.path(R"(Patterns\Continous Line\Backwards.kpf)"));
        ASSERT_FALSE(copy.empty());
        EXPECT_LT(MyMath::distancePoints(copy.front(), before.back().end()), 0.001);
    });
    go();
}
