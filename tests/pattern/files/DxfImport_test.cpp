/*
 * Feeds DXF drawings to importDXF and compares the outcome as short text. Most drawings are
 * written as one line of group codes and values, which toDrawing turns into a file and
 * importEntities puts into an ENTITIES section; a few come from stored files. The result carries
 * the path with its breaks, an error text that is empty on success, and notices, texts and a mark
 * for splines. describe and listOf make the path readable for the tables of cases.
 */
#include "pattern/files/DxfImport.h"

#include "core/text/text.h"
#include "pattern/files/readers.h"
#include "support/house.h"

#include <QFile>

#include <cmath>
#include <gtest/gtest.h>

using DxfImport::importDXF;

namespace {

std::string readDrawing(const char* name) {
    QFile file(house::sourceFolder() + QStringLiteral("/tests/pattern/files/drawings/") +
               QLatin1String(name));
    // An ASSERT cannot be used in a function that returns a value, so a missing file is reported
    // here and the test goes on with an empty text.
    EXPECT_TRUE(file.open(QIODevice::ReadOnly)) << name;
    return file.readAll().toStdString();
}

// Objects as "0 LINE 10 1.5 ...", one group behind the other; sections stand between "[" and "]".
std::string toDrawing(std::string objects) {
    objects = text::replaceAll(objects, "[", "0 SECTION 2 ");
    objects = text::replaceAll(objects, "]", "0 ENDSEC");
    return text::replaceAll(objects + " 0 EOF", " ", "\n") + '\n';
}
ForeignPattern importEntities(const std::string& objects) {
    return importDXF(toDrawing("[ENTITIES " + objects + " ]"));
}

// A long path in short: "51 points from 1,0 over 0,1 to -1,0".
std::string describe(const ForeignPattern& pattern) {
    // Paths below six points are listed in full. Of longer ones only the count and the first,
    // middle and last point are compared, rounded to three decimals; with 51 points the middle is
    // index 25.
    const auto& path = pattern.path;
    if (path.size() < 6) return listOf(pattern);
    const auto at = [&](std::size_t index) { return path[index].toString(3); };
    return std::to_string(path.size()) + " points from " + at(0) + " over " + at((path.size() - 1) / 2) +
           " to " + at(path.size() - 1);
}

std::size_t countBreaks(const ForeignPattern& pattern) {
    return std::count(pattern.path.begin(), pattern.path.end(), breakPoint);
}

}  // namespace

