/*
 * Drives the polygon dialog by button presses and mouse drags and reads the outcome from the
 * global placement object that dialog and tests share. Each test starts with a 4 by 2 box as
 * pattern and a new form. Pressing ok hands the edited shape to the shared object and calls the
 * placing callback, while closing the form does neither.
 */
#include "placement/polygon/screen/frmPolyPlace.h"

#include "placement/polygon/paths.h"
#include "support/installFolder.h"
#include "support/ModalWindow.h"

#include <QTest>

namespace {

constexpr auto settingsFile = R"(supt\Preferences\rvPoly.txt)";

class ShapeDialog : public testing::Test {
  protected:
    ShapeDialog() {
        // The object is global, so it is reset before and after each test, and it must be filled
        // before the form is built from it.
        shared = {};
        shared.readPolyPlace(PolygonSettings::fileName);
        shared.serializeSegments(linesOf("0,0:4,0:4,2:0,2"));
        form.emplace([this] { ++placings; });
        picture = form->findChild<QWidget*>(QStringLiteral("picPattern"));
        picture->setFixedSize(600, 600);
        form->show();
    }
    ~ShapeDialog() override { shared = {}; }

    // Between places in parts of the picture's width and height.
    void drag(QPointF from, QPointF to) {
        // Both coordinates are scaled by the width, which works because the picture is fixed at
        // 600 by 600: (0.5, 0.9) becomes pixel (300, 540).
        const auto at = [&](QPointF place) { return (place * picture->width()).toPoint(); };
        QTest::mousePress(picture, Qt::LeftButton, {}, at(from));
        QTest::mouseMove(picture, at(to));
        QTest::mouseRelease(picture, Qt::LeftButton, {}, at(to));
    }

    TemporaryInstallFolder folder{{settingsFile, ""}};
    PolygonPlacement& shared = polygonPlacement::shared;
    std::optional<frmPolyPlace> form;
    QWidget* picture = nullptr;
    int placings = 0;
};

}  // namespace

TEST_F(ShapeDialog, SavesTheShapeAndPlacesIt) {
    press(*form, "Right Triangle");
    ModalWindow keypad("frmKeyPad", [](QWidget& window) {
        press(window, "6");
        press(window, "OK");
    });
    press(*form, "lblSides");
    press(*form, "Inner/Outer");
    press(*form, "ok");
    EXPECT_EQ(folder.read(settingsFile),
              "<SIDES>6</SIDES>\r\n<CIRCLEFLAG>FALSE</CIRCLEFLAG>\r\n<BASEFLAG>TRUE</BASEFLAG>\r\n");
    EXPECT_EQ(placings, 1);
    EXPECT_EQ(shared.getBorderPoints().size(), 6U);
    shared.createPatternMargin();
    // The pattern is centred and divided by its longer side, so its corner (0,0) becomes ((0-2)/4,
    // (0-1)/4) = (-0.5,-0.25).
    EXPECT_TRUE(runsThrough(shared.transformPoints(), "-0.5,-0.25:0.5,-0.25:0.5,0.25:-0.5,0.25"));
}

TEST_F(ShapeDialog, DragsAddUpAndALockedEdgeStays) {
    drag({0.5, 0.5}, {0.65, 0.65});
    drag({0.9, 0.3}, {0.9, 0.15});
    drag({0.9, 0.5}, {0.9, 0.95});  // would turn the border over
    drag({0.5, 0.9}, {0.35, 0.5});
    press(*form, "ok");
    EXPECT_TRUE(
        runsThrough(shared.getBorderPoints(), "-0.9472,-0.1972:0.9472,-0.1972:0.9472,0.75:-0.9472,0.75"));
}

// Half the picture's width turns the box by 45 degrees: the corner (-0.5,-0.25) goes to
// ((-0.5+0.25)*0.7071, (-0.5-0.25)*0.7071) = (-0.1768,-0.5303).
TEST_F(ShapeDialog, TurnsByADragAlongTheTop) {
    drag({0.5, 0.1}, {1, 0.1});
    press(*form, "ok");
    EXPECT_TRUE(runsThrough(std::span(shared.getBorderPoints()).first(2), "-0.1768,-0.5303:0.5303,0.1768"));
}

TEST_F(ShapeDialog, ClosingChangesNothing) {
    press(*form, "Circle");
    form->close();
    EXPECT_EQ(shared.borderSides(), "Box");
    EXPECT_EQ(placings, 0);
}
