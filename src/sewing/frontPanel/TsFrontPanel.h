// One screen of the front panel, as its file in "supt\resources\TsScreens" defines it: a title, a sentence on
// what to do, and up to eighteen buttons. docs/frontPanel.md describes the files.
#pragma once

#include <array>
#include <bitset>
#include <string>
#include <string_view>
#include <vector>

class TsFrontPanel {
  public:
    static constexpr int buttonCount = 18;

    struct Button {
        // One for each state of the button.
        std::vector<std::string> images, captions;
        int imageIndex = 0;
        std::string command;
        std::string preScreen, postScreen;  // shown before and after the command
        std::string toolTip;
        std::string message;  // what to do while this button is the next step
    };

    TsFrontPanel() = default;
    TsFrontPanel(std::string_view file, std::string_view text);

    std::string fileName;  // "Stop.txt"
    std::string name;      // the title
    std::string tag;       // "placement" for a screen on which a pattern is placed
    std::string instructions;
    std::string layout, layout2;  // of the main set of buttons and of the second one
    std::string toolBarLabel;

    /// An empty one for a number that no button has.
    const Button& button(int index) const;
    /// Whether it is shown: the layout has a place for every button, but not every screen needs it.
    bool hasButton(int index) const { return !button(index).images.empty(); }
    /// "NOIMAGE.bmp" for a button without a picture.
    std::string getImageFileName(int index) const;
    std::string getCaption(int index) const;
    const std::string& getToolTip(int index) const { return button(index).toolTip; }
    /// A state that the button does not have is its last one.
    void setImageIndex(int index, int imageIndex);

    // The steps: the buttons in the order in which they are pressed as a rule.

    /// The button that is accented: that of the first step not taken yet, else of the last. -1 for none.
    int nextButton() const;
    /// What to do for it, else the instructions of the screen.
    const std::string& nextInstruction() const;
    /// The last step, which the screen is there for.
    bool isPrimary(int index) const { return !steps.empty() && steps.back().button == index; }
    void notePressed(int index);
    void restartSteps() { pressed.reset(); }
    /// All but the last, for a pattern that came placed.
    void finishSteps() { pressed.set(); }

  private:
    struct Step {
        int button = 0;
        int endedBy = 0;  // for a step that is repeated, the button that ends it
    };

    std::array<Button, buttonCount> buttons;
    std::vector<Step> steps;
    std::bitset<buttonCount> pressed;
};
