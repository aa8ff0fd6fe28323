/*
 * Checks that a border design survives saving, reopening, session resume and undo, mostly by
 * comparing the points that would be sewn instead of the settings alone. The fixture's list of
 * changes builds one rich design. Most tests save it, then alter the saved text or the pattern
 * files and open the result again. Opening goes either through borderFile::open into a separate
 * border, which leaves the fixture's own alone, or through editing.open, which replaces it. Resume
 * tests build a second BorderEditing whose begin picks up what the first left behind.
 */
#include "borders/design/borderFile.h"

#include "borders/borderSamples.h"
#include "borders/design/borderSewing.h"
#include "carriage/control/safeArea.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/text.h"
#include "zones/model/ZoneMargins.h"

#include <QScopedValueRollback>

namespace {

class BorderFile : public BorderTest {
  protected:
    /// One of every kind of change.
    std::vector<std::function<void()>> changes() {
        // The inner closure copies change, since the parameter is gone by the time a test runs the
        // step. Nothing in the list acts when it is built: even wave() and elbow() are evaluated
        // only when their step is called.
        const auto edit = [this](BorderEditing::Edit change) {
            return [this, change] { editing.change(change); };
        };
        return {
            [this] { setType(BorderType::corner); },
            [this] { editing.setSize(40, 2); },
            [this] { editing.readPattern(PatternKind::fill, wave()); },
            [this] { editing.readPattern(PatternKind::corner, elbow()); },
            [this] { editing.readPattern(PatternKind::center, pattern(R"(Other\Wave)", "0,1:2,4:3,0:6,1")); },
            [this] { editing.setBorderEdge(BorderEdge::bottom); },
            [this] {
                // Both calls share one step because the undo test expects a single undo to take
                // back a whole entry of this list.
                editing.noteMark();
                editing.setBorderPoint({2, 11}, 0, true, true);
            },
            [this] { editing.setJoin(BorderDesign::BorderToBorder, 'S'); },
            [this] { editing.fitCorners(borders::CornerFit::joinedOuter); },
            [this] { editing.changeCorner(&BorderDesign::reverseDir); },
            [this] { editing.setCornerParm(BorderSide::right, &CornerParms::alongOffset, 0.25); },
            [this] {
                editing.setSewPoint(BorderSide::left, {2, 3});
            },
            [this] {
                editing.setSewHandle(BorderSide::left, {1, 5});
            },
            edit([](BorderDesign& design) {
                design.setUserEdge(BorderSide::right, {30, 10});
            }),
            edit([](BorderDesign& design) { design.bLines.innerMargin = 0.25; })};
    }
    std::string saveDesign() {
        for (const auto& change : changes())
            change();
        EXPECT_TRUE(editing.save(path));
        return fileManager::readTextFile(path);
    }
    static std::vector<MyPoint> stitches(const BorderObj& sewn) {
        return borderSewing::getBorderData(sewn, sewSelection::all(sewn.parts().letters));
    }
    // The sizes must be asserted first, as the loop indexes before by the length of now. A failed
    // assertion leaves only this helper, so the calling test goes on.
    static void expectAlike(const std::vector<MyPoint>& now, const std::vector<MyPoint>& before) {
        ASSERT_EQ(now.size(), before.size());
        for (std::size_t i = 0; i < now.size(); ++i)
            ASSERT_THAT(now[i], IsAt(before[i].x, before[i].y));
    }

    std::string path = folder.path(R"(Borders\Spring.kbd)");
};

}  // namespace

TEST_F(BorderFile, keepsThePatternsWhoseFilesAreGone) {
    saveDesign();
    const ScriptedAnswers noQuestions;
    const auto expectSameDesign = [&] {
        BorderObj opened;
        ASSERT_TRUE(borderFile::open(opened, path));
        expectAlike(stitches(opened), stitches(border));
    };
    // With the pattern files deleted after the save, the stitches can only come from what the
    // design file itself holds. The second save, made while they are still missing, must not lose
    // them either.
    for (const PatternKind kind : patternKinds)
        fileManager::deleteFile(border.design.fileName(kind));
    expectSameDesign();
    EXPECT_TRUE(editing.save(path));
    expectSameDesign();
}

