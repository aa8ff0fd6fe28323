/*
 * Checks the arithmetic of zooming and panning without a window, then a view that follows mouse
 * events, a clock and its zoom bar. The manager keeps the visible part within the drawing. The
 * view shifts its present picture during a drag and asks for a new drawing through viewChanged
 * when the finger rests or lifts. The tests count those requests and look for a drawn line to see
 * where the picture stands.
 */
#include "support/ModalWindow.h"
#include "ui/zoom/ZoomView.h"

#include <QCoreApplication>
#include <QMouseEvent>
#include <QPushButton>
#include <QSlider>

#include <gmock/gmock.h>

namespace {

using platform::Scale;

std::string textOf(const QSize& size, const Scale& scale) {
    return QStringLiteral("%1x%2 shows %3,%4 %5x%6")
        .arg(size.width())
        .arg(size.height())
        .arg(scale.left)
        .arg(scale.top)
        .arg(scale.width)
        .arg(scale.height)
        .toStdString();
}

}  // namespace

TEST(ZoomManager, fitsZoomsAndMovesWithoutGaps) {
    ZoomNoPicManager zoom;
    zoom.init({800, 600}, {10, 0, 40, 10}, "1,2,4,8,0");
    const auto shown = [&zoom] { return textOf(zoom.size(), zoom.scale()); };
    // Fitting gives 800 / 40 = 20 pixels per unit, hence a height of 10 * 20 = 200.
    EXPECT_EQ(shown(), "800x200 shows 10,0 40x10");
    zoom.incrZoom();
    EXPECT_EQ(shown(), "800x400 shows 20,0 20x10");
    zoom.setZoomIndex(3);
    // Factor 8 makes 160 pixels per unit, so 800 by 600 shows 5 by 3.75 units around the old
    // centre 30,5: left is 30 - 2.5 = 27.5.
    EXPECT_EQ(shown(), "800x600 shows 27.5,3.125 5x3.75");

    zoom.initPan(29, 4);
    zoom.doPan(28, 4.5);
    // The drawing goes with the finger, so the view goes the other way: one unit left on x gives
    // 27.5 + 1 = 28.5.
    EXPECT_EQ(shown(), "800x600 shows 28.5,2.625 5x3.75");
    zoom.doPan(90, -90);
    // A pan too far stops at the edges: left at 10, top at 10 - 3.75 = 6.25.
    EXPECT_EQ(shown(), "800x600 shows 10,6.25 5x3.75");
    zoom.centerAtPoint(49, 5);
    // Centring on 49 would want 46.5, but the right edge at 50 allows 50 - 5 = 45.
    EXPECT_EQ(shown(), "800x600 shows 45,3.125 5x3.75");

    zoom.incrZoom();  // an inch is an inch
    EXPECT_EQ(zoom.scale().width, 800 / 96.0);
    zoom.incrZoom();
    EXPECT_EQ(zoom.getZoomIndex(), zoom.getMaxZoomIdx());
    zoom.setZoomIndex(-5);
    EXPECT_EQ(shown(), "800x200 shows 10,0 40x10");

    // 0.1 + 0.7 - 0.7 is less than 0.1
    zoom.init({800, 600}, {0.1, 0.1, 0.7, 0.7}, "1");
    EXPECT_EQ(zoom.scale().left, 0.1);
}

TEST(ZoomManager, showsNothingOfAnEmptyDrawing) {
    ZoomNoPicManager zoom;
    // A width of 0 has no fitting scale, and the list of levels is empty too; zooming and panning
    // must still do no harm.
    zoom.init({800, 600}, {0, 0, 0, 10}, "");
    zoom.incrZoom();
    zoom.doPan(1, 1);
    EXPECT_TRUE(zoom.size().isEmpty());
}

