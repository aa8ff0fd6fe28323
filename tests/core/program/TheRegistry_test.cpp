/*
 * Checks settings stored by section and key, and the names they are filed under. The first test
 * sends the user's ini files to a temporary folder before it creates the registry object.
 */
#include "core/program/TheRegistry.h"

#include <QSettings>
#include <QTemporaryDir>

#include <gmock/gmock.h>

TEST(TheRegistry, keepsSettingsBySection) {
    const QTemporaryDir folder;
    QSettings::setPath(QSettings::IniFormat, QSettings::UserScope, folder.path());
    const TheRegistry registry;
    EXPECT_TRUE(registry.SaveSetting("Window", "Left", "120"));
    EXPECT_TRUE(registry.SaveSetting("Window", "*", ""));
    EXPECT_EQ(registry.GetSetting("Window", "Left", "0"), "120");
    // A stored empty value counts as present, so the default "0" is not used.
    EXPECT_EQ(registry.GetSetting("Window", "*", "0"), "");
    EXPECT_EQ(registry.GetSetting("Window", "Top", "0"), "0");
    EXPECT_EQ(registry.GetAllSettings("Window").size(), 2U);

    EXPECT_TRUE(registry.DeleteSetting("Window", "*"));
    EXPECT_EQ(registry.GetSetting("Window", "*", "gone"), "gone");
    // An empty key deletes the whole section; repeating it fails because nothing is left.
    EXPECT_TRUE(registry.DeleteSetting("Window", ""));
    EXPECT_TRUE(registry.GetAllSettings("Window").empty());
    EXPECT_FALSE(registry.DeleteSetting("Window", ""));
}

TEST(TheRegistry, goesBackToItsOwnNames) {
    TheRegistry registry;
    registry.Company("  Someone ");
    registry.AppName("Tool");
    EXPECT_EQ(registry.Company(), "Someone");
    // Names are trimmed, so a blank one counts as empty and brings back the built-in name.
    registry.Company(" ");
    registry.AppName("");
    EXPECT_EQ(registry.Company() + ' ' + registry.AppName(), "Halvorn Morvane");
}