// In DXF y points up, in the path it points down, so all y change their sign. Arcs are cut into
// steps of at most 3.6 degrees: 180 degrees give 50 steps and 51 points, 20 degrees give 6 steps
// and 7 points. An arc whose two angles are equal is a full circle. An extrusion of 230 -1 looks
// at the object from behind and mirrors x.
TEST(DxfImport, readsObjects) {
    // In polylines the lowest bit of group 70 closes the path, so 129 does too, but no point is
    // added when the last one already equals the first. Group 42 is the tangent of a quarter of
    // the arc's angle: 1 means 180 degrees, and the sign tells the side. On the last vertex of an
    // open polyline it has no effect.
    struct {
        const char* objects;
        // An empty text means that the object adds nothing, which is not an error.
        const char* path;
    } const cases[] = {
        {"0 LINE 10 1 20 2 11 3 21 4 0 LINE 10 3 20 4 11 5 21 4", "1,-2:3,-4:5,-4"},
        {"0 LINE 10 1,5 20 2 11 -.5 21 3.E+00", "1.5,-2:-0.5,-3"},
        {"0 HATCH 10 1 20 2 0 LINE 10 1 20 2 11 3 21 4 60 1", ""},

        {"0 ARC 10 0 20 0 40 1 50 0 51 180", "51 points from -1,0 over 0,-1 to 1,0"},
        {"0 ARC 10 0 20 0 40 1 50 350 51 10", "7 points from 0.985,-0.174 over 1,0.014 to 0.985,0.174"},
        {"0 ARC 10 0 20 0 40 1 50 90 51 90", "101 points from 0,-1 over 0,1 to 0,-1"},
        {"0 ARC 10 1 20 0 40 1 50 0 51 180 210 0 220 0 230 -1", "51 points from 0,0 over -1,-1 to -2,0"},
        {"0 CIRCLE 10 0 20 0 40 1", "101 points from 1,0 over -1,0 to 1,0"},
        {"0 CIRCLE 10 3 20 4 40 0 0 SPLINE 71 1 40 0 40 0 40 0 40 0 10 1 20 0 10 1 20 0", ""},

        {"0 ELLIPSE 10 10 20 10 11 5 21 0 40 0.5 41 0 42 6.283185307179586",
         "101 points from 15,-10 over 5,-10 to 15,-10"},
        {"0 ELLIPSE 10 10 20 10 11 5 21 0 40 0.5 41 0 42 3.14159265358979",
         "51 points from 5,-10 over 10,-12.5 to 15,-10"},
        {"0 ELLIPSE 10 10 20 10 11 5 21 0 40 0.5 41 0 42 3.14159265358979 210 0 220 0 230 -1",
         "51 points from 5,-10 over 10,-7.5 to 15,-10"},
        {"0 ELLIPSE 10 0 20 0 11 0 21 2 40 0.5 41 0 42 3.14159265358979",
         "51 points from 0,2 over -1,0 to 0,-2"},

        {"0 LWPOLYLINE 90 3 70 0 10 0 20 0 10 1 20 0 10 1 20 1", "0,0:1,0:1,-1"},
        {"0 LWPOLYLINE 90 3 70 129 10 0 20 0 10 1 20 0 10 1 20 1", "0,0:1,0:1,-1:0,0"},
        {"0 LWPOLYLINE 90 3 70 1 10 0 20 0 10 1 20 0 10 0 20 0", "0,0:1,0:0,0"},
        {"0 LWPOLYLINE 90 2 10 0 20 0 42 1 10 2 20 0 42 9", "51 points from 0,0 over 1,1 to 2,0"},
        {"0 LWPOLYLINE 90 2 10 0 20 0 42 -1 10 2 20 0", "51 points from 0,0 over 1,-1 to 2,0"},
        {"0 LWPOLYLINE 90 2 70 1 10 0 20 0 42 1 10 2 20 0 42 1", "101 points from 0,0 over 2,0 to 0,0"},
        {"0 LWPOLYLINE 90 1 70 1 10 0 20 0", ""},

        {"0 POLYLINE 66 1 10 0 20 0 70 1 0 VERTEX 10 0 20 0 42 1 0 VERTEX 10 2 20 0 42 1 0 SEQEND",
         "101 points from 0,0 over 2,0 to 0,0"},
        {"0 POLYLINE 70 4 0 VERTEX 10 0 20 0 70 8 0 VERTEX 10 5 20 5 70 16 0 VERTEX 10 1 20 0 70 8 0 SEQEND",
         "0,0:1,0"},
        {"0 POLYLINE 70 64 0 VERTEX 10 0 20 0 70 192 0 VERTEX 10 1 20 0 70 192 0 SEQEND", ""},
    };
    for (const auto& [objects, path] : cases)
        EXPECT_EQ(describe(importEntities(objects)), path) << objects;
}

