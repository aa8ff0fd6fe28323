/*
 * Drives real windows with TestFinger: the steps are noted down first, and walk() then shows the
 * form and carries them out while showModal() blocks. The tests cover a whole design screen, the
 * report of a step that cannot be done, and the faults that windowFaults() finds in a badly laid
 * out window.
 */
#include "finger/windowFaults.h"
#include "platform/clock.h"
#include "support/TestFinger.h"
#include "ui/DesignFrame.h"
#include "ui/Form.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/NumberField.h"
#include "ui/panel/Panel.h"
#include "ui/PictureButton.h"
#include "ui/StopCover.h"
#include "ui/zoom/ZoomView.h"

#include <QLabel>

#include <gmock/gmock.h>
#include <gtest/gtest-spi.h>

using testing::HasSubstr;

TEST(Finger, worksADesignScreenAlsoInsideItsWaits) {
    const platform::JumpingClock clock;
    TestFinger finger;
    Form screen("frmDesign");
    auto* frame = new DesignFrame(screen, "Design");
    auto* view = new ZoomView;
    frame->setDrawing(view);
    view->loadDims(0, 0, 40, 20);
    QPointF touched;
    QObject::connect(view->box(), &PictureBox::released, [&](const auto& at) { touched = {at.x, at.y}; });
    Panel* const page = frame->addPage("Only");
    auto* height = page->add(new NumberField("Height", {.step = 1}));
    std::string wasReset;
    // Each group has a Reset of its own, so the finger must name it by group or by number: "Far
    // below > Reset" adds "Far below", and "Reset#2" adds "b". The group is captured by value
    // because the loop variable is gone when the button is pressed.
    for (const char* group : {"a", "b", "c", "d", "e", "f", "g", "Far below"})
        page->addGroup(group)->add(new ButtonGrid(2))->add("Reset", "", [&, group] { wasReset += group; });
    int moves = 0;
    frame->on(DesignFrame::sew, [&] {
        const StopCover cover("Sewing");
        // The handler does not return before Stop is touched, so the finger has to work inside
        // these sleeps. The limit of 1000 keeps the test from hanging if Stop has no effect.
        for (; moves < 1000 && !cover.wasStopped(); ++moves)
            platform::sleep(5);
    });

    finger.setNumber("Height", "2.5");
    finger.touch("Height +");
    finger.touch("Far below > Reset");
    finger.touch("Reset#2");
    finger.drag({{5, 5}, {30, 12}});
    finger.touch("Sew");
    finger.when([&] { return moves >= 50; });
    finger.touch("Stop");
    finger.expectNoText("Sewing");
    finger.walk([&] { screen.showModal(); });

    EXPECT_EQ(height->value(), 3.5);
    EXPECT_EQ(wasReset, "Far belowb");
    EXPECT_LT((touched - QPointF(30, 12)).manhattanLength(), 0.1);
    EXPECT_THAT(moves, testing::AllOf(testing::Ge(50), testing::Le(60)));
}

TEST(Finger, saysWhatWasOnTheScreenWhenItCannotGoOn) {
    const platform::JumpingClock clock;
    TestFinger finger;
    Form screen("frmDesign");
    (new DesignFrame(screen, "Design"))->on(DesignFrame::sew, [] {})->setEnabled(false);
    finger.touch("Sew");
    // The macro passes when walk() reports a nonfatal failure with this text, so here the refused
    // touch is the success.
    EXPECT_NONFATAL_FAILURE(finger.walk([&] { screen.showModal(); }),
                            "it is disabled.\nIn front is frmDesign");
}

TEST(Finger, findsWhatIsWrongWithAWindow) {
    Form window("frmBad");
    (new PictureButton("x", &window))->setGeometry(0, 0, 60, 40);
    (new PictureButton("Under", &window))->setGeometry(0, 100, 100, 48);
    (new PictureButton("Over", &window))->setGeometry(90, 100, 100, 48);
    (new PictureButton("Incomprehensibilities", &window))->setGeometry(0, 200, 60, 48);
    (new QLabel(QStringLiteral("Too many words"), &window))->setGeometry(0, 300, 30, 48);
    (new PictureButton("Outside", &window))->setGeometry(1250, 0, 100, 48);
    window.setFixedSize(1300, 400);
    window.show();
    std::vector<std::string> faults;
    for (const QString& fault : windowFaults(window))
        faults.push_back(fault.toStdString());
    // ElementsAre also fixes the order of the faults. "Over" starts at 90 while "Under" ends at
    // 100, and "Outside" ends at 1350 in a window 1300 wide.
    EXPECT_THAT(faults,
                testing::ElementsAre(HasSubstr("needs 1300"), HasSubstr(R"("x" is too small)"),
                                     HasSubstr(R"("Over" overlaps "Under")"), HasSubstr("ities\" is cut off"),
                                     HasSubstr("words\" is cut off"), HasSubstr("\"Outside\" reaches over")));
}
