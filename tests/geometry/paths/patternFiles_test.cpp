/*
 * Follows a pattern file from its name, given or selected, to a point list. Native files are read
 * directly; others are imported first, then saved under a chosen name or to a fixed import file,
 * and read back from there. FakeFiles takes the place of the file services and logs the calls in
 * one string, so the order of steps is checked along with the result, while ScriptedAnswers
 * supplies the replies and records the questions.
 */
#include "geometry/paths/patternFiles.h"

#include "support/scriptedAnswers.h"

#include <gtest/gtest.h>
#include <stdexcept>

using namespace PointListUtils;

namespace {

constexpr auto importedFile = "Plugins\\PatternNocten\\Import.kpf";

// Files as a test names them; what was done is told in one line.
class FakeFiles : public PatternFileServices {
  public:
    // Installing returns the services in force before, which the destructor restores, so nested
    // fakes must end in reverse order. As previous is declared last, the other members are already
    // built when this object becomes reachable.
    FakeFiles() : previous(setPatternFileServices(this)) {}
    ~FakeFiles() override { setPatternFileServices(previous); }

    std::string selectFile() override { return selected; }
    int importPatternFile(const std::string& path) override {
        done += "import " + path + ';';
        return segments;
    }
    std::string optimizeAndSaveImport() override { return savedAs; }
    bool saveHolderAsKPF(const std::string& path) override {
        EXPECT_TRUE(path.ends_with(importedFile));
        done += "save;";
        return canSave;
    }
    std::optional<std::string> readKPFfile(const std::string& path) override {
        if (path == "broken.kpf") throw std::runtime_error("broken");
        // Cut down to the fixed tail, so the folder in front of it does not enter the comparison.
        done += "read " + (path.ends_with(importedFile) ? importedFile : path);
        return points;
    }

    std::string selected, savedAs, done;
    int segments = 3;
    bool canSave = true;
    std::optional<std::string> points = "0,0:1,1";

  private:
    PatternFileServices* previous;
};

}  // namespace

TEST(patternFiles, readsNativeFilesAtOnce) {
    ScriptedAnswers answers;
    // No services are installed yet: the result is an empty list, and the check for no questions
    // further down covers this call too.
    EXPECT_EQ(patternFileToPointList("heart.kpf"), "");
    FakeFiles files;
    EXPECT_EQ(patternFileToPointList(""), "");
    EXPECT_EQ(files.done, "");
    files.selected = "heart.KPF";
    EXPECT_EQ(patternFileToPointList(""), "0,0:1,1");
    EXPECT_EQ(files.done, "read heart.KPF");
    files.points.reset();
    EXPECT_EQ(patternFileToPointList("heart.kpf"), "");
    EXPECT_TRUE(answers.questions.empty());
    // Empty text and an exception both bring up the message, whereas the missing value above ended
    // quietly.
    files.points = "";
    EXPECT_EQ(patternFileToPointList("heart.kpf"), "");
    EXPECT_EQ(patternFileToPointList("broken.kpf"), "");
    ASSERT_EQ(answers.questions.size(), 2U);
    for (const auto& question : answers.questions)
        EXPECT_EQ(question.message, "This is an invalid pattern file.");
}

// The answer decides where the import goes. "Yes" with an empty name stops without reading; "No"
// saves to the fixed file and reads that, but only if the save succeeded.
TEST(patternFiles, importsForeignFilesFirst) {
    const struct {
        const char* answer;
        const char* savedAs;
        bool canSave;
        const char* done;
        const char* points;
    } cases[] = {
        {"Yes", "mine.kpf", true, "import heart.dxf;read mine.kpf", "0,0:1,1"},
        {"Yes", "", true, "import heart.dxf;", ""},
        {"No", "", true, "import heart.dxf;save;read Plugins\\PatternNocten\\Import.kpf", "0,0:1,1"},
        // An older import that is still there must not pass for this one.
        {"No", "", false, "import heart.dxf;save;", ""},
    };
    for (const auto& [answer, savedAs, canSave, done, points] : cases) {
        ScriptedAnswers answers({answer});
        FakeFiles files;
        files.savedAs = savedAs;
        files.canSave = canSave;
        EXPECT_EQ(patternFileToPointList("heart.dxf"), points);
        EXPECT_EQ(files.done, done);
        // A failed save adds a message to the first question; an empty name after "Yes" adds none.
        EXPECT_EQ(answers.questions.size(), canSave ? 1U : 2U);
    }
    ScriptedAnswers answers;
    FakeFiles files;
    // Without segments the failure message is the first thing shown, ahead of the question about
    // saving.
    files.segments = 0;
    EXPECT_EQ(patternFileToPointList("heart.dxf"), "");
    EXPECT_EQ(answers.questions.at(0).message, "This file did not import successfully");
}
