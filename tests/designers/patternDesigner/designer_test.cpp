/*
 * Tests the pattern designer as a whole: opening, saving, leaving, coming back, undo, templates
 * and guides. The fixture starts the designer and draws three segments that are in no file yet.
 * Calling initDesigner again stands for the next launch, with history and files kept in the same
 * install folder. Scripted answers replace the questions, and their number is checked as well,
 * because a question too many or too few is an error here.
 */
#include "designers/patternDesigner/designer.h"

#include "core/asking/fileDialog.h"
#include "core/program/homeLaunch.h"
#include "designers/editing/drawingBoard.h"
#include "designers/editing/history.h"
#include "designers/editing/Mirroring.h"
#include "designers/patternDesigner/BackgroundProcessor.h"
#include "designers/patternDesigner/designerFiles.h"
#include "designers/patternDesigner/PatDisplay.h"
#include "designers/patternDesigner/templates.h"
#include "io/imports/mailBox.h"
#include "pattern/mirrorImages.h"
#include "support/scriptedAnswers.h"

#include <QScopedValueRollback>

using namespace patternDesigner;

namespace {

// The global state is cleared before initDesigner, and the design is drawn after it, so each test
// begins with unsaved work of three segments.
class Designer : public DrawingBoard {
  protected:
    Designer() {
        state = {};
        mailBox::state = {};
        initDesigner();
        draw({{0, 0}, {200, 100}, {400, 0}, {1000, 30}});
    }
    // The dialog is global and would otherwise go on returning the path of this test in later
    // ones.
    ~Designer() override { fileDialog::windows = {}; }

    void willChoose(const std::string& path) {
        // The path is captured by value, since callers pass temporaries and the dialog is opened
        // only later.
        fileDialog::windows.fileAccess = [path] { fileDialog::state.fileDialogResult = path; };
    }

    std::string& notice = copyrighthandler::state.currentCopyright;
};

}  // namespace

TEST_F(Designer, changesNothingWhenAQuestionIsClosed) {
    const auto before = designs::copyOf(topLayer());
    const std::function<void()> commands[] = {newPattern, setQuickNeZMode, snapEnds, fitPattern, newTemplate};
    for (const auto& command : commands) {
        // No answer is scripted, so the question is closed without a choice. A fresh object for
        // each command lets the count start again at 0.
        ScriptedAnswers answers;
        command();
        EXPECT_EQ(answers.questions.size(), 1U);
        EXPECT_EQ(designs::copyOf(topLayer()), before) << answers.questions.at(0).message;
    }
}

TEST_F(Designer, keepsADesignWithANoticeWhenTheQuestionOfClearIsClosed) {
    notice = "Theirs";
    // The first question gets a Yes and the second is closed. Agreeing to one of them must not be
    // enough to clear the design.
    ScriptedAnswers answers({"Yes"});
    newPattern();
    EXPECT_EQ(answers.questions.size(), 2U);
    EXPECT_EQ(topLayer().size(), 3U);
}

TEST_F(Designer, resumesWithBothLayersAndItsOwnNotice) {
    // Moves the three segments to the bottom layer, so that both layers hold something different
    // when the session is taken up again.
    ArrayHandler::swapLayers();
    draw({{0, 0}, {50, 50}});
    editing::saveStep();
    notice = "Mine";
    // Only the notice has changed since the last step, and it still has to be recorded.
    editing::saveStep();

    ScriptedAnswers answers({"Yes"});
    initDesigner();
    EXPECT_EQ(notice, "Mine");
    expectPath({{0, 0}, {50, 50}});
    ArrayHandler::swapLayers();
    expectPath({{0, 0}, {200, 100}, {400, 0}, {1000, 30}});
}

TEST_F(Designer, keepsTheLastSessionBelowADesignThatIsHandedOver) {
    mailBox::state.message = install.path("block.kpf");
    PatternFiler::writePatternFile(mailBox::state.message);
    draw({{0, 0}, {50, 50}});
    editing::saveStep();

    const ScriptedAnswers answers;
    initDesigner();
    EXPECT_EQ(topLayer().size(), 3U);
    EXPECT_TRUE(mayCloseDesigner()) << "it is in a file as it is";
    // The handed-over design lies on top of the last session in the history. After another launch,
    // undo must still lead down to the line drawn before.
    initDesigner();
    editing::undoStep();
    expectPath({{0, 0}, {50, 50}});
    EXPECT_TRUE(answers.questions.empty());
}

