// The page of the placement screen that measures between two places of the needle, keeps such lines as marks,
// and sends the carriage to their ends and their middle.
#pragma once

#include "geometry/points/MyPoint.h"
#include "ui/panel/Panel.h"
#include "ui/pictureMarks.h"

#include <vector>

class ButtonGrid;
class NumberField;
class QAbstractButton;
class QLabel;

namespace brevant {

class PlacementView;

class RulerPanel : public Panel {
  public:
    explicit RulerPanel(PlacementView& itsView);

    /// Whether the ruler lies over the drawing.
    void updateRulerLines(bool isInUse);
    /// Those that take its two ends, for the handle bars.
    std::vector<QAbstractButton*> pointButtons() const;

  private:
    void takeEnd(MyPoint& which);
    void askLength();
    void markIt();
    void showRulerValues();
    void moveCarriage(MyPoint target, const char* whatHappens);
    MyPoint centre() const;

    PlacementView& view;
    MyPoint start, end;
    LineMark linRuler, linCrossHair, linMoveMachine;
    ButtonGrid* btnRuler;
    NumberField* lblRuler;
    QLabel* lblRulerEndPoints;
};

}  // namespace brevant
