#include "carriage/link/deviceLink.h"
#include "carriage/link/firmware/frmFWloader.h"
#include "core/program/product.h"
#include "core/program/programEnd.h"
#include "machines/machineFolder.h"
#include "simulator/SimulatedCarriage.h"
#include "support/ModalWindow.h"
#include "support/scriptedAnswers.h"

#include <gmock/gmock.h>

using FTutils::Target;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

const std::string first = ":0400000001020304F2", second = ":02000400AABB95", end = ":00000001FF";
const std::string wholeFile = first + "\r\n\r\n" + second + "\r\n" + end + "\r\n";
const std::string motorFile = "TQ5104V1.24.hex";

class Firmware : public testing::Test, public DownloadView {
  protected:
    Firmware() {
        folder.add(R"(supt\Updates\avrbl.txt)", "\"" + motorFile + "\"\r\nTQ5302V2.02.hex\r\n");
        folder.add(R"(supt\Updates\)" + motorFile, wholeFile);
        folder.add(R"(supt\auxfiles\accessCodes.txt)", "<MOTORJUMPGUARD>00FF801122</MOTORJUMPGUARD>");
        bootloader.guard = std::string("\x00\xFF\x80\x11\x22", 5);
    }
    ~Firmware() override {
        programEnd::state = {};
        product::names = {};
    }

    bool download() { return FTutils::FT_Download(Target::motor, motorFile, *this); }

    std::string titleOfMessages() const override { return "Loader"; }
    void showStatus(const std::string&) override {}
    void showLinesRemaining(int, int) override {}
    void showCarriageGuide() override { ADD_FAILURE() << "the bootloader starts by itself"; }
    bool loaderClosed() const override { return false; }

    MachineFolder folder;
    SimulatedCarriage carriage;
    SimulatedController& controller = carriage.controller;
    SimulatedBootloader& bootloader = controller.bootloader;
};

}  // namespace

TEST(UpdateList, givesEachControllerItsFileAndNoPath) {
    const std::string list =
        "TQ5104V1.00.hex\r\n..\\TQ5302V2.hex\r\n"
        "<Brand><OLD>tq5104v1.90.hex</OLD><NEW>TQ5104V2.10.hex</NEW></Brand>";
    EXPECT_EQ(rvUpdate::parseUpdateList(list, "Brand", "V1.90  ")->motorFirmwareFile, "TQ5104V1.90.HEX");
    EXPECT_EQ(rvUpdate::parseUpdateList(list, "Brand", "V2.00  ")->motorFirmwareFile, "TQ5104V2.10.HEX");
    EXPECT_EQ(rvUpdate::parseUpdateList(list, "Other", "V2.00  ")->motorFirmwareFile, "TQ5104V1.00.hex");
    EXPECT_EQ(rvUpdate::parseUpdateList(list, "Other", "")->displayFirmwareFile, "");
    EXPECT_FALSE(rvUpdate::parseUpdateList("TQ5104V1.00.hex", "Brand", ""));

    EXPECT_TRUE(rvUpdate::isFirmwareOf("TQ5104V1.23.hex", "TQ5104 ", "V1.23  "));
    EXPECT_FALSE(rvUpdate::isFirmwareOf("TQ5104V1.23.hex", "TQ5104 ", "V1.22  "));
    EXPECT_FALSE(rvUpdate::isFirmwareOf("TQ5104V1.23", "TQ5104 ", "V1.22  "));
    EXPECT_FALSE(rvUpdate::isFirmwareOf("TQ5104V1.23.hex", "", ""));
}

TEST_F(Firmware, isOfferedAtTheStartLoadedAndFollowedByTheEndOfTheProgram) {
    const ScriptedAnswers answers({"Yes", "OK", "OK", "No", "Yes", "OK"});
    rvUpdate::runFirmwareLoader();
    EXPECT_THAT(bootloader.records, ElementsAre(first, second, end));
    EXPECT_EQ(answers.questions.size(), 6);
    EXPECT_TRUE(programEnd::state.shutDownRequested);
    EXPECT_FALSE(bootloader.hasXonXoff);
    EXPECT_EQ(controller.count("BO1") + controller.count("BD0"), 2);
}

TEST_F(Firmware, isNotOfferedWhenItRunsAlreadyOrThereIsNoFileOrList) {
    const ScriptedAnswers answers;
    controller.version = "V1.24";
    rvUpdate::runFirmwareLoader();
    controller.version = "V1.23";
    for (const std::string& file : {motorFile, std::string("avrbl.txt")}) {
        platform::removeFile(rvUpdate::updatesFolder() + file);
        rvUpdate::runFirmwareLoader();
    }
    EXPECT_TRUE(answers.questions.empty());
    EXPECT_EQ(controller.count("SO"), 3);
}

