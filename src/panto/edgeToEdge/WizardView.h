// What the steps of the edge-to-edge wizard need of their screen.
#pragma once

#include "geometry/points/MyPoint.h"

#include <optional>
#include <string_view>

class WizardView {
  public:
    /// Lays the page out. The drawing follows with redrawPlacement().
    virtual void loadPage(std::string_view page) = 0;
    /// The row, or one of its figures, has changed.
    virtual void redrawPlacement() = 0;
    /// The page stands complete: the moment for its tutorial.
    virtual void pageShown() = 0;
    virtual void showProgress(std::string_view text, int percent) = 0;
    virtual void showAllStepsDone() = 0;
    /// Where the carriage has been sent to; nothing when the move is over.
    virtual void trackMoveLine(std::optional<MyPoint> place) = 0;
    virtual void blinkCursor() = 0;
    virtual void openStitchSettings() = 0;

  protected:
    ~WizardView() = default;
};
