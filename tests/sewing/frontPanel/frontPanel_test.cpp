/*
 * Drives the simulated machine screens by touching buttons by caption, then checks which screen
 * follows and what the shared state holds. The fixture registers itself as the sewing view, so a
 * test or a button press that asks for a screen ends in loadFP, which turns the name into a panel
 * index. A test loads a screen first, then touches, since a caption is looked up on the current
 * panel. Scripted answers stand in for the operator and record the questions asked. The states are
 * global, so the destructor resets them for the next test.
 */
#include "carriage/control/RecordFunctions.h"
#include "carriage/control/SewingView.h"
#include "core/asking/fileDialog.h"
#include "core/files/Defines.h"
#include "pattern/Flatten.h"
#include "placement/box/methodButtons.h"
#include "platform/clock.h"
#include "sewing/frontPanel/buttonPress.h"
#include "sewing/frontPanel/commands.h"
#include "sewing/frontPanel/fpManager.h"
#include "sewing/frontPanel/recording.h"
#include "sewing/frontPanel/Ruler.h"
#include "sewing/job/buttonSets.h"
#include "sewing/placing/PlacingTest.h"
#include "support/house.h"
#include "support/installFolder.h"
#include "support/scriptedAnswers.h"
#include "ui/pictureFile.h"

#include <QScopedValueRollback>

#include <map>
#include <set>

using fpManager::currentPanel;
using testing::HasSubstr;

namespace {

/// The shipped screens in simulation, behind as little of a sewing screen as they need.
class FrontPanel : public PlacingTest, public SewingView {
  protected:
    // The folder is laid out before the panels are initialised, and an empty string is what counts
    // as success.
    FrontPanel() {
        EXPECT_EQ(house::layOut(platform::realPath(folder.path())), QString());
        sewingView::state.view = this;
        fpManager::initFpScreens();
    }
    // The view state holds a plain pointer to this object, so it must be cleared before the object
    // is gone. The other states would otherwise carry panels, recordings or ruler points into the
    // next test.
    ~FrontPanel() override {
        sewingView::state = {};
        fpManager::state = {};
        modDraw::state = {};
        RecordState::state = {};
        methodButtons::state = {};
        fileDialog::state = {};
        Ruler::shared() = {};
    }

    // Resolves two names that are not files: BACK becomes the remembered back screen, and
    // Placement is built from the chosen methods, so "Four Points" with "Stretch" asks for "Four
    // Points - Stretch".
    void loadFP(const std::string& asked) override {
        auto& panels = fpManager::state;
        panels.currentScreen = asked == "BACK" ? panels.backScreen : asked;
        const std::string file = panels.currentScreen == "Placement"
                                     ? settings.placementMethod + " - " + settings.fillMethod
                                     : panels.currentScreen;
        panels.currentPanelIndex = fpManager::getIndex(file);
        // A negative index means that no panel has this name. The assertion then leaves the
        // function before the button states are refreshed.
        ASSERT_GE(panels.currentPanelIndex, 0) << file;
        TsUtilities::refreshButtonStates();
    }

    // Presses the first button whose caption matches and hands back what the press returned. A
    // missing caption fails the test and gives an empty string, so a misspelt word does not pass
    // unnoticed.
    std::string touch(std::string_view caption) {
        for (int i = 0; i < TsFrontPanel::buttonCount; ++i)
            if (currentPanel().getCaption(i) == caption) return TsUtilities::doButtonPress(i);
        ADD_FAILURE() << currentPanel().fileName << " has no " << caption;
        return {};
    }
    // The carriage is moved before the press, because the pressed command works with the position
    // it finds at that moment.
    void touchAt(MyPoint needle, std::string_view caption) {
        carriagePlace::state.position = needle;
        touch(caption);
    }
    // One stroke is everything between Record and Stop. An empty stroke still presses both
    // buttons.
    void record(const std::vector<MyPoint>& stroke) {
        touch("Record");
        for (const MyPoint place : stroke)
            modDraw::addRecordPoint(place);
        touch("Stop");
    }

