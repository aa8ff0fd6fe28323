/*
 * Runs real programs from a temporary install folder and checks starting them, finding them by
 * name and opening links or documents. Starting returns before the program has done its work, so
 * the tests wait up to ten seconds for its effect. A Desktop object records what would have been
 * opened, and must exist before the call under test.
 */
#include "platform/processes.h"

#include "platform/clock.h"
#include "support/Desktop.h"
#include "support/installFolder.h"

#include <QCoreApplication>
#include <QFile>

#include <gmock/gmock.h>

#ifndef Q_OS_WIN
#include <fstream>
#include <sys/stat.h>
#endif

namespace {

using testing::Contains;

class Programs : public testing::Test {
  protected:
    std::string addProgram(std::string_view path, std::string_view text) const {
        const std::string program = install.add(path, text);
        // Without the execute permission, systems other than Windows would refuse to start the
        // script.
        QFile::setPermissions(platform::realPath(program),
                              QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner);
        return program;
    }

    const TemporaryInstallFolder install;
};

TEST_F(Programs, GetTheirArgumentsAsTheyAreAndRunInTheirOwnFolder) {
    // The relative file names show which folder the program runs in. The text is written to
    // another file and then renamed, so the waiting test can't read half of it. Each argument ends
    // in a bar, so an empty one shows as two bars together.
    const std::string program = addProgram(R"(Plugins\Helper\run me.exe)",
                                           "#!/bin/sh\nprintf '%s|' \"$@\" > part\nmv part arguments.txt\n");
    ASSERT_TRUE(platform::startProgram(program, {"a b", "", "\"; $(exit) %PATH% *", "-x"},
                                       platform::Window::minimised));
    const auto arguments = [&] { return install.read(R"(Plugins\Helper\arguments.txt)"); };
    EXPECT_TRUE(platform::waitUntil([&] { return !arguments().empty(); }, 10'000));
    EXPECT_EQ(arguments(), "a b||\"; $(exit) %PATH% *|-x|");
}

#ifndef Q_OS_WIN
TEST_F(Programs, AreFoundByNameWhileTheyRun) {
    // Nobody else's, should these tests run twice at a time.
    const std::string name = "Helper " + std::to_string(QCoreApplication::applicationPid());
    const std::string program = install.path(name + ".exe");
    ASSERT_TRUE(QFile::copy(QStringLiteral("/bin/cat"), platform::realPath(program)));
    EXPECT_FALSE(platform::isProgramRunning(name));

    // It reads from a pipe, and so runs until we have written to that.
    const std::string pipe = platform::realPath(install.path("pipe")).toStdString();
    // A program that opens a pipe for reading blocks until a writer opens it, which keeps this one
    // running during the checks below.
    ASSERT_EQ(mkfifo(pipe.c_str(), 0600), 0);
    ASSERT_TRUE(platform::startProgram(program, {pipe}));
    EXPECT_TRUE(platform::isProgramRunning(name));
    // A name matches in any case and with its extension, but a whole path does not.
    EXPECT_TRUE(platform::isProgramRunning("h" + name.substr(1) + ".EXE"));
    EXPECT_FALSE(platform::isProgramRunning(program));
    EXPECT_THAT(platform::runningPrograms(), Contains("HELPER" + name.substr(6)).Times(1));

    // The temporary stream closes at the end of this statement, so the program reads the end of
    // its input and exits.
    std::ofstream(pipe) << "end";
    EXPECT_TRUE(platform::waitUntil([&] { return !platform::isProgramRunning(name); }, 10'000));
}

#endif

TEST_F(Programs, ThatCannotStartAreReported) {
    EXPECT_FALSE(platform::startProgram(R"(Plugins\missing.exe)"));
    EXPECT_FALSE(platform::startProgram(install.add("text.txt", "no program")));
}

TEST(Desktop, OpensWebLinksAndNothingElseInTheirPlace) {
    for (const std::string link : {"http://a.example/b?c=d#e", "HTTPS://a.example/my%20quilt"}) {
        const Desktop desktop;
        EXPECT_TRUE(platform::openLink(link));
        EXPECT_THAT(desktop.opened(), testing::StrCaseEq(link));
    }
    for (const std::string link :
         {"", "file:///etc/hostname", "/etc/hostname", "mailto:a@a.example", "ftp://a.example/",
          "http:", "https://", "C:\\Windows\\notepad.exe", "a.example"}) {
        const Desktop desktop;
        EXPECT_FALSE(platform::openLink(link)) << link;
        EXPECT_EQ(desktop.opened(), "");
    }
}

TEST(Desktop, OpensDocumentsAndFoldersThatExist) {
    const TemporaryInstallFolder install{{R"(Help\100% #1.pdf)", ""}};
    const Desktop desktop;
    EXPECT_FALSE(platform::openDocument(R"(Help\missing.pdf)"));
    EXPECT_EQ(desktop.opened(), "");
    // The file is found in spite of the different case, and opened under its real name. Percent
    // sign, blank and hash must be encoded, or the link would mean another file.
    EXPECT_TRUE(platform::openDocument(R"(help\100% #1.PDF)"));
    EXPECT_THAT(desktop.opened(), testing::EndsWith("/Help/100%25%20%231.pdf"));
    EXPECT_TRUE(platform::openDocument("Help"));
    EXPECT_THAT(desktop.opened(), testing::EndsWith("/Help"));
}

}  // namespace
