/*
 * Checks the plot tester, first its text functions and then its window. The text functions bring
 * pasted point lists into one form, number them and cut parts out. The window tests open it with a
 * list of points, work its buttons and mouse, and judge the result by the picture's scale and the
 * colour of single places. The points it works on are in a global state, which is empty again once
 * the window has closed.
 */
#include "service/console/plotTester.h"

#include "pattern/plot/plotDisplay.h"
#include "platform/clock.h"
#include "support/installFolder.h"
#include "support/ModalWindow.h"
#include "ui/pictureBox.h"

#include <QClipboard>
#include <QComboBox>
#include <QGuiApplication>
#include <QLabel>
#include <QPlainTextEdit>
#include <QTest>

#include <gmock/gmock.h>

using plotTester::state;

namespace {

class PlotTester : public testing::Test {
  protected:
    /// Opens the tester and looks at it.
    void show(const std::string& points, const std::function<void(QWidget& form, PictureBox& pic)>& look,
              const std::string& markers = {}) {
        // Has to be in place before the tester is opened, as that call returns only after the
        // window is closed.
        ModalWindow window("frmPlotTester", [&](QWidget& form) {
            look(form, *form.findChild<PictureBox*>());
            press(form, "Close");
        });
        Utils::showPlotTester(points, {}, "TEST", markers);
        EXPECT_EQ(state.plotPoints, "");
    }
    static std::string labels(const QWidget& form) {
        std::string texts;
        // Joined with bars so that one comparison can cover neighbouring labels and their order.
        for (const QLabel* label : form.findChildren<QLabel*>())
            texts += label->text().toStdString() + '|';
        return texts;
    }
    static void expectScale(PictureBox& pic, const platform::Scale& expected, double difference) {
        const platform::Scale& scale = pic.picture().scale();
        EXPECT_NEAR(scale.left, expected.left, difference);
        EXPECT_NEAR(scale.top, expected.top, difference);
        EXPECT_NEAR(scale.width, expected.width, difference);
        EXPECT_NEAR(scale.height, expected.height, difference);
    }
    /// Whether something of that colour passes there.
    static bool isColoured(PictureBox& pic, float x, float y, int colour) {
        // Looks at the nine pixels around the place, since rounding can put a thin line one pixel
        // beside it.
        const QPoint place = pic.picture().toPixel(x, y);
        for (int dx = -1; dx <= 1; ++dx)
            for (int dy = -1; dy <= 1; ++dy)
                if (pic.picture().pixel(place.x() + dx, place.y() + dy) == colour) return true;
        return false;
    }

    const TemporaryInstallFolder install;
};

constexpr int blue = plotColours::blue, paleBlue = 0xFFC8C8;

}  // namespace

TEST(plotTester, readsBreaksInEveryForm) {
    // In the common form a break is an item of its own. It may come without colons, as $, with
    // blanks or on its own line, and two colons in a row are a break too.
    const char* list = "1,1:2,2:#:3,3";
    for (const char* pasted : {list, "1,1:2,2#3,3", "1,1:2,2:#3,3:", "1, 1\r\n2,2\n#\n3,3\n", "1,1::2,2$3,3"})
        EXPECT_EQ(plotTester::normalised(pasted), list) << pasted;
    EXPECT_EQ(plotTester::normalised("1,1%2,2"), "1,1:%:2,2");
    // Gaps get no number, so the points on either side of one are numbered on without a jump.
    EXPECT_EQ(plotTester::numbered("1,1:#:2,2:%:3,3"),
              "0         1,1\r\n          GAP\r\n1         2,2\r\n"
              "          CLIPGAP\r\n2         3,3\r\n");
}

TEST(plotTester, showsAPartOfAList) {
    // The range is a start, counted from 0, and a number of items. Short ranges past the end are
    // filled with empty items, so 4,3 gives e and two empty ones; a start below 0 becomes 0; a
    // huge count gives just the list.
    const std::pair<const char*, const char*> cases[] = {{"2,3", "c:d:e"}, {"4,3", "e::"},
                                                         {"9,2", ":"},     {"-1,1", "a"},
                                                         {"", ""},         {"0,1000000000", "a:b:c:d:e"}};
    for (const auto& [range, part] : cases)
        EXPECT_EQ(plotTester::partOf("a:b:c:d:e", range), part) << range;
}

