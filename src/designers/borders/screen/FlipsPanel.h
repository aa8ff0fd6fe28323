// Step 4 of the borders designer: which way the patterns lie.
#pragma once

#include "designers/borders/screen/StepPanel.h"

class ButtonGrid;
class NumberField;
class PictureButton;

namespace borders {

class FlipsPanel : public StepPanel {
  public:
    explicit FlipsPanel(BorderEditing& itsEditing);

    void showDesign() override;
    std::string hint() const override;

  private:
    /// A button that stays down while a flag of the design is set.
    struct Toggle {
        PictureButton* button;
        std::function<bool(const BorderDesign&)> isOn;
    };
    using Flag = bool BorderDesign::*;

    void makeFill(Panel& section);
    void makeCorner(Panel& section);
    /// Either way it clears the flags that it excludes.
    void addFlag(ButtonGrid& grid, const char* caption, const char* picture, Flag flag,
                 std::vector<Flag> excluded = {});
    void addToggle(PictureButton* button, std::function<bool(const BorderDesign&)> isOn);
    void turnCorner(float degrees);
    bool hasPatternOfSection() const;

    std::vector<Panel*> sections;
    std::vector<Toggle> toggles;
    NumberField* numAngle;
    PictureButton* btnEditCorner;
    ButtonGrid* btnReverse;
};

}  // namespace borders
