/*
 * Checks the store of items kept for each pattern, which are text files in a META folder laid out
 * like the patterns folder. Each test works in a temporary install folder and first calls
 * metaDataEnable with "GET", which loads the switch from its file; until then nothing can be
 * relied on to be stored. A check of the pattern's content decides whether its items are still
 * valid. The switch lives in global state, which the fixture empties.
 */
#include "pattern/metadata/MetaData.h"

#include "core/files/fileManager.h"
#include "support/installFolder.h"
#include "support/scriptedAnswers.h"

#include <gmock/gmock.h>

using fileManager::fileExists;

namespace {

constexpr const char* enableFile = R"(supt\auxfiles\metaDataEnable.txt)";

class MetaDataTest : public testing::Test {
  protected:
    // Runs before the members are destroyed, so the state is emptied while the folder still
    // exists.
    ~MetaDataTest() override { MetaData::state = {}; }

    // Has to stay ahead of the two paths below, which are initialised from it.
    TemporaryInstallFolder folder{{R"(patterns\Flowers\Rose.kpf)", "a rose"},
                                  {R"(patterns\Star.kpf)", "a star"},
                                  {enableFile, "<METAENABLE>1</METAENABLE>\r\n"}};
    std::string rose = folder.path(R"(patterns\Flowers\Rose.kpf)");
    std::string star = folder.path(R"(patterns\Star.kpf)");
};

TEST_F(MetaDataTest, keepsItemsBesideEachPattern) {
    MetaData::metaDataEnable("GET");
    MetaData::saveMeta(rose, "PLIST", " 1,2:3,4 ");
    MetaData::saveMeta(star, "PLIST", "5,6");
    // The file keeps the blanks around the value; getMeta returns it without them.
    EXPECT_EQ(folder.read(R"(META\flowers\rose\PLIST.txt)"), "<DATA> 1,2:3,4 </DATA>\r\n");
    // Neither case nor extension matters, so the .kmf file shares the items of the .kpf file.
    EXPECT_EQ(MetaData::getMeta(folder.path(R"(PATTERNS\flowers\ROSE.kmf)"), "PLIST"), "1,2:3,4");
    EXPECT_EQ(MetaData::getMeta(star, "PLIST"), "5,6");
    EXPECT_EQ(MetaData::getMeta(star, "CRC"), "");
}

TEST_F(MetaDataTest, forgetsWhatItKnewOfAChangedPattern) {
    MetaData::metaDataEnable("GET");
    // Records the content before anything is saved, so that the second check finds it unchanged
    // and keeps the list.
    MetaData::metaDataCRCcheck(rose);
    MetaData::saveMeta(rose, "PLIST", "1,2");
    MetaData::saveMeta(star, "PLIST", "5,6");
    MetaData::metaDataCRCcheck(rose);
    // The items of this pattern would belong in META\flowers, the folder that also holds those of
    // the rose. Clearing them must not take the rose's along.
    MetaData::metaDataCRCcheck(folder.add(R"(patterns\Flowers.kpf)", "named like the folder"));
    EXPECT_EQ(MetaData::getMeta(rose, "PLIST"), "1,2");

    // Only the case of one letter differs and the length is the same, so the content itself must
    // be compared.
    folder.add(R"(patterns\Flowers\Rose.kpf)", "A rose");
    MetaData::metaDataCRCcheck(rose);
    EXPECT_EQ(MetaData::getMeta(rose, "PLIST"), "");
    EXPECT_EQ(MetaData::getMeta(rose, "CRC").size(), 40);
    EXPECT_EQ(MetaData::getMeta(star, "PLIST"), "5,6");

    folder.add(R"(patterns\Flowers\Rose.kpf)");
    MetaData::metaDataCRCcheck(rose);
    EXPECT_EQ(MetaData::getMeta(rose, "CRC"), "");
}

TEST_F(MetaDataTest, touchesNothingOutsideItsOwnFolder) {
    MetaData::metaDataEnable("GET");
    MetaData::saveMeta(star, "PLIST", "5,6");
    // Paths that name no pattern or lead elsewhere. Without its extension, the one through
    // "patterns\..\docs" would point at docs\x, where the letter lies.
    const std::string others[] = {
        "",
        folder.path("patterns\\"),
        folder.path(R"(patterns\.kpf)"),
        folder.path(R"(patterns\x\..\.kpf)"),
        folder.path(R"(patterns\..\docs\x.kpf)"),
        folder.path(R"(docs\x.kpf)"),
        folder.path(R"(patterns\..\META\..\docs.kpf)"),
        "C:\\a.kpf",
    };
    folder.add(R"(docs\x\letter.txt)", "dear all");
    // Both calls can delete items, so each path goes through both.
    for (const std::string& other : others) {
        MetaData::metaDataCRCcheck(other);
        MetaData::deleteMetaData(other);
        EXPECT_EQ(MetaData::getMeta(star, "PLIST"), "5,6") << other;
        EXPECT_EQ(folder.read(R"(docs\x\letter.txt)"), "dear all") << other;
    }
}

TEST_F(MetaDataTest, givesFilesOutsideThePatternsFolderAPlaceOfTheirOwn) {
    MetaData::metaDataEnable("GET");
    const std::string temporary = folder.path(R"(supt\tmpPantoFile.kpf)");
    const std::string opened = folder.path(R"(docs\x.kpf)");
    MetaData::saveMeta(temporary, "PLIST", "1,2");
    MetaData::saveMeta(opened, "PLIST", "3,4");
    MetaData::saveMeta("", "PLIST", "7,8");
    EXPECT_EQ(MetaData::getMeta(temporary, "PLIST"), "1,2");
    // The path is resolved first, so this detour finds the items of the same file.
    EXPECT_EQ(MetaData::getMeta(folder.path(R"(patterns\..\docs\x.kpf)"), "PLIST"), "3,4");
    // Saving under an empty path stores nothing.
    EXPECT_EQ(MetaData::getMeta("", "PLIST"), "");
    MetaData::deleteMetaData(temporary);
    EXPECT_EQ(MetaData::getMeta(temporary, "PLIST"), "");
    EXPECT_EQ(MetaData::getMeta(opened, "PLIST"), "3,4");
}

TEST_F(MetaDataTest, isOffUntilSwitchedOnAndCanBeEmptiedWhenSwitchedOff) {
    fileManager::deleteFile(folder.path(enableFile));
    MetaData::metaDataEnable("GET");
    // A missing file is written anew with the switch off.
    EXPECT_EQ(folder.read(enableFile), "<METAENABLE>0</METAENABLE>\r\n");
    MetaData::saveMeta(rose, "PLIST", "1,2");
    MetaData::metaDataCRCcheck(rose);
    EXPECT_FALSE(fileManager::folderExists(folder.path("META")));

    // Switching on asks nothing; the two answers go to the two calls that switch off.
    ScriptedAnswers answers({"No", "Yes"});
    MetaData::metaDataEnable("SET", "1");
    EXPECT_TRUE(answers.questions.empty());
    MetaData::saveMeta(rose, "PLIST", "1,2");
    MetaData::metaDataEnable("SET", "0");
    // While switched off, getMeta returns nothing, although "No" has left the file in place.
    EXPECT_EQ(MetaData::getMeta(rose, "PLIST"), "");
    EXPECT_TRUE(fileExists(folder.path(R"(META\flowers\rose\PLIST.txt)")));
    // The question comes even if the switch is already off, and "Yes" now removes the stored
    // items.
    MetaData::metaDataEnable("SET", "0");
    EXPECT_FALSE(fileManager::folderExists(folder.path(R"(META\flowers)")));
    EXPECT_EQ(folder.read(enableFile), "<METAENABLE>0</METAENABLE>\r\n");
}

}  // namespace
