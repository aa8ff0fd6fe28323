/*
 * Checks how the record of an installed build moves into a log and how the log is reported.
 * logVersionHistory appends the record with the install date and then deletes it, so one record
 * gives one entry. getVersionHistory reads the log in several modes. The clock is set to a fixed
 * time because the date is part of the expected texts.
 */
#include "core/program/versionHistory.h"

#include "core/files/fileManager.h"
#include "platform/clock.h"
#include "support/installFolder.h"
#include "support/scriptedAnswers.h"

#include <QFile>

#include <gtest/gtest.h>

using Utils::getVersionHistory;
using Utils::logVersionHistory;

namespace {

constexpr std::string_view recordFile = R"(Version\version.xml)";
constexpr std::string_view logFile = R"(Version\versionLog.xml)";

}  // namespace

TEST(versionHistory, logsAndReportsInstalledBuilds) {
    platform::JumpingClock clock;
    clock.setDateTime(QDateTime(QDate(2024, 2, 29), QTime(15, 4, 5)));
    const std::string date = "2024-02-29 15:04:05";
    const TemporaryInstallFolder install{
        {recordFile,
         "<BUILDNAME>Spring</BUILDNAME>\r\n\r\n<VERSION>1.0</VERSION>\r\n<WORKING>7</WORKING>\r\n"}};
    logVersionHistory();
    EXPECT_FALSE(fileManager::fileExists(install.path(recordFile)));
    const std::string log = install.read(logFile);
    // The blank line of the record is dropped, its other lines are indented by four, and the date
    // is added as the last entry of the block.
    EXPECT_EQ(log,
              "<0>\r\n    <BUILDNAME>Spring</BUILDNAME>\r\n    <VERSION>1.0</VERSION>\r\n"
              "    <WORKING>7</WORKING>\r\n    <INSTALLDATE> " +
                  date + " </INSTALLDATE>\r\n</0>\r\n\r\n");
    // The record is gone, so a second call must add nothing.
    logVersionHistory();
    EXPECT_EQ(install.read(logFile), log);

    install.add(recordFile, "<VERSION>2.0</VERSION>");
    logVersionHistory();
    // A name without entries, like MOTOR, still gets its heading.
    EXPECT_EQ(getVersionHistory("HISTORY", "VERSION,MOTOR"),
              "Update History (ALL)\r\n\r\nVersion          \r\n    " + date + " : 1.0\r\n    " + date +
                  " : 2.0\r\n\r\nMotor Firmware   \r\n\r\n");
    // The second build has no BUILDNAME, so the latest one is Spring from the first block, shown
    // with that block's version and working number. VERSION comes from the second block.
    EXPECT_EQ(getVersionHistory("LATEST", "BUILDNAME,VERSION"),
              "Latest Updates\r\n\r\n    Build Name        : " + date + " : Spring : 1.0 : 7\r\n" +
                  "    Version           : " + date + " : 2.0\r\n");
    EXPECT_EQ(getVersionHistory("SINGLE", "VERSION"), "2.0\r\n");
    EXPECT_EQ(getVersionHistory("MATCH", "BUILDNAME", "Spring"), "    " + date + ": Spring1.0");
    EXPECT_EQ(getVersionHistory("MATCH", "BUILDNAME", "Autumn"), "");
    EXPECT_EQ(getVersionHistory("other", "VERSION"), "");
}

TEST(versionHistory, keepsTheRecordUntilItIsLogged) {
    const TemporaryInstallFolder install{{recordFile, "<VERSION>1.0</VERSION>"}, {logFile, "old log"}};
    ScriptedAnswers answers;
    const auto protect = [](std::string_view file, QFile::Permissions permissions) {
        QFile::setPermissions(platform::realPath(file), permissions);
    };
    // If the log cannot be written, the record has to stay, or this build would never be logged.
    protect(logFile, QFile::ReadOwner);
    logVersionHistory();
    EXPECT_EQ(install.read(recordFile), "<VERSION>1.0</VERSION>");
    EXPECT_EQ(install.read(logFile), "old log");

    protect(logFile, QFile::ReadOwner | QFile::WriteOwner);
    // Now the record cannot be deleted. The log must stay as it was, since otherwise each further
    // call would log the same build again.
    protect(recordFile, QFile::ReadOwner);
    logVersionHistory();
    EXPECT_EQ(install.read(logFile), "old log");
    // The count covers both attempts together.
    EXPECT_EQ(answers.questions.size(), 1U);
}