class ZoomedDrawing : public testing::Test {
  protected:
    ZoomedDrawing() {
        view.resize(816, 416);
        view.loadDims(0, 0, 200, 100);
        QObject::connect(&view, &ZoomView::viewChanged, &view, [this] {
            ++drawings;
            view.picture().drawLine(100, 0, 100, 100, 0);
        });
        QObject::connect(&view, &ZoomView::tapped, &view, [this] { ++taps; });
        view.show();
        view.setZoomLevel(1);
        // Showing and zooming have already caused drawings, which the tests don't want to count.
        drawings = 0;
    }

    void send(QEvent::Type type, int x, int y) const {
        const bool isMove = type == QEvent::MouseMove;
        const bool isUp = type == QEvent::MouseButtonRelease;
        QMouseEvent event(type, QPointF(x, y), QPointF(x, y), isMove ? Qt::NoButton : Qt::LeftButton,
                          isUp ? Qt::NoButton : Qt::LeftButton, Qt::NoModifier);
        // Sent directly and handled before this returns, so tests can check the effect at once.
        QCoreApplication::sendEvent(view.box(), &event);
    }

    /// Where the line is seen.
    int lineAt() const {
        int x = 0;
        // Follows the middle row and gives 800 if there is no line in it.
        while (x < 800 && view.picture().pixel(x, 200) != 0)
            ++x;
        return x;
    }

    // Declared before the view, so it is in place when the view is made and still there when the
    // view goes.
    platform::JumpingClock clock;
    ZoomView view;
    int drawings = 0;
    int taps = 0;
};

TEST_F(ZoomedDrawing, followsTheFingerAndIsDrawnWhenThatRests) {
    EXPECT_EQ(lineAt(), 400);
    send(QEvent::MouseButtonPress, 300, 200);
    clock.advance(101);
    send(QEvent::MouseMove, 350, 210);
    EXPECT_EQ(lineAt(), 450);
    // The line has moved by 50 pixels without a drawing: the old picture was merely shifted.
    EXPECT_EQ(drawings, 0);
    clock.advance(100);
    EXPECT_EQ(drawings, 1);
    send(QEvent::MouseMove, 340, 210);
    send(QEvent::MouseButtonRelease, 340, 210);
    // Lifting draws at once, with no further time on the clock, and 340 - 300 leaves the line at
    // 440.
    EXPECT_EQ(drawings, 2);
    EXPECT_EQ(lineAt(), 440);
    EXPECT_EQ(taps, 0);
}

TEST_F(ZoomedDrawing, staysWhereItIsForATap) {
    struct Case {
        const char* what;
        int time, distance;
        bool isLocked;
        int taps;
    };
    // A drag needs both time and distance: 30 pixels within 90 is still a tap, and so are 4 pixels
    // in 500. A locked view neither moves nor reports a tap.
    for (const Case& test : {Case{"quick", 90, 30, false, 1}, Case{"unsteady", 500, 4, false, 1},
                             Case{"of no concern", 500, 50, true, 0}}) {
        SCOPED_TRACE(test.what);
        taps = 0;
        view.mouseLocked = test.isLocked;
        send(QEvent::MouseButtonPress, 300, 200);
        clock.advance(test.time);
        send(QEvent::MouseMove, 300 + test.distance, 200);
        send(QEvent::MouseButtonRelease, 300 + test.distance, 200);
        EXPECT_EQ(lineAt(), 400);
        EXPECT_EQ(taps, test.taps);
    }
}

TEST_F(ZoomedDrawing, zoomsByItsBar) {
    press(*view.zoomBar(), "Zoom In");
    EXPECT_EQ(view.zoomLevel(), 2);
    auto* scale = view.zoomBar()->findChild<QSlider*>();
    EXPECT_EQ(scale->value(), 2);
    // Bar and view work both ways: the button moved the slider, and now the slider sets the level.
    scale->setValue(4);
    EXPECT_EQ(view.zoomLevel(), 4);
    EXPECT_EQ(view.picture().scale().width, 40);
    view.resize(600, 400);
    // A new size returns the view to level 0, and the slider has to follow.
    EXPECT_EQ(view.zoomLevel(), 0);
    EXPECT_EQ(scale->value(), 0);
}
