// The placement as the floors below it ask for it: the plot object when it takes another pattern, and whoever
// is about to place anew. The wiring hands it in.
#pragma once

#include "pattern/plot/plotNeighbours.h"
#include "placement/box/placementExtras.h"

class PlacementService final : public PatternPlacement, public PlacementExtras {
  public:
    /// Hands itself in, and the zoned border with it, until it is destroyed.
    void connect();
    ~PlacementService() override;

    std::string placementMethod() const override;
    void setMethods(const std::string& placementMethod, const std::string& fillMethod) override;
    void pointsInit() override;
    void unlockZone() override;
    void initEndPoints() override;

    bool isCompensated() const override;
    bool nudgesActive() const override;
    void afterPlacementReset() override;
};
