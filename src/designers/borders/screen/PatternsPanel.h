// Step 3 of the borders designer: the fill, the corner and the centre pattern, and how many of them.
#pragma once

#include "designers/borders/screen/StepPanel.h"

class NumberField;
class PictureBox;
class PictureButton;
class Switch;

namespace borders {

class PatternsPanel : public StepPanel {
  public:
    explicit PatternsPanel(BorderEditing& itsEditing);

    void showDesign() override;
    std::string hint() const override;

  private:
    struct Row {
        Panel* group = nullptr;
        QLabel* name = nullptr;
        PictureBox* preview = nullptr;
        PictureButton* remove = nullptr;
    };

    Panel* addSlot(PatternKind kind);
    void choosePattern(PatternKind kind);
    void showSlot(PatternKind kind);

    std::array<Row, patternKinds.size()> rows;
    NumberField* numRepeats;
    Switch* chkAutoFill;
    ChoiceGrid* btnCenters;
};

}  // namespace borders
