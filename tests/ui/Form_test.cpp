/*
 * Follows forms from loading to unloading and checks who may close them and when. TestForm records
 * its events and lets a test replace what happens in its hooks, while ModalWindow holds the action
 * to run on a named form once that is shown. The action must be registered before showModal(),
 * because that call blocks until the form is unloaded. Form::loadedForms() is shared by the tests,
 * so each one leaves its forms unloaded or destroyed.
 */
#include "ui/Form.h"

#include "platform/clock.h"
#include "support/ModalWindow.h"
#include "ui/StopCover.h"

#include <QApplication>
#include <QKeyEvent>
#include <QPointer>
#include <QPushButton>
#include <QScreen>
#include <QTest>

#include <functional>
#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using Events = std::vector<std::string>;

/// Writes down what happens to it, and does what the test says.
class TestForm : public Form {
  public:
    explicit TestForm(std::string_view name) : Form(name) {
        resize(400, 300);
        // The lambda looks up onPress at the moment of the click, so a test can replace the
        // handler after construction. Passing onPress itself would connect a copy of the first
        // one.
        connect(button, &QPushButton::clicked, this, [this] { onPress(); });
    }

    Events events;
    std::function<void()> whileLoading = [] {};
    std::function<void()> whileResizing = [] {};
    std::function<void()> onPress = [this] { unload(); };
    // Stands for the answer of mayClose(): false keeps the form open.
    std::function<bool()> whenAsked = [] { return true; };

  private:
    // The mark "(hidden)" shows which events come before the form appears, so a test can check the
    // order of loading and showing by the text alone.
    void note(const char* event) { events.push_back(std::string(event) + (isVisible() ? "" : " (hidden)")); }
    void onLoad() override {
        note("load");
        whileLoading();
    }
    void onResize() override {
        note("resize");
        whileResizing();
    }
    void onActivate() override { note("activate"); }
    // Writes down the question even when the answer is no, so the events count attempts to close
    // as well as successes.
    bool mayClose(Closer closer) override {
        note(closer == Closer::person ? "person closes" : "program closes");
        return whenAsked();
    }
    void onUnload() override { note("unload"); }

    // The form is the parent and deletes the button. Nothing moves it, so it stays in the top left
    // corner, where the taps at (10, 10) find it.
    QPushButton* button = new QPushButton(QStringLiteral("Go"), this);
};

void pressGo(QWidget& window) {
    press(window, "Go");
}

}  // namespace

TEST(Form, livesFromLoadToUnloadInEveryShowing) {
    TestForm form("frmTest");
    for (int showing = 1; showing <= 2; ++showing) {
        form.events.clear();
        ModalWindow window("frmTest", [&form](QWidget&) {
            EXPECT_EQ(Form::findLoaded("frmTest"), &form);
            // Lets the activation arrive before the form is unloaded; the expected list has
            // "activate" ahead of "program closes".
            QApplication::processEvents();
            form.unload();
        });
        // The second showing loads the form beforehand, and the list must still have a single
        // "load": showModal() does not load a form again that is loaded already.
        if (showing == 2) form.load();
        form.showModal();
        EXPECT_THAT(form.events,
                    ElementsAre("load (hidden)", "resize (hidden)", "activate", "program closes", "unload"));
        EXPECT_FALSE(form.isVisible());
        EXPECT_THAT(Form::loadedForms(), IsEmpty());
    }
}

TEST(Form, fitsOnItsMonitorWhateverSizeItWants) {
    TestForm form("frmTest");
    // A height of 5000 is meant to be more than the monitor has, so show() must cut the form down
    // to the available area.
    form.resize(300, 5000);
    form.show();
    EXPECT_TRUE(form.screen()->availableGeometry().contains(form.geometry()));
}

TEST(Form, hasItsFrameAroundThePlaceThatItChose) {
    constexpr QRect place(100, 200, 400, 300);
    TestForm form("frmTest");
    form.whileLoading = [&form, place] { form.setGeometry(place); };
    const ModalWindow window("frmTest", [&form, place](QWidget&) {
        QApplication::processEvents();
        // geometry() leaves out the window frame, so equality means that the contents are at the
        // chosen place and the frame lies around them.
        EXPECT_EQ(form.geometry(), place);
        form.unload();
    });
    form.showModal();
}

TEST(Form, cannotTakeTheProgramAwayByAButtonOfItsFrame) {
    TestForm form("frmTest");
    const ModalWindow window("frmTest", [&form](QWidget&) {
        EXPECT_FALSE(form.windowFlags().testFlag(Qt::WindowMinimizeButtonHint));
        EXPECT_TRUE(form.windowFlags().testFlag(Qt::WindowCloseButtonHint));
        form.unload();
    });
    form.showModal();
}