    platform::JumpingClock clock;
    TemporaryInstallFolder folder;
};

// Counts the cells of one button in both layouts together. The filter hides the other buttons, so
// 1 means the button stands on exactly one of the two sets, and once only.
std::size_t placesOf(const TsFrontPanel& screen, int button) {
    using namespace buttonSets;
    const auto isIt = [button](int other) { return other == button; };
    return layoutButtonSet(screen.layout, Set::main, isIt).cells.size() +
           layoutButtonSet(screen.layout2, Set::second, isIt).cells.size();
}

}  // namespace

TEST_F(FrontPanel, everyButtonHasAWordAPictureAPlaceAndSomethingToDo) {
    // The empty name and the three words are accepted without a panel index; anything else must be
    // found among the loaded panels.
    const auto isScreen = [](const std::string& name) {
        return name.empty() || name == "HOME" || name == "BACK" || name == "Placement" ||
               fpManager::getIndex(name) >= 0;
    };
    // Without this the loop would pass on an empty list.
    ASSERT_GT(fpManager::state.fpScreens.size(), 70U);
    for (const TsFrontPanel& screen : fpManager::state.fpScreens) {
        SCOPED_TRACE(screen.fileName);
        EXPECT_NE(screen.name, "");
        EXPECT_TRUE(screen.instructions.ends_with('.'));
        EXPECT_EQ(screen.instructions.find(". "), std::string::npos) << "one sentence";
        std::set<std::string> words;
        for (int i = 0; i < TsFrontPanel::buttonCount; ++i) {
            const TsFrontPanel::Button& button = screen.button(i);
            // Only a slot that is neither shown nor has a command is skipped. One with a command
            // but no button goes on and fails at hasButton below.
            if (!screen.hasButton(i) && button.command.empty()) continue;
            SCOPED_TRACE(i);
            // A button without a command must at least lead to a screen; one with a command must
            // name a command that can be found.
            EXPECT_TRUE(button.command.empty() ? !button.postScreen.empty()
                                               : frontPanel::findCommand(button.command) != nullptr);
            EXPECT_TRUE(isScreen(button.preScreen));
            EXPECT_TRUE(isScreen(button.postScreen) || button.postScreen == "CALCPLACE");
            EXPECT_NE(screen.getCaption(i), "");
            // insert reports false for a word already in the set. Two equal captions on a screen
            // would also make touch reach only the first.
            EXPECT_TRUE(words.insert(screen.getCaption(i)).second);
            EXPECT_TRUE(screen.hasButton(i));
            // The picture is looked up without its extension, which is cut at the last dot; a name
            // without a dot stays whole.
            for (const std::string& image : button.images)
                EXPECT_NE(pictureFile(fpManager::fpPath(image.substr(0, image.rfind('.')))), QString())
                    << image;
            EXPECT_EQ(placesOf(screen, i), 1U);
        }
    }
}

