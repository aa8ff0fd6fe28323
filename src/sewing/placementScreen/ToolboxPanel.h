// The page of the placement screen for what is needed seldom: what the drawing shows, and the safe area.
#pragma once

#include "ui/panel/Panel.h"

class Switch;

namespace brevant {

class PlacementView;
class Placing;

class ToolboxPanel : public Panel {
    Q_OBJECT

  public:
    ToolboxPanel(Placing& placing, PlacementView& view);

    bool showsPatternSize() const;

  Q_SIGNALS:
    void patternSizeSwitched();
    void safeAreaWanted();

  private:
    Switch* chkShowPatternSize;
};

}  // namespace brevant
