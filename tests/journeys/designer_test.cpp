/*
 * Draws, mirrors, edits, saves and sews patterns in the pattern designer, and goes in and out of
 * it from the other screens. Each test queues its touches and checks and then runs them with go(),
 * so expected sizes are worked out beforehand from the places touched. Many tests share the half
 * motif of drawHalfAMotif(), two segments of 200 × 150, and recognise an unharmed design by that
 * text. Where the text is not enough, the checks look into the drawing's top layer, the shared
 * plot or the files written.
 */
#include "designers/patternDesigner/designer.h"

#include "core/text/text.h"
#include "designers/editing/extents.h"
#include "designers/patternDesigner/PatDisplay.h"
#include "finger/things.h"
#include "geometry/points/ExtentsTracker.h"
#include "geometry/points/mathBasics.h"
#include "io/imports/moduleinterfaces.h"
#include "journeys/Journey.h"
#include "pattern/metadata/copyrighthandler.h"
#include "pattern/plot/plotObject.h"
#include "pattern/segmentStore.h"
#include "platform/paths.h"
#include "ui/pictureBox.h"

using ArrayHandler::topLayer;

namespace {

class DesignerJourney : public Journey {
  protected:
    // The stroke ends at x = 0, on the axis of an upright mirror, so that the half and its
    // reflection meet there. Its ends lie at different heights, 0 and -50, which matters where the
    // pattern is repeated side by side.
    void drawHalfAMotif() {
        touch("Pattern Designer");
        touch("Grid Snap");
        touch("Node Spacing");
        for (const QPointF place : {QPointF(-200, 0), QPointF(-100, -150), QPointF(0, -50)})
            touchAt(place);
    }
    void choose(std::initializer_list<std::string_view> way) {
        for (const std::string_view item : way)
            touch(item);
    }
};

}  // namespace

// Mirrored, the motif is 400 wide and 150 high, the same proportion as the expected 8 × 3 in. One
// section in the plot shows that the halves were joined and are sewn without a break.
TEST_F(DesignerJourney, mirrorsHalfAMotifAndSewsIt) {
    plugInCarriage();
    drawHalfAMotif();
    choose({"Mirrors", "Upright"});
    takePicture("frmCorvanel-mirrors");
    choose({"Keep Reflections", "Safe Area"});
    expectText("4 segments, 8 × 3 in");
    choose({"Sew", "OK"});
    saveAs("Crown");
    touch("No");
    expectWindow("frmPlacement");
    choose({"Sew", "Yes"});
    expectWindow("frmRovanta");
    sewAsShown();
    then([this] {
        EXPECT_EQ(plotObject::shared().aryA.info.sections.size(), 1U);
        const auto [left, top, right, bottom] = ExtentsTracker::of(controller.sewnPath()).GetExtents();
        EXPECT_NEAR(right - left, 8, 0.15);
        EXPECT_NEAR(bottom - top, 3, 0.15);
    });
    touch("Back");
    expectWindow("frmPlacement");
    touch("Back");
    expectText("Crown.kpf");
    expectText("4 segments, 8 × 3 in");
    touch("Back");
    expectText("reset the Safe Area");
    go();
}

