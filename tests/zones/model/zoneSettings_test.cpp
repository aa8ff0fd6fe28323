/*
 * Checks the zone settings and margins that are kept in files and depend on the frame type. The
 * margins are loaded by ZoneMargins::init, the settings by readSettings, and both land in shared
 * state that the destructor clears. Utils::setFrameType changes the frame while the program runs
 * and must bring the margins along, whereas useFrame here merely writes the file. A chosen default
 * outlives both a refresh and a new start.
 */
#include "zones/model/ZoneSettings.h"

#include "core/records/xmiUtils.h"
#include "machines/quiltingFrame.h"
#include "support/installFolder.h"
#include "zones/model/frameChange.h"
#include "zones/model/ZoneMargins.h"

#include <gmock/gmock.h>

namespace {

constexpr const char* marginFile = R"(supt\auxfiles\zoneMarginFile.txt)";

class ZoneSettingsTest : public testing::Test {
  protected:
    ~ZoneSettingsTest() override {
        ZoneSettings::state = {};
        ZoneMargins::state = {};
    }
    void useFrame(const char* type) {
        folder.add(R"(supt\auxfiles\frametype.txt)", xmiUtils::makeTag(type, "FRAMETYPE"));
    }
    void useMargins(const char* text) { folder.add(marginFile, text); }
    static std::string current() { return ZoneMargins::state.current.toString(); }

    TemporaryInstallFolder folder;
};

}  // namespace

TEST_F(ZoneSettingsTest, startFromTheDefaultsOfTheFrame) {
    // The settings are sew mode, size mode, end point prompt, continuous line, placement mode and
    // start position, in that order.
    for (const auto& [type, settings, margins] :
         {std::tuple{"HOOP", "LEFTTORIGHT MULTIROW TRUE FALSE 4POINT ALTERNATE", "0.8,0.8"},
          std::tuple{"SCROLL", "CONTINUOUS MULTIROW FALSE TRUE CENTER FROMLEFT", "1,0.95"}}) {
        TemporaryInstallFolder fresh;
        useFrame(type);
        ZoneMargins::init();
        ZoneSettings::readSettings();
        const auto& state = ZoneSettings::state;
        EXPECT_EQ(state.sewMode + " " + state.sizeMode + " " + state.endPointAutoPrompt + " " +
                      state.continuousLine + " " + state.placementMode + " " + ZoneSettings::startPosition(),
                  settings);
        EXPECT_EQ(current(), margins);
        EXPECT_EQ(ZoneMargins::getMyDefaultZoneMargins(), margins);
    }
}

TEST_F(ZoneSettingsTest, sewRowsThroughOnlyWhereZonesLieAboveEachOther) {
    useFrame("SCROLL");
    ZoneMargins::init();
    ZoneSettings::readSettings();
    // A width share below 1 allows zones side by side, where CONTINUOUS does not apply and
    // LEFTTORIGHT takes its place. With a single column the stored choice comes back.
    ZoneMargins::setCurrent(0.8F, 0.95F);
    ZoneSettings::readSettings();
    EXPECT_EQ(ZoneSettings::state.sewMode, "LEFTTORIGHT");
    ZoneSettings::state.zoneColumns = 1;
    ZoneSettings::readSettings();
    EXPECT_EQ(ZoneSettings::state.sewMode, "CONTINUOUS") << "the file has kept it";
}

TEST_F(ZoneSettingsTest, keepTheSizeThatTheQuilterChose) {
    useFrame("HOOP");
    ZoneMargins::init();
    ZoneMargins::setMyDefault(0, 0.9F);
    EXPECT_EQ(current(), "0.8,0.9") << "no width is none";
    // Sets the margins in use but not the default, so refresh() drops them again.
    ZoneMargins::setCurrent(0.75F, 0.6F);
    ZoneMargins::refresh();
    EXPECT_EQ(current(), "0.8,0.9");
    // Clearing the state acts as a restart: what init() finds now can come from nowhere but the
    // file.
    ZoneMargins::state = {};
    ZoneMargins::init();
    EXPECT_EQ(current(), "0.8,0.9");
}

TEST_F(ZoneSettingsTest, readOlderAndDamagedFiles) {
    useFrame("HOOP");
    // A file without MYDEFAULT falls back on ZONEMARGINS. Text that is no number, and a zero,
    // count as missing, separately for width and height: "0,0.6" becomes 0.8,0.6 for HOOP.
    for (const auto& [text, expected] :
         {std::pair{"<ZONEMARGINS>0.7,0.6</ZONEMARGINS>", "0.7,0.6"},
          std::pair{"<MYDEFAULT>x</MYDEFAULT>", "0.8,0.8"},
          std::pair{"<MYDEFAULT>0,0</MYDEFAULT><ZONEMARGINS>0,0.6</ZONEMARGINS>", "0.8,0.6"}}) {
        useMargins(text);
        ZoneMargins::init();
        EXPECT_EQ(current(), expected) << text;
        Utils::setFrameType("SCROLL");
        EXPECT_EQ(current(), "1,0.95") << text;
        // Back to HOOP for the next round, whose expected values are those of that frame.
        useFrame("HOOP");
    }
}

TEST_F(ZoneSettingsTest, areThereWhenTheFirstFrameIsChosen) {
    useFrame("");
    // No init() has run, so the change of frame has to provide the margins by itself.
    Utils::setFrameType("HOOP");
    EXPECT_EQ(current(), "0.8,0.8");
    Utils::setFrameType("SCROLL");
    EXPECT_EQ(ZoneMargins::getMyDefaultZoneMargins(), "1,0.95");
}

TEST_F(ZoneSettingsTest, followAChangeOfTheFrame) {
    useFrame("HOOP");
    ZoneMargins::init();
    ZoneMargins::setMyDefault(0.6F, 0.6F);
    // YES stands for HOOP, which is already set, so the chosen margins stay. NO stands for SCROLL
    // and brings that frame's own margins, and an unknown word gives SCROLL too.
    Utils::setFrameType("YES");
    EXPECT_EQ(current(), "0.6,0.6") << "the same frame as before";
    Utils::setFrameType("NO");
    EXPECT_EQ(Utils::getFrameTypeName(), "Rolling-Rail");
    EXPECT_EQ(current(), "1,0.95");
    Utils::setFrameType("else");
    EXPECT_EQ(Utils::getFrameType(), "SCROLL");
}
