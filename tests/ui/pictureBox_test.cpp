/*
 * Checks how the picture box turns mouse, touch, wheel and key events into signals in the
 * picture's own units, and how it brings the picture to the screen. Drawing changes the picture at
 * once, and the changed region is painted in a later turn of the event loop; PaintWatch collects
 * those regions. Controls and marks are placed over the picture in its units without becoming part
 * of it. A last test compares pixels on a scaled screen.
 */
#include "ui/pictureBox.h"

#include "ui/pictureMarks.h"

#include <QApplication>
#include <QLabel>
#include <QPaintEvent>
#include <QProcess>
#include <QTest>
#include <QWheelEvent>

#include <gtest/gtest.h>
#include <memory>
#include <vector>

namespace {

constexpr int black = 0;
// Colours have red in the lowest byte, the reverse of Qt's order.
constexpr int red = 0x0000FF;

// Where the box has been painted.
class PaintWatch : public QObject {
  public:
    explicit PaintWatch(PictureBox& box) { box.installEventFilter(this); }

    QRegion take() {
        // One turn collects the changes, the next paints them.
        for (int turn = 0; turn < 3; ++turn)
            QCoreApplication::processEvents();
        // Hands over the region and empties it, so that a second call tells just what was painted
        // since.
        return std::exchange(painted, {});
    }

    QRegion painted;

  private:
    bool eventFilter(QObject*, QEvent* event) override {
        if (event->type() == QEvent::Paint) painted += static_cast<QPaintEvent*>(event)->region();
        // The event must go on to the box; true would swallow the painting that is being watched.
        return false;
    }
};

struct Told {
    std::string what;
    float x, y;
    Qt::MouseButtons buttons;
    bool operator==(const Told&) const = default;
};

void PrintTo(const Told& told, std::ostream* stream) {
    *stream << told.what << ' ' << told.x << ',' << told.y << " buttons " << told.buttons.toInt();
}

class PictureBoxTest : public testing::Test {
  protected:
    PictureBoxTest() {
        box.resize(200, 100);
        box.show();
        // Lets the first showing happen before a test starts to watch or to send events.
        QCoreApplication::processEvents();
    }

    // 20 units across and 10 up from the bottom.
    void listen() {
        // Left 0, top 10, width 20 and height -10 on 200 by 100 pixels: pixel 50,20 becomes x = 50
        // / 200 * 20 = 5 and y = 10 - 20 / 100 * 10 = 8.
        box.picture().setScale({0, 10, 20, -10});
        const auto note = [this](const char* what) {
            return [this, what](const PictureBox::Pointer& pointer) {
                told.push_back({what, pointer.x, pointer.y, pointer.buttons});
            };
        };
        QObject::connect(&box, &PictureBox::pressed, note("press"));
        QObject::connect(&box, &PictureBox::released, note("release"));
        QObject::connect(&box, &PictureBox::doubleTapped, note("double"));
        QObject::connect(&box, &PictureBox::moved, [move = note("move")](const PictureBox::Pointer& pointer) {
            // Moves without a pressed button are left out, as they would disturb the expected
            // list.
            if (pointer.buttons) move(pointer);
        });
    }

    PictureBox box;
    std::vector<Told> told;
};

// Expected from mouse and finger alike. The drag ends at x = 25, beyond the right edge at 20, so a
// held pointer is followed outside the box. A second tap is told as a press and then as a double
// tap, and a release has no buttons left.
const std::vector<Told> dragAndDoubleTap{
    {"press", 5, 8, Qt::LeftButton},   {"move", 25, 8, Qt::LeftButton}, {"release", 25, 8, {}},
    {"press", 10, 5, Qt::LeftButton},  {"release", 10, 5, {}},          {"press", 10, 5, Qt::LeftButton},
    {"double", 10, 5, Qt::LeftButton}, {"release", 10, 5, {}}};

}  // namespace