TEST_F(DesignerJourney, editsWithAFingerAlone) {
    drawHalfAMotif();
    // The touches are as rough as a finger's: the node at {-100, -150} is gripped from about 42
    // away. It must go to where the finger lifts, at y = -300, which gives the height of 300;
    // moved by the finger's way alone it would end at -330.
    touch("Edit");
    touchAt({-140, -170});
    drag({{-70, -120}, {-100, -300}});
    expectText("2 segments, 200 × 300");
    // Both segments must have followed the node.
    then([] { EXPECT_EQ(topLayer()[0].vertex2(), topLayer()[1].vertex1()); });
    choose({"Undo", "All", "Type", "Spline"});
    // A third of the way along the first segment, from {-200, 0} to {-100, -150}, lies about
    // {-167, -50}; as a spline it is gripped there.
    drag({{-167, -50}, {-400, -100}});
    takePicture("frmCorvanel-edit");
    // With proportions kept, 200 grows by 50 to 250, a factor of 1.25, and the height follows: 150
    // × 1.25 = 187.5.
    choose({"Undo", "All", "Size", "Step: tiny", "Step: small", "Step: Medium", "Keep proportions", "Wide"});
    expectText("250 × 187.5");
    takePicture("frmCorvanel-size");
    touch("Rotate");
    takePicture("frmCorvanel-rotate");
    choose({"Transform", "Warp"});
    // The drag goes 400 to the right, so a left edge near -200 must end well beyond 100.
    drag({{-100, -75}, {300, 200}});
    takePicture("frmCorvanel-box");
    then([] { EXPECT_GT(Boxors::getExtents().minX, 100); });

    // A finger that rests
    step(QStringLiteral("rest on the drawing"), [](QWidget& window, Hand&) {
        patternDesigner::perform(patternDesigner::setEditMode);
        Q_EMIT drawingIn(window)->pressed(
            {.pixel = {}, .button = Qt::LeftButton, .buttons = {}, .modifiers = {}});
        return QString();
    });
    choose({"Adjust Mirrors", "Zoom In", "Scroll"});
    // Pulling the drawing 100 to the left brings a place 100 further right into the middle.
    drag({{0, 0}, {-100, 0}});
    then([] { EXPECT_NEAR(PatDisplay::state.centre.x, 100, 3); });
    takePicture("frmCorvanel-adjust");

    // Leaving the picture ends a stroke.
    touch("Draw");
    // The stroke runs far outside the picture, and still adds just one segment to the two.
    drag({{0, 0}, {0, 5000}});
    expectText("3 segments");
    choose({"Back", "No"});
    expectWindow("frmMaster");
    go();
}

TEST_F(DesignerJourney, tracesAPictureOverATemplateAndGenerates) {
    // Much larger than the view and of one colour, so that scaling and fading can each be checked
    // by a number.
    QImage photo(4000, 3200, QImage::Format_RGB32);
    photo.fill(Qt::darkGray);
    QDir().mkpath(platform::realPath(folder.path(R"(Patterns\Custom)")));
    photo.save(platform::realPath(folder.path(R"(Patterns\Custom\Leaf.jpg)")));

    choose({"Advanced", "Template Designer", "OK"});
    drag({{-300, 0}, {300, 0}});
    choose({"Tools", "Templates", "Save"});
    saveAs("Level");
    choose({"Tools", "Clear#1", "All", "Tools", "Templates", "Load"});
    chooseFile("Mirrored Block");
    choose({"Tools", "Background", "Load Image"});
    chooseFile("Leaf");
    // The second Load Image is given up with Escape, and must leave the faded picture in place.
    choose({"Tools", "Background", "Fade", "Tools", "Background", "Load Image"});
    pressKey(Qt::Key_Escape);
    choose({"Grid Snap", "Node Spacing"});
    drag({{0, 400}, {-250, 150}, {-400, -100}, {-330, -300}, {-150, -330}, {0, -150}});
    then([] {
        // The lines and the mirror belong to the loaded template, not to the one line saved as
        // Level. Fading lightens the dark gray from 128 to about 180, and the picture of 4000
        // pixels must fit the width of the view.
        EXPECT_EQ(PatDisplay::state.templateLines.size(), 4U);
        EXPECT_EQ(ArrayHandler::mirrors().size(), 1U);
        EXPECT_NEAR(qRed(PatDisplay::state.tracePicture.pixel(9, 9)), 180, 2);
        EXPECT_LE(4000 * PatDisplay::state.traceUnits, PatDisplay::viewSize().width());
    });
    takePicture("frmCorvanel-trace");
    choose({"Tools", "Background", "Grid", "EZ", "Yes", "Matrix"});
    takePicture("frmCorvanel-matrix");
    touch("Spirals");
    expectText("721 segments");
    takePicture("frmCorvanel-spirals");
    choose({"Optimize", "Done"});
    touch("Print");
    expectWindow("frmPrint");
    choose({"Back", "Tools", "Preferences", "OK", "Back", "Yes"});
    pressKey(Qt::Key_Escape);
    expectWindow("frmCorvanel");
    go();
}

