// A button that shows how well a design fits the machine: one of three lamps, and a word for those who cannot
// tell them apart.
#pragma once

#include "panto/designer/handOff.h"

#include <QPushButton>

class TrafficLight : public QPushButton {
  public:
    TrafficLight();
    void setLight(handOff::Grade::Light light);

  private:
    void paintEvent(QPaintEvent* event) override;

    handOff::Grade::Light trafficState = handOff::Grade::off;
};
