// The first step of the fill designer: where the fill lies, and how many rows and columns it has.
#pragma once

#include "service/fullFillScreen/StepPanel.h"

class NumberField;

namespace fill {

class FillView;

class SizePanel : public StepPanel {
  public:
    SizePanel(FullFill& design, FillScreen& owner, const FillView& view);
    void showFill() override;

  private:
    NumberField* addCount(Panel& group, const char* title, const char* instruction,
                          int (FillGrid::*most)() const, void (FillGrid::*set)(int));

    NumberField *lblRows, *lblCols;
};

}  // namespace fill
