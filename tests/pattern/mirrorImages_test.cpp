/*
 * Checks that plotting the mirrors adds one image of the design for each mirror after the first,
 * and that a design which is too large stays as it was. Each test fills the top layer and the
 * mirror list of ArrayHandler, calls plotMirrors and reads both back. Success empties the mirror
 * list, failure keeps it.
 */
#include "pattern/mirrorImages.h"

#include "geometry/points/mathBasics.h"
#include "pattern/files/designs.h"
#include "support/scriptedAnswers.h"

#include <gtest/gtest.h>

namespace {

Segment mirror(int type, float x1, float y1, float x2, float y2) {
    Segment line = designs::line(x1, y1, x2, y2);
    line.linetype = type;
    return line;
}

TEST(MirrorImages, showTheDesignAsItStandsAtTheFirstMirror) {
    const designs::EmptyDesigner designer;
    ArrayHandler::setTopLayer(std::vector{designs::line(1, 1, 2, 1)});
    // Upright and twice as long, and then back to front.
    ArrayHandler::setMirrors(std::vector{mirror(Segment::singleMirror, 0, 0, 10, 0),
                                         mirror(Segment::singleMirror, 100, 0, 100, 20),
                                         mirror(Segment::flippedMirror, 100, 0, 100, 20)});
    EXPECT_TRUE(ArrayHandler::plotMirrors());
    const std::vector images{designs::line(1, 1, 2, 1), designs::line(98, 2, 98, 4),
                             designs::line(102, 2, 102, 4)};
    const auto layer = ArrayHandler::topLayer();
    ASSERT_EQ(layer.size(), images.size());
    for (std::size_t i = 0; i < images.size(); ++i) {
        EXPECT_LT(MyMath::distancePoints(layer[i].vertex1(), images[i].vertex1()), 1e-4) << i;
        EXPECT_LT(MyMath::distancePoints(layer[i].vertex2(), images[i].vertex2()), 1e-4) << i;
    }
    EXPECT_TRUE(ArrayHandler::mirrors().empty());
}

TEST(MirrorImages, areNotMadeWhenThereIsNoRoomForThem) {
    const designs::EmptyDesigner designer;
    const ScriptedAnswers told;
    ArrayHandler::setTopLayer(std::vector<Segment>(250'000));
    // One question is put to the user, and neither the layer nor the mirror list changes.
    ArrayHandler::setMirrors(std::vector{mirror(Segment::doubleMirror, 0, 0, 10, 0)});
    EXPECT_FALSE(ArrayHandler::plotMirrors());
    EXPECT_EQ(told.questions.size(), 1U);
    EXPECT_EQ(ArrayHandler::topLayer().size(), 250'000U);
    EXPECT_EQ(ArrayHandler::mirrors().size(), 1U);
}

}  // namespace
