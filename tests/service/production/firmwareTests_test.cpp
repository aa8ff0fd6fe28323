#include "carriage/link/firmware/frmFWloader.h"
#include "core/asking/messageBox.h"
#include "core/program/programEnd.h"
#include "machines/machineFolder.h"
#include "service/production/ProductionRun.h"
#include "simulator/SimulatedCarriage.h"
#include "support/Desktop.h"

#include <gmock/gmock.h>

using testing::HasSubstr;

namespace {

const std::string firmware = ":0400000001020304F2\r\n:00000001FF\r\n";
const std::string list = "\"TQ5104V1.23.hex\"\r\n\"TQ5302V2.02.hex\"\r\n";

/// With the real loader, and an operator who agrees to all.
class ProductionFirmware : public testing::Test, public production::TestBench {
  protected:
    ProductionFirmware() {
        folder.add(R"(supt\Updates\avrbl.txt)", list);
        folder.add(R"(supt\auxfiles\accessCodes.txt)", "<MOTORJUMPGUARD>2020202020</MOTORJUMPGUARD>");
        folder.add(R"(supt\test\MainScript.txt)",
                   "<TESTFIRMWARELOAD><FILENAME1>TQ5104V1.24.hex</FILENAME1>"
                   "<FILENAME2>TQ5104V1.25.hex</FILENAME2></TESTFIRMWARELOAD>");
        previous = TsUtilities::setMessageBox([](const auto& question) -> std::string {
            return question.buttons.starts_with("Yes") ? "Yes" : "OK";
        });
    }
    ~ProductionFirmware() override {
        TsUtilities::setMessageBox(std::move(previous));
        programEnd::state = {};
    }

    void run(const std::string& test) { production::ProductionRun(*this).runTests({{test}}, "Ann Lee", "7"); }

    void clearBox(Box) override {}
    void addLine(Box box, std::string_view line) override {
        if (box == resultsBox) sheet.append(line).append("\n");
    }
    void highlightTest(int) override {}
    void setStatusText(std::string_view) override {}
    void setupPathPicture(std::span<const PlotLine>) override {}
    void drawMove(MyPoint, MyPoint) override {}
    std::string chooseFirmwareFile() override { return chosen; }
    void runFirmwareLoader() override { rvUpdate::runFirmwareLoader(); }

    MachineFolder folder;
    SimulatedCarriage carriage;
    SimulatedBootloader& bootloader = carriage.controller.bootloader;
    Desktop desktop;
    TsUtilities::MessageBox previous;
    std::string chosen, sheet;
};

}  // namespace

TEST_F(ProductionFirmware, loadsBothFilesAndPutsTheListBack) {
    folder.add(R"(supt\Updates\TQ5104V1.24.hex)", firmware);
    folder.add(R"(supt\Updates\TQ5104V1.25.hex)", firmware);
    bootloader.answerInstead = [this](int record) {
        bootloader.versionOfNewFirmware = record <= 2 ? "V1.24" : "V1.25";
        return "#";
    };
    run("Test Firmware Load");
    EXPECT_EQ(bootloader.jumpCommands, 2);
    EXPECT_EQ(bootloader.records.size(), 4U);
    EXPECT_THAT(sheet, HasSubstr("PASSED"));
    EXPECT_EQ(folder.read(R"(supt\Updates\avrbl.txt)"), list);
}

TEST_F(ProductionFirmware, flashesTheChosenFileAndNotAnOlderOneOfItsName) {
    folder.add(R"(supt\Updates\TQ5104V1.24.hex)", ":02000400AABB95\r\n:00000001FF\r\n");
    folder.add(R"(stick\TQ5104V1.24.hex)", firmware);
    chosen = folder.path(R"(stick\TQ5104V1.24.hex)");
    run("*Production Firmware Load");
    EXPECT_THAT(bootloader.records, testing::ElementsAre(":0400000001020304F2", ":00000001FF"));
    EXPECT_THAT(sheet, HasSubstr("PASSED"));
    EXPECT_EQ(folder.read(R"(supt\Updates\avrbl.txt)"), "\"TQ5104V1.24.hex\"\r\n\"TQ5302V2.02.hex\"\r\n");
}

TEST_F(ProductionFirmware, withoutAFileNoYesMakesAPass) {
    for (const char* test : {"Test Firmware Load", "*Production Firmware Load"}) {
        sheet.clear();
        run(test);
        EXPECT_THAT(sheet, HasSubstr("INCOMPLETE")) << test;
    }
}
