// What the tests of the pattern designer start from: an empty design, the switches as at an opening, and an
// install folder of their own.
#pragma once

#include "designers/editing/editing.h"
#include "designers/editing/FunStuff.h"
#include "designers/editing/steps.h"
#include "pattern/files/designs.h"
#include "pattern/plot/preferences.h"
#include "support/installFolder.h"

#include <gmock/gmock.h>

using ArrayHandler::mirrors;
using ArrayHandler::topLayer;

class DrawingBoard : public testing::Test {
  protected:
    DrawingBoard() {
        editing::state = {};
        FunStuff::state = {};
        Boxors::steps = {};
        preferences::state = {};
    }

    /// Straight lines from point to point become the top layer.
    static void draw(std::vector<MyPoint> points) {
        std::vector<Segment> lines;
        for (std::size_t i = 1; i < points.size(); ++i)
            lines.push_back(editing::makeLine(points[i - 1], points[i]));
        ArrayHandler::setTopLayer(lines);
    }

    static int trims() {
        int count = 0;
        for (std::size_t i = 1; i < topLayer().size(); ++i)
            count += !editing::isJoined(topLayer()[i - 1], topLayer()[i]);
        return count;
    }

    /// The top layer is one run through these points.
    static void expectPath(std::vector<MyPoint> points, float tolerance = 0.01F) {
        ASSERT_EQ(topLayer().size() + 1, points.size());
        EXPECT_EQ(trims(), 0);
        for (std::size_t i = 0; i < points.size(); ++i) {
            const MyPoint is = i == 0 ? topLayer()[0].vertex1() : topLayer()[i - 1].vertex2();
            EXPECT_NEAR(is.x, points[i].x, tolerance) << "point " << i;
            EXPECT_NEAR(is.y, points[i].y, tolerance) << "point " << i;
        }
    }

    /// Two letters for each segment: "x" for a selected vertex.
    static std::string selection() {
        std::string marks;
        for (const Segment& segment : topLayer())
            marks += {segment.SelV1 ? 'x' : '.', segment.SelV2 ? 'x' : '.'};
        return marks;
    }

    TemporaryInstallFolder install;
    designs::EmptyDesigner designer;
};