TEST_F(Firmware, thatIsDamagedNeverStartsTheBootloader) {
    for (const std::string& damaged :
         {first + "\r\n" + second, ":0400000001020305F2\r\n" + end, ":0500000001020304F1\r\n" + end,
          end + "\r\n" + first, end, std::string(), std::string("\xFF\0:", 3)}) {
        const ScriptedAnswers answers;
        folder.add(R"(supt\Updates\)" + motorFile, damaged);
        EXPECT_FALSE(download());
        rvUpdate::runFirmwareLoader();
        ASSERT_EQ(answers.questions.size(), 2);
        EXPECT_THAT(answers.questions[1].message, HasSubstr("is damaged"));
    }
    EXPECT_EQ(bootloader.jumpCommands + controller.count("BO1"), 0);
    EXPECT_FALSE(programEnd::state.shutDownRequested);
}

TEST_F(Firmware, recordsAreRepeatedOnlyForNewerBootloadersAndTroubleIsAskedAbout) {
    const struct {
        const char *version, *answer;
        int wrongAnswers;
        std::size_t recordsSent;
        const char* question;
    } cases[] = {{"1.28", "-", 1, 4, nullptr},
                 {"1.28", "-", 3, 4, "Checksum error at line 2."},
                 {"1.27", "-", 1, 2, "Checksum error at line 2."},
                 {"1.28", "%", 1, 2, "Error writing to flash at line 2."},
                 {"1.28", "", 3, 4, "Did not receive a response after sending line 2."}};
    for (const auto& test : cases) {
        const ScriptedAnswers answers({"No"});
        bootloader.records.clear();
        bootloader.isActive = false;
        bootloader.version = test.version;
        bootloader.answerInstead = [&](int record) {
            return record >= 2 && record < 2 + test.wrongAnswers ? test.answer : "#";
        };
        EXPECT_EQ(download(), !test.question);
        EXPECT_EQ(bootloader.records.size(), test.recordsSent);
        EXPECT_EQ(answers.questions.empty() ? "" : answers.questions[0].message,
                  test.question ? std::string(test.question) + "\r\nContinue with download?" : "");
    }
}

TEST_F(Firmware, downloadSaysWhyItCouldNotBegin) {
    const ScriptedAnswers answers;
    bootloader.isDeaf = true;
    EXPECT_FALSE(download());
    EXPECT_FALSE(FTutils::FT_Download(Target::motor, "TQ5104V9.hex", *this));
    ASSERT_EQ(answers.questions.size(), 2);
    EXPECT_EQ(answers.questions[0].message, "No response from target bootloader.");
    EXPECT_EQ(answers.questions[1].message, "Error opening TQ5104V9.hex.");
}

TEST_F(Firmware, waitsForTheResetButtonOfACarriageThatHasOne) {
    const ScriptedAnswers answers({"Yes"});
    product::names.title = "BTRX";
    bootloader.needsResetButton = true;
    ModalWindow guide("frmBTRXreset", [&](QWidget& window) {
        for (const char* button : {"Yes", "Zoom", "OK"})
            press(window, button);
        bootloader.isActive = true;
        controller.send("^", 5000);
    });
    controller.version = "V1.24";
    frmFWloader loader(frmFWloader::Mode::byHand);
    loader.show();
    carriage.clock.advance(0);
    loader.selectFirmwareFile(R"(D:\stick\)" + motorFile);
    EXPECT_TRUE(bootloader.hasWholeFile);
}

TEST_F(Firmware, ofTheDisplayIsLoadedByHand) {
    const ScriptedAnswers answers({"Yes"});
    folder.add(R"(supt\Updates\TQ5302V2.02.hex)", wholeFile);
    carriage.addDisplay();
    FTutils::FT_OpenDevice();
    controller.version = "V1.24";
    frmFWloader loader(frmFWloader::Mode::byHand);
    loader.show();
    carriage.clock.advance(0);
    loader.selectFirmwareFile("TQ5302V2.02.hex");
    EXPECT_TRUE(carriage.display.bootloader.hasWholeFile);
    EXPECT_EQ(bootloader.jumpCommands, 0);
}

TEST_F(Firmware, loaderThatWasOnlyLookedAtLeavesTheOrigin) {
    controller.version = "V1.24";
    ModalWindow loader("frmFWloader", [](QWidget& window) { window.close(); });
    rvUpdate::showFirmwareLoader();
    EXPECT_EQ(controller.count("SO"), 0);
    EXPECT_EQ(controller.commands.back(), "SM");
}