TEST_F(Designer, undoesWithoutLosingALayerOrANotice) {
    const std::string free = install.path("free.kpf");
    PatternFiler::writePatternFile(free);
    notice = "Theirs";
    editing::saveStep();
    openPattern(free);
    editing::saveStep();
    ASSERT_EQ(notice, "");
    editing::undoStep();
    EXPECT_EQ(notice, "Theirs");

    ArrayHandler::swapLayers();
    draw({{0, 0}, {50, 50}});
    editing::saveStep();
    // Merging empties the bottom layer into the top one. Undo has to part them again into one
    // segment above and three below.
    ArrayHandler::mergeBottomToTop();
    editing::saveStep();
    editing::undoStep();
    EXPECT_EQ(topLayer().size(), 1U);
    EXPECT_EQ(ArrayHandler::state.bottomCount, 3);
}

TEST_F(Designer, neverDropsTheBottomLayerUnasked) {
    ArrayHandler::swapLayers();
    ScriptedAnswers answers({"No", "Yes"});
    // The top layer is empty after the swap, so what is at stake here is the bottom layer with its
    // three segments.
    newPattern();
    ASSERT_EQ(ArrayHandler::state.bottomCount, 3);

    draw({{0, 0}, {50, 50}});
    editing::saveStep();
    PatternFiler::writePatternFile(install.path("top.kpf"));
    // Leaving is allowed once the design is written, and the next launch has to bring the bottom
    // layer back as well.
    EXPECT_TRUE(mayCloseDesigner());
    initDesigner();
    EXPECT_EQ(ArrayHandler::state.bottomCount, 3);
}

TEST_F(Designer, staysOpenUntilTheDesignIsSavedOrGivenUp) {
    // The first question is cancelled. The second is answered with Yes, but the dialog returns no
    // path, so nothing is saved and the designer stays open. The third leads to a file, and the
    // fourth call no longer asks.
    ScriptedAnswers answers({"Cancel", "Yes", "Yes"});
    EXPECT_FALSE(mayCloseDesigner());
    willChoose("");
    EXPECT_FALSE(mayCloseDesigner());
    willChoose(install.path("kept.kpf"));
    EXPECT_TRUE(mayCloseDesigner());
    EXPECT_TRUE(mayCloseDesigner());
    EXPECT_EQ(answers.questions.size(), 3U);
}

TEST_F(Designer, keepsDesignAndNoticeWhenAFileBringsNothing) {
    notice = "Mine";
    // The content fits none of these formats. The old design and its notice may be given up only
    // after a file has brought something.
    for (const char* name : {"empty.dxf", "empty.hqf", "empty.plt", "damaged.kpf"}) {
        ScriptedAnswers answers;
        openPattern(install.add(name, "nothing"));
        EXPECT_FALSE(answers.questions.empty()) << name;
        EXPECT_EQ(notice, "Mine") << name;
        EXPECT_EQ(topLayer().size(), 3U) << name;
    }
}

TEST_F(Designer, opensFilesAtTheUsualSizeWithTheirNotice) {
    notice = "Theirs";
    const std::string path = install.path("wave.kpf");
    PatternFiler::writePatternFile(path);
    notice = "Mine";
    openPattern(path);
    // The design is 1000 wide and 100 high. It is enlarged by 1.08 to a width of 1080 and centred,
    // so x = 200 becomes 216 - 540 = -324 and y = 30 becomes 32.4 - 54 = -21.6.
    expectPath({{-540, -54}, {-324, 54}, {-108, -54}, {540, -21.6F}});
    EXPECT_EQ(notice, "Theirs");
    EXPECT_TRUE(ArrayHandler::isUnchangedSinceSave());

    // With this switch the same file keeps its own measure of 1000 by 100, as the caption shows.
    state.openAsIs = true;
    openPattern(path);
    EXPECT_EQ(captions().window, "Corvanel TM    wave.kpf 3   Width: 1000    Height: 100");

    openPattern(install.add(
        "line.dxf", "0\nSECTION\n2\nENTITIES\n0\nLINE\n10\n0\n20\n0\n11\n4\n21\n2\n0\nENDSEC\n0\nEOF\n"));
    EXPECT_EQ(state.fileName, "line.dxf");
    // An imported drawing gives the design its name but does not take the place of the last
    // pattern file.
    EXPECT_EQ(state.lastPatternFile, path);
}

