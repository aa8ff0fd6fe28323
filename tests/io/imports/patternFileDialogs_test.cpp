/*
 * Tests the dialogs that save, open, export and import patterns, mirrors and templates. Each test
 * queues the names that the file dialog will return, scripts the answers to questions and then
 * checks the returned path, the files and the design left in the designer. The recorded modes show
 * whether, and for what, the file dialog was opened. Design, mirrors, notice and the shared holder
 * are global, so tests set them up anew, and rounds within a test do so where one would disturb
 * the next.
 */
#include "io/imports/patternFileDialogs.h"

#include "core/files/programFolders.h"
#include "io/designer.h"
#include "io/imports/ImpExp.h"
#include "pattern/files/Export.h"
#include "pattern/files/ImportExportHolder.h"
#include "pattern/files/kpxFormat.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// A copy, so that it can be compared after the designer has changed.
std::vector<Segment> design() {
    return designs::copyOf(ArrayHandler::topLayer());
}
// Both kinds of mirror lie on the x axis here, so reflecting changes only the sign of y.
Segment mirrorLine(int type) {
    Segment mirror = designs::line(0, 0, 10, 0);
    mirror.linetype = type;
    return mirror;
}

class PatternDialogsTest : public DesignerTest {
  protected:
    PatternDialogsTest() { ArrayHandler::setTopLayer(designs::allTypes()); }
    ~PatternDialogsTest() override {
        ieHolder::state = {};
        kpxFormat::state = {};
    }
};

TEST_F(PatternDialogsTest, saveTheDesignUnderTheChosenName) {
    choose({"Rose.kpf"});
    const std::string path = PatternFiler::savePatternAs();
    EXPECT_EQ(path, install.path("Rose.kpf"));
    EXPECT_EQ(PatternFiler::state.currentPatternFile, path);
    EXPECT_EQ(shownName, "Rose.kpf");
    EXPECT_TRUE(ArrayHandler::isUnchangedSinceSave());
    EXPECT_THAT(modes, ElementsAre(fileDialog::savePattern));

    shownName.clear();
    // Creates the tmp folder that the temporary pattern file goes into.
    install.add(R"(tmp\x)");
    // With a path given there is nothing to ask. The count of modes stays at 1 and no name is
    // shown, so a temporary file never appears as the user's own.
    EXPECT_EQ(PatternFiler::savePatternAs(QuiltFiler::tempPatternFile()), QuiltFiler::tempPatternFile());
    EXPECT_EQ(shownName, "");
    EXPECT_EQ(modes.size(), 1U);

    // An empty design is turned down before the file dialog opens, which is why the count doesn't
    // grow.
    ArrayHandler::setTopLayer({});
    EXPECT_EQ(PatternFiler::savePatternAs(), "");
    EXPECT_EQ(modes.size(), 1U);
}

TEST_F(PatternDialogsTest, replaceNoFileUnlessTheUserAgreesAndNoForeignNotice) {
    // A closed question counts as "No". A file with a notice may be replaced only if the new
    // notice still contains the old one: "(c) Bob" alone loses Ann's, so there is no "Yes" to
    // give, while Ann's followed by Bob's leads to the usual question.
    const struct {
        const char *file, *notice;
        std::deque<std::string> answers;
        bool isReplaced;
    } cases[] = {
        {"old", "", {"No"}, false},
        {"old", "", {}, false},
        {"old", "", {"Yes"}, true},
        {"<HEADER> (c) Ann </HEADER>", "(c) Bob", {"Cancel"}, false},
        {"<HEADER> (c) Ann </HEADER>", "(c) Bob", {"OK"}, false},  // and then the dialog is closed
        {"<HEADER> (c) Ann </HEADER>", "(c) Ann\r\n\r\n(c) Bob", {"Yes"}, true},
    };
    for (const auto& [file, notice, script, isReplaced] : cases) {
        const ScriptedAnswers answering(script);
        install.add("Rose.kpf", file);
        copyrighthandler::state.currentCopyright = notice;
        // The empty name stands for closing the dialog. It is needed where the user is sent back
        // to choose again, and stays unused in the other cases.
        choose({"Rose.kpf", ""});
        EXPECT_EQ(!PatternFiler::savePatternAs().empty(), isReplaced) << file << notice;
        EXPECT_EQ(install.read("Rose.kpf") != file, isReplaced) << file << notice;
    }
}

