/*
 * Walks through the pages of the layout and the pantograph and compares the tip of a button on
 * each with the expected text. A tip is looked up in the window in front, so a page has to be
 * opened before its buttons are asked for.
 */
#include "finger/things.h"
#include "journeys/Journey.h"

// Tips find their buttons by the caption, and several pages have a "Reset" or an "Up" of their own.
TEST_F(Journey, explainsTheToolsOfTheLayoutAndThePantographInSimulation) {
    const auto expectTip = [this](const char* button, const char* tip) {
        then([=] {
            // The captions hold characters beyond ASCII, such as the minus and the degree sign,
            // hence fromUtf8. With several matches the first one counts.
            const auto found = thingsCalled(*windowInFront(), QString::fromUtf8(button));
            ASSERT_FALSE(found.empty()) << button;
            EXPECT_EQ(found.front().widget->toolTip().toStdString(), tip);
        });
    };
    touch("Quilt Layout");
    touch("Adjust");
    expectTip("Reset", "Reset pattern size.");
    touch("Rotate");
    expectTip("Reset", "Set rotation to 0 degrees.");
    expectTip("−5°", "Rotate 5 degrees clockwise.");
    touch("Ripple");
    expectTip("Bottom zigzag", "Set bottom-edge ripple to zig zag.");
    expectTip("Top +", "Increment the number of top-edge ripples.");
    touch("Back");

    touch("Pantograph");
    touch("Select Pattern");
    chooseFile(R"(Up\Pantos\Lazy Loops)");
    touch("Rows");
    expectTip("Even Rows > Flip V", "Vertically flip patterns in even rows (none, all, odds, evens).");
    touch("Mode");
    touch("Basic");
    touch("Turn");
    expectTip("+1°", "Rotate patterns 1 degree counter-clockwise.");
    go();
}
