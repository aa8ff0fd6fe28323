/*
 * Exercises the holder that patterns pass through when they are read or written. It keeps a
 * pattern as segments, as a serial list of points with breaks, and as primitives; the conversions
 * between these must be called explicitly, and most tests fill one form and look at another.
 * Saving and reading files build on this. The text of a full border's boxes is kept outside the
 * holder, in the global ieHolder::state.
 */
#include "pattern/files/ImportExportHolder.h"

#include "core/files/fileManager.h"
#include "core/program/Debug.h"
#include "core/text/text.h"
#include "pattern/files/designs.h"
#include "pattern/files/nativeText.h"
#include "support/installFolder.h"
#include "support/scriptedAnswers.h"

#include <gtest/gtest.h>

namespace {

class HolderTest : public testing::Test {
  protected:
    HolderTest() { ieHolder::state = {}; }
    ~HolderTest() override { ieHolder::state = {}; }

    std::string serialList() const {
        std::string list;
        // Places in the holder count from 1, up to and including the count.
        for (int i = 1; i <= holder.getSerCount(); ++i)
            list += holder.getSerPoint(i) + ' ';
        return list;
    }

    designs::EmptyDesigner designer;
    ImportExportHolder holder;
};

TEST_F(HolderTest, measuresWhatIsAdded) {
    holder.addSeg(0, 0, 90, 90);
    holder.initSegAry();
    EXPECT_EQ(holder.GetExtents().maxX, 90) << "until the next segment comes";
    holder.addSeg(5, 5, 9, 7, 8, 3);
    EXPECT_EQ(holder.GetExtents().minX, 5);
    EXPECT_EQ(holder.GetExtents().centreY(), 6);
    const auto border = holder.getRvBorderInfo();
    EXPECT_EQ(border.width, 4);
    EXPECT_EQ(border.height, 4);
    EXPECT_EQ(border.yOffset, 2);
    EXPECT_EQ(holder.getSegment(1)->colour, 8);
    EXPECT_EQ(holder.getSegment(1)->segment, 3);
    // Place 0 and the place behind the last one give null.
    EXPECT_FALSE(holder.getSegment(0) || holder.getSegment(2));

    holder.addPoint1(1, 2, 2);
    holder.addPoint2(3, 4, 2);
    // The points at place 2 have raised the count to 2, and this makes it 3. The four calls that
    // follow take no place and write to segment 3.
    holder.incrScount();
    holder.addX1(3);
    holder.addY1(4);
    holder.addX2(5);
    holder.addY2(60);
    EXPECT_EQ(holder.getPoint1(2), (MyPoint{1, 2}));
    EXPECT_EQ(holder.getPoint2(3), (MyPoint{5, 60}));
    EXPECT_EQ(holder.GetExtents().maxY, 60);
    holder.decrScount();
    EXPECT_EQ(holder.getSegCount(), 2);
}

TEST_F(HolderTest, breaksThePathWhereSegmentsDoNotMeetExactly) {
    holder.addSeg(0, 0, 1, 0);
    holder.addSeg(1, 0, 1, 1);
    // As a float, 1.0000001 is the next number above 1. It prints as 1 but is not equal, so the
    // path breaks.
    holder.addSeg(1, 1.0000001, 2, 2);
    holder.segsToSerial();
    EXPECT_EQ(serialList(), "0,0 1,0 1,1 BREAK 1,1 2,2 ");
    EXPECT_EQ(holder.toString(-1), "0,0 1,0 1,1#1,1 2,2");
    // The pattern is 2 wide, so a size of 4 doubles all coordinates; -1 leaves them alone.
    EXPECT_EQ(holder.toString(4), "0,0 2,0 2,2 # 2,2 4,4");

    holder.serToSegs();
    EXPECT_EQ(holder.getSegCount(), 3);
    EXPECT_EQ(holder.GetExtents().maxX, 2);
    // Converting without segments does not empty the serial list: five points and a break remain.
    holder.initSegAry();
    holder.segsToSerial();
    EXPECT_EQ(holder.getSerCount(), 6) << "stays without segments";

    holder.addSeg(3, 3, 3, 3);
    holder.segsToSerial();
    // A pattern without any width cannot be scaled to 100, and the answer is this word instead of
    // a list.
    EXPECT_EQ(holder.toString(100), "FALSE");
}

TEST_F(HolderTest, takesPointsAsLinesOfText) {
    // RESET drops what came before. A break at the start or right after another one is ignored,
    // quotes are removed, and text behind the second number is skipped. The entry ",5" keeps a
    // place but is no point.
    for (const char* line :
         {"9,9", "RESET", "BREAK", "\"1.5\",\"2\"", "BREAK", "BREAK", "3,4,note", ",5", "5,6", "7,8"})
        holder.addSerPointLine(line);
    EXPECT_EQ(serialList(), "1.5,2 BREAK 3,4  5,6 7,8 ");
    holder.serToSegs();
    ASSERT_EQ(holder.getSegCount(), 1) << "a line that is no point joins nothing";
    EXPECT_EQ(holder.getPoint1(1), (MyPoint{5, 6}));
}

TEST_F(HolderTest, flattensCurvesAndRebuildsLines) {
    ieHolder::state.fullBorderBoxText = "boxes";
    for (const Segment& segment : designs::allTypes())
        holder.addPrim(segment);
    EXPECT_EQ(holder.getPrimCount(), 4);
    holder.primsToSegs();
    EXPECT_EQ(holder.getSegCount(), 1 + 50 + 50 + 50 + 1);
    // The first line takes place 1 and the second segment's 50 pieces take places 2 to 51, so the
    // last of them must end exactly on its vertex.
    EXPECT_EQ(holder.getPoint2(51), designs::allTypes()[1].vertex2());
    holder.copySegAryToHolder(std::vector<PlotLine>{{1, 2, 3, 4, 5}});
    EXPECT_EQ(designs::copyOf(holder.getPrimitives()), std::vector{designs::line(1, 2, 3, 4)});
    // Copying lines leaves the box text alone, while loading a point list clears it.
    EXPECT_EQ(ieHolder::state.fullBorderBoxText, "boxes");
    holder.pointListToIeHolder("0,0:1,0:#:2,0:3,0");
    EXPECT_EQ(designs::copyOf(holder.getPrimitives()),
              (std::vector{designs::line(0, 0, 1, 0), designs::line(2, 0, 3, 0)}));
    EXPECT_EQ(ieHolder::state.fullBorderBoxText, "");
}

TEST_F(HolderTest, savesANativeFileWithEqualJoints) {
    const TemporaryInstallFolder install;
    const std::string path = install.path("a.kpf");
    // Saving an empty holder succeeds without writing a file.
    EXPECT_TRUE(holder.saveHolderAsKPF(path));
    EXPECT_FALSE(fileManager::fileExists(path)) << "there is nothing to save";

    for (const Segment& segment : designs::allTypes())
        holder.addPrim(segment);
    // This segment is not among the primitives. The plain save below writes the primitives and
    // ignores it; with true only the segments are written.
    holder.addSeg(1, 2, 3, 4);
    copyrighthandler::state.currentCopyright = "Test";
    ASSERT_TRUE(holder.saveHolderAsKPF(path));
    EXPECT_TRUE(fileManager::fileExists(path + ".bmp"));
    const std::string file = install.read("a.kpf");
    EXPECT_TRUE(file.starts_with("HV PATTERN FORMAT \r\n5."));
    EXPECT_TRUE(file.ends_with("\"\r\n<SCALE>1</SCALE>\r\n\r\n<HEADER> Test </HEADER>\r\n"));
    EXPECT_EQ(nativeText::read(file, nativeText::patternFormat).segments, designs::allTypes());

    ASSERT_TRUE(holder.saveHolderAsKPF(path, true));
    EXPECT_EQ(nativeText::readFile(path, nativeText::patternFormat).segments,
              std::vector{designs::line(1, 2, 3, 4)});
    EXPECT_FALSE(holder.saveHolderAsKPF(install.path(R"(nowhere\a.kpf)")));

    // One segment above the limit of the reader makes the save fail as a whole.
    holder.copySegAryToHolder(std::vector<PlotLine>(nativeText::mostSegments + 1));
    EXPECT_FALSE(holder.saveHolderAsKPF(path)) << "the rest would be lost when it is read again";
}

TEST_F(HolderTest, readsFullBorders) {
    const std::string boxes = "<OUTERBOX>0,0:9,9</OUTERBOX>\r\n<INNERBOX>1,1:8,8</INNERBOX>\r\n";
    const TemporaryInstallFolder install{{"whole.kfb", boxes + "<PATDATA>1,2:3,4</PATDATA>"},
                                         {"half.kfb", boxes}};
    ScriptedAnswers answers;
    EXPECT_EQ(ImportExportHolder::importKFB(install.path("whole.kfb")), "1,2:3,4");
    EXPECT_EQ(ieHolder::state.fullBorderBoxText, "0,0:9,9:1,1:8,8");
    EXPECT_TRUE(answers.questions.empty());
    EXPECT_EQ(ImportExportHolder::importKFB(install.path("half.kfb")), "");
    // A file without PATDATA also clears the boxes left from the file before.
    EXPECT_EQ(ieHolder::state.fullBorderBoxText, "");
    EXPECT_EQ(answers.questions.at(0).message, "This is an invalid 'KFB' file");
}

TEST_F(HolderTest, listsItsSegmentsForDevelopers) {
    holder.addSeg(0, 0, 1, 1);
    holder.addSeg(1.5, 2, 3, 4);
    EXPECT_EQ(holder.showPointsAry(), "0,0,1,1\r\n1.5,2,3,4");
    // Debug is global too, so it is reset before and after. The two calls, one with debugging off
    // and one with it on, must leave a single line, which starts with the segment's place.
    Debug::state = {};
    holder.addSegsToDebug();
    Debug::setDebugActive(true);
    holder.addSegsToDebug();
    EXPECT_EQ(Debug::keptLines().size(), 1U);
    EXPECT_EQ(Debug::keptLines().front(), "2:1.5,2 3,4");
    Debug::state = {};
}

}  // namespace