TEST(Form, thatGivesUpBeforeItAppearsNeverDoes) {
    // Both hooks have the same type, so a pointer to member picks the one that unloads the form in
    // this round.
    for (const auto moment : {&TestForm::whileLoading, &TestForm::whileResizing}) {
        TestForm form("frmTest");
        form.*moment = [&form] { form.unload(); };
        // No ModalWindow is there to close the form, so this call returns only if showModal()
        // notices that the form was unloaded on the way.
        form.showModal();
        EXPECT_EQ(form.events.back(), "unload (hidden)");
        EXPECT_FALSE(form.isVisible());
    }
}

TEST(Form, staysOpenWhenItRefusesToClose) {
    TestForm form("frmTest");
    bool isSaved = false;
    form.whenAsked = [&isSaved] { return isSaved; };
    form.show();
    // Both ways to close ask mayClose() and report the refusal by false; the form stays visible
    // until isSaved turns true.
    EXPECT_FALSE(form.close());
    EXPECT_FALSE(form.unload());
    EXPECT_TRUE(form.isVisible());
    isSaved = true;
    EXPECT_TRUE(form.close());
    EXPECT_FALSE(form.isLoaded());
}

TEST(Form, isClosedByEscapeUnlessItFillsTheScreen) {
    for (const bool fillsTheScreen : {false, true}) {
        TestForm form("frmTest");
        if (fillsTheScreen) form.setWindowState(Qt::WindowMaximized);
        ModalWindow window("frmTest", [&](QWidget&) {
            QKeyEvent escape(QEvent::KeyPress, Qt::Key_Escape, Qt::NoModifier);
            QApplication::sendEvent(&form, &escape);
            EXPECT_EQ(form.isLoaded(), fillsTheScreen);
            // Needed for the maximized form, which ignores Escape and would keep showModal() from
            // returning. The other form is unloaded by now.
            form.unload();
        });
        form.showModal();
        EXPECT_EQ(std::ranges::count(form.events, "person closes"), !fillsTheScreen);
    }
}

