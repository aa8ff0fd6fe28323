// The first page of the placement screen: by which points the pattern is placed, and how it fills them.
#pragma once

#include "ui/panel/Panel.h"

#include <string>
#include <vector>

class ChoiceGrid;
class PictureButton;
class Switch;

namespace brevant {

class Placing;

class MethodPanel : public Panel {
    Q_OBJECT

  public:
    explicit MethodPanel(Placing& itsPlacing);

  Q_SIGNALS:
    /// Quick placement was switched on or off.
    void quickSwitched();
    /// The quilter is about to place a point.
    void wantsView();

  private:
    void showMethods();
    void showFills();
    void chooseFill(int index);

    Placing& placing;
    std::vector<std::string> methods, fills;  // as their buttons stand
    std::string methodOfFills;
    ChoiceGrid *btnPlacement, *btnFillMethod;
    Switch* chkPrenlo;
    PictureButton* btnPrenlo;
};

}  // namespace brevant