TEST_F(PatternDialogsTest, saveReflectionsOnlyWhenTheDesignIsSaved) {
    const std::vector<Segment> motif{designs::line(1, 1, 2, 3), designs::line(2, 3, 4, 1)};
    // The motif runs (1,1), (2,3), (4,1). Its reflection is appended backwards, from (4,-1)
    // through (2,-3) to (1,-1), so that sewing goes on from the side where the motif ended.
    const std::vector<Segment> doubled{motif[0], motif[1], designs::line(4, -1, 2, -3),
                                       designs::line(2, -3, 1, -1)};
    // Reflecting needs both a "Yes" and a finished save. If the save is given up at any later
    // step, the design must be as before and its mirror still there; "No" saves the motif and
    // keeps the mirror.
    const struct {
        const char *answer, *name;
        bool isSaved, isReflected;
    } cases[] = {{"Cancel", "a.kpf", false, false},
                 {"Yes", "", false, false},
                 {"Yes", "a.kpx.kpf", false, false},  // nobody gives the header
                 {"No", "a.kpf", true, false},
                 {"Yes", "b.kpf", true, true}};
    for (const auto& [answer, name, isSaved, isReflected] : cases) {
        const ScriptedAnswers answering({answer});
        // Set again in each round, since a successful reflection changes the design and removes
        // the mirror.
        ArrayHandler::setTopLayer(motif);
        ArrayHandler::setMirrors(std::vector{mirrorLine(Segment::doubleMirror)});
        choose({name});
        EXPECT_EQ(!PatternFiler::savePatternAs().empty(), isSaved) << answer << name;
        EXPECT_EQ(design(), isReflected ? doubled : motif) << answer << name;
        EXPECT_EQ(ArrayHandler::mirrors().size(), isReflected ? 0U : 1U) << answer << name;
    }
}

TEST_F(PatternDialogsTest, saveAndOpenMirrorsAndTemplates) {
    const std::vector mirrors{mirrorLine(Segment::singleMirror)};
    ArrayHandler::setMirrors(mirrors);
    // Used up in order: save as "Star", which gets its ending by itself, open Star.kmf, close the
    // dialog on the second opening, save the template. The last template call finds no name left
    // and so returns an empty path.
    choose({"Star", "Star.kmf", "", "Block.kpf"});
    EXPECT_TRUE(PatternFiler::saveMirrorFile());
    ArrayHandler::setMirrors({});
    EXPECT_TRUE(PatternFiler::openMirrorFile());
    EXPECT_EQ(designs::copyOf(ArrayHandler::mirrors()), mirrors);
    EXPECT_FALSE(PatternFiler::openMirrorFile());
    EXPECT_EQ(fileManager::getFileName(PatternFiler::saveTemplateAs()), "Block.kpf");
    // Asked for in small letters although the file was saved as Block.kpf, so the search must
    // ignore letter case.
    EXPECT_TRUE(fileManager::fileExists(install.path("block.kpf.bmp")));
    EXPECT_EQ(PatternFiler::saveTemplateAs(), "");
    EXPECT_THAT(modes, ElementsAre(fileDialog::saveMirror, fileDialog::readMirror, fileDialog::readMirror,
                                   fileDialog::savePattern, fileDialog::savePattern));
    EXPECT_TRUE(answers.questions.empty());
}

TEST_F(PatternDialogsTest, exportTheSharedHolderInTheChosenFormats) {
    ieHolder::state.shared.addSeg(0, 0, 1, 1);
    fileDialog::state.fileTypeFilter = "DXF,SVG";
    // One name per round. The empty one exports nothing, "Rose" has no ending and is written in
    // each type of the filter, and the ending of "Lily.csv" wins over the filter, so there is no
    // Lily.dxf.
    choose({"", "Rose", "Lily.csv"});
    for (int i = 0; i < 3; ++i)
        Export::exportPattern();
    for (const char* file : {"Rose.dxf", "Rose.svg", "Lily.csv"})
        EXPECT_NE(install.read(file), "") << file;
    EXPECT_EQ(install.read("Lily.dxf"), "");
    EXPECT_THAT(modes, testing::Each(fileDialog::exportPattern));
}

TEST_F(PatternDialogsTest, readAForeignFileAndSaveItAsANativeOne) {
    ImpExp::PatternFileDialogs dialogs;
    // The services are kept as a pointer to a local object, so the previous ones must be put back
    // before the test ends.
    auto* const previous = PointListUtils::setPatternFileServices(&dialogs);
    install.add("Rose.csv", "0,0\r\n1,0\r\n1,1\r\n");
    // Reading a foreign file takes two choices, the file itself and the name for its native copy.
    // With only Rose.csv chosen the second dialog is closed, and then no points may come back and
    // no Rose.kpf may be left.
    const struct {
        std::deque<std::string> names;
        bool isRead;
    } cases[] = {{{}, false}, {{"Rose.csv"}, false}, {{"Rose.csv", "Rose.kpf"}, true}};
    for (const auto& [chosen, isRead] : cases) {
        const ScriptedAnswers yes({"Yes"});
        choose(chosen);
        EXPECT_EQ(!PointListUtils::patternFileToPointList("").empty(), isRead) << chosen.size();
        EXPECT_EQ(fileManager::fileExists(install.path("Rose.kpf")), isRead) << chosen.size();
    }
    // Returning false means that optimizing was given up, so there is no path. Once the state is
    // reset, the same call saves and returns the path it was given.
    ImpExp::state.optimize = [] { return false; };
    EXPECT_EQ(ImpExp::optimizeAndSaveImport(install.path("Lily.kpf")), "");
    ImpExp::state = {};
    EXPECT_EQ(ImpExp::optimizeAndSaveImport(install.path("Lily.kpf")), install.path("Lily.kpf"));
    PointListUtils::setPatternFileServices(previous);
}

}  // namespace
