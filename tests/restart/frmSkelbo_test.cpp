/*
 * Checks the form that starts the main program again and, where an update is waiting, first puts
 * it into the program's place. Each test lays out programs and a path file in a temporary folder,
 * presses OK, and then looks at three things: which program ran, what the files hold now and which
 * messages were shown. The programs are shell scripts that leave a text behind, since they run on
 * their own after the form is done.
 */
#include "restart/frmSkelbo.h"

#include "core/records/xmiUtils.h"
#include "platform/clock.h"
#include "support/installFolder.h"
#include "support/ModalWindow.h"
#include "support/scriptedAnswers.h"

#include <QFile>

#include <gmock/gmock.h>

namespace {

using testing::EndsWith;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::StartsWith;

constexpr auto pathFile = R"(supt\recovery\pathFile.txt)";

/// An installation whose programs are real ones: each writes down under which name it was started.
class Restart : public testing::Test {
  protected:
    void addProgram(const std::string& name, const std::string& version) const {
        // With --check the script ends at once with success and leaves no trace, so a trial run
        // isn't taken for a start. Otherwise it writes to another file and renames it, so that a
        // reader never finds "started" half written.
        const std::string file = install.add(
            name, "#!/bin/sh\n[ \"$1\" = --check ] && exit\necho " + version + " > part\nmv part started\n");
        QFile::setPermissions(platform::realPath(file),
                              QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner);
    }
    void namePath(const std::string& program) const {
        install.add(pathFile, xmiUtils::makeTag(folder + program, "EXEPATH") + "\r\n");
    }
    std::string namedPath() const { return xmiUtils::getTag(install.read(pathFile), "EXEPATH"); }

