// The page of the layout screen that sizes, moves, flips and turns the patterns of the selected blocks.
#pragma once

#include "ui/panel/Panel.h"

#include <array>

class ChoiceGrid;
class PictureButton;
struct Block;

class AdjustBlocksPanel : public Panel {
  public:
    AdjustBlocksPanel();

    /// The first that is selected.
    void showBlock(const Block& block);

  private:
    enum Tool { size, move, flip, rotate };

    void makeSizing(Panel& panel);
    void makeMoving(Panel& panel);
    void makeFlipping(Panel& panel);
    void makeRotating(Panel& panel);
    void makeStepSize();
    void setMRVtoolsVisibility(int tool);
    void setStepLevel(int level);

    ChoiceGrid* optMrvTools;
    std::array<Panel*, rotate + 1> fraMrvTools{};
    Panel* fraStepSize = nullptr;
    PictureButton* lblQuiltStepSize = nullptr;
    QLabel* lblRotateDeg = nullptr;
};