TEST_F(BorderFile, fitsAPatternThatWasCorrectedSinceAsIfItWereChosenAnew) {
    setType(BorderType::corner);
    editing.readPattern(PatternKind::fill, wave());
    editing.readPattern(PatternKind::corner, elbow());
    setJoins("E");
    ASSERT_TRUE(editing.save(path));
    const std::vector<MyPoint> before = stitches(border);
    BorderObj opened;
    ASSERT_TRUE(borderFile::open(opened, path));
    EXPECT_EQ(opened.toString(), border.toString());
    // Rewrites the pattern behind the saved design. Opening the design now has to fit the new
    // points, while the session resumed below still has to give the stitches taken before the
    // rewrite.
    pattern("Wave", "0,2:1,0:2,4:3,2");
    ASSERT_TRUE(borderFile::open(opened, path));

    const ScriptedAnswers resume({"Yes"});
    BorderObj resumed;
    BorderEditing(resumed).begin();
    expectAlike(stitches(resumed), before);

    editing.readPattern(PatternKind::fill, wave());
    editing.readPattern(PatternKind::fill, pattern("Wave", "0,2:1,0:2,4:3,2"));
    // Guards the comparison that follows: if the corrected pattern sewed like the old one, opened
    // and border would agree without proving anything.
    EXPECT_NE(stitches(border), before);
    EXPECT_EQ(opened.toString(), border.toString());
    expectAlike(stitches(opened), stitches(border));
}

TEST_F(BorderFile, joinsByEdgesWhatHadEndsForAnEarlierVersion) {
    // Takes the file last saved at path and swaps only its join code, so each use needs a save of
    // the current design before it.
    const auto openOlder = [this](const char* joins) {
        const std::string file = fileManager::readTextFile(path);
        EXPECT_TRUE(editing.open(folder.add("older.kbd", xmiUtils::replaceTagValue(file, joins, "JOINS"))));
    };
    setType(BorderType::corner);
    editing.readPattern(PatternKind::corner, elbow());
    // A tulip: the bloom is closed, its stem and its leaves are open.
    editing.readPattern(PatternKind::fill,
                        pattern("Tulip", "0,0:2,2:5,0:5,3:0,3:0,0:#:2,3:2,9:#:2,8:1,6:#:2,8:3,6"));
    ASSERT_TRUE(editing.save(path));
    const std::vector<MyPoint> designed = stitches(border);
    // Asks for joining by ends where the patterns offer none. The stitches must equal those of the
    // design as saved, so the E falls back to edges.
    openOlder("EEWWL");
    expectAlike(stitches(border), designed);

    // A corner that has ends again once it is turned back is still to be joined by them.
    editing.readPattern(PatternKind::fill, wave());
    editing.readPattern(PatternKind::corner, pattern("Hook", "0,0:3,1:0,6"));
    // Here the ends are unusable only for now, so the code must stay EEWWL as read instead of
    // being rewritten to what can be sewn at present.
    ASSERT_FALSE(border.mayJoinByEnds(BorderDesign::CornerToBorder));
    ASSERT_TRUE(editing.save(path));
    openOlder("EEWWL");
    EXPECT_EQ(border.design.joinCode, "EEWWL");
}

TEST_F(BorderFile, isStillSavedWhenItsSessionIsResumed) {
    QScopedValueRollback corners(safeArea::state.cornersTakenAt, std::string("yesterday"));
    saveDesign();
    // The corners are taken anew between saving and resuming. That alone must not make the saved
    // design count as unsaved.
    safeArea::state.cornersTakenAt = "today";
    // The visits form a chain, each resuming what the one before left, so their order matters. The
    // second finds the design saved and resizes it; the third finds that change unsaved, saves it
    // and then undoes it; the fourth must report unsaved work, because the undo moved away from
    // the saved state.
    const std::vector<std::function<void(BorderEditing&)>> visits{
        [](BorderEditing& next) { EXPECT_FALSE(next.hasUnsavedWork()); },
        [](BorderEditing& next) {
            EXPECT_FALSE(next.hasUnsavedWork());
            next.setSize(30, 3);
        },
        [this](BorderEditing& next) {
            EXPECT_TRUE(next.hasUnsavedWork());
            next.save(path);
            next.undo();
        },
        [](BorderEditing& next) { EXPECT_TRUE(next.hasUnsavedWork()); }};
    for (const auto& visit : visits) {
        const ScriptedAnswers resume({"Yes"});
        BorderObj resumed;
        BorderEditing next(resumed);
        next.begin();
        EXPECT_EQ(next.name(), "Spring.kbd");
        visit(next);
    }
}

