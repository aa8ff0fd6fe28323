// The first page of the pantograph designer: the size of the quilt, and the few numbers that make a design of
// its mode.
#pragma once

#include "panto/designer/screen/DesignerPanel.h"

class ChoiceGrid;
class Switch;

class QuiltPage : public DesignerPanel {
  public:
    QuiltPage(const Desk& desk, std::function<void()> choosePattern);
    void showState() override;

  private:
    void makeStackControls();
    void makeDuskerControls();

    NumberField *totalWidth, *totalHeight;
    QWidget* fraSetSize;

    Panel *fraStack = nullptr, *fraCounts = nullptr, *fraEZ = nullptr;
    NumberField *rowCount = nullptr, *patternCount = nullptr;
    NumberField *patternHeight = nullptr, *patternWidth = nullptr, *rowHeight = nullptr;
    Switch* btnLock = nullptr;

    Panel* fraQuennet = nullptr;
    NumberField *duskerHeight = nullptr, *duskerSpacing = nullptr;
    ChoiceGrid* btnPatSnap = nullptr;
};
