// The second page of the pantograph designer's Dusker mode: flips, stagger, and two preferences.
#pragma once

#include "panto/designer/screen/DesignerPanel.h"

class ButtonGrid;
class PictureButton;
class Switch;

class DuskerPage : public DesignerPanel {
  public:
    explicit DuskerPage(const Desk& desk);
    void showState() override;

    bool showsSafeArea() const;

  private:
    ButtonGrid *across, *down;
    PictureButton* btnStagger;
    Switch *chkSafeArea, *chkSewThru;
};