TEST_F(PlotTester, fitsThePathAndZoomsToADraggedBox) {
    show("0,0:10,5", [&](QWidget& form, PictureBox& pic) {
        // The longer side, 10, gets a tenth more, and the view is a square of 11 around the middle
        // 5,2.5: left 5-5.5 = -0.5, top 2.5-5.5 = -3.
        expectScale(pic, {-0.5, -3, 11, 11}, 1e-5);
        EXPECT_THAT(labels(form), testing::HasSubstr("Lft 0|Top 0|Wid 10|Hgt 5|Pts 1|"));
        EXPECT_TRUE(isColoured(pic, 4, 2, blue));

        const auto pixel = [&](float x, float y) { return pic.positionOf(x, y).toPoint(); };
        // Dragged to the left, from 4,1 to 2,6. The box is 2 by 5 and is widened to a square of 5
        // from its upper left corner 2,1. Whole pixels make the result inexact, hence the wider
        // tolerance.
        QTest::mousePress(&pic, Qt::LeftButton, {}, pixel(4, 1));
        QTest::mouseMove(&pic, pixel(3, 5));
        QTest::mouseRelease(&pic, Qt::LeftButton, {}, pixel(2, 6));
        expectScale(pic, {2, 1, 5, 5}, 0.05);
        EXPECT_TRUE(isColoured(pic, 4, 2, blue));
        press(form, "Reset Zoom");
        expectScale(pic, {-0.5, -3, 11, 11}, 1e-5);
    });
}

TEST_F(PlotTester, keepsAPatternThatIsTapped) {
    const ModalWindow window("frmPlotTester", [](QWidget& form) {
        auto& pic = *form.findChild<PictureBox*>();
        // Press and release at one place span no box, so neither zoom nor picture may change.
        QTest::mouseClick(&pic, Qt::LeftButton, {}, pic.positionOf(4, 1).toPoint());
        expectScale(pic, {-0.5, -3, 11, 11}, 1e-5);
        EXPECT_TRUE(isColoured(pic, 4, 2, blue));
        press(form, "Close");
    });
    Utils::showPlotTester("0,0:10,5", {}, {});
}

TEST_F(PlotTester, tellsLinesAndMarkersApart) {
    show(
        "0,0:10,0:10,10#5,5:8,5",
        [&](QWidget&, PictureBox& pic) {
            // Lines take turns in blue and pale blue, and the break doesn't upset that. The place
            // 7,7 is on the way from 10,10 to 5,5, where nothing may be drawn.
            EXPECT_TRUE(isColoured(pic, 5, 0, blue));
            EXPECT_TRUE(isColoured(pic, 10, 5, paleBlue));
            EXPECT_TRUE(isColoured(pic, 7, 5, blue));
            EXPECT_FALSE(isColoured(pic, 7, 7, blue));
            EXPECT_TRUE(isColoured(pic, 2.11F, 2, blue));
        },
        "2,2");
}

TEST_F(PlotTester, plotsWhatIsPasted) {
    show("0,0:1,0:2,0.01:3,0", [&](QWidget& form, PictureBox& pic) {
        press(form, "Simplify");
        EXPECT_THAT(state.plotPoints, testing::StartsWith("0,0:1,0:2,"));
        form.findChild<QPlainTextEdit*>()->setPlainText(QStringLiteral("0,0\n4,4\n"));
        press(form, "Paste and Plot");
        EXPECT_EQ(state.plotPoints, "0,0:4,4");
        EXPECT_TRUE(isColoured(pic, 2, 2, blue));
        // Encoder counts are turned into positions: 3657143 / 365.7143 = 10000. The line that
        // holds no positions is passed over.
        QGuiApplication::clipboard()->setText(
            QStringLiteral("~ Encoder XY Positions: 3657143 7314286\nother\n"));
        press(form, "Paste and Plot Debug Data");
        EXPECT_EQ(state.plotPoints, "10000,20000");
    });
}

TEST_F(PlotTester, drawsLineByLineWhenAsked) {
    platform::JumpingClock clock;
    show("0,0:10,0:10,10:0,10", [&](QWidget& form, PictureBox& pic) {
        form.findChild<QComboBox*>()->setCurrentIndex(0);
        press(form, "Re-Plot Pattern");
        EXPECT_FALSE(isColoured(pic, 5, 0, blue));
        // Time moves only by these calls. After 100 two lines are there and after 50 more the
        // third, which fits one line for every 50.
        clock.advance(100);
        EXPECT_TRUE(isColoured(pic, 5, 0, blue));
        EXPECT_TRUE(isColoured(pic, 10, 5, paleBlue));
        EXPECT_FALSE(isColoured(pic, 5, 10, blue));
        clock.advance(50);
        EXPECT_TRUE(isColoured(pic, 5, 10, blue));
    });
}