TEST_F(PictureBoxTest, tellsTheMouseInThePicturesUnits) {
    listen();
    QTest::mousePress(&box, Qt::LeftButton, {}, {50, 20});
    QTest::mouseMove(&box, {250, 20});
    QTest::mouseRelease(&box, Qt::LeftButton, {}, {250, 20});
    QTest::mouseClick(&box, Qt::LeftButton, {}, {100, 50});
    // Qt sends the double click in place of a second press; the box has to make both signals of
    // it.
    QTest::mouseDClick(&box, Qt::LeftButton, {}, {100, 50});
    QTest::mouseRelease(&box, Qt::LeftButton, {}, {100, 50});
    EXPECT_EQ(told, dragAndDoubleTap);
}

TEST_F(PictureBoxTest, tellsAFingerLikeTheMouse) {
    listen();
    const std::unique_ptr<QPointingDevice> screen(QTest::createTouchDevice());
    // The touch event is sent when the temporary object dies at the end of the statement, so each
    // statement is one event.
    QTest::touchEvent(&box, screen.get()).press(1, {50, 20});
    QTest::touchEvent(&box, screen.get()).move(1, {250, 20});
    QTest::touchEvent(&box, screen.get()).release(1, {250, 20});
    for (int i = 0; i < 2; ++i) {
        QTest::touchEvent(&box, screen.get()).press(1, {100, 50});
        QTest::touchEvent(&box, screen.get()).release(1, {100, 50});
    }
    EXPECT_EQ(told, dragAndDoubleTap);
}

TEST_F(PictureBoxTest, tellsWheelAndKeys) {
    double steps = 0;
    int key = 0;
    QObject::connect(&box, &PictureBox::wheelTurned,
                     [&](const PictureBox::Pointer&, double turned) { steps += turned; });
    QObject::connect(&box, &PictureBox::keyPressed, [&](QKeyEvent* event) { key = event->key(); });
    // Qt counts 120 for one notch of the wheel, so -240 is two steps back.
    QWheelEvent wheel({50, 50}, {50, 50}, {}, {0, -240}, Qt::NoButton, Qt::NoModifier, Qt::NoScrollPhase,
                      false);
    QApplication::sendEvent(&box, &wheel);
    QTest::keyClick(&box, Qt::Key_Left);
    EXPECT_EQ(steps, -2);
    EXPECT_EQ(key, Qt::Key_Left);
}

TEST_F(PictureBoxTest, repaintsOnlyWhatHasChanged) {
    platform::Picture& picture = box.picture();
    picture.setScaleToPixels();
    picture.drawLine(0, 0, 199, 99, black);
    // Makes the line the background to which cls returns below.
    picture.keep();
    PaintWatch watch(box);
    EXPECT_EQ(watch.take(), QRegion(0, 0, 200, 100));

    picture.fillBox(10, 10, 19, 19, red);
    picture.fillBox(12, 10, 21, 19, red);
    // Both boxes are painted in one go: columns 10 to 19 and 12 to 21 together make 10 to 21,
    // which is 12 wide.
    EXPECT_EQ(watch.take(), QRegion(10, 10, 12, 10));
    picture.cls();
    picture.fillBox(14, 10, 23, 19, red);
    // The erased columns 10 to 21 have to be painted too, not just the new 14 to 23: together 10
    // to 23, or 14 wide.
    EXPECT_EQ(watch.take(), QRegion(10, 10, 14, 10));
    EXPECT_EQ(watch.take(), QRegion());
    EXPECT_EQ(box.grab().toImage().convertToFormat(QImage::Format_RGB32), picture.image());
    // The grab above painted the box as well, so its region is thrown away.
    watch.take();

    picture.setPixel(50, 50, red);
    picture.refresh();
    // Read without take, which would run the event loop and hide a refresh that merely waits for
    // it.
    EXPECT_EQ(watch.painted, QRegion(50, 50, 1, 1)) << "at once";
}

TEST(PictureBox, hasTheSizeOfItsPictureEvenWhileHidden) {
    PictureBox box;
    // Qt holds back the resize event of a hidden widget until it is shown, so the picture can't
    // depend on that event.
    box.resize(120, 80);
    EXPECT_EQ(box.picture().image().size(), QSize(120, 80));
    // The size is given in twips, 15 to a pixel, and the box follows its picture.
    box.picture().setSize(60 * 15, 40 * 15);
    EXPECT_EQ(box.size(), QSize(60, 40));
}

