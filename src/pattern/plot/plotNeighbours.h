// What the plot object asks of the floors above it. Each of them hands itself in at plotObject::shared(), and
// takes itself out again when it closes; while nobody is there, nothing is asked.
#pragma once

#include "geometry/MyPoint.h"
#include "pattern/plot/PlotLine.h"

#include <span>
#include <string>
#include <string_view>

/// The sewing screen's progress bar.
class PlacementProgress {
  public:
    virtual ~PlacementProgress() = default;
    /// "SHOW" shows the bar empty and "HIDE" takes it away. Any other text says what is being done, and the
    /// fraction how much of it. The screen is redrawn at once, without letting any input in.
    virtual void setPlacementProgress(std::string_view text, double fraction) = 0;
};

/// Stretches the rows of a pantograph made of block patterns to take up an offset. Stitches are numbered
/// from 1.
class BlockScaling {
  public:
    virtual ~BlockScaling() = default;
    /// "B" when the stretched stitches are drawn and sewn, "M" when they are only sewn, nothing when it is
    /// off.
    virtual std::string scaleType() const = 0;
    /// The scale of the offset is 1 for inches, or the machine units to an inch.
    virtual float scalePoint(float x, int stitch, float offsetScale) const = 0;
    /// Takes the rows as "first,last,first,last|y,y" with the stitches they are made of.
    virtual void loadData(const std::string& rows, std::span<const PlotLine> stitches) = 0;
};

/// Where the pattern of a zoned border lies.
class ZonedBorderPlace {
  public:
    virtual ~ZonedBorderPlace() = default;
    /// Puts the four corners into the first four placement points, clockwise from the upper left one.
    virtual void setMpoints(std::span<MyPoint> placementPoints) const = 0;
};

/// The screen that shows how fast each stitch will be sewn.
class SpeedProfilesScreen {
  public:
    virtual ~SpeedProfilesScreen() = default;
    /// The elements ANGLES, ROUGH, REFINED and SEWING, with an entry for each stitch and ":" between them,
    /// then ANGLELIMITS and SPEEDLIMITS.
    virtual void setData(const std::string& elements) = 0;
    virtual void showModal() = 0;
};
