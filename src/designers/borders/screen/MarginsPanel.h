// Step 2 of the borders designer: how far the stitches stay from the seams.
#pragma once

#include "designers/borders/screen/StepPanel.h"

class NumberField;

namespace borders {

class MarginsPanel : public StepPanel {
  public:
    explicit MarginsPanel(BorderEditing& itsEditing);

    void showDesign() override;
    std::string hint() const override {
        return "Set how far the stitches stay from the seams of the border.";
    }

  private:
    NumberField* addMargin(const char* caption, float borderLines::*margin);

    NumberField *numOuter, *numInner;
};

}  // namespace borders
