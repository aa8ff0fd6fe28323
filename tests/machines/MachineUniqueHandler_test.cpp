#include "machines/MachineUniqueHandler.h"

#include "core/program/Debug.h"
#include "machines/loadMachineScripts.h"
#include "machines/machineFolder.h"
#include "platform/clock.h"
#include "support/scriptedAnswers.h"

#include <gmock/gmock.h>

namespace {

using MachineUniqueHandler::runScript;
using testing::ElementsAre;
using testing::IsEmpty;

TEST(MachineScripts, answerWhatTheirLastLineDoes) {
    // No machine is attached here, so lines such as SEW ON come back as text, and
    // RESUMESEWINGCHECK has nothing to report.
    const MachineFolder folder(
        "<ROOT><TENSION?>\r\n  <0>TRUE</0>\r\n</TENSION?>"
        "<PREP><0>ENGAGEMOTORS</0><1></1><2>SEW ON</2><4>BEEP</4></PREP>"
        "<RESUMESEWINGCHECK><0>RESUMESEWINGCHECK</0></RESUMESEWINGCHECK>"
        "<OUTER><0>RUN,INNER,9,left</0></OUTER><INNER><0>MOVE REL,%1,%2</0></INNER>"
        "<CIRCLE><0>RUN,CIRCLE</0></CIRCLE><BLANK> </BLANK></ROOT>");
    // Common scripts only fill gaps: TENSION? is in both files and the machine's own TRUE wins,
    // while COMMON is found here alone.
    folder.add(R"(supt\SewModels\CommonScripts.xml)",
               "<TENSION?><0>FALSE</0></TENSION?><COMMON><0>ON</0></COMMON>");
    const std::pair<const char*, const char*> cases[] = {
        {"TENSION?", "TRUE"},
        {"COMMON", "ON"},
        {"PREP", "SEW ON"},  // an empty line is none, a missing number the end
        {"RESUMESEWINGCHECK", ""},
        {"OUTER", "MOVE REL,9,left"},
        {"CIRCLE", ""},
        {"BLANK", ""},
        {"NOSUCH", ""},
        {"", ""},
    };
    for (const auto& [name, answer] : cases)
        EXPECT_EQ(runScript(name), answer) << name;

    machineScripts::setText("<TENSION?><0>FALSE</0></TENSION?>");
    EXPECT_EQ(runScript("TENSION?"), "FALSE");
}

TEST(MachineScripts, haveTheMachineDoWhatTheirLinesSay) {
    // Commands are recognised in any mixture of cases, and blanks around their arguments are
    // dropped. "Set Tension, 0.40" is not the same as TENSION: it arrives as a named command with
    // four places for arguments, the unused ones empty.
    const MachineFolder folder(
        "<ALL><0>engagemotors</0><1>SEW ON</1><2>Set Tension, 0.40</2><3>TENSION,0.3</3>"
        "<4>TENSION,PARM</4><5>BEEP,2</5><6>SafeAreaCorner,top</6><7>TRUE</7></ALL>"
        "<CHECK><0>RESUMESEWINGCHECK</0></CHECK>");
    NotingMachine machine;
    machine.threadState = "EXIT";
    EXPECT_EQ(runScript("ALL"), "TRUE");
    EXPECT_THAT(machine.notes, ElementsAre("engaged", "sewing on", "SET TENSION(0.40,,,)", "tension 0.3",
                                           "own tension", "beep", "beep", "corner TOP"));
    // With a machine attached, the check answers with its thread state, where it gave nothing
    // before.
    EXPECT_EQ(runScript("CHECK"), "EXIT");
}

TEST(MachineScripts, waitAskAndSetTheFrontPanelsPace) {
    const MachineFolder folder(
        "<WAIT><0>DELAY,700</0><1>DELAY,99999999999</1><2>PROCESSINGTIMESET,2000</2></WAIT>"
        "<TELL><0>NEEDLEWARNING</0><1>MESSAGE,Thread up, please</1></TELL>");
    // Time is made to jump, so the delays pass without real waiting.
    const platform::JumpingClock clock;
    const auto start = platform::now();
    runScript("WAIT");
    // The second delay is cut to 10,000 milliseconds, which with the 700 of the first makes
    // 10,700.
    EXPECT_EQ(platform::now() - start, 10'700);
    EXPECT_EQ(MachineUniqueHandler::state.processingTime, 2000);

    ScriptedAnswers user;
    runScript("TELL");
    MachineUniqueHandler::state.needleCheckSuppressed = true;
    runScript("TELL");
    std::vector<std::string> messages;
    for (const auto& question : user.questions)
        messages.push_back(question.message);
    // The first run brings both messages, the second only the text, as the needle warning is
    // suppressed by then. The comma within the text is no separator.
    EXPECT_THAT(messages,
                ElementsAre("Please ensure the needle is UP", "Thread up, please", "Thread up, please"));
}

class SteppingDeveloper final : public ScriptTool {
  public:
    std::vector<std::string> shown;

    void loadScriptTool(const std::string& name, const std::string& script) override {
        shown.push_back(name + script);
        // The second call brings neither name nor script, so there is nothing to step through or
        // answer.
        if (name.empty()) return;
        // A reply of the controller comes in and asks for a script of its own.
        EXPECT_EQ(runScript("QUESTION?"), "TRUE");
        // The edited result becomes the answer of the script being stepped through. It is set
        // before the flag that ends the stepping.
        MachineUniqueHandler::state.steppingResult = "edited";
        MachineUniqueHandler::state.isStepping = false;
    }
};

TEST(MachineScripts, areHandedToTheDevelopersToolWhileItIsOn) {
    const MachineFolder folder("<PREP><0>BEEP</0></PREP><QUESTION?><0>TRUE</0></QUESTION?>");
    NotingMachine machine;
    SteppingDeveloper developer;
    MachineUniqueHandler::state.scriptTool = &developer;
    EXPECT_EQ(runScript("PREP"), "edited");
    // QUESTION? is missing here: a script asked for during stepping is run directly and not shown
    // in the tool.
    EXPECT_THAT(developer.shown, ElementsAre("PREP<0>BEEP</0>", ""));
    // The tool has taken the script over, so its BEEP is never carried out by the machine.
    EXPECT_THAT(machine.notes, IsEmpty());
}

TEST(MachineScripts, comeFromTheFilesOfTheMachineChosenLast) {
    const MachineFolder folder("<A><0>TRUE</0></A>");
    NotingMachine machine;
    EXPECT_EQ(runScript("A"), "TRUE");
    // The folder name is put together from the ninth and tenth fields, short and 1, which gives
    // SewModel_short1. The numbers 7 and 8 are the brand and machine IDs that the machine is told
    // below.
    folder.add(R"(supt\SewModels\selectedSewModel.txt)", "<0>Other,7,Short,8,0,0,0,None,short,1,STD,SA</0>");
    folder.add(R"(supt\SewModels\SewModel_short1\MachineScripts.xml)", "<A><0>FALSE</0></A>");

    ScriptedAnswers user;
    // Script A has already been read from the first machine's files, so the new answer shows that
    // the loaded text is replaced.
    MachineUniqueHandler::loadMachineScripts();
    EXPECT_THAT(machine.notes, ElementsAre("SET BRANDID(7,8,,)"));
    EXPECT_EQ(runScript("A"), "FALSE");
    ASSERT_EQ(user.questions.size(), 1U);
    EXPECT_THAT(user.questions[0].message, testing::HasSubstr("\"Short\" are incomplete"));
}

TEST(MachineAlarms, sayWhyTheMachineStoppedUntilTheyAreIgnored) {
    const MachineFolder folder;
    folder.add(machineFolder + "MachinePreferences.xml",
               "<THREADSENSINGONOFF>on</THREADSENSINGONOFF><POWERSENSING>ON</POWERSENSING>");
    NotingMachine machine;
    // The call takes the request by reference and clears it, so two calls lead to only one
    // interruption with its three beeps.
    bool isRequested = true;
    MachineUniqueHandler::showMachineInterrupt(isRequested, {.hasBobbinThread = false, .isRunning = false});
    MachineUniqueHandler::showMachineInterrupt(isRequested, {});
    EXPECT_FALSE(isRequested);
    EXPECT_THAT(machine.notes, ElementsAre("sewing interrupted - thread.bmp", "beep", "beep", "beep"));

    // A code for no power stops the run for want of thread as well, until both are ignored.
    ScriptedAnswers user({"OK", "Ignore", "Ignore"});
    // Six calls bring only three alarms. OK leaves the thread alarm in force, so it comes once
    // more, while Ignore silences its own alarm for the calls that follow.
    for (const int code : {10, 64, 200, 200, 200, 64})
        MachineUniqueHandler::showSensingAlarm(code);
    std::vector<std::string> alarms;
    for (const auto& question : user.questions)
        alarms.push_back(question.message);
    EXPECT_THAT(alarms, ElementsAre("The thread is broken.", "The sewing machine has no power.",
                                    "The thread is broken."));
}

}  // namespace
