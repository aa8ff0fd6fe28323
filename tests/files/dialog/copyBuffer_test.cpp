/*
 * Cuts, copies, pastes and deletes real files in a temporary install folder and checks that none
 * is lost on the way. Files pass from folder A through the buffer folder tmp\copyBuf to folder B,
 * and a callback decides before further files whether to go on. Problems are reported as
 * questions, which ScriptedAnswers collects, so the tests look at both the folders and the
 * messages.
 */
#include "files/dialog/copyBuffer.h"

#include "core/files/fileListings.h"
#include "core/files/fileManager.h"
#include "support/installFolder.h"
#include "support/scriptedAnswers.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

bool goOn(int, int) {
    return true;
}

class CopyBufferTest : public testing::Test {
  protected:
    std::vector<std::string> filesIn(const char* folder) const {
        return fileManager::getFolderContents(install.path(folder)).files;
    }

    TemporaryInstallFolder install{{R"(A\Rose.kpf)", "a rose"}, {R"(A\Lily.kpf)", "a lily"}, {R"(B\x)", ""}};
};

TEST_F(CopyBufferTest, leavesWhatCouldNotBeCopied) {
    // In the buffer these two are one name.
    const std::string other = install.path(R"(A\ROSE.kpf)");
    // Written through Qt under its exact name, so that it becomes a second file beside Rose.kpf on
    // a disk that tells capitals from small letters.
    QFile file(platform::realPath(install.path("A")) + QStringLiteral("/ROSE.kpf"));
    ASSERT_TRUE(file.open(QIODevice::WriteOnly) && file.write("another rose") > 0);
    file.close();
    const ScriptedAnswers box;
    copyBuffer::cut({install.path(R"(A\Rose.kpf)"), other}, goOn);
    // The first file takes the name in the buffer; the second has to stay in A and be reported.
    EXPECT_THAT(filesIn("A"), ElementsAre("Lily.kpf", "ROSE.kpf"));
    ASSERT_EQ(box.questions.size(), 1);
    EXPECT_THAT(box.questions[0].message, HasSubstr("ROSE.kpf"));
}

TEST_F(CopyBufferTest, namesAllFilesThatCannotBeDeletedAtOnce) {
    const copyBuffer::Paths both{install.path(R"(A\Rose.kpf)"), install.path(R"(A\Lily.kpf)")};
    for (const auto& file : both)
        QFile::setPermissions(platform::realPath(file), QFile::ReadOwner);
    const ScriptedAnswers box;
    copyBuffer::deleteFiles(both, goOn);
    EXPECT_THAT(filesIn("A"), ElementsAre("Lily.kpf", "Rose.kpf"));
    ASSERT_EQ(box.questions.size(), 1);
    // Both names come in one message, in the order in which they were passed.
    EXPECT_THAT(box.questions[0].message,
                HasSubstr("Rose.kpf (Permission denied)\r\nLily.kpf (Permission denied)"));
}

TEST_F(CopyBufferTest, saysWhyNothingCanBeCut) {
    install.add(R"(tmp\cutFiles.txt)", "");
    // With cutFiles.txt read-only the cut fails, and Rose.kpf has to stay where it is.
    QFile::setPermissions(platform::realPath(install.path(R"(tmp\cutFiles.txt)")), QFile::ReadOwner);
    const ScriptedAnswers box;
    copyBuffer::cut({install.path(R"(A\Rose.kpf)")}, goOn);
    EXPECT_THAT(filesIn("A"), ElementsAre("Lily.kpf", "Rose.kpf"));
    ASSERT_EQ(box.questions.size(), 1);
    EXPECT_THAT(box.questions[0].message, HasSubstr("Rose.kpf (Permission denied)"));
}

TEST_F(CopyBufferTest, losesNothingWhenItIsStopped) {
    // Lets the first file through at done = 0 and stops at done = 1.
    const auto once = [](int done, int) { return done < 1; };
    const copyBuffer::Paths both{install.path(R"(A\Rose.kpf)"), install.path(R"(A\Lily.kpf)")};
    const ScriptedAnswers box;
    copyBuffer::copy(both, once);
    // A stopped copy leaves nothing in the buffer, as the originals are still there. A stopped cut
    // must keep what it has moved, since the buffer holds the one copy of Rose.kpf.
    EXPECT_THAT(filesIn(R"(tmp\copyBuf)"), IsEmpty());
    copyBuffer::cut(both, once);
    EXPECT_THAT(filesIn("A"), ElementsAre("Lily.kpf"));
    copyBuffer::pasteInto(install.path("B"), goOn);
    EXPECT_THAT(filesIn("B"), ElementsAre("Rose.kpf", "x"));
    EXPECT_TRUE(box.questions.empty());
}

TEST_F(CopyBufferTest, takesNothingOutOfItself) {
    const ScriptedAnswers box;
    copyBuffer::copy({install.path(R"(A\Rose.kpf)")}, goOn);
    // Cutting or copying a file of the buffer into the buffer could destroy it, so both are
    // refused with a message.
    copyBuffer::cut({copyBuffer::folder() + "Rose.kpf"}, goOn);
    copyBuffer::copy({copyBuffer::folder() + "Rose.kpf"}, goOn);
    EXPECT_THAT(filesIn(R"(tmp\copyBuf)"), ElementsAre("Rose.kpf"));
    EXPECT_EQ(box.questions.size(), 2);
}

TEST_F(CopyBufferTest, keepsFilesOfTheSameNameAndNamesThoseThatDiffer) {
    install.add(R"(B\Rose.kpf)", "another rose");
    // This file equals the one in A, so it is not named as a conflict. Rose.kpf differs, stays as
    // it was in B and is named, and its picture does not arrive without it.
    install.add(R"(B\Lily.kpf)", "a lily");
    install.add(R"(A\Rose.kpf.bmp)", "its picture");
    const ScriptedAnswers box;
    copyBuffer::copy({install.path(R"(A\Rose.kpf)"), install.path(R"(A\Lily.kpf)")}, goOn);
    copyBuffer::pasteInto(install.path("B"), goOn);
    EXPECT_EQ(install.read(R"(B\Rose.kpf)"), "another rose");
    EXPECT_THAT(filesIn("B"), ElementsAre("Lily.kpf", "Rose.kpf", "x"));
    ASSERT_EQ(box.questions.size(), 1);
    EXPECT_THAT(box.questions[0].message, testing::EndsWith("\r\n\r\nRose.kpf"));
}

TEST_F(CopyBufferTest, asksBeforeItForgetsFilesThatWereCut) {
    // No keeps the cut file in the buffer and gives up the copy of Lily.kpf, which is why the
    // paste brings Rose.kpf. The Yes is left over, as nothing asks again after the paste.
    const ScriptedAnswers box({"No", "Yes"});
    copyBuffer::cut({install.path(R"(A\Rose.kpf)")}, goOn);
    copyBuffer::copy({install.path(R"(A\Lily.kpf)")}, goOn);
    ASSERT_EQ(box.questions.size(), 1);
    EXPECT_THAT(box.questions[0].message, HasSubstr("Rose.kpf"));
    copyBuffer::pasteInto(install.path("B"), goOn);
    EXPECT_THAT(filesIn("B"), ElementsAre("Rose.kpf", "x"));
    copyBuffer::copy({install.path(R"(A\Lily.kpf)")}, goOn);
    EXPECT_EQ(box.questions.size(), 1) << "once pasted they are safe";
}

}  // namespace
