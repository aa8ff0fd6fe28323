// Step 5 of the borders designer: how the patterns meet, what is sewn between them, and where the border
// begins and ends.
#pragma once

#include "designers/borders/screen/StepPanel.h"

class ButtonGrid;

namespace borders {

class BorderView;
class GapsPanel;

class JoinsPanel : public StepPanel {
  public:
    JoinsPanel(BorderEditing& itsEditing, BorderView& view);

    void showDesign() override;
    std::string hint() const override;
    bool selectsGaps() const override { return section() == 1; }

  private:
    void makeJoins(Panel& section);
    void makeEnds(Panel& section);
    void removeSewPoints(std::initializer_list<BorderSide> sides, std::string_view guiAction);

    std::vector<Panel*> sections;
    std::array<ChoiceGrid*, 4> btnJoin{};
    GapsPanel* fraGaps;
    ButtonGrid *btnLimits, *btnRemoveBoth;
    Sided<ButtonGrid*> btnSewPoint;
};

}  // namespace borders