TEST_F(DesignerJourney, keepsItsDesignWhenItIsSewnUnsaved) {
    choose({"Options", "Open straight on the sewing screen", "OK"});
    drawHalfAMotif();
    // Sewing without saving must not cost the design: on the way back it is still there, and
    // leaving asks about it.
    choose({"Sew", "No"});
    expectWindow("frmRovanta");
    touch("Back");
    expectText("2 segments, 200 × 150");
    touch("Back");
    expectText("Do you wish to save your current pattern design?");
    go();
}

TEST_F(DesignerJourney, answersTheScreenThatSentAPattern) {
    // Starts as a text that is neither of the expected answers, so that an empty one can only come
    // from the designer.
    std::string answer = "none yet";
    const auto send = [&] {
        then([&] {
            // The call gives its answer when the designer is left, so it runs from the event loop
            // and lets the queued steps go on meanwhile.
            QTimer::singleShot(0, [&] {
                answer = moduleinterfaces::sendBlockToDesigner(
                    folder.path(R"(Patterns\Block\Feather Wreath.kpf)"));
            });
        });
    };
    expectWindow("frmMaster");
    send();
    expectText("1080");
    takePicture("frmCorvanel-wreath");
    // Saving a template is not an answer; leaving without saving the pattern must return nothing.
    choose({"All", "Copy", "Tools", "Templates", "Save"});
    saveAs("Twins");
    choose({"Back", "No"});
    when([&] { return answer.empty(); });

    send();
    expectText("1080");
    touch("Save");
    saveAs("Pair");
    touch("Back");
    when([&] { return answer.ends_with("Pair.kpf"); });
    go();
}

TEST_F(DesignerJourney, editsARecordingAndSewsIt) {
    plugInCarriage();
    touch("Record");
    expectWindow("frmRovanta");
    pressAt({2, 2}, "Record");
    wait(1500);
    // The way is 2 wide and 1 high, and arrives in the designer as 1080 × 540, the same
    // proportion.
    for (const MyPoint point : {MyPoint{2, 2}, MyPoint{4, 2}, MyPoint{4, 3}}) {
        pushCarriage(point);
        wait(500);
    }
    touch("Stop");
    press("Edit");
    touch("Yes");
    expectText("1080 × 540");
    choose({"Back", "Cancel"});
    choose({"Sew", "OK"});
    saveAs("Hook");
    touch("No");
    expectWindow("frmPlacement");
    choose({"Sew", "Yes"});
    sewAsShown();
    go();
}

TEST_F(DesignerJourney, takesTheCornerOfTheCornerMakerWithItsNotice) {
    const std::string vine = R"(Patterns\Continous Line\Bedspring.kpf)";
    // Keeps what stands before the first tag and adds a header with a notice, which must travel
    // with the pattern into the corner made from it.
    const std::string file = folder.read(vine);
    folder.add(vine, file.substr(0, file.find('<')) + "\r\n<HEADER>(c) Ann</HEADER>\r\n");
    choose({"Advanced", "Corner Maker", "Select Pattern"});
    chooseFile(R"(Continous Line\Bedspring)");
    touch("OK#2");
    expectText("segments");
    takePicture("frmCorvanel-corner");
    then([] { EXPECT_EQ(copyrighthandler::getNotice(), "(c) Ann"); });
    choose({"Plug-ins", "Corner Maker"});
    expectText("This will clear your current work.");
    pressKey(Qt::Key_Escape);
    expectText("segments");
    go();
}