// For every method and fill, follows the button the panel proposes next, with the needle at the
// place its caption stands for, until the primary button is reached. That one must be Sew.
TEST_F(FrontPanel, everyMethodLeadsStepByStepFromTheFirstPointToSew) {
    // All around (20, 6), far from where the pattern lies at first.
    const std::map<std::string, MyPoint> places = {
        {"Upper Left", {17, 3}}, {"Upper Right", {23, 3}}, {"Lower Right", {23, 9}}, {"Lower Left", {17, 9}},
        {"Top", {20, 3}},        {"Right", {23, 6}},       {"Bottom", {20, 9}},      {"Left", {17, 6}},
        {"Tip", {20, 3}},        {"Base Left", {17, 9}},   {"Base Right", {23, 9}},  {"Start Point", {18, 6}},
        {"End Point", {22, 6}},  {"Set Point", {20, 6}},   {"Move Here", {20, 6}}};
    // The list of methods asked for below comes from this map, so it has to be read first.
    methodButtons::state.map = Utils::readImplementsMap();
    ASSERT_THAT(methodButtons::placementMethods(), testing::SizeIs(9));
    for (const auto& method : methodButtons::placementMethods()) {
        for (const auto& fill : methodButtons::fillMethods(method.name)) {
            SCOPED_TRACE(method.name + " - " + fill.name);
            const ScriptedAnswers answers;
            load("0,0:1,1:2,0:2,2:0,2:2,1");
            service.setMethods(method.name, fill.name);
            if (method.name == "Triangle") TrianglePlacing::shared().initTrianglePlacement();
            if (method.name == "On Point") PolygonPlacing::shared().initOnPointCoords();
            rvQuiltTransformations::pointsInit();
            // The stitches object is shared by all passes, so the mode is assigned in each one,
            // also to switch it off again after a Border Only pass.
            PlacedStitches::shared().ditchMode = fill.name == "Border Only";
            TsUtilities::setPlacementPerformed(false);
            loadFP("Placement");
            // Multi-Point takes its corners through one and the same button, so the captions
            // cannot guide the loop below; the shape is entered here and closed.
            if (method.name == "Multi-Point") {
                for (const char* corner : {"Top", "Right", "Bottom", "Left"})
                    touchAt(places.at(corner), "Add Point");
                touch("Close Shape");
            }
            // The limit of four steps ends the loop if a panel never gets to its primary button;
            // the caption check after it then fails.
            for (int step = 0; step < 4 && !currentPanel().isPrimary(currentPanel().nextButton()); ++step) {
                const std::string word = currentPanel().getCaption(currentPanel().nextButton());
                EXPECT_THAT(currentPanel().nextInstruction(), HasSubstr("touch " + word));
                touchAt(places.at(word), word);
            }
            EXPECT_EQ(currentPanel().getCaption(currentPanel().nextButton()), "Sew");
            EXPECT_THAT(answers.questions, testing::IsEmpty());
            ASSERT_FALSE(stitches.empty());
            const sectionInfo& sewn = plot.stitchAry.info;
            // The touched points span 17 to 23 across and 3 to 9 down. The bounds leave 3.1 more
            // on either side across and 1.1 down, which a pattern left at its first place would
            // miss.
            EXPECT_TRUE(sewn.xMin > 13.9 && sewn.xMax < 26.1 && sewn.yMin > 1.9 && sewn.yMax < 10.1) << box();
        }
    }
}

// Sew is refused twice for different reasons, and both times the placement screen must still be
// the current one.
TEST_F(FrontPanel, aSewThatIsGivenUpLeavesNoStopBehind) {
    choose("Four Points", "Stretch");
    loadFP("Placement");
    const ScriptedAnswers answers({"OK", "No"});
    touch("Sew");
    EXPECT_EQ(currentPanel().fileName, "Four Points - Stretch.txt");
    // With a pattern loaded, the second touch gets past the first question and meets the one about
    // the placement.
    load("0,0:2,2");
    choose("Four Points", "Stretch");
    rvQuiltTransformations::updatePlacement();
    touch("Sew");
    EXPECT_EQ(currentPanel().fileName, "Four Points - Stretch.txt");
    ASSERT_THAT(answers.questions, testing::SizeIs(2));
    EXPECT_EQ(answers.questions[0].message, "There is no pattern.");
    EXPECT_EQ(answers.questions[1].title, "FILE:Placement has not been performed");
}