    void pressOk() {
        const platform::JumpingClock clock;
        // The form runs with the recovery folder as its install folder. The main folder is set
        // again afterwards, as the tests go on to use names relative to it.
        platform::setInstallFolder(platform::realPath(folder + R"(supt\recovery\)"));
        ModalWindow window("frmSkelbo", [](QWidget& form) { press(form, "OK"); });
        frmSkelbo().showModal();
        platform::setInstallFolder(platform::realPath(folder));
    }
    /// What the program said that was started; empty when none comes.
    std::string started() const {
        // The program is a process of its own and may still be at work when the form has closed.
        platform::waitUntil([&] { return !install.read("started").empty(); }, 20'000);
        return install.read("started");
    }

    const TemporaryInstallFolder install{{R"(supt\recovery\x)", ""}};
    // Must stay below install: members are initialised in the order of their declaration, and this
    // one asks install for its path.
    const std::string folder = install.path();
    ScriptedAnswers answers;
};

}  // namespace

TEST_F(Restart, startsTheProgramThatThePathFileNames) {
    addProgram("Other", "other");
    // The path file says Other.exe while the file is called Other, so the name has to be found
    // without its ending too.
    namePath("Other.exe");
    const std::string path = install.read(pathFile);
    pressOk();
    EXPECT_EQ(started(), "other\n");
    EXPECT_EQ(install.read(pathFile), path);
    EXPECT_THAT(answers.questions, IsEmpty());
}

TEST_F(Restart, putsAWaitingUpdateIntoPlaceAndStartsIt) {
    addProgram("Lunivar", "old");
    addProgram("Lunivar Pro", "old pro");
    addProgram("LunivarUPDATE.exe", "new");
    install.add(R"(supt\recovery\Lunivar Pro.exe)", "older");
    // Although the path file names Lunivar.exe, the update goes to Lunivar Pro, and the path file
    // is changed to match. Plain Lunivar stays as it was.
    namePath("Lunivar.exe");
    pressOk();
    EXPECT_EQ(started(), "new\n");
    EXPECT_EQ(namedPath(), folder + "Lunivar Pro.exe");
    EXPECT_THAT(install.read("Lunivar Pro"), HasSubstr("echo new"));
    EXPECT_THAT(install.read(R"(supt\recovery\Lunivar Pro.exe)"), HasSubstr("echo new"));
    EXPECT_THAT(install.read("Lunivar"), HasSubstr("echo old"));
    EXPECT_EQ(install.read("LunivarUPDATE.exe"), "");
    EXPECT_THAT(answers.questions, IsEmpty());
}

TEST_F(Restart, makesAnUpdateTheProgramWhereThereIsNone) {
    addProgram("LunivarUPDATE", "new");
    // With no program to replace, the update takes the name Lunivar and the copy in the recovery
    // folder isn't touched.
    install.add(R"(supt\recovery\Lunivar.exe)", "kept");
    namePath("Gone.exe");
    pressOk();
    EXPECT_EQ(started(), "new\n");
    EXPECT_EQ(namedPath(), folder + "Lunivar.exe");
    EXPECT_EQ(install.read(R"(supt\recovery\Lunivar.exe)"), "kept");
}

TEST_F(Restart, startsTheOldProgramWhenTheUpdateCannotTakeItsPlace) {
    addProgram("Lunivar", "old");
    addProgram("LunivarUPDATE", "new");
    namePath("Lunivar.exe");
    const std::string path = install.read(pathFile);
    // The old program can still be run but no longer written, which makes the replacement fail.
    // The update must then remain for another try.
    QFile::setPermissions(platform::realPath("Lunivar"), QFile::ReadOwner | QFile::ExeOwner);
    pressOk();
    EXPECT_EQ(started(), "old\n");
    EXPECT_THAT(install.read("LunivarUPDATE"), HasSubstr("echo new"));
    EXPECT_EQ(install.read(pathFile), path);
    ASSERT_EQ(answers.questions.size(), 1U);
    EXPECT_THAT(answers.questions[0].message, StartsWith("The update could not be put into place:"));
}

TEST_F(Restart, keepsTheOldProgramWhenTheNewOneDoesNotRun) {
    addProgram("Lunivar", "old");
    addProgram("LunivarUPDATE", "new");
    // Overwrites the script with text that can't run, so the trial fails before the old program is
    // removed.
    install.add("LunivarUPDATE", "half a program");
    namePath("Lunivar.exe");
    pressOk();
    EXPECT_EQ(started(), "old\n");
    EXPECT_THAT(install.read("Lunivar"), HasSubstr("echo old"));
    ASSERT_EQ(answers.questions.size(), 1U);
    EXPECT_THAT(answers.questions[0].message, StartsWith("The new version of the program does not run."));
}

TEST_F(Restart, saysWhichProgramItCannotStart) {
    const std::string manually = "\r\n\r\nYou will need to re-start the it manually.";
    // Three starts that fail differently: without a path file, with the path of a missing file,
    // and with a file that is no program.
    pressOk();
    namePath("Gone.exe");
    pressOk();
    install.add("Broken", "no program");
    namePath("Broken.exe");
    pressOk();
    ASSERT_EQ(answers.questions.size(), 3U);
    EXPECT_EQ(answers.questions[0].message, "The program could not be found." + manually);
    EXPECT_EQ(answers.questions[1].message, "'" + folder + "Gone.exe' could not be found." + manually);
    EXPECT_THAT(answers.questions[2].message, EndsWith("Broken.exe' could not be started." + manually));
}

TEST_F(Restart, tellsEachStepWhereDebuggingIsOn) {
    addProgram("Lunivar", "old");
    addProgram("LunivarUPDATE", "new");
    // This file in the recovery folder is what makes the form announce its steps; the joined text
    // also checks their order.
    install.add(R"(supt\recovery\debug.txt)");
    namePath("Lunivar.exe");
    pressOk();
    std::string steps;
    for (const auto& question : answers.questions)
        steps += question.message + '|';
    EXPECT_EQ(steps,
              "Removing the old executable|Re-naming the update executable|Removing the Archive File|"
              "Copying the archive file|Finished|");
}
