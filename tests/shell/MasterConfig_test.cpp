/*
 * Checks how brand, machine group and home screen are read from the tagged text of the
 * configuration, and how a waiting update gets into it. The tests with the fixture write their
 * files to a temporary install folder, call MasterConfig and look at its static state, which stays
 * from one call to the next unless forget() clears it. The layout tests go the other way and check
 * the text that is made for the home screen, up to reading it back.
 */
#include "shell/MasterConfig.h"

#include "core/program/product.h"
#include "core/records/xmiUtils.h"
#include "machines/quiltingFrame.h"
#include "machines/SewModelHolder.h"
#include "shell/MasterConfig_HomeScreen.h"
#include "shell/ScreenManager.h"
#include "shell/startFolder.h"
#include "support/installFolder.h"
#include "support/ModalWindow.h"

#include <QFile>

#include <gmock/gmock.h>

namespace {

constexpr const char* configuration = R"(supt\auxfiles\branding\NewProductConfiguration.txt)";
constexpr const char* waiting = R"(supt\auxfiles\branding\tmp\NewProductConfiguration.txt)";

std::string homeScreens(std::string_view copyright) {
    return "<HOMESCREENS><SCREENMAP><A>first</A></SCREENMAP><A><HOME>home.svg||</HOME></A><COPYRIGHT>" +
           std::string(copyright) + "</COPYRIGHT></HOMESCREENS>";
}

class MasterConfigTest : public testing::Test {
  protected:
    MasterConfigTest() { forget(); }
    ~MasterConfigTest() override { forget(); }
    // Clears the static state before and after a test, and also within one when a value has to
    // come from the file again.
    static void forget() {
        MasterConfig::state = {};
        SewModelHolder::state = {};
    }
    void chooseMachine(std::string_view folder) {
        SewModel model;
        model.machineName = "Arm";
        model.folderId = folder;
        // Adds the file first, so that its folder is there when the choice is saved.
        install.add(R"(supt\SewModels\selectedSewModel.txt)");
        SewModelHolder::saveSelectedSewingMachine(model);
    }

    TemporaryInstallFolder install;
};

}  // namespace

TEST(MasterConfigGroup, takesItsOwnMachines) {
    struct Case {
        const char *group, *folder;
        bool isOurs;
    };
    // LONG has ab inside both of its entries but not as an entry of its own, so a search for part
    // of the text would wrongly find it.
    const std::string lists = "\r\n<LONG>xab,aby</LONG><SHORT>ab</SHORT>";
    // Entries count whole and in their own case, so AB is not ab. The group's text stands before
    // the lists, so its own SHORT with cd wins over the common one. A group whose list is missing
    // takes any folder, and the DEFAULT group also takes an empty one.
    for (const Case& test : {Case{"<MEMBERFOLDERS>LONG</MEMBERFOLDERS>", "ab", false},
                             Case{"<MEMBERFOLDERS>SHORT</MEMBERFOLDERS>", "ab", true},
                             Case{"<MEMBERFOLDERS>SHORT</MEMBERFOLDERS>", "AB", false},
                             Case{"<MEMBERFOLDERS>SHORT</MEMBERFOLDERS><SHORT>cd</SHORT>", "cd", true},
                             Case{"<MEMBERFOLDERS>MISSING</MEMBERFOLDERS>", "ab", true},
                             Case{"<NAME>DEFAULT</NAME><MEMBERFOLDERS>SHORT</MEMBERFOLDERS>", "", true}}) {
        MasterConfig_Group group;
        group.toObject(test.group + lists);
        EXPECT_EQ(group.isThisMyGroup(test.folder), test.isOurs) << test.group << " " << test.folder;
    }
}

TEST_F(MasterConfigTest, hasAHomeScreenBeforeAnyMachineIsChosen) {
    install.add(configuration,
                "<TAG><BRAND>Own Brand</BRAND><GROUP0><MEMBERFOLDERS>L</MEMBERFOLDERS>"
                "<BRANDALIAS>Alias</BRANDALIAS></GROUP0><MODELALIASES><L>ab</L></MODELALIASES>" +
                    homeScreens("first") + "</TAG>");
    // No machine is chosen yet, and still the home screens and the alias of the first group are
    // taken.
    ASSERT_TRUE(MasterConfig::toObject());
    EXPECT_EQ(MasterConfig::state.copyrightInfo, "first");
    EXPECT_EQ(MasterConfig::getHomeScreenName(), "first");
    EXPECT_EQ(product::names.brandAlias, "Alias");

    // From then on only those of its own group count.
    install.add(configuration,
                "<TAG><GROUP0><MEMBERFOLDERS>L</MEMBERFOLDERS></GROUP0><MODELALIASES><L>ab</L>"
                "</MODELALIASES>" +
                    homeScreens("second") + "</TAG>");
    chooseMachine("cd");
    MasterConfig::toObject();
    EXPECT_EQ(MasterConfig::state.copyrightInfo, "first");
    chooseMachine("ab");
    MasterConfig::toObject();
    EXPECT_EQ(MasterConfig::state.copyrightInfo, "second");
}