TEST_F(DesignerJourney, keepsItsDesignThroughThePlugInsAndKeepsMirrorsInAFile) {
    drawHalfAMotif();
    choose({"Plug-ins", "Pantograph Preview"});
    // Copies of the half motif do not meet, as it begins at height 0 and ends at -50. With its
    // reflection it runs from {-200, 0} to {200, 0}, and the complaint must be gone.
    expectText("NOT Continuous");
    choose({"OK", "Mirrors", "Upright", "Plug-ins", "Pantograph Preview"});
    expectWindow("frmPantoPreview");
    expectNoText("NOT Continuous");
    choose({"OK", "Tools", "Clear#1", "Mirrors", "Plug-ins", "Export"});
    saveAs("Half");
    choose({"Plug-ins", "Import"});
    expectWindow("frmFileAccess");
    pressKey(Qt::Key_Escape);
    expectText("2 segments, 200 × 150");

    choose({"Mirrors", "Cross", "Plug-ins", "Export", "Yes"});
    saveAs("Whole");
    then([this] {
        // Splitting gives one piece more than there are lines, hence the 1 taken off below. The
        // cross mirrors turn 2 segments into 2 × 8 = 16.
        const auto lines = [this](const std::string& name) {
            const std::string file = folder.read(R"(Patterns\Continous Line\)" + name + ".dxf");
            return std::ssize(text::split(file, "\nLINE"));
        };
        EXPECT_EQ(lines("Half") - 1, 2);
        EXPECT_EQ(lines("Whole") - 1, 16);
    });
    choose({"More", "File", "Save Mirror"});
    saveAs("Four");
    // Upright alone would give 4 segments, so the 16 show that the mirrors came from the file.
    choose({"Upright", "More", "File", "Open Mirror"});
    chooseFile("Four");
    touch("Keep Reflections");
    expectText("16 segments");

    choose({"Plug-ins", "Fonts", "Yes", "o", "OK", "Yes"});
    saveAs("Oh");
    expectText("Oh.kpf");
    takePicture("frmCorvanel-letter");
    // One Undo has to bring back the whole design that the letter replaced.
    touch("Undo");
    expectText("16 segments");
    go();
}

TEST_F(DesignerJourney, asksToSaveAnImportedPatternOnlyWhereAFileIsNeeded) {
    // Three points, 4 wide and 1 high, become 2 segments of 1080 × 270. Leaving after the
    // cancelled Sew leads straight to the main screen, without a question.
    folder.add(R"(Patterns\Block\Roof.txt)", "0 0\r\n2 1\r\n4 0\r\n");
    choose({"Pattern Designer", "More", "File", "Open Pattern (as is)"});
    pressKey(Qt::Key_Escape);
    touch("Open");
    chooseFile(R"(Block\Roof)");
    expectText("2 segments, 1080 × 270");
    choose({"Sew", "Cancel", "Back"});
    expectWindow("frmMaster");
    go();
}

TEST_F(DesignerJourney, takesKeysWhateverWasTouchedLast) {
    drawHalfAMotif();
    // The keys follow touches on buttons, which must not swallow them. One press of the right
    // arrow widens the drawing from 200 to 201.
    touch("Nodes");
    pressKey(Qt::Key_Space);
    expectText("Selected nodes");
    touch("Move");
    pressKey(Qt::Key_Right);
    expectText("2 segments, 201 × 150");
    go();
}

TEST_F(DesignerJourney, joinsTwoFiguresInTheSewingOrderEditor) {
    choose({"Pattern Designer", "EZ", "Polygon"});
    setNumber("Sides", "6");
    choose({"Edit", "Smooth"});
    // A regular hexagon 800 wide from corner to corner is 800 × √3 / 2 = 692.82 high.
    expectText("6 segments, 800 × 692.82");
    choose({"Copy", "Optimize"});
    expectText("2 sections");
    takePicture("frmOptimize-hexagons");
    choose({"Remove All Trims", "Undo", "Redo", "Done"});
    // Twice 6 segments and one that joins them.
    expectText("13 segments");
    then([] {
        // Segments 0 to 5 and 7 to 12 must still be closed hexagons, and segment 6 leads from the
        // end of the first to the start of the second.
        const auto figures = topLayer();
        EXPECT_EQ(figures[0].vertex1(), figures[5].vertex2());
        EXPECT_EQ(figures[7].vertex1(), figures[12].vertex2());
        EXPECT_EQ(figures[5].vertex2(), figures[6].vertex1());
        EXPECT_EQ(figures[6].vertex2(), figures[7].vertex1());
    });
    go();
}

// Opened from the quilt layout, the designer must return there, with the new pattern shown by
// name.
TEST_F(DesignerJourney, drawsAPatternForTheQuiltLayout) {
    choose({"Quilt Layout", "Tools", "Pattern Designer"});
    drag({{-200, 0}, {0, -200}, {200, 0}});
    touch("Save");
    saveAs("Roof");
    touch("Back");
    expectWindow("frmMorvane");
    expectText("Roof");
    go();
}
