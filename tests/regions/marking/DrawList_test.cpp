/*
 * Checks drawings made of points, the masks that paint one side of a polygon, and the list that
 * keeps several named drawings. The drawing and mask tests paint on a small sheet and read back
 * one pixel inside the shape and one outside. The list tests run as a sequence of edits: points go
 * to the current drawing, so later expectations depend on the earlier calls.
 */
#include "regions/marking/DrawList.h"

#include "platform/picture.h"
#include "regions/marking/polygonMasks.h"
#include "support/scriptedAnswers.h"

#include <QListWidget>

#include <gmock/gmock.h>

using platform::Picture;
using testing::ElementsAre;

namespace {

constexpr int white = 0xFFFFFF;
constexpr int red = 0x0000FF;

/// Ten by ten inches, ten pixels to an inch.
struct Sheet : Picture {
    // The size is given in units of 15 to a pixel, so 1500 units make 100 pixels, spread over a
    // scale of 10.
    Sheet() : Picture(100 * 15, 100 * 15) { setScale({0, 0, 10, 10}); }
    int at(double x, double y) const { return pixel(toPixel(x, y).x(), toPixel(x, y).y()); }
};

TEST(MarkingDrawing, survivesItsText) {
    fillPoly drawing;
    for (const char* text : {"Top:TRUE:1,1:0,0:2,0:2,2", "Top:FALSE::", "A:FALSE::1.5,2"}) {
        drawing.toObject(text);
        EXPECT_EQ(drawing.toString(), text);
    }
    // The factor comes first, then the shift: 1,1 becomes 1*2+1, 1*2+0 = 3,2. The inner point 5,5
    // is left as it is.
    drawing.toObject("A:FALSE:5,5:1,1:2,3", 2, 1, 0);
    EXPECT_EQ(drawing.toString(), "A:FALSE:5,5:3,2:5,6");
    // Loading a text without points must also clear the points of the load before.
    drawing.toObject("Top:FALSE::", 2);
    EXPECT_TRUE(drawing.polyPoints.empty());
}

TEST(MarkingDrawing, isFilledFromAPointInsideWhicheverWayItRuns) {
    // The same square three times: one way round, the other way round, and the first way again
    // from the opposite corner.
    for (const char* square : {"2,2:6,2:6,6:2,6", "6,2:2,2:2,6:6,6", "6,6:2,6:2,2:6,2"}) {
        fillPoly drawing;
        drawing.loadPointList(square);
        drawing.makeInnerPoint();
        Sheet sheet;
        drawing.drawPoly(sheet, {.lineColour = 0, .closeLoop = true});
        drawing.fillPolygon(sheet, red, 1);
        EXPECT_THAT((std::vector{sheet.at(4, 4), sheet.at(8, 8)}), ElementsAre(red, white)) << square;
    }
}

TEST(MarkingMasks, paintOneSideOfAPolygon) {
    const MyPoint square[] = {{2, 2}, {6, 2}, {6, 6}, {2, 6}};
    constexpr int blue = 0xFF0000;
    const auto insideAndOutside = [](const auto& paint) {
        Sheet sheet;
        sheet.fillBox(0, 0, 10, 10, red);
        paint(sheet);
        return std::vector{sheet.at(4, 4), sheet.at(8, 8)};
    };
    Sheet background;
    background.setBackColour(blue);
    using namespace polygonMasks;
    EXPECT_THAT(insideAndOutside([&](Sheet& s) { makePatch(s, square); }), ElementsAre(0xF0F0F0, red));
    EXPECT_THAT(insideAndOutside([&](Sheet& s) { makeHole(s, background, square); }), ElementsAre(blue, red));
    EXPECT_THAT(insideAndOutside([&](Sheet& s) { makeClip(s, square); }), ElementsAre(red, white));
    // The colour is combined with what lies beneath: 0x808080 on red 0x0000FF leaves 0x000080.
    EXPECT_THAT(insideAndOutside([&](Sheet& s) { drawFilledPolygon(s, square, 0x808080); }),
                ElementsAre(0x80, red));
}

TEST(MarkingList, tellsNamesApartExactlyAndRefusesThoseItCouldNotKeep) {
    ScriptedAnswers asked;
    DrawList list;
    EXPECT_TRUE(list.addName("A"));
    EXPECT_FALSE(list.addName("A"));
    EXPECT_TRUE(list.addName("a", true));
    EXPECT_TRUE(asked.questions.empty());
    // A comma parts the names in getListOrder and a colon parts the fields of a drawing's text, so
    // neither can be in a name. Unlike the duplicate above, these refusals raise a message.
    EXPECT_FALSE(list.addName("a,b"));
    EXPECT_FALSE(list.addName("a:b"));
    EXPECT_EQ(asked.questions.size(), 2U);
    EXPECT_THAT(list.names(), ElementsAre("a", "1", "A"));
    EXPECT_EQ(list.getListOrder(), "1,A,a");

    list.removeName(list.names().front());
    QListWidget box;
    list.loadListBox(box);
    EXPECT_EQ(box.count(), 2);
    // Row 0 is selected although no drawing is current, as the refused point below shows.
    EXPECT_EQ(box.currentRow(), 0);
    EXPECT_FALSE(list.addPoint(1, 1)) << "no drawing is the current one";
    EXPECT_EQ(asked.questions.back().message, "You must first name your drawing.");
    list.setActive("A");
    list.loadListBox(box);
    EXPECT_EQ(box.currentRow(), 1);
}

TEST(MarkingList, keepsEveryEditOfEveryDrawing) {
    DrawList list;
    for (const MyPoint point : {MyPoint{0, 0}, {2, 0}, {2, 2}})
        list.addPoint(point.x, point.y);
    // The middle of the drawing goes to 5,5. It was at 1,1, so each point moves by 4.
    list.shiftPoly(5, 5);
    list.closeMarks();
    list.addName("empty");
    list.addName("dot");
    list.addPoint(8, 8);
    list.addPoint(9, 9);
    list.removeLastPoint();
    // The drawing without points leaves no empty piece between the two others.
    EXPECT_EQ(list.getAllMarkings(), "4,4:6,4:6,6:4,4#8,8");
    EXPECT_EQ(list.getPoints(2), "dot:FALSE::8,8");
    // Drawings count from 0, so 3 is one past the last and gives an empty text.
    EXPECT_EQ(list.getPoints(3), "");
    list.setActive("1");
    EXPECT_EQ(list.getClosestPoint(7, 5), (MyPoint{6, 4})) << "the first of two as near";

    Sheet sheet;
    list.drawMarks(sheet);
    list.drawCurrent(sheet, red);
    EXPECT_EQ(sheet.at(5, 4), red);
    // Two pixels beside the lone point: a single point gets a mark with some width, and the
    // drawing that isn't current stays grey.
    EXPECT_EQ(sheet.at(8.2, 8), 0x999999);
}

}  // namespace
