/*
 * Checks how the chosen sewing machine, its capabilities and its preferences are read from text
 * files and written back, then goes through all the machines of the delivered files. Choosing a
 * model writes one record, and that record decides which folder the scripts, capabilities and
 * speeds come from. What has been read is kept in memory, so forgetMachines is needed wherever a
 * test must see the files again.
 */
#include "machines/SewModelHolder.h"

#include "machines/loadMachineScripts.h"
#include "machines/machineCapabilities.h"
#include "machines/machineFolder.h"
#include "machines/SewParameters.h"
#include "machines/speedProfile.h"
#include "pattern/speedSource.h"
#include "support/house.h"
#include "support/scriptedAnswers.h"

#include <gmock/gmock.h>

namespace {

TEST(SewModelHolder, keepsTheChosenMachine) {
    const MachineFolder folder;
    // The first record has only four fields, the second has blanks and a comma at its end, and the
    // count says three. The two records that are there must be read all the same.
    folder.add(R"(supt\SewModels\SewModelList.txt)",
               "<0>Brand,12,Arm,34</0><1>B, 2 ,M,4,5,6,7,S,f,x,U,A,</1>"
               "<iCOUNT>3</iCOUNT>");
    // Nothing has been chosen yet, so this is the extension used by default.
    EXPECT_EQ(SewModelHolder::getFolderExtension(), "long7");
    const auto models = readSewModels();
    ASSERT_EQ(models.size(), 2U);
    ASSERT_TRUE(SewModelHolder::saveSelectedSewingMachine(models[1]));
    // The blanks around 2 and the last comma are gone: the record is written from the parsed
    // fields, not copied.
    EXPECT_EQ(folder.read(R"(supt\SewModels\selectedSewModel.txt)"), "<0>B,2,M,4,5,6,7,S,f,x,U,A</0>\r\n");
    // Drops what is in memory, so the model below has to come from the file just written.
    forgetMachines();
    EXPECT_EQ(SewModelHolder::model(), models[1]);
    EXPECT_EQ(
        SewModelHolder::MakeReport(),
        "Brand Name,B:Brand ID,2:Machine Name,M:Machine ID,4:Look-up ID,5:Header Constant,6:Slider ID,7:"
        "Slider Name,S:Folder ID,f:Folder Apdx,x:USB Type,U:Alias,A");
}

TEST(SewModelHolder, knowsWhatTheMachineCanDo) {
    const MachineFolder folder("<FUNCTIONLIST><0>Baste, NEEDLEUPSENSING</0></FUNCTIONLIST>");
    // The default machine, long7, is in the first list. The second holds only long77, which must
    // not match merely because it begins the same way.
    folder.add(R"(supt\SewModels\Capabilities.txt)",
               "<HANDLEBARS>sim00,long7</HANDLEBARS><DISABLEMOTORS>long77</DISABLEMOTORS>");
    EXPECT_TRUE(SewModelHolder::machineCapability("Baste"));
    EXPECT_TRUE(SewModelHolder::machineCapability("NEEDLEUPSENSING"));
    EXPECT_TRUE(SewModelHolder::handleBars());
    EXPECT_FALSE(SewModelHolder::disableMotors());
    // Names are compared whole as well: "BASTING" does not pass for "Baste".
    EXPECT_FALSE(SewModelHolder::machineCapability("BASTING"));
}

TEST(SewingMachine, keepsItsPreferences) {
    const MachineFolder folder;
    const std::string file = machineFolder + "MachinePreferences.xml";
    folder.add(file, "<PROPERTIES>Needle Sensing</PROPERTIES>\r\n<Tension>0.4</Tension>\r\n");
    EXPECT_TRUE(SewingMachine::needleSensing());
    // The machine has the sensor, but its use counts as off until the preference is written.
    EXPECT_FALSE(SewingMachine::needleSensingOnOff());
    ASSERT_TRUE(SewingMachine::setPreference("Tension", "0.5"));
    ASSERT_TRUE(SewingMachine::setPreference("NEEDLESENSINGONOFF", "ON"));
    EXPECT_TRUE(SewingMachine::needleSensingOnOff());
    // An existing element is changed where it stands and a new one is added after the last, with
    // the line end moved behind it.
    EXPECT_EQ(folder.read(file),
              "<PROPERTIES>Needle Sensing</PROPERTIES>\r\n<Tension>0.5</Tension>"
              "<NEEDLESENSINGONOFF>ON</NEEDLESENSINGONOFF>\r\n");
}

TEST(ShippedMachines, sewAsTheyCameOutOfTheBox) {
    const TemporaryInstallFolder folder;
    forgetMachines();
    // An empty string means success; otherwise the text tells in the failure what went wrong.
    ASSERT_EQ(house::layOut(platform::realPath(folder.path())), QString());
    ScriptedAnswers user;
    const auto models = readSewModels();
    EXPECT_FALSE(models.empty());
    for (const SewModel& model : models) {
        // The choice has to be saved before the scripts are loaded, since the loading follows the
        // saved record.
        ASSERT_TRUE(SewModelHolder::saveSelectedSewingMachine(model));
        MachineUniqueHandler::loadMachineScripts();
        EXPECT_TRUE(SewModelHolder::machineCapability("NEEDLEUPSENSING")) << model.machineName;
        for (const char* level : {"Fast", "Med", "Slow"}) {
            EXPECT_TRUE(SewingProcess::loadSpeedProfile(level)) << model.machineName << level;
            EXPECT_GT(speedSource::state.profile.rampLengthIn, 0) << "one speed throughout";
        }
    }
    // Missing or incomplete scripts would have brought a message, so silence means that each model
    // has its files.
    EXPECT_TRUE(user.questions.empty());
    SewParameters factory;
    factory.readRvPreferences("rvDefaultPreferences");
    // Reading the factory settings and writing them out again must change nothing, so none of them
    // may need mending.
    EXPECT_EQ(factory.toString() + "\r\n", folder.read(R"(supt\Preferences\rvDefaultPreferences)"));
    // The folder goes away with this test, and nothing read from it may serve the next one.
    forgetMachines();
}

}  // namespace
