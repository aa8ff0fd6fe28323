// What a quilter has added to the placement of a pattern. It would be lost with another placement, so whoever
// is about to place anew asks here first.
#pragma once

#include <string>

/// The placement of the pattern that is about to be sewn.
class PlacementExtras {
  public:
    /// Whether the pattern follows points that were measured on the fabric.
    virtual bool isCompensated() const = 0;
    /// Whether an end of the stitches has been moved.
    virtual bool nudgesActive() const = 0;
    /// Takes back what was added to the placement.
    virtual void afterPlacementReset() = 0;

  protected:
    ~PlacementExtras() = default;
};

namespace placementExtras {

struct State {
    PlacementExtras* screen = nullptr;  // handed in at start-up
};
inline State state;

}  // namespace placementExtras

namespace Utils {

/// Three letters, "T" for what there is: fabric compensation, clipping regions, moved end points.
std::string getPlacementExtrasCode();

/// True when the user wants to keep the placement: then the caller stops. Otherwise everything added to it is
/// gone. `alsoLost` names what else the caller would take, if there is any.
bool confirmPlacementReset(const std::string& alsoLost = {});
/// The question alone, for a dialog that may yet be cancelled.
bool keepsPlacement(const std::string& alsoLost = {});

}  // namespace Utils
