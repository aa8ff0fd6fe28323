/*
 * Writes settings through UserSettings into a temporary folder and checks that keys, values and
 * group names survive characters that QSettings treats specially. Groups must stay apart, and
 * failures must come back as false.
 */
#include "platform/userSettings.h"

#include <QSettings>
#include <QTemporaryDir>

#include <gmock/gmock.h>

namespace {

using platform::UserSettings;
using testing::Pair;
using testing::UnorderedElementsAre;

class Settings : public testing::Test {
  protected:
    // Members are built before this body runs, so the folder exists by now, but so does window.
    // The path holds for the whole process, and each test's fixture sets it anew.
    Settings() { QSettings::setPath(QSettings::IniFormat, QSettings::UserScope, folder.path()); }

    QTemporaryDir folder;
    UserSettings window{"Halvorn", "Morvane", "Window"};
};

TEST_F(Settings, ComeBackByteForByteUnderAnyKey) {
    std::string everyByte;
    for (int byte = 1; byte < 256; ++byte)
        everyByte += static_cast<char>(byte);
    // In QSettings a slash separates groups, a comma makes a list in an INI file and @Invalid()
    // stands for no value, so these must be escaped. An empty value differs from a missing key.
    const std::vector<std::pair<std::string, std::string>> settings = {
        {"Left", "120"},        {"", "the group's own"}, {".", "a dot"},      {"Default", "@Invalid()"},
        {R"(a/b\c%2F)", "a,b"}, {everyByte, everyByte},  {"Caption", " x\n"}, {"Empty", ""}};
    for (const auto& [key, value] : settings)
        ASSERT_TRUE(window.write(key, value));

    for (const auto& [key, value] : settings)
        EXPECT_EQ(UserSettings("Halvorn", "Morvane", "Window").read(key), value);
    EXPECT_THAT(window.readAll(), testing::UnorderedElementsAreArray(settings));
    EXPECT_EQ(window.read("Missing"), std::nullopt);
}

TEST_F(Settings, StayInTheirOwnGroup) {
    // Names that would mean another group or another file if they were used as they are.
    const std::vector<UserSettings> groups = {
        {"Halvorn", "Morvane", ""},          {"Halvorn", "Morvane", "Window"},
        {"Halvorn", "Morvane", "Window/x"},  {"Halvorn", "Morvane", "General"},
        {"Halvorn", "../Morvane", "Window"}, {"..", "Morvane", "Window"}};
    for (std::size_t i = 0; i < groups.size(); ++i)
        ASSERT_TRUE(UserSettings(groups[i]).write("x", std::to_string(i)));
    for (std::size_t i = 0; i < groups.size(); ++i)
        EXPECT_THAT(groups[i].readAll(), UnorderedElementsAre(Pair("x", std::to_string(i))));
    // One entry for each of the two organisations, so the one named with two dots has not left the
    // folder.
    EXPECT_EQ(QDir(folder.path()).entryList(QDir::AllEntries | QDir::NoDotAndDotDot).size(), 2);

    // Removing the group with the empty name must not take the named groups with it.
    EXPECT_TRUE(UserSettings(groups[0]).removeSection());
    EXPECT_TRUE(groups[0].readAll().empty());
    EXPECT_EQ(window.read("x"), "1");
}

TEST_F(Settings, ReportWhatCouldNotBeDone) {
    EXPECT_FALSE(window.remove("Left"));
    EXPECT_FALSE(window.removeSection());
    ASSERT_TRUE(window.write("Left", "120"));
    EXPECT_TRUE(window.remove("Left"));
    EXPECT_EQ(window.read("Left"), std::nullopt);

    // A plain file now stands where the organisation's folder would have to be created.
    QFile file(folder.filePath(QStringLiteral("Blocked")));
    ASSERT_TRUE(file.open(QIODevice::WriteOnly));
    EXPECT_FALSE(UserSettings("Blocked", "Morvane", "Window").write("Left", "120"));
}

}  // namespace