TEST_F(MasterConfigTest, losesNoConfigurationToAnUpdate) {
    const std::string old = "<TAG><BRAND>Old</BRAND><FIRMWARE>4.2</FIRMWARE></TAG>\r\n";
    // Forgets before it reads, so the answer comes from the file and not from an earlier call.
    const auto brand = [&] {
        forget();
        MasterConfig::toObject();
        return MasterConfig::state.brandName;
    };
    install.add(configuration, old);
    // This text has no TAG around it. It is refused, and the waiting file stays where it is.
    install.add(waiting, "<TYPE>update</TYPE><BRAND>New</BRAND>");
    MasterConfig::readUpdateConfig();
    EXPECT_EQ(brand(), "Old") << "one without its frame is not taken";
    EXPECT_NE(install.read(waiting), "");

    // The disk refuses the new one: it has to wait on.
    install.add(waiting, "<TAG><TYPE>update</TYPE><BRAND>New</BRAND></TAG>\r\n");
    QFile file(platform::realPath(install.path(configuration)));
    // A file that can only be read makes the writing fail. Old text and waiting file must both
    // come through this unchanged, or a failed update would lose one of them. The right to write
    // is given back before the next try.
    ASSERT_TRUE(file.setPermissions(QFile::ReadOwner));
    MasterConfig::readUpdateConfig();
    EXPECT_EQ(install.read(configuration), old);
    EXPECT_NE(install.read(waiting), "");
    ASSERT_TRUE(file.setPermissions(QFile::ReadOwner | QFile::WriteOwner));

    // A successful update shows its text in a modal window, and the call would wait there if
    // nothing closed it.
    ModalWindow text("frmShowText", [](QWidget& window) { window.close(); });
    MasterConfig::readUpdateConfig();
    EXPECT_EQ(brand(), "New");
    // The new text has no FIRMWARE, so 4.2 can only come from the old one: an update is merged and
    // does not replace the whole file.
    EXPECT_EQ(MasterConfig::getParm("FIRMWARE"), "4.2");
    // The waiting file goes once it has been taken, so the next start does not take it again.
    EXPECT_FALSE(QFile::exists(platform::realPath(install.path(waiting))));
}

// Writes the home screen file from the configuration in the start folder and then compares the two
// layouts there, so a change to one side alone fails.
TEST(HomeScreenLayout, thatShipsIsThatOfTheConfiguration) {
    const StartFolder folder;
    MasterConfig::toObject();
    MasterConfig::createHomeScreenFile();
    const std::string home = R"(supt\resources\images\standard\home\)";
    EXPECT_EQ(folder.read(home + "homeV5.txt"), folder.read(home + "homeV6.txt"));
}

TEST(HomeScreenLayout, isWrittenAsTheHomeScreenReadsIt) {
    // A button is written as picture, place and function with bars between them. The 0 names an
    // entry of SHARE instead of giving its own. There is no 2, and reading ends at that gap, so
    // the button under 3 gets into neither the list nor the layout.
    const std::string screens =
        "<SCREENMAP><MAIN>home</MAIN></SCREENMAP>"
        "<FIXED><DIR>skin</DIR><BACKCOLOR>1,2,3</BACKCOLOR></FIXED>"
        "<SHARE><HELP>Help.svg|1,2,3,4|help</HELP></SHARE>"
        "<MAIN><HOME>home.svg|0,0,9,9|</HOME><0>HELP</0><1>Panto.JPG|5,6,7,8|panto</1>"
        "<3>lost.svg|0,0,0,0|lost</3></MAIN>";
    const std::string layout = MasterConfig_HomeScreen::makeLayout(screens, {"MAIN"});
    // MAIN is written under the name home that the screen map gives it. The list has three names
    // for the state of the connection that the text above does not mention.
    EXPECT_THAT(layout,
                testing::StartsWith("<_LIST>home</_LIST>\r\n\r\n<home>\r\n\r\n"
                                    "  <LIST>HOME,CONNECTED,NOTCONNECTED,PROBLEMS,HELP,PANTO</LIST>\r\n\r\n"
                                    "  <DIR>skin</DIR>\r\n\r\n"
                                    "  <BACKCOLOR>1,2,3</BACKCOLOR>\r\n"
                                    "  <LABELCOORDS></LABELCOORDS>\r\n"
                                    "  <LABELCOLOR></LABELCOLOR>\r\n\r\n"
                                    "  <HOME>\r\n"
                                    "    <IMAGE>home.svg</IMAGE>\r\n"
                                    "    <HIT></HIT>\r\n"));
    // The four numbers 5,6,7,8 become left, top, width and height. This picture gets a hit picture
    // with -hit before its ending, while the svg of HOME has an empty one.
    EXPECT_THAT(layout, testing::EndsWith("  <PANTO>\r\n"
                                          "    <IMAGE>Panto.JPG</IMAGE>\r\n"
                                          "    <HIT>panto-hit.JPG</HIT>\r\n"
                                          "    <OVER>panto-hit.JPG</OVER>\r\n"
                                          "    <LEFT>5</LEFT>\r\n"
                                          "    <TOP>6</TOP>\r\n"
                                          "    <WIDTH>7</WIDTH>\r\n"
                                          "    <HEIGHT>8</HEIGHT>\r\n"
                                          "    <NAME>PANTO</NAME>\r\n"
                                          "    <FUNCTION>panto</FUNCTION>\r\n"
                                          "  </PANTO>\r\n\r\n</home>\r\n"));

    // Pictures are looked up below the folder of the layout file, in the one that DIR names:
    // C:\Q\home and skin give the path expected for HELP.
    const auto home = ScreenManager::toObject(xmiUtils::viewTag(layout, "home"), R"(C:\Q\home\homeV6.txt)");
    ASSERT_NE(home.find("HELP"), nullptr);
    EXPECT_EQ(home.find("HELP")->picture, R"(C:\Q\home\skin\Help.svg)");
    EXPECT_EQ(home.find("PANTO")->height, 8);
    EXPECT_EQ(home.find("LOST"), nullptr);
}
