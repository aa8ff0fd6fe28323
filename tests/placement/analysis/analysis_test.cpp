/*
 * Checks what is worked out about a pattern when it is loaded: its nature, type, normalised
 * points, edge points, hull and the shapes that fit around it. Patterns are written as lists, with
 * ":" between places and "#" for a break, and analysed() turns such a list into a loaded pattern.
 * Normalised points lie around 0,0 and are divided by the larger of width and height, so the
 * longer side runs from -.5 to .5. The last test goes through the same steps on the screen, by
 * pressing its buttons and reading pixels.
 */
#include "core/asking/fileDialog.h"
#include "pattern/plot/plotDisplay.h"
#include "placement/analysis/analysisReports.h"
#include "placement/analysis/frmPatternCharacterization.h"
#include "placement/box/placing.h"
#include "support/ModalWindow.h"

#include <QPlainTextEdit>
#include <QTest>

#include <gmock/gmock.h>

namespace placing {
namespace {

using Analysis = Placing;
using testing::HasSubstr;

PatternCharacterization analysed(std::string_view list) {
    PatternCharacterization pattern;
    pattern.loadPattern(pointsOf(list), true);
    return pattern;
}

TEST_F(Analysis, TellsNatureAndTypeAndNormalises) {
    // In the first case the width of 10 is the larger side and the middle is 5,2. So 0,1 becomes
    // -.5,-.1, and the points are turned round to begin at the left. An end 0.05 from the start
    // counts as closed and is moved onto it, while one 0.5 away is left where it is. A break of
    // 0.005 within a straight line vanishes, one of 1 stays. A pattern without any size keeps its
    // points as they are.
    const struct {
        const char *pattern, *nature, *type, *normal;
    } cases[] = {
        {"10,0:5,4:0,1", "OPEN", "STANDARD", "-.5,-.1:0,.2:.5,-.2"},
        {"0,0:10,4:10,0:0.05,0", "CLOSED", "STANDARD", "-.5,-.2:.5,.2:.5,-.2:-.5,-.2"},
        {"0,0:10,4:10,0:0.5,0", "SEMICLOSED", "STANDARD", "-.5,-.2:.5,.2:.5,-.2:-.45,-.2"},
        {"0,0:10,0.4:20,0", "OPEN", "STANDARD", "-.5,-.01:0,.01:.5,-.01"},
        {"0,0:4,0:#:4.005,0:10,0", "OPEN", "HLINE", "-.5,0:.5,0"},
        {"0,0:4,0:#:5,0:10,0", "OPEN", "HLINE", "-.5,0:-.1,0:#:0,0:.5,0"},
        {"3,9:3,1", "OPEN", "VLINE", "0,.5:0,-.5"},
        {"10,0:0,5", "OPEN", "UDIAG", "-.5,.25:.5,-.25"},
        {"0,0:9,3:1,0.3333", "OPEN", "DDIAG", "-.5,-.167:.5,.167:-.389,-.13"},
        {"2,2:2,2", "EMPTY", "VLINE", "2,2:2,2"},
        {"#", "EMPTY", "STANDARD", ""},
    };
    for (const auto& [list, nature, type, normal] : cases) {
        SCOPED_TRACE(list);
        const auto pattern = analysed(list);
        EXPECT_EQ(wordFor(pattern.nature()), nature);
        EXPECT_EQ(wordFor(pattern.typeOfPattern()), type);
        EXPECT_TRUE(lieAt(pattern.getNormalSourceList(), normal));
    }
}

TEST_F(Analysis, KeepsTheCurvesOfABorderHoweverItWasDrawn) {
    // A wave 40 long and 0.5 to either side, with 20 steps to each of its curves. Normalised, it
    // is only 0.0125 high to either side, so dropping points by too coarse a measure would flatten
    // it into a line.
    Points lengthwise, upright;
    for (int i = 0; i <= 800; ++i) {
        const float along = 0.05F * static_cast<float>(i);
        const float across = 0.5F * std::sin(2 * MyMath::toSingle(MyMath::pi) * along);
        lengthwise.push_back({along, across});
        upright.push_back({across, along});
    }
    const auto pointsLeftOf = [](const Points& border) {
        return analysed(PointListUtils::pointArrayToList(border)).getNormalSourceList().size();
    };
    // More than half of the 801 points have to survive, and the same number whichever way the
    // border runs.
    EXPECT_GT(pointsLeftOf(lengthwise), 400U);
    EXPECT_EQ(pointsLeftOf(upright), pointsLeftOf(lengthwise));
}

TEST_F(Analysis, CutsALoopAtItsEdgePoints) {
    developerSettings::state.developmentMode = true;
    const auto square = analysed("0,0:4,0:4,4:0,4:0,0");
    // The loop was drawn from a corner but now starts at the middle of its left side. The middles
    // of the other sides are put in as well, so 4 corners, 4 middles and the repeated start make 9
    // points.
    EXPECT_TRUE(
        lieAt(square.getNormalSourceList(), "-.5,0:-.5,-.5:0,-.5:.5,-.5:.5,0:.5,.5:0,.5:-.5,.5:-.5,0"));
    EXPECT_EQ(square.getCharacteristics(),
              "<NATURE>CLOSED</NATURE>\r\n<TYPE>STANDARD</TYPE>\r\n<WINDING>LTRB</WINDING>\r\n"
              "<RLALIGNMENT>Z</RLALIGNMENT>\r\n<TBALIGNMENT>Z</TBALIGNMENT>");
    // The edge points are listed in the order left, top, right, bottom, with top at the smaller y.
    // This loop passes them in that very order, hence LTRB.
    EXPECT_THAT(analysisReports::getReport(square), HasSubstr("\r\n   -0.5,0:0,-0.5:0.5,0:0,0.5\r\n"));

    // No line across meets it on both sides.
    const auto askew = analysed("3,0:0,1:1,4:4,3:3,0");
    // The outermost points are corners here, so none is added and the list merely starts at the
    // left one. The way then leads over the largest y first, which gives LBRT. The left corner
    // lies at -.25 and the right one at .25, not at one height.
    EXPECT_TRUE(lieAt(askew.getNormalSourceList(), "-.5,-.25:-.25,.5:.5,.25:.25,-.5:-.5,-.25"));
    EXPECT_THAT(askew.getCharacteristics(), HasSubstr("LBRT</WINDING>\r\n<RLALIGNMENT>Y<"));
}

TEST_F(Analysis, ReportsWhatItHasDropped) {
    // The figures are one less than the number of places, as lines are. Five places give 4; 5,0
    // and 10,2 lie on straight lines and are dropped, and the three that remain give 2, which is
    // half.
    EXPECT_EQ(analysisReports::MakeReport(analysed("0,0:5,0:10,0:10,2:10,4")),
              "Source Points:     4\r\nReduced Points:    2\r\nPercent Reduction: 50%\r\n\r\n"
              "Width:             10\r\nHeight:            4\r\n\r\n"
              "Nature:            OPEN\r\nType:              STANDARD");
}

TEST_F(Analysis, ShortensAHullByItsShortestSide) {
    ShortenedHulls hulls;
    // The shortest side runs from 0,0.2 to 0.2,0. Taking it out lets its neighbours run on until
    // they meet at 0,0, so five corners become four.
    hulls.makeShortestHullList(pointsOf("0.2,0:10,0:8,6:0,7:0,0.2"));
    const auto simple = hulls.getSimpleConvexHull();
    EXPECT_TRUE(lieAt({simple.begin(), simple.end()}, "10,0:8,6:0,7:0,0"));
    EXPECT_EQ(hulls.getShortenedHullList(2).size(), 3U);
    EXPECT_TRUE(hulls.getShortenedHullList(5).empty());
}

TEST_F(Analysis, FitsAShapeAroundAPatternAsOftenAsAsked) {
    BoundingBoxes boxes;
    // The pattern is 4 by 2 around 12,11, so once centred it reaches 2 across and 1 down. A block
    // fits it exactly. On point, the corner 2,1 has to lie on a side, which puts the tips at 2 + 1
    // = 3. A name that is no shape gives no corners, and the steps below must cope with that.
    boxes.loadPattern(pointsOf("10,10:14,10:#:14,12:10,12"));
    for (const auto& [name, corners] : {std::pair("BLOCK", "-2,-1:2,-1:2,1:-2,1"),
                                        std::pair("ONPOINT", "0,-3:3,0:0,3:-3,0"), std::pair("POLY:x", "")}) {
        boxes.loadBBox(BoundingBoxes::makeInitBox(name));
        boxes.centerBoxes(true);
        boxes.wrapPattern();
        boxes.fitTheBox();
        EXPECT_TRUE(lieAt(boxes.getBox(), corners));
    }
}

TEST_F(Analysis, ItsScreenShowsShellEdgePointsAndAMovedCopy) {
    developerSettings::state.developmentMode = true;
    const std::string path = select(QStringLiteral("Block/Lace Doily.kpf"));
    // Stands in for the file dialog and answers with the path at once. It holds the path by
    // reference, so the previous function has to be put back before this test ends.
    const auto previous =
        std::exchange(fileDialog::windows.fileAccess, [&] { fileDialog::state.fileDialogResult = path; });
    frmPatternCharacterization form;
    form.setWindowState({});
    form.resize(1280, 800);
    form.show();
    QCoreApplication::processEvents();
    auto* picture = form.findChild<PictureBox*>();
    // Goes through the picture's own scale, so that the places asked for below do not depend on
    // the size of the window.
    const auto colourAt = [&](MyPoint point) {
        const QPoint pixel = picture->picture().toPixel(point.x, point.y);
        return picture->picture().pixel(pixel.x(), pixel.y());
    };

    // Pressed once before there is a pattern, which must do no harm.
    press(form, "Get Shell");
    press(form, "Read Pattern");
    fileDialog::windows.fileAccess = previous;
    EXPECT_THAT(form.findChild<QPlainTextEdit*>()->toPlainText().toStdString(), HasSubstr("CLOSED"));
    press(form, "Get Shell");
    // The place 0.5,0 is the right edge of the normalised pattern. The shell passes through it,
    // and the edge point is later drawn over it in another colour.
    EXPECT_EQ(colourAt({0.5F, 0}), plotColours::guide);
    press(form, "Plot Edge Points");
    EXPECT_EQ(colourAt({0.5F, 0}), plotColours::green);

    press(form, "Reset");
    // Copied, since the picture is drawn on again below. It is taken after a reset, so it shows
    // neither shell nor edge points, and the last reset has to give the same image pixel for
    // pixel.
    const QImage atStart = picture->picture().image().copy();
    press(form, "Move");
    QTest::mouseClick(picture, Qt::LeftButton);
    EXPECT_NE(picture->picture().image(), atStart);
    press(form, "Reset");
    EXPECT_EQ(picture->picture().image(), atStart);
}

}  // namespace
}  // namespace placing
