// The pages of the pantograph designer's EZ mode.
#pragma once

#include "panto/designer/screen/DesignerPanel.h"

#include <array>

class ButtonGrid;
class ChoiceGrid;

/// How the repeats fill the quilt.
class EzFitPage : public DesignerPanel {
  public:
    explicit EzFitPage(const Desk& desk);
    void showState() override;

  private:
    ChoiceGrid *across, *down, *btnPatMode;
};

/// The height of the pattern in its rows.
class EzSizePage : public DesignerPanel {
  public:
    explicit EzSizePage(const Desk& desk);
    void showState() override;

  private:
    NumberField* stepSize;
    ChoiceGrid* btnVerticalSpacing;
};

/// Flips and staggers of the odd and of the even rows.
class EzRowsPage : public DesignerPanel {
  public:
    explicit EzRowsPage(const Desk& desk);
    void showState() override;

  private:
    std::array<ButtonGrid*, 2> parities{};
    QLabel* note;
};
