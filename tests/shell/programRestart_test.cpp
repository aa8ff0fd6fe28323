#include "shell/programRestart.h"

#include "core/records/xmiUtils.h"
#include "support/installFolder.h"
#include "support/scriptedAnswers.h"

#include <gmock/gmock.h>

TEST(programRestart, bringsTheArchivedProgramBackOrTellsWhyNot) {
    const TemporaryInstallFolder install;
    const std::string program = install.add("Lunivar.exe", "new");
    install.add(R"(supt\recovery\pathFile.txt)", xmiUtils::makeTag(program, "EXEPATH"));
    ScriptedAnswers answers;
    programRestart::prepare(true);
    // The second one says that there is no restart utility.
    ASSERT_EQ(answers.questions.size(), 2U);
    EXPECT_THAT(answers.questions[0].message, testing::StartsWith("The program could not be recovered"));

    install.add(R"(supt\recovery\Lunivar.exe)", "archived");
    programRestart::prepare(true);
    EXPECT_EQ(answers.questions.size(), 3U);
    EXPECT_EQ(install.read("LunivarUPDATE.exe"), "archived");
}