// With a limit of 60,000 and a rest of 61,000, the first Record only brings the message and the
// second one starts. After an equally long rest Stop must act at once, hence just one question in
// all.
TEST_F(FrontPanel, dropsTheFirstTouchAfterALongRestButNeverAStop) {
    const ScriptedAnswers answers;
    fpManager::state.idleLockTime = 60'000;
    // The watch has to run before the sleep, or there would be no idle time to measure.
    fpManager::state.uiTimeoutWatch.startTimer();
    loadFP("Record.txt");
    platform::sleep(61'000);
    touch("Record");
    EXPECT_FALSE(RecordState::state.recordOn);
    touch("Record");
    EXPECT_TRUE(RecordState::state.recordOn);
    platform::sleep(61'000);
    touch("Stop");
    EXPECT_FALSE(RecordState::state.recordOn);
    ASSERT_THAT(answers.questions, testing::SizeIs(1));
    EXPECT_THAT(answers.questions[0].message, HasSubstr("timed out"));
}

// Strokes of two and three points give one and two lines, while empty strokes and single points
// give none. No line may lead from the end of one stroke to the start of the next.
TEST_F(FrontPanel, makesNoLineAcrossThePausesOfARecording) {
    loadFP("Record.txt");
    for (const auto& stroke :
         {std::vector<MyPoint>{{9, 9}}, {{1, 1}, {2, 1}}, {}, {{4, 4}, {5, 4}, {5, 5}}, {{7, 7}}, {}})
        record(stroke);
    // This point comes after Stop, so it must not appear among the lines.
    modDraw::addRecordPoint({8, 8});
    modDraw::recordToFlatLines();
    std::string lines;
    for (const auto& flat : Flatten::state.flatLines)
        lines += MyPoint{flat.x1, flat.y1}.toString() + '-' + MyPoint{flat.x2, flat.y2}.toString() + ' ';
    EXPECT_EQ(lines, "1,1-2,1 4,4-5,4 5,4-5,5 ");
}

TEST_F(FrontPanel, keepsARecordingThatWasNotSaved) {
    loadFP("Record.txt");
    record({{1, 1}, {2, 1}});
    folder.add("Taken.kpf", "mine");
    std::string chosen;
    // The dialog is replaced by a function that reads chosen by reference, so each pass only needs
    // to set the variable. The rollback puts the real dialog back.
    const QScopedValueRollback<std::function<void()>> dialog(
        fileDialog::windows.fileAccess, [&] { fileDialog::state.fileDialogResult = chosen; });
    // Three ways not to save: nothing chosen, a file that exists already, and a path that runs
    // through a file as if it were a folder.
    for (const std::string name : {"", "Taken.kpf", R"(Taken.kpf\Below a File.kpf)"}) {
        SCOPED_TRACE(name);
        // The empty name must stay empty to mean a cancelled dialog; as an installed path it would
        // name the folder itself.
        chosen = name.empty() ? name : Defines::installed(name);
        const ScriptedAnswers answers({"OK"});
        EXPECT_EQ(touch("Place"), "OK");
        EXPECT_EQ(fileDialog::state.fileDialogResult, "");
        EXPECT_FALSE(TsUtilities::mayLeaveRecording());
    }
    EXPECT_EQ(folder.read("Taken.kpf"), "mine");

    chosen = Defines::installed("Line.kpf");
    const ScriptedAnswers answers;
    EXPECT_EQ(touch("Place"), "PLACE RECORDED PATTERN");
    EXPECT_TRUE(TsUtilities::mayLeaveRecording());
    // Saving covers only what was recorded up to then, so another stroke makes the recording
    // unsaved again.
    record({{2, 1}, {3, 3}});
    EXPECT_FALSE(TsUtilities::mayLeaveRecording()) << "more has been recorded since";
}

// The points lie 48 apart across and 0.1 down. The block is held to 42 and raised to 0.5, while
// the length, about 48.0001, is shown as 48 without being held.
TEST_F(FrontPanel, holdsTheRulersBlockBetweenHalfAnInchAndTheSafeArea) {
    loadFP("Ruler Functions.txt");
    touchAt({50, 3.1F}, "Start Point");
    touchAt({2, 3}, "End Point");
    EXPECT_EQ(Ruler::shared().reading(), "Block: 42 x 0.5 in");
    touch("Length");
    EXPECT_EQ(Ruler::shared().reading(), "Length: 48 in");
}
