// Step 1 of the borders designer: the style of the corners, the edge of the quilt, and the strip, by numbers
// or as it lies on the frame.
#pragma once

#include "designers/borders/screen/StepPanel.h"

class ButtonGrid;
class NumberField;
class Switch;

namespace borders {

class StylePanel : public StepPanel {
  public:
    explicit StylePanel(BorderEditing& itsEditing);

    void showDesign() override;
    std::string hint() const override;

  private:
    void makeShape(Panel& shape);
    void makeHandles(Panel& fabric);
    void askForSize();
    void setHandle(int handle);
    void applyWidth();

    ChoiceGrid *btnStyle, *btnEdge;
    ButtonGrid *btnCorners, *btnSides;
    NumberField* numWidth;
    Switch *chkByWidth, *chkVerticals;
    std::optional<BorderEdge> edgeOfPictures;
};

}  // namespace borders