TEST_F(BorderFile, isTakenBackChangeByChange) {
    std::vector<std::pair<std::string, std::vector<MyPoint>>> before;
    for (const auto& change : changes()) {
        // Records the state ahead of each change, so the last entry is what the first undo must
        // restore. Running out of entries and of undo steps together shows that every change made
        // exactly one step.
        before.emplace_back(border.toString(), stitches(border));
        change();
    }
    const std::string last = border.toString();
    for (; !before.empty(); before.pop_back()) {
        editing.undo();
        ASSERT_EQ(border.toString(), before.back().first);
        expectAlike(stitches(border), before.back().second);
    }
    EXPECT_FALSE(editing.canUndo());
    while (editing.canRedo())
        editing.redo();
    EXPECT_EQ(border.toString(), last);

    const ScriptedAnswers resume({"Yes"});
    BorderObj resumed;
    BorderEditing(resumed).begin();
    EXPECT_EQ(resumed.toString(), last);
}

TEST_F(BorderFile, thatIsDamagedChangesNothing) {
    using namespace xmiUtils;
    // The declarators run from left to right, so before already describes the design with all
    // changes made.
    const std::string file = saveDesign(), before = border.toString();
    // Covers an empty text, one cut short, a missing block, an unknown border type, a huge
    // coordinate and two corners on the same place. Each must be refused with one message and
    // leave the open border untouched.
    for (const std::string& damaged :
         {std::string(), file.substr(0, 400), removeTag(file, "BLINES"),
          replaceTagValue(file, "OVAL", "BORDERTYPE"), replaceTagValue(file, "1e30,0", "B3"),
          replaceTagValue(file, getTag(file, "B0"), "B7")}) {
        const ScriptedAnswers told;
        EXPECT_FALSE(editing.open(folder.add("damaged.kbd", damaged)));
        EXPECT_EQ(told.questions.size(), 1U);
        EXPECT_EQ(border.toString(), before);
    }
    // Missing tags and excessive counts are tolerated, unlike the damage above. The repeats are
    // held to 400, which gives 2 corners, 400 fills on either side and 1 center, or 803 parts, and
    // so 804 gaps.
    std::string odd =
        replaceTagValue(removeTag(removeTag(file, "JOINS"), "ALTVFLIP"), "99999999", "FILLREPS");
    ASSERT_TRUE(editing.open(folder.add("odd.kbd", replaceTagValue(odd, "30000", "iCOUNT"))));
    EXPECT_EQ(border.design.fillPatternReps, 400);
    EXPECT_EQ(border.design.gapManager.count(), 804);
}

TEST_F(BorderFile, namesTheWidthOfAZoneWhereItIsOlder) {
    const std::string file = text::replaceAll(saveDesign(), "AREAWIDTH", "ZONEWIDTH");
    const float zoneWidth = border.design.areaWidth;
    // The older tag holds a width that is divided by the zone size on opening: with 0.8 here, a
    // stored 8 would become 10. The rollback restores the shared margins for later tests.
    const QScopedValueRollback size(ZoneMargins::state.current, MyPoint{0.8F, 0.8F});
    ASSERT_TRUE(editing.open(folder.add("older.kbd", file)));
    EXPECT_FLOAT_EQ(border.design.areaWidth, zoneWidth / 0.8F);
}

TEST_F(BorderFile, putsNoCopyOutsideItsFolder) {
    const std::string file = saveDesign();
    const std::string scripts = folder.add(R"(supt\CommonScripts.xml)", "scripts");
    // The names climb out of the folder with either kind of slash, stop at the parent or start
    // with a drive. The design still opens, but its copy must land below tmp\Borders, and the
    // script file must keep its text.
    for (const char* name :
         {"../../../supt/CommonScripts.xml", R"(..\..\..\supt\CommonScripts.xml)", "..", "C:x"}) {
        ASSERT_TRUE(
            editing.open(folder.add("foreign.kbd", xmiUtils::replaceTagValue(file, name, "FILLFILE"))));
        EXPECT_TRUE(platform::liesBelow(border.design.fillPatternFileName, folder.path(R"(tmp\Borders\)")))
            << name;
    }
    EXPECT_EQ(fileManager::readTextFile(scripts), "scripts");
}

TEST_F(BorderFile, leavesOutAPatternOfWhichItHasNoCopy) {
    const std::string file = xmiUtils::removeTag(saveDesign(), "CENTERFILECONTENT");
    // Both sources of the center have to go, the copy in the design and the file on disk. The
    // design then opens without its center, and the message names the file.
    fileManager::deleteFile(border.design.centerPatternFileName);
    const ScriptedAnswers told;
    ASSERT_TRUE(editing.open(folder.add("bare.kbd", file)));
    EXPECT_FALSE(border.design.hasCenter());
    EXPECT_THAT(told.questions.at(0).message, testing::HasSubstr("Wave.kpf"));
}