TEST(DxfImport, readsSplines) {
    // A quarter of a circle.
    const auto arc = importEntities(
        "0 SPLINE 70 12 71 2 40 0 40 0 40 0 40 1 40 1 40 1 41 1 41 0.7071067811865476 "
        "41 1 10 1 20 0 10 1 20 1 10 0 20 1");
    ASSERT_EQ(arc.path.size(), 200);
    EXPECT_TRUE(arc.hasSplines);
    EXPECT_EQ(arc.path.front(), (MyPoint{1, 0}));
    EXPECT_EQ(arc.path.back(), (MyPoint{0, -1}));
    // The middle weight is the cosine of 45 degrees, which makes this spline an exact circle, so
    // the tolerance need only cover rounding.
    for (const auto& point : arc.path)
        EXPECT_NEAR(std::hypot(point.x, point.y), 1, 1e-6);

    // Of 200 points the middle one is index 99, at 99/199 of the way, which is why 0.995 appears
    // instead of 1. A corner adds a point of its own and makes 201. In the first case the curve
    // starts at (0 + 4 * 6 + 12) / 6 = 6 and ends at (6 + 4 * 12 + 18) / 6 = 12. Four control
    // points of degree 3 need 4 + 3 + 1 = 8 knots, so a list of four is refused.
    struct {
        const char* objects;
        const char* path;
    } const cases[] = {
        // Without repeated knots it ends before its control points do.
        {"0 SPLINE 71 3 40 0 40 1 40 2 40 3 40 4 40 5 40 6 40 7 10 0 20 0 10 6 20 0 10 12 20 0 10 18 20 6",
         "200 points from 6,0 over 8.985,-0.123 to 12,-1"},
        // With corners.
        {"0 SPLINE 71 1 40 0 40 0 40 1 40 3 40 3 10 0 20 0 10 1 20 1 10 3 20 1",
         "201 points from 0,0 over 1.492,-1 to 3,-1"},
        // Without knots, and closed with those of one turn.
        {"0 SPLINE 71 2 10 0 20 0 10 1 20 2 10 2 20 0", "200 points from 0,0 over 0.995,-1 to 2,0"},
        {"0 SPLINE 70 11 71 3 40 0 40 1 40 2 40 3 40 4 10 3 20 0 10 0 20 3 10 -3 20 0 10 0 20 -3",
         "200 points from 0,-2 over -0.03,2 to 0,-2"},
        // Through its points only; with the directions of its ends.
        {"0 SPLINE 71 3 12 0 22 2 13 0 23 -2 11 0 21 0 11 2 21 0",
         "200 points from 0,0 over 0.992,-0.5 to 2,0"},
        {"0 SPLINE 70 8 71 3 74 3 11 0 21 0 11 1 21 1 11 2 21 0", "201 points from 0,0 over 1,-1 to 2,0"},
        {"0 SPLINE 71 3 40 0 40 0 40 1 40 1 10 0 20 0 10 6 20 0 10 12 20 0 10 18 20 6", "refused"},
        {"0 SPLINE 71 999999 40 0 10 0 20 0", "refused"},
    };
    for (const auto& [objects, path] : cases)
        EXPECT_EQ(describe(importEntities(objects)), path) << objects;

    // A closed one through the corners of a square is nearly a circle, without a dent where it closes.
    const auto ring = importEntities("0 SPLINE 70 1 71 3 11 1 21 0 11 0 21 1 11 -1 21 0 11 0 21 -1");
    ASSERT_EQ(ring.path.size(), 201);
    for (const auto& point : ring.path)
        EXPECT_NEAR(std::hypot(point.x, point.y), 1, 0.03);
    EXPECT_EQ(ring.path.front(), ring.path.back());

    std::string bends;
    // Each spline starts at 0,0 although the one before ended elsewhere, so none of them join.
    for (int i = 0; i < 3000; ++i)
        bends += "0 SPLINE 71 1 40 0 40 0 40 1 40 1 10 0 20 0 10 1 20 1 ";
    EXPECT_EQ(importEntities(bends).error, "") << "the program can hold the bends of a large drawing";
}

TEST(DxfImport, putsBlocksInPlace) {
    // Step has its base point at 1,1, which is subtracted before the insert is applied; its two
    // lines therefore start at the insert's own point. Self contains itself: the inner insert is
    // skipped and its line still drawn.
    const std::string blocks =
        "[BLOCKS 0 BLOCK 2 Step 10 1 20 1 0 LINE 8 0 10 1 20 1 11 2 21 1 0 LINE 8 0 10 2 20 1 11 2 21 2 0 "
        "ENDBLK "
        "0 BLOCK 2 Many 0 INSERT 8 0 2 Step 70 500 71 900 0 ENDBLK "
        "0 BLOCK 2 More 0 INSERT 8 0 2 Many 0 ENDBLK "
        "0 BLOCK 2 Pair 10 0 20 0 0 INSERT 8 0 2 Step 10 0 20 0 0 INSERT 8 0 2 Step 10 1 20 1 0 ENDBLK "
        "0 BLOCK 2 Self 10 0 20 0 0 INSERT 2 Self 10 0 20 0 0 LINE 10 0 20 0 11 1 21 0 0 ENDBLK ] ";
    // Scale comes before rotation: with 41 2, 42 3 and 50 90 the corner 1,1 becomes 2,3, then
    // -3,2, and at 5,0 it ends as 2,-2. Names match in any case. Copies count through nested
    // blocks, so More is refused for the 500 * 900 copies inside Many.
    struct {
        const char* insert;
        const char* path;
    } const cases[] = {
        {"2 Step 10 5 20 0", "5,0:6,0:6,-1"},
        {"2 STEP 10 5 20 0 41 2 42 3 50 90", "5,0:5,-2:2,-2"},
        {"2 Step 10 0 20 0 41 -1", "0,0:-1,0:-1,-1"},
        {"2 Step 10 5 20 0 210 0 220 0 230 -1", "-5,0:-6,0:-6,-1"},
        {"2 Pair 10 0 20 0", "0,0:1,0:1,-1:2,-1:2,-2"},
        {"2 Self 10 0 20 0", "0,0:1,0"},
        {"2 Missing 10 0 20 0", ""},
        {"2 Step 10 0 20 0 70 2 71 1 44 5", "0,0:1,0:1,-1:#:5,0:6,0:6,-1"},
        {"2 Step 10 0 20 0 70 32767 71 32767 44 5 45 5", "refused"},
        {"2 More", "refused"},
    };
    for (const auto& [insert, path] : cases)
        EXPECT_EQ(listOf(importDXF(toDrawing(blocks + "[ENTITIES 0 INSERT 8 0 " + insert + " ]"))), path)
            << insert;
}

