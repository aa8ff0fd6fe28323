// The zones of the holder's design, as the plot object asks for them. The start-up hands one in.
#pragma once

#include "pattern/plot/plotNeighbours.h"

class SewnZones : public DesignZones {
  public:
    std::string makeZones() override;
    std::string showZoneManager(float xOffset, float yOffset) override;
    std::vector<MyPoint> getZoneData(int zoneRow, int zone, float xOffset, float yOffset) override;
    void getPlacementMethod(int zone) override;
    std::string getZoneScreen() override;
    void setDefaultZoneLocks() override;
};
