// The base of the fill designer's four panels. Each changes the fill and then has the screen show it.
#pragma once

#include "regions/fill/FullFill.h"
#include "ui/panel/Panel.h"

namespace fill {

/// What the panels ask of their screen.
class FillScreen {
  public:
    /// Makes the path anew, and shows the fill in the drawing and in all panels.
    virtual void renderFill() = 0;
    virtual void setProgress(int percent, std::string_view status) = 0;

  protected:
    ~FillScreen() = default;
};

class StepPanel : public Panel {
  public:
    /// The step has been chosen.
    virtual void enter() {}
    virtual void showFill() = 0;

  protected:
    StepPanel(FullFill& design, FillScreen& owner) : fill(design), screen(owner) {}

    FullFill& fill;
    FillScreen& screen;
};

}  // namespace fill