TEST(Form, isNotPressedByTheSecondTapOnTheOneThatCloses) {
    // Sends a press and a release with a time stamp in milliseconds chosen by the test, so the gap
    // between two taps does not depend on the speed of the machine.
    const auto tap = [](const QWidget& form, int time) {
        const QPointF place(10, 10);
        const QPointF onScreen = form.mapToGlobal(place);
        QWindow* const window = form.windowHandle();
        qt_handleMouseEvent(window, place, onScreen, Qt::LeftButton, Qt::LeftButton, QEvent::MouseButtonPress,
                            {}, time);
        qt_handleMouseEvent(window, place, onScreen, {}, Qt::LeftButton, QEvent::MouseButtonRelease, {},
                            time);
        QApplication::processEvents();
    };
    TestForm below("frmBelow"), above("frmAbove");
    int presses = 0;
    below.onPress = [&presses] { ++presses; };
    below.show();
    const ModalWindow window("frmAbove", [&](QWidget& form) { tap(form, 10'000); });
    above.showModal();
    // This tap comes 200 ms after the one that closed the upper form and must be swallowed; the
    // one at 11'000 is a full second after it and counts.
    tap(below, 10'200);
    EXPECT_EQ(presses, 0);
    tap(below, 11'000);
    EXPECT_EQ(presses, 1);
    QWidget list;  // of a combo box, or any other window that is no form
    list.show();
    list.hide();
    // Again 200 ms after the last tap, with a window hidden in between, so the number of presses
    // stays at 1.
    tap(below, 11'200);
    EXPECT_EQ(presses, 1);
}

TEST(Form, shutsOutTheFormBehindWhileItLoadsButForStop) {
    TestForm home("frmHome");
    TestForm screen("frmScreen");
    int presses = 0;
    home.onPress = [&presses] { ++presses; };
    home.show();
    // Buttons are taken in the order of the children: 0 is Go, and 1 is the Stop that the cover
    // adds while it exists.
    const auto tap = [&home](int which) {
        QTest::mouseClick(home.findChildren<QPushButton*>().at(which), Qt::LeftButton);
    };
    screen.whileLoading = [&] {
        tap(0);
        EXPECT_EQ(presses, 0);
        const StopCover cover(&home, "Moving");
        tap(1);
        EXPECT_TRUE(cover.wasStopped());
        // Unloading while still loading makes showModal() return without an action from outside;
        // after that the form behind takes taps again.
        screen.unload();
    };
    screen.showModal();
    tap(0);
    EXPECT_EQ(presses, 1);
}

TEST(Form, isActivatedAgainWhenTheHandlerThatOpenedAnotherHasEnded) {
    TestForm screen("frmScreen");
    TestForm question("frmQuestion");
    question.onPress = [&question] {
        question.unload();
        // Gives an activation of the screen the chance to come too early, while its handler is
        // still running. The expected events show that it does not.
        QApplication::processEvents();
    };
    screen.onPress = [&] {
        question.showModal();
        question.showModal();
        screen.events.emplace_back("handler ended");
    };
    screen.show();
    QApplication::processEvents();
    // Drops the events of the first showing, so that the list holds just what the press causes:
    // two questions come and go, but a single "activate" follows the end of the handler.
    screen.events.clear();
    ModalWindow first("frmQuestion", pressGo);
    ModalWindow second("frmQuestion", pressGo);
    press(screen, "Go");
    QApplication::processEvents();
    EXPECT_THAT(screen.events, ElementsAre("handler ended", "activate"));
    screen.unload();
}

TEST(Form, closesTheModalFormsInFrontOfItFirst) {
    TestForm screen("frmScreen");
    TestForm question("frmQuestion");
    screen.onPress = [&question] { question.showModal(); };
    bool mayLeave = false;
    question.whenAsked = [&mayLeave] { return mayLeave; };
    ModalWindow opening("frmScreen", pressGo);
    ModalWindow closing("frmQuestion", [&](QWidget&) {
        // Unloading the screen first asks the question in front of it. While that refuses, the
        // screen stays too, and both remain visible.
        EXPECT_FALSE(screen.unload());
        EXPECT_TRUE(screen.isVisible() && question.isVisible());
        mayLeave = true;
        EXPECT_TRUE(screen.unload());
        EXPECT_FALSE(screen.isVisible() || question.isVisible());
    });
    screen.showModal();
    EXPECT_THAT(Form::loadedForms(), IsEmpty());
}

TEST(Form, canBeUnloadedAndShownAgainByItsOwnHandler) {
    TestForm form("frmTest");
    form.onPress = [&form] {
        form.onPress = [&form] { form.unload(); };
        form.unload();
        ModalWindow again("frmTest", pressGo);
        form.showModal();
    };
    ModalWindow window("frmTest", pressGo);
    form.showModal();
    EXPECT_FALSE(form.isLoaded());
}

TEST(Form, canBeClosedWhileItsOwnHandlerWaits) {
    const platform::JumpingClock clock;
    TestForm form("frmTest");
    bool hasEnded = false;
    form.onPress = [&] {
        // The handler ends only when somebody else closes the form, so the close has to be
        // delivered inside these sleeps.
        while (form.isLoaded())
            platform::sleep(100);
        hasEnded = true;
    };
    ModalWindow starting("frmTest", pressGo);
    // Registered under the same name, this action takes its turn after the press and runs while
    // the handler of that press is still waiting.
    ModalWindow closing("frmTest", [](QWidget& window) { window.close(); });
    form.showModal();
    EXPECT_TRUE(hasEnded);
}

TEST(Form, canBeDeletedByItsOwnHandler) {
    const QPointer<TestForm> form = new TestForm("frmTest");
    // The captured QPointer refers to the form without owning it, and the one outside turns null
    // when the form is deleted, which is what the test checks afterwards.
    form->onPress = [form] { delete form; };
    ModalWindow window("frmTest", pressGo);
    form->showModal();
    EXPECT_FALSE(form);
    EXPECT_THAT(Form::loadedForms(), IsEmpty());
}

TEST(Form, unloadsWhenTheProgramEnds) {
    struct Case {
        const char* what;
        std::function<void()> end;
        bool isAsked;
    };
    // quit() first asks the windows to close, so each form notes "person closes" once. exit()
    // leaves the event loop without asking, yet both forms must still be unloaded.
    const Case cases[] = {{"the desktop session ends", [] { QCoreApplication::quit(); }, true},
                          {"the program ends at once", [] { QCoreApplication::exit(); }, false}};
    for (const Case& test : cases) {
        SCOPED_TRACE(test.what);
        TestForm home("frmHome");
        TestForm screen("frmScreen");
        home.onPress = [&screen] { screen.showModal(); };
        home.show();
        // The press has to wait for exec(), because its handler opens the second form and does not
        // return before the program is told to end.
        QTimer::singleShot(0, &home, [&home] { press(home, "Go"); });
        ModalWindow ending("frmScreen", [&test](QWidget&) { test.end(); });
        QApplication::exec();
        for (const TestForm* form : {&home, &screen}) {
            EXPECT_FALSE(form->isLoaded());
            EXPECT_THAT(form->events, testing::Contains("unload"));
            EXPECT_EQ(std::ranges::count(form->events, "person closes"), test.isAsked);
        }
    }
}
