// The pages on which the pantograph designer edits the selected rows, in its basic and advanced modes.
#pragma once

#include "panto/designer/screen/DesignerPanel.h"

class ButtonGrid;
class ChoiceGrid;
class Switch;

/// How the repeats fill their row, and what becomes of them at the edges.
class RowFitPage : public DesignerPanel {
  public:
    explicit RowFitPage(const Desk& desk);
    void showState() override;

  private:
    ChoiceGrid *btnPatMode, *hWrap;
    Switch* vWrap;
};

class RowSizePage : public DesignerPanel {
  public:
    explicit RowSizePage(const Desk& desk);
    void showState() override;

  private:
    NumberField* stepSize;
    Switch* chkLock;
};

class RowMovePage : public DesignerPanel {
  public:
    explicit RowMovePage(const Desk& desk);
    void showState() override;

  private:
    NumberField* stepSize;
    ChoiceGrid* btnVerticalSpacing;
};

/// Flips and rotation.
class RowTurnPage : public DesignerPanel {
  public:
    explicit RowTurnPage(const Desk& desk);
    void showState() override;

  private:
    ButtonGrid* btnFlip;
};