TEST_F(PictureBoxTest, carriesControlsAndMarksInThePicturesUnits) {
    box.picture().setScale({0, 0, 20, 10});
    QLabel cursor(&box);
    cursor.resize(10, 20);
    // The point 5,5 is pixel 50,50. Half the width and the full height of the control go before
    // it: 50 - 5 = 45 and 50 - 20 = 30.
    box.placeOver(&cursor, 5, 5, 0.5, 1);
    EXPECT_EQ(cursor.pos(), QPoint(45, 30));

    LineMark level(&box);
    level.setColour(red);
    level.place({0, 2, 20, 2});
    RoundMark handle(&box);
    handle.setColour(red);
    // Unlike the two end points of the line, this is a corner and a size: 15,5 with 2 by 2 covers
    // pixels 150 to 170 and 50 to 70, with its centre at 160,60.
    handle.place({15, 5, 2, 2});
    const QImage bare = box.grab().toImage();
    PaintWatch watch(box);
    watch.take();

    level.setVisible(true);
    handle.setVisible(true);
    // The marks reach from about pixel 20 to 70, so a taller region would mean that the whole box
    // was painted.
    EXPECT_LT(watch.take().boundingRect().height(), 60);
    const QImage marked = box.grab().toImage();
    EXPECT_EQ(marked.pixelColor(100, 20), QColor(Qt::red));
    EXPECT_EQ(marked.pixelColor(100, 21), QColor(Qt::white));
    EXPECT_EQ(marked.pixelColor(160, 60), QColor(Qt::red));

    box.picture().setScale({0, 0, 20, 20});
    // With 20 units on 100 pixels, the line at 2 moves from pixel 20 to pixel 10 without being
    // placed again.
    EXPECT_EQ(box.grab().toImage().pixelColor(100, 10), QColor(Qt::red)) << "goes along with the scale";
    level.setVisible(false);
    handle.setVisible(false);
    EXPECT_EQ(box.grab().toImage(), bare);
}

// The scale of the screen is settled when a program starts: so the test starts itself once more.
TEST(PictureBox, isSharpAt125Percent) {
    // At another ratio this process just starts a second one with the factor set and reports its
    // exit code; the checks further down run in that second process.
    if (platform::pixelRatio() != 1.25) {
        QProcess process;
        QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
        environment.insert(QStringLiteral("QT_SCALE_FACTOR"), QStringLiteral("1.25"));
        process.setProcessEnvironment(environment);
        process.setProcessChannelMode(QProcess::MergedChannels);
        process.start(QCoreApplication::applicationFilePath(),
                      {QStringLiteral("--gtest_filter=PictureBox.isSharpAt125Percent")});
        ASSERT_TRUE(process.waitForFinished());
        EXPECT_EQ(process.exitCode(), 0) << process.readAll().toStdString();
        return;
    }

    QWidget form;
    PictureBox box(&form);
    // Edges land on whole pixels: 101 * 1.25 = 126.25 gives 126, 83 * 1.25 = 103.75 gives 104, and
    // the corner 6.25,3.75 gives 6,4.
    box.setGeometry(5, 3, 101, 83);
    platform::Picture& picture = box.picture();
    picture.setScaleToPixels();
    // Lines on every second pixel would turn into a blur with the slightest scaling.
    for (int i = 0; i < 130; i += 2) {
        picture.drawLine(i, 0, i, 40, black);
        picture.drawLine(0, 40 + i, 130, 40 + i, red);
    }
    const QRect whole = picture.image().rect();
    EXPECT_EQ(whole.size(), QSize(126, 104));
    const QImage shown = form.grab().toImage().convertToFormat(QImage::Format_RGB32);
    EXPECT_EQ(shown.copy(whole.translated(6, 4)), picture.image());

    QPoint pixel;
    QObject::connect(&box, &PictureBox::pressed,
                     [&](const PictureBox::Pointer& pointer) { pixel = pointer.pixel; });
    QTest::mousePress(&box, Qt::LeftButton, {}, {80, 40});
    EXPECT_EQ(pixel, QPoint(100, 50));
}
