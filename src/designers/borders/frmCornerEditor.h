// The dialog in which the L-shaped corners of a border are fitted to its strip, or shaped by hand. Each
// change takes effect at once, as an undo step of the designer.
#pragma once

#include "borders/design/BorderEditing.h"
#include "ui/Form.h"

class ChoiceGrid;
class NumberField;
class Panel;
class PictureBox;
class QLabel;
class Switch;

class frmCornerEditor : public Form {
  public:
    explicit frmCornerEditor(BorderEditing& itsEditing);

  private:
    void onResize() override { showDesign(); }
    Panel* makeView();
    Panel* makeControls();
    void showDesign();

    BorderEditing& editing;
    BorderSide side = BorderSide::left;
    PictureBox* picCorner;
    ChoiceGrid *btnSide, *btnFit;
    Switch* chkLock;
    QLabel* lblNote;
    std::array<NumberField*, CornerParms::all().size()> numParm{};
};
