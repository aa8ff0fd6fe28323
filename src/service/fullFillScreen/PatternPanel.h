// The second step of the fill designer: the tile that every cell repeats, with its picture and its figures.
#pragma once

#include "service/fullFillScreen/StepPanel.h"

class PictureBox;
class QListWidget;

namespace fill {

class PatternPanel : public StepPanel {
  public:
    PatternPanel(FullFill& design, FillScreen& owner);
    void enter() override { showFill(); }
    void showFill() override;

  private:
    void use(std::optional<FillTile> tile);
    void showPatternInfo();

    PictureBox* picPattern;
    QListWidget* lstShapes;
    QLabel* lblPatternInfo;
    bool isInfoShown = true;
};

}  // namespace fill