TEST(DxfImport, showsTheLayersThatDrawingProgramsShow) {
    // What a block has on layer 0 goes with the layer of the insert. One that is off hides nothing else of
    // it, a frozen one all.
    const std::string drawing =
        "[TABLES 0 LAYER 2 Off 62 -7 0 LAYER 2 Frozen 70 1 ] "
        "[BLOCKS 0 BLOCK 2 Step 0 LINE 8 0 10 1 20 0 11 2 21 0 0 LINE 8 On 10 3 20 0 11 4 21 0 0 ENDBLK "
        "0 BLOCK 2 Outer 0 INSERT 8 0 2 Step 0 ENDBLK "
        "0 BLOCK 2 Plain 0 LINE 8 0 10 1 20 0 11 2 21 0 0 ENDBLK ] ";
    // Layer 0 is handed down through nested blocks, as Outer shows. The huge grid of Plain has
    // nothing visible and must give an empty path, not a refusal or an endless loop.
    struct {
        const char* entity;
        const char* path;
    } const cases[] = {
        {"0 INSERT 8 On 2 Step", "1,0:2,0:#:3,0:4,0"},
        {"0 INSERT 8 OFF 2 Step", "3,0:4,0"},
        {"0 INSERT 8 Off 2 Outer", "3,0:4,0"},
        {"0 INSERT 8 Frozen 2 Step", ""},
        {"0 INSERT 8 Off 2 Plain 70 2000000000 71 2000000000", ""},
        {"0 line 8 Off 10 0 20 0 11 1 21 0", ""},
        {"0 line 8 On 10 0 20 0 11 1 21 0", "0,0:1,0"},
    };
    for (const auto& [entity, path] : cases)
        EXPECT_EQ(listOf(importDXF(toDrawing(drawing + "[Entities " + entity + " ]"))), path) << entity;
}

TEST(DxfImport, readsWholeDrawings) {
    // Lines and arcs that meet make one outline, whichever way each arc is stored.
    const auto frame = importDXF(readDrawing("frame.dxf"));
    EXPECT_EQ(frame.error, "");
    EXPECT_EQ(countBreaks(frame), 1);
    // One starting point, one more for each of four lines, 25 for each quarter circle (90 / 3.6),
    // the break, and four points after it.
    EXPECT_EQ(frame.path.size(), 1 + 4 + 4 * 25 + 1 + 4);
    EXPECT_EQ(frame.notice, "Frame (c) Ann");
    EXPECT_EQ(frame.texts, "Cut here\r\n");
    EXPECT_FALSE(frame.hasSplines);

    EXPECT_EQ(importDXF("\n" + readDrawing("frame.dxf") + "\n").path, frame.path);

    // Layers that are off or frozen, the printed sheet and unknown objects do not show.
    const auto leaves = importDXF(readDrawing("leaves.dxf"));
    EXPECT_EQ(leaves.error, "");
    EXPECT_EQ(describe(leaves), "52 points from 0,0 over 5.122,-3.87 to 5,0");
}

TEST(DxfImport, refusesWhatIsNoDrawing) {
    // The binary sample is given with its length, 30, as it contains zero bytes at which a plain C
    // string would end. 1.5m shows that a number must be readable to its last character, and 1E300
    // is a number but no usable coordinate.
    struct {
        std::string file;
        const char* error;
    } const cases[] = {
        {std::string("AnyCAD Binary DXF\r\n\x1a\0\0\0SECTION", 30),
         "This is a binary DXF file. Please save the drawing as a text (ASCII) DXF file."},
        {"A letter\nto Ann\n", "This is not a text file in the DXF format."},
        {"", "The file is incomplete."},
        {readDrawing("frame.dxf").substr(0, 700), "The file is incomplete."},
        {toDrawing("[ENTITIES 0 LINE 10 1.5m 20 0 11 1 21 0 ]"), "A number cannot be read."},
        {toDrawing("[ENTITIES 0 CIRCLE 10 0 20 0 40 1E300 ]"), "A point lies too far away."},
    };
    for (const auto& [file, error] : cases)
        EXPECT_EQ(importDXF(file).error, error);
}
