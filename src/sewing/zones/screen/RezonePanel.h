// The zone manager's page on which the quilter says where the rest of a quilt begins and how much height is
// left for it.
#pragma once

#include "sewing/zones/rezoning.h"
#include "ui/panel/Panel.h"

class ChoiceGrid;
class NumberField;

class RezonePanel : public Panel {
    Q_OBJECT

  public:
    RezonePanel();

    /// At the first row.
    void begin();
    rezoning::Start start() const { return from; }
    float remainingHeight() const { return remaining; }
    void forgetHeight();

  Q_SIGNALS:
    void startChanged();
    void confirmed();
    void cancelled();

  private:
    void select(rezoning::Start newStart);
    void setRemaining(float height);

    rezoning::Start from;
    float remaining = 0;
    ChoiceGrid* radByZone;
    NumberField* numStart;
    QLabel* lblRemaining;
};
