/*
 * Takes patterns from files to points and back: reading native and foreign files, placing and
 * scaling the result, measuring and drawing point lists, and writing points and patterns as text.
 * Most expectations are point lists in which a colon separates points and # marks a lifted pen, so
 * one string shows order, direction and breaks together. The tests share one small design of three
 * lines, which the fixture's helper writes out as a native file. Codes for failed reading are
 * negative numbers, and messages are collected by the scripted answers.
 */
#include "pattern/files/OlvendPattern.h"

#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/text.h"
#include "geometry/points/pointListText.h"
#include "pattern/files/designs.h"
#include "pattern/files/Encryption.h"
#include "pattern/files/ImportExportHolder.h"
#include "pattern/files/nativeText.h"
#include "pattern/files/PatternFileReader.h"
#include "platform/picture.h"
#include "support/installFolder.h"
#include "support/scriptedAnswers.h"

#include <gtest/gtest.h>

using PointListUtils::pointArrayToList;

namespace {

class OlvendPatternTest : public testing::Test {
  protected:
    // The import holder is shared by the whole program, so it is emptied before a test as well as
    // after it. That way neither a suite that ran earlier nor one that follows can affect the
    // outcome.
    OlvendPatternTest() { ieHolder::state = {}; }
    ~OlvendPatternTest() override { ieHolder::state = {}; }

    // Writes the segments as a native file with quotes everywhere and returns its path. The
    // elements are appended unchanged, which lets a test add a notice after the lines.
    std::string add(std::string_view name, std::span<const Segment> segments,
                    std::string_view elements = {}) {
        return install.add(
            name, nativeText::write(segments, "HV PATTERN FORMAT 4.2", nativeText::Quotes::everywhere) +
                      std::string(elements));
    }
    // Turning points leaves small float errors, so coordinates are cut to three decimals before
    // they are compared as text. Pen-up points are tested first, because their coordinates are no
    // place in the pattern.
    static std::string rounded(std::vector<MyPoint> points) {
        std::string list;
        for (const MyPoint point : points)
            list += (isPenUp(point) ? "#" : point.toString(3)) + ' ';
        return list;
    }