TEST_F(Designer, leavesWhatIsSavedWithoutAQuestion) {
    const ScriptedAnswers answers;
    // Takes a step, leaves and opens again. The list of questions is shared by all three cases, so
    // one question anywhere also fails those after it.
    const auto leaveAndReturn = [&](const char* work) {
        editing::saveStep();
        EXPECT_TRUE(mayCloseDesigner());
        initDesigner();
        EXPECT_TRUE(answers.questions.empty()) << work;
    };
    PatDisplay::makeTriangleTemplate(0);
    PatternFiler::writePatternFile(install.path("over a guide.kpf"));
    leaveAndReturn("over a guide");

    draw({{-200, 0}, {-100, -150}, {0, -50}});
    Mirroring::quickMirrors(Mirroring::Preset::diagonal);
    editing::saveStep();
    ArrayHandler::plotMirrors();
    PatternFiler::writePatternFile(install.path("with reflections.kpf"));
    editing::saveStep();
    // Going back and forth again ends at the state that was written, which must still count as
    // saved.
    editing::undoStep();
    editing::redoStep();
    leaveAndReturn("with reflections");

    // Holds for the rest of this test and is put back at its end.
    const QScopedValueRollback mode(homeLaunch::state.homeLaunchMode, std::string("TEMPLATEDESIGNER"));
    draw({{0, 0}, {50, 50}});
    Mirroring::quickMirrors(Mirroring::Preset::vertical);
    willChoose(install.path("template"));
    saveTemplate();
    leaveAndReturn("a template");
}

TEST_F(Designer, hangsTheMirrorsOfItsGuides) {
    PatDisplay::showEndPointContinuity();
    ASSERT_EQ(mirrors().size(), 3U);
    EXPECT_EQ(mirrors()[2].Vx1, 2000);
    // The mirrors of the guide before must be gone: three become two here, and none with the
    // border. The design in the top layer is not touched.
    PatDisplay::makeTriangleTemplate(2);
    EXPECT_EQ(mirrors().size(), 2U);
    EXPECT_EQ(ArrayHandler::state.bottomCount, 3);
    PatDisplay::makeBorderTemplate(1);
    EXPECT_TRUE(mirrors().empty());
    EXPECT_EQ(topLayer().size(), 3U);
}

TEST_F(Designer, turnsTheLastSegmentWithoutTearingItOff) {
    toggleSketching();
    // The last segment is selected together with the end of the one before it, so both vertices of
    // their joint turn together.
    EXPECT_EQ(selection(), "...xxx");
    Boxors::stepTransform(Boxors::Step::turn, 45);
    EXPECT_EQ(trims(), 0);
}

TEST_F(Designer, tellsOfFilesThatAreNoPictureOrTemplate) {
    ScriptedAnswers answers;
    willChoose(install.add("photo.jpg", "none"));
    // Both commands get the same file, which is neither a picture nor a template, so the messages
    // come in the order of the calls.
    PatternFiler::loadBackgroundPicture();
    loadTemplate();
    EXPECT_THAT(answers.questions.at(0).message, testing::StartsWith("The Picture file is not valid."));
    EXPECT_EQ(answers.questions.at(1).message, "This is not a valid template file.");
    EXPECT_EQ(PatDisplay::state.backgroundMode, PatDisplay::Background::grid);

    // Even after both questions are agreed to, the design has to stay, because the chosen file
    // holds no template.
    const ScriptedAnswers agreeing({"Yes", "OK"});
    const auto before = designs::copyOf(topLayer());
    editTemplate();
    EXPECT_EQ(agreeing.questions.size(), 2U);
    EXPECT_EQ(designs::copyOf(topLayer()), before);
}

TEST(TracePicture, isFiltered) {
    using namespace BackgroundProcessor;
    // Brightening adds 52 and stops at 255, so 220 does not run over. The average of 30, 20 and 10
    // is expected as 19 and not 20: each part is divided by three and cut to a whole number, 10 +
    // 6 + 3.
    const std::tuple<std::function<void(QImage&)>, QRgb, QRgb> filters[] = {
        {[](QImage& picture) { brighten(picture, 52); }, qRgb(100, 220, 0), qRgb(152, 255, 52)},
        {grayAverage, qRgb(30, 20, 10), qRgb(19, 19, 19)},
        {grayThreeLevels, qRgb(100, 100, 100), qRgb(128, 128, 128)},
        {invertColors, qRgb(1, 2, 3), qRgb(254, 253, 252)}};
    for (const auto& [filter, before, after] : filters) {
        QImage picture(3, 2, QImage::Format_RGB32), none;
        picture.fill(before);
        filter(picture);
        // A picture without any pixels must pass through each filter as well.
        filter(none);
        // The last pixel of the last row shows that the filter went over the whole picture.
        EXPECT_EQ(picture.pixel(2, 1), after);
    }
}
