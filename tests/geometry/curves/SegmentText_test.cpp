/*
 * Takes segments through their text forms and back: the plain list, the encrypted list and two
 * layouts for reading. It also pins how incomplete or odd input is taken in. The list holds both
 * vertices before the handles and ends with the type, unlike the argument order of makeSeg.
 */
#include "geometry/curves/Segment.h"

#include <gtest/gtest.h>

namespace {

Segment segmentOf(int type) {
    Segment segment;
    segment.makeSeg(type, 0.1F, -2.5F, 1 / 3.0F, 4, 5, 6, 1234.567F, 1e-5F, 0);
    return segment;
}

void expectSamePoints(const Segment& a, const Segment& b) {
    EXPECT_EQ(a.toStringNew(), b.toStringNew());
    EXPECT_FLOAT_EQ(a.Hx1, b.Hx1);
    EXPECT_FLOAT_EQ(a.Vy2, b.Vy2);
}

TEST(SegmentText, everyTypeOfLineIsWrittenAndReadBack) {
    for (int type = Segment::line; type <= Segment::boxEdge; ++type) {
        SCOPED_TRACE(type);
        Segment segment = segmentOf(type);
        // Reading these two types sets the second handle to the first, so both must agree before
        // writing or the texts would differ.
        if (type == Segment::arc || type == Segment::parabola) {
            segment.Hx2 = segment.Hx1;
            segment.Hy2 = segment.Hy1;
        }
        Segment read;
        ASSERT_TRUE(read.toObject(segment.toStringNew()));
        EXPECT_EQ(read.linetype, type);
        expectSamePoints(read, segment);

        Segment unveiled;
        // Starts at a value other than the expected 0, which shows that the call really stores the
        // offset.
        int offset = 7;
        ASSERT_TRUE(unveiled.deCryptToObject(segment.enCryptToString(0), offset));
        EXPECT_EQ(offset, 0);
        expectSamePoints(unveiled, segment);
    }
    EXPECT_EQ(segmentOf(Segment::spline).toStringNew(), "0.1,-2.5,1234.567,0.00001,0.3333333,4,5,6,1");
    EXPECT_NE(segmentOf(Segment::spline).enCryptToString(3), segmentOf(Segment::spline).enCryptToString(0));
}

TEST(SegmentText, readsWhatFilesHold) {
    const struct {
        const char* text;
        bool isWhole;
        const char* result;
    } cases[] = {
        {"1,2,3,4,5,6,7,8,1", true, "1,2,3,4,5,6,7,8,1"},
        {"1,2,3,4,5,6,7,8,2", true, "1,2,3,4,5,6,5,6,2"},
        {"1,2,3,4,5,6,7,8,4", true, "1,2,3,4,5,6,5,6,4"},
        {"1, 2.5,x,4,,6,7,8,2.5,10", true, "1,2.5,0,4,0,6,0,6,2"},
        {"1,2,3", false, "1,2,3,9,9,9,9,9,1"},
        {"1,2,3,4,5,6,7,8", false, "1,2,3,4,5,6,7,8,1"},
        {"", false, "9,9,9,9,9,9,9,9,1"},
    };
    for (const auto& [text, isWhole, result] : cases) {
        Segment segment;
        // The nines show which fields were read: after "1,2,3" the other five coordinates and the
        // type stay, while an unreadable or empty field becomes 0.
        segment.makeSeg(Segment::spline, 9, 9, 9, 9, 9, 9, 9, 9, 0);
        EXPECT_EQ(segment.toObject(text), isWhole) << text;
        EXPECT_EQ(segment.toStringNew(), result);
    }
}

TEST(SegmentText, listsInColumns) {
    Segment segment;
    segment.makeSeg(Segment::spline, 1, 2.5F, 3.5F, 4, 5, 6, 7, 1 / 3.0F, 0);
    // Halves go to the even neighbour here, so 2.5 gives 2 and 3.5 gives 4.
    EXPECT_EQ(segment.toString(),
              "       1         2         4         4         5         6         7         0");
    EXPECT_EQ(segment.toStringFormatted(true), "1,2.5 7,0.333 3.5,4 5,6 1");
    EXPECT_EQ(segment.toStringFormatted(false),
              "       1.000,       2.500        7.000,       0.333        3.500,       4.000        5.000,"
              "       6.000 1");
}

}  // namespace
