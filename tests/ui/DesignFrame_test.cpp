/*
 * Drives real forms by their captions, as a person would, and checks what the frame, its panel,
 * dialogs and questions do. Most tests show a DesignScreen and press its buttons. Where a press
 * opens a modal window, a ModalWindow must be made before it, because the press returns only after
 * that window has closed.
 */
#include "ui/DesignFrame.h"

#include "support/installFolder.h"
#include "support/ModalWindow.h"
#include "support/scriptedAnswers.h"
#include "ui/dialogLayout.h"
#include "ui/Form.h"
#include "ui/messages/questions.h"
#include "ui/panel/ButtonGrid.h"
#include "ui/panel/NumberField.h"
#include "ui/panel/Panel.h"
#include "ui/panel/PanelPages.h"
#include "ui/PictureButton.h"
#include "ui/StopCover.h"
#include "ui/Veil.h"

#include <QLabel>
#include <QTest>
#include <QVBoxLayout>

#include <gmock/gmock.h>

namespace {

struct DesignScreen : Form {
    DesignScreen() : Form("frmDesign") {}
    // Lets a test forbid closing by setting isChanged.
    bool mayClose(Closer) override { return !isChanged; }

    DesignFrame* frame = new DesignFrame(*this, "Design");
    bool isChanged = false;
};

}  // namespace

TEST(DesignFrame, keepsItsButtonsInTheirPlacesWhicheverAreThere) {
    DesignScreen few, all;
    few.frame->on(DesignFrame::save, [] {});
    for (const auto action : {DesignFrame::open, DesignFrame::save, DesignFrame::undo, DesignFrame::help})
        all.frame->on(action, [] {});
    all.frame->addAction("Print", "", [] {});
    // A subtitle far too long for the screen must not push the buttons aside either.
    all.frame->setSubtitle(std::string(300, 'x'));
    few.show();
    all.show();
    EXPECT_FALSE(few.frame->button(DesignFrame::undo)->isVisible());
    EXPECT_EQ(few.frame->button(DesignFrame::save)->geometry(),
              all.frame->button(DesignFrame::save)->geometry());

    // Back has to ask mayClose: the changed screen stays loaded, the other one goes.
    all.isChanged = true;
    press(all, "Back");
    EXPECT_TRUE(all.isLoaded());
    press(few, "Back");
    EXPECT_FALSE(few.isLoaded());
}

TEST(DesignFrame, takesNothingButStopWhileTheCarriageMoves) {
    DesignScreen screen;
    PictureButton* const btnSew = screen.frame->on(DesignFrame::sew, [] { FAIL() << "sewn while moving"; });
    screen.show();
    // Looks up what a finger would touch at the middle of the button, which is something else
    // while the cover lies over it.
    const auto underSew = [&] { return screen.childAt(btnSew->mapTo(&screen, btnSew->rect().center())); };
    {
        // The Return key, the refused close and the press on Stop count one each, which makes the
        // three expected below.
        int stops = 0;
        const StopCover cover("Moving", [&stops] { ++stops; });
        EXPECT_NE(underSew(), btnSew);
        QTest::keyClick(&screen, Qt::Key_Return);
        EXPECT_FALSE(screen.close());
        press(screen, "Stop");
        EXPECT_EQ(stops, 3);
        EXPECT_TRUE(cover.wasStopped());
    }
    // The cover went with the block above, so the button can be reached and the screen may close
    // again.
    EXPECT_EQ(underSew(), btnSew);
    EXPECT_TRUE(screen.close());
}

TEST(DesignFrame, tellsOnlyOfWhatAPersonDidInItsPanel) {
    DesignScreen screen;
    Panel* const first = screen.frame->addPage("First");
    Panel* const second = screen.frame->addPage("Second");
    auto* fit = first->add(new ChoiceGrid(2, {{"Fit", ""}, {"Stretch", ""}}));
    auto* height = second->add(new NumberField("Height", {.upper = 8.25, .step = 0.5, .unit = "in"}));
    // Takes the news of both controls, so their order is checked as well.
    std::vector<double> told;
    QObject::connect(fit, &ChoiceGrid::chose, [&told](int index) { told.push_back(index); });
    QObject::connect(height, &NumberField::changed, [&told](double value) { told.push_back(value); });
    // Values set by code must not be told; neither the 0 nor the 2 is in the list expected below.
    fit->setChosen(0);
    height->setValue(2);
    screen.show();

    // The second press changes nothing and is still told, hence 1 twice.
    press(screen, "Stretch");
    press(screen, "Stretch");
    EXPECT_EQ(fit->chosen(), 1);
    // The number field is on the second page, and press finds only visible buttons.
    press(screen, "Second");
    const ModalWindow cancelled("frmKeyPad", [](QWidget& keypad) { press(keypad, "Cancel"); });
    press(screen, "2 in");
    const ModalWindow entered("frmKeyPad", [](QWidget& keypad) {
        press(keypad, "8");
        press(keypad, "OK");
    });
    // The cancelled keypad left the value at 2, so the button still bears this caption.
    press(screen, "2 in");
    // A step of 0.5 from 8 would give 8.5; the upper limit holds it at 8.25.
    height->findChildren<PictureButton*>().last()->click();
    EXPECT_THAT(told, testing::ElementsAre(1, 1, 8, 8.25));

    // Withdrawing the page that is shown must lead back to one that is still offered.
    screen.frame->pages().setOffered(second, false);
    EXPECT_EQ(screen.frame->pages().current(), first);
}

TEST(Dialog, hasATitleAndDimsWhatLiesBehindIt) {
    DesignScreen screen;
    screen.show();
    Form dialog("frmDialog", "Options");
    dialogPage(dialog)->addWidget(new PictureButton("OK"));
    // The second round shows that the veil comes back and goes again when the same dialog is
    // reused. Each round needs its own ModalWindow, since one acts only once.
    for (int showing = 0; showing < 2; ++showing) {
        const ModalWindow open("frmDialog", [&](QWidget& window) {
            EXPECT_TRUE(screen.findChild<Veil*>()->isVisible());
            // Exactly one label may be there, the title.
            EXPECT_THAT(window.findChildren<QLabel*>(),
                        testing::ElementsAre(testing::Property(&QLabel::text, QStringLiteral("Options"))));
            window.close();
        });
        dialog.showModal();
        EXPECT_FALSE(screen.findChild<Veil*>()->isVisible());
    }
}

TEST(Questions, letWorkGoOnlyWhenItIsSavedOrGivenUp) {
    const TemporaryInstallFolder folder({{"old.txt", ""}});
    // Six answers serve seven calls. The first four go to mayLeaveUnsaved: saved, failed to save,
    // given up, cancelled. A file that does not exist yet must not ask; if it did, it would use up
    // the Cancel meant for old.txt and fail.
    const ScriptedAnswers answers({"Yes", "Yes", "No", "Cancel", "Cancel", "Yes"});
    EXPECT_TRUE(TsUtilities::mayLeaveUnsaved([] { return true; }));
    EXPECT_FALSE(TsUtilities::mayLeaveUnsaved([] { return false; }));
    EXPECT_TRUE(TsUtilities::mayLeaveUnsaved({}));
    EXPECT_FALSE(TsUtilities::mayLeaveUnsaved({}));
    EXPECT_TRUE(TsUtilities::mayOverwrite(folder.path("new.txt")));
    EXPECT_FALSE(TsUtilities::mayOverwrite(folder.path("old.txt")));
    EXPECT_TRUE(TsUtilities::mayOverwrite(folder.path("old.txt")));
}
