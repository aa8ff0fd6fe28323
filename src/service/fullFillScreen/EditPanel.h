// The last step of the fill designer: the patterns of single cells are flipped, turned and sized. The buttons
// that select cells stand apart, below the drawing.
#pragma once

#include "service/fullFillScreen/StepPanel.h"

class ChoiceGrid;
class Switch;

namespace fill {

class FillView;

class EditPanel : public StepPanel {
  public:
    EditPanel(FullFill& design, FillScreen& owner, FillView& drawing);
    void enter() override;
    void showFill() override;

    QWidget* selectBar() const { return fraSelect; }

  private:
    QWidget* makeSelectBar();
    QWidget* makeEzEdit();
    QWidget* makeRandom();
    void showEditTab(int tab);

    FillView& view;
    ChoiceGrid* radTabEdit;
    QWidget *fraSelect, *fraEzEdit, *fraRandom;
    Switch *btnHflipRnd, *btnVflipRnd;
};

}  // namespace fill
