/*
 * Checks how the kind and name of the quilting frame outlast an update that replaces the two text
 * files holding them. PRESERVE takes the choice into globalParmHolder and UPDATEFILES writes it
 * back into the new files. That store and quiltingFrame::state outlive the temporary folder, so a
 * test that fills one of them also empties it.
 */
#include "machines/quiltingFrame.h"

#include "core/program/globalParmHolder.h"
#include "support/installFolder.h"
#include "support/scriptedAnswers.h"

#include <QFile>

#include <gmock/gmock.h>

TEST(QuiltingFrame, surviveAnUpdateThatBringsNewFiles) {
    const TemporaryInstallFolder folder(
        {{R"(supt\auxfiles\frametype.txt)", "<FRAMETYPE>HOOP</FRAMETYPE>\r\n"},
         {R"(supt\auxfiles\framenames.txt)", "<NAMES>*Ring,Rail</NAMES><SELECTED>Ring</SELECTED>\r\n"}});
    // Must come while the old files are still there, because the next lines overwrite them.
    Utils::frameNames("PRESERVE");
    // Files without the elements that hold the choice must lose nothing else.
    folder.add(R"(supt\auxfiles\frametype.txt)", "");
    // The new list has no SELECTED element, so Ring can come only from what was preserved, while
    // the added name New must stay on offer.
    folder.add(R"(supt\auxfiles\framenames.txt)", "<NAMES>*Ring,Rail,New</NAMES>\r\n");
    Utils::frameNames("UPDATEFILES");
    EXPECT_EQ(Utils::getFrameType(), "HOOP");
    EXPECT_EQ(Utils::frameNames("GETNAME"), "Ring");
    EXPECT_EQ(quiltingFrame::offeredNames(), "*Ring,Rail,New");
    globalParmHolder::store.clear();
}

TEST(QuiltingFrame, isChosenByItselfWhereThereIsOnlyOneKind) {
    const TemporaryInstallFolder folder({{R"(supt\auxfiles\framenames.txt)", ""}});
    Utils::initFrameType();
    EXPECT_EQ(Utils::getFrameType(), "");
    // With no styles on offer the type stayed empty. A single one settles it, and Rolling-Rail
    // becomes SCROLL.
    quiltingFrame::state.offeredStyles = "Rolling-Rail";
    Utils::initFrameType();
    // Cleared before the check, so SCROLL cannot be worked out from the offered styles again.
    quiltingFrame::state = {};
    EXPECT_EQ(Utils::getFrameType(), "SCROLL");
}

TEST(QuiltingFrame, isNotForgottenWithoutAWord) {
    const TemporaryInstallFolder folder({{R"(supt\auxfiles\frametype.txt)", ""}});
    // A file that can only be read makes the write in UPDATEFILES fail.
    QFile::setPermissions(platform::realPath(R"(supt\auxfiles\frametype.txt)"), QFile::ReadOwner);
    globalParmHolder::addVar("FRAMETYPE", "HOOP");
    const ScriptedAnswers answers;
    Utils::frameNames("UPDATEFILES");
    globalParmHolder::store.clear();
    // ASSERT ends the test here if no question came, since the next line reads the first one.
    ASSERT_EQ(answers.questions.size(), 1);
    EXPECT_EQ(answers.questions[0].message, "The frame could not be stored:\r\nPermission denied");
}
