// The settings of the gaps that are selected in the borders designer's drawing.
#pragma once

#include "borders/design/BorderEditing.h"
#include "ui/panel/Panel.h"

class ChoiceGrid;
class NumberField;
class Switch;

namespace borders {

class BorderView;

class GapsPanel : public Panel {
  public:
    GapsPanel(BorderEditing& itsEditing, BorderView& itsView);

    void showDesign();

  private:
    using Setting = Sided<int> GapSettings::*;

    Sided<NumberField*> addPair(const std::string& name, Setting setting, int upper);
    void applyGapParm(const std::function<void(GapBlock&)>& set);
    void showMore();

    BorderEditing& editing;
    BorderView& view;
    Panel* fraSettings;
    ChoiceGrid* btnLineType;
    Sided<NumberField*> numCut, numCurve;
    Switch* chkLock;
};

}  // namespace borders