    TemporaryInstallFolder install;
    designs::EmptyDesigner designer;
    ScriptedAnswers answers;
    // 4 wide and 2 high, the second stroke apart.
    std::vector<Segment> strokes{designs::line(3, 1, 5, 3), designs::line(5.000001F, 3, 5, 1),
                                 designs::line(2, 1, 1, 1)};
};

TEST_F(OlvendPatternTest, readsAPatternAsAPath) {
    OlvendPattern pattern;
    // Each kind of failure has its own code: -1 without a path, -5 for text that is no pattern and
    // -4 for a missing file. None of them may leave primitives behind.
    EXPECT_EQ(pattern.readKPFfile("", true), -1);
    EXPECT_EQ(pattern.readKPFfile(install.add("words.kpf", "Dear Ann"), true), -5);
    EXPECT_EQ(pattern.readKPFfile(install.path("missing.kpf"), true), -4);
    EXPECT_TRUE(pattern.getPrimitives().empty());
    const std::string path = add("a.kpf", strokes);
    ASSERT_EQ(pattern.readKPFfile(path, true), 1);
    EXPECT_EQ(pointArrayToList(pattern.convertToPoints()), "3,1:5,3:5,1:#:2,1:1,1");
    // The file runs from x 3 to x 1, so here both the order of the strokes and the direction
    // within each are reversed. convertToPoints keeps the order of the file.
    EXPECT_EQ(pattern.getPointList(), "1,1:2,1#5,1:5,3:3,1") << "runs from left to right";
    EXPECT_EQ(OlvendPattern::readKPFtoPoints(path), pattern.convertToPoints());
    EXPECT_TRUE(answers.questions.empty());
    EXPECT_TRUE(OlvendPattern::patternPreCheck(path));
    EXPECT_FALSE(OlvendPattern::patternPreCheck(install.path("words.kpf")));
    EXPECT_EQ(answers.questions.size(), 1U);

    // With true the text replaces the pattern, with false it is added to it. The first four
    // numbers of a line are start and end, and a line that is no segment is skipped without losing
    // the ones before it.
    pattern.toObject("0,0,1,0,0,0,0,0,0\r\n1,0,2,0,0,0,0,0,0", true);
    pattern.toObject("2,0,3,0,0,0,0,0,0\r\nno segment", false);
    EXPECT_EQ(pointArrayToList(pattern.convertToPoints()), "0,0:1,0:2,0:3,0");
}

TEST_F(OlvendPatternTest, readsAnyFileAsAPointList) {
    // The empty line in the middle is a break between strokes and becomes # in the list.
    install.add("b.csv", "1,2\r\n3,4\r\n\r\n5,6\r\n7,8\r\n");
    install.add("c.kfb", "<OUTERBOX>0,0</OUTERBOX><INNERBOX>1,1</INNERBOX><PATDATA>1,2:3,4</PATDATA>");
    const struct {
        std::string path;
        const char* list;
        const char* message = "";
    } cases[] = {
        {add("a.kpf", strokes), "3,1:5,3:5,1#2,1:1,1"},
        {install.path("missing.kpf"), "-4"},
        {install.path("b.csv"), "1,2:3,4#5,6:7,8"},
        {install.path("c.kfb"), "1,2:3,4"},
        {install.add("d.csv", ""), "", "This file did not load."},
        {install.add("d.dxf", "Dear Ann"), "",
         "This file did not load.\r\n\r\nThis is not a text file in the DXF format."},
        {install.add("e.zpf", ""), "", "Use the 'Resume Zone Sewing Session' button to open zone files."},
    };
    for (const auto& [path, list, message] : cases) {
        answers.questions.clear();
        EXPECT_EQ(OlvendPattern::readKPFtoPointString(path), list) << path;
        EXPECT_EQ(answers.questions.empty() ? "" : answers.questions.back().message, message) << path;
        // Reading by path and reading from a name plus contents must agree. Missing and empty
        // files have no contents to pass on and are left out of this comparison.
        if (const auto data = fileManager::readTextFile(path); !data.empty()) {
            EXPECT_EQ(OlvendPattern::importToPointString(fileManager::getFileName(path), data), list) << path;
        }
    }
    // Only the ending of the name matters for the contents passed in: the text is read as csv, and
    // the file of that name in the install folder keeps its own.
    install.add("victim.csv", "mine");
    EXPECT_EQ(OlvendPattern::importToPointString(R"(..\..\victim.csv)", "1,2\r\n3,4\r\n"), "1,2:3,4");
    EXPECT_EQ(install.read("victim.csv"), "mine");

    ASSERT_TRUE(OlvendPattern::savePointListAsKPF(install.path("f.kpf"), "1,2:3,4:#:5,6:7,8"));
    EXPECT_EQ(OlvendPattern::readKPFtoPointString(install.path("f.kpf")), "1,2:3,4#5,6:7,8");
}

TEST_F(OlvendPatternTest, servesPointListsWithPatternFiles) {
    // Both overrides return empty strings, so the point lists expected below cannot have come from
    // either of them.
    class Reader final : public PatternFileReader {
        std::string selectFile() override { return {}; }
        std::string optimizeAndSaveImport() override { return {}; }
    } reader;
    // The reader lives on this function's stack, so the previous services have to be put back
    // before it goes. The checks in between are EXPECT and not ASSERT, so a failing one does not
    // skip that step.
    auto* const previous = PointListUtils::setPatternFileServices(&reader);
    EXPECT_EQ(PointListUtils::patternFileToPointList(add("a.kpf", strokes)), "1,1:2,1#5,1:5,3:3,1");
    EXPECT_EQ(PointListUtils::patternFileToPointList(install.add("b.csv", "1,2\r\n3,4\r\n")), "1,2:3,4");
    EXPECT_EQ(answers.questions.size(), 1U) << "whether to save the import";
    EXPECT_EQ(PointListUtils::patternFileToPointList(install.add("c.kpf", "Dear Ann")), "");
    EXPECT_EQ(answers.questions.back().message, "This is not a valid pattern file.");
    PointListUtils::setPatternFileServices(previous);
}

TEST_F(OlvendPatternTest, placesAPatternByItsNormalSize) {
    OlvendPattern pattern;
    pattern.readKPFfile(add("a.kpf", strokes), false);
    // The second round must give the same numbers as the first, which shows that the transform
    // starts from the pattern as read and does not pile up. The longer side becomes 1: a width of
    // 2 / 4 = 0.5 around zero starts at -0.25, and a height of 4 / 4 = 1 ends at 0.5.
    for (int times = 0; times < 2; ++times) {
        // Turned by 90 degrees it is 2 wide and 4 high.
        pattern.setupTransform(7, 7, 0, 0, 1, 1, 90);
        pattern.transformPrimsInternal();
        const auto extents = pattern.getNormalizedExtents();
        EXPECT_NEAR(extents.minX(), -0.25, 1e-6);
        EXPECT_NEAR(extents.maxY(), 0.5, 1e-6);
    }
    // After a set-up with 90 degrees, the 90 given here leaves the pattern upright, and the
    // negative height turns y over. From the centre 3,2 the point 3,1 is off by 0,-1, so it lands
    // at 10,1.
    EXPECT_EQ(rounded(pattern.transformPoints(10, 0, 4, -4, 90)), "10,1 12,-1 12,1 # 9,1 8,1 ");
    EXPECT_NEAR(pattern.getNormalDims().width, 0.5, 1e-6);
    EXPECT_NEAR(pattern.getNormalDims().height, 1, 1e-6);

    pattern.setupTransform(0, 0, 0, 0, 1, 1, 0);
    pattern.transformPrimsInternal();
    // The longer side of 4 grows to 8, so offsets from the centre double: 3,1 is 0,-1 away and
    // becomes 0,-2, while 5,3 is 2,1 away and becomes 4,2.
    auto segments = pattern.transformNormalPrims(0, 0, 8, 8, 0);
    EXPECT_EQ(segments[0].vertex1(), (MyPoint{0, -2}));
    EXPECT_EQ(segments[0].vertex2(), (MyPoint{4, 2}));
    EXPECT_EQ(OlvendPattern::getSegmentsCenter(segments), (MyPoint{0, 0}));
    OlvendPattern::shiftSegments(segments, 1, 2);
    EXPECT_EQ(OlvendPattern::getSegmentsCenter(segments), (MyPoint{1, 2}));

    // The same doubled offsets are now placed around 100,50, so 0,-2 becomes 100,48.
    const auto lines = pattern.getScaledPattern(8, 100, 50);
    ASSERT_EQ(lines.size(), 3U);
    EXPECT_EQ(lines[0], (PlotLine{100, 48, 104, 52, 0}));
}

TEST_F(OlvendPatternTest, measuresAndDrawsPoints) {
    auto points = PointListUtils::pointListToArray("1,1:5,1:#:5,3");
    // Lowest corner, highest corner and centre, in that order. The pen-up point must not count, or
    // it would stretch the box.
    EXPECT_EQ(OlvendPattern::getExtentsPoints(points), "1,1:5,3:3,2");
    EXPECT_EQ(OlvendPattern::getPointAryExtents(points), "1,1,5,3");
    // Without points the limits keep their starting values, with the lowest above the highest, so
    // callers can recognise an empty box but must not measure it.
    EXPECT_EQ(OlvendPattern::getPointAryExtents({}), "9999999,9999999,-9999999,-9999999");
    // A point alone after a break has no partner and yields no line.
    EXPECT_EQ(OlvendPattern::convertPointsToFlat(points), (std::vector<PlotLine>{{1, 1, 5, 1, 0}}));
    EXPECT_EQ(OlvendPattern::convertPointsToSingleSegments(points).at(0).LENGTH, 4);

    // The points are changed in place while their measures are returned as text, so the list is
    // checked after the call. Dividing by the longer side of 4 around the centre 3,2 turns 1,1
    // into -0.5,-0.25.
    const std::string record = OlvendPattern::normalizePoints(points);
    EXPECT_EQ(pointArrayToList(points), "-0.5,-0.25:0.5,-0.25:#:0.5,0.25");
    EXPECT_EQ(text::replaceAll(record, "\r\n", ""),
              "<WIDTH>1</WIDTH><HEIGHT>0.5</HEIGHT><MINXY>-0.5,-0.25</MINXY><MAXXY>0.5,0.25</MAXXY>"
              "<STARTPOINT>-0.5,-0.25</STARTPOINT><ENDPOINT>0.5,0.25</ENDPOINT>");
    // Two points in one place have neither width nor height, so there is no size to scale by.
    std::vector<MyPoint> onePlace{{2, 2}, {2, 2}};
    EXPECT_EQ(OlvendPattern::normalizePoints(onePlace), "ERROR");

    platform::Picture picture(300, 300);
    picture.setScaleToPixels();
    OlvendPattern::plotMyPointAry(picture, PointListUtils::pointListToArray("2,2:12,2:#:12,12"), 0xFF, 3);
    // The line lies on row 2, so colour on row 3 shows that the width of 3 was used. Afterwards
    // the picture's own draw width reads 1.
    EXPECT_EQ(picture.pixel(6, 3), 0xFF);
    EXPECT_NE(picture.pixel(12, 8), 0xFF);
    EXPECT_EQ(picture.drawWidth, 1);
}

TEST_F(OlvendPatternTest, buildsAPathThatCanBeSewn) {
    const struct {
        const char* walk;
        const char* path;
        const char* why;
    } cases[] = {
        {"0,0:0,0:0.005,0:1,0", "0,0:0,0:1,0", "the second point always comes in"},
        {"0,0:0.02,0:0.04,0:0.06,0", "0,0:0.04,0:0.06,0", "short straight steps grow to a stitch"},
        {"0,0:0.03,0:0.03,0.03", "0,0:0.03,0:0.03,0.03", "a corner stays"},
        {"0,0:1,0:#:#:2,0:3,0", "0,0:1,0:#:2,0:3,0", "one break is enough"},
        {"0,0:1,0:#:1.005,0:2,0", "0,0:1,0:2,0", "the break closes"},
        {"0,0:1,0:#:1.03,0:2,0", "0,0:1,0:1.03,0:2,0", "a step shorter than a stitch bridges the break"},
        {"0,0:1,0:#:2,0:#:3,0:4,0", "0,0:1,0:#:3,0:4,0", "a lone point is not sewn"},
    };
    for (const auto& [walk, path, why] : cases) {
        // The points go in one at a time, and each call may drop the new point or change the end
        // of the list. In the second case 0.02 gives way to 0.04, but a step from 0 to 0.06 would
        // pass the limit of 0.05, so 0.04 stays.
        std::vector<MyPoint> points;
        std::size_t stored = 0;
        const OlvendPattern::PointRules rules{0.05F, 1, [&](MyPoint) { ++stored; }};
        for (const MyPoint point : PointListUtils::pointListToArray(walk))
            OlvendPattern::buildPointAry(points, point, rules);
        EXPECT_EQ(pointArrayToList(points), path) << why;
        // Points handed to the callback can still be replaced or removed later, so the count may
        // exceed the final list but never fall below it.
        EXPECT_GE(stored, points.size());
    }
}

TEST_F(OlvendPatternTest, keepsPointsInFiles) {
    const std::string path = install.path("borderLines.txt");
    const std::vector<MyPoint> points{{1, 2}, {3.12345F, -4}};
    // The last two arguments are added to x and y on the way out: 3.12345 + 1 is written as 4.123.
    // Reading does not take the shift off again.
    ASSERT_TRUE(OlvendPattern::writePointsFile(path, points, 1, 0));
    EXPECT_EQ(install.read("borderLines.txt"), "<DATA>2,2\r\n4.123,-4</DATA>\r\n");
    EXPECT_EQ(pointArrayToList(OlvendPattern::readPointsFile(path)), "2,2:4.123,-4");
    EXPECT_TRUE(OlvendPattern::readPointsFile(install.path("missing.txt")).empty());
}

TEST_F(OlvendPatternTest, showsFilesAsPlainText) {
    std::vector<Segment> design{designs::line(0, 0, 1, 0), Segment{}};
    design[1].makeSeg(Segment::arc, 1, 0, 2, 1, 2, 1, 3, 0, 0);
    const std::string path = add("a.kpf", design, "<HEADER> Ann </HEADER>\r\n");
    // Each line of plain text gives start, end, the two control points and the type, so the end
    // 3,0 stands before the controls 2,1. The notice loses its outer spaces.
    const std::string plain = OlvendPattern::unEncryptKPFfile(path, false, true);
    EXPECT_EQ(plain,
              "HV PATTERN FORMAT 4.2\r\n0,0 1,0 0,0 0,0 0\r\n1,0 3,0 2,1 2,1 2\r\n<HEADER>Ann</HEADER>");
    // One heading, 51 segments and the notice: the straight line stays one segment and the arc
    // becomes 50.
    EXPECT_EQ(text::split(OlvendPattern::unEncryptKPFfile(path, true, true), "\r\n").size(), 1 + 51 + 1U);
    // No line may end in type 2 any more, but the arc's end at 3,0 has to survive, or the pattern
    // would stop short.
    const std::string withoutArcs = OlvendPattern::removeKpfArcs(plain);
    EXPECT_EQ(withoutArcs.find(" 2\r\n"), std::string::npos);
    EXPECT_NE(withoutArcs.find(" 3,0 "), std::string::npos);
    EXPECT_TRUE(withoutArcs.ends_with(" 1\r\n<HEADER>Ann</HEADER>"));

    const std::string veiled = OlvendPattern::recryptKPFfile(path);
    const auto parts = text::split(veiled, "|");
    // The parts are indexed below, so a wrong count has to end the test here. The fourth part must
    // decode to exactly the second segment.
    ASSERT_EQ(parts.size(), 5U);
    EXPECT_TRUE(parts[1].starts_with("2."));
    Segment segment;
    int offset = 1;
    EXPECT_TRUE(segment.deCryptToObject(parts[3], offset));
    EXPECT_EQ(segment, design[1]);
    EXPECT_EQ(OlvendPattern::recryptKPFfile(install.add("b.txt", "Ann")), "");
    EXPECT_EQ(answers.questions.at(0).message, "The Pattern file is not valid.  (It must be .kpf)");
}

}  // namespace
