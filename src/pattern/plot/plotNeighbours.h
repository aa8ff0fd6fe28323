// What the plot object asks of the floors above it. Each of them hands itself in at plotObject::shared(), and
// takes itself out again when it closes; while nobody is there, nothing is asked.
#pragma once

#include "geometry/points/MyPoint.h"
#include "pattern/PlotLine.h"

#include <span>
#include <string>
#include <string_view>
#include <vector>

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
    /// Notes where in the border the loaded pattern lies, so that it can follow every change of its place.
    virtual void ratioizePattern(std::span<const PlotLine> pattern) = 0;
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

/// The placement of the loaded pattern.
class PatternPlacement {
  public:
    virtual ~PatternPlacement() = default;
    // The methods of the sewing settings, such as "Four Points" with "Stretch".
    virtual std::string placementMethod() const = 0;
    virtual void setMethods(const std::string& placementMethod, const std::string& fillMethod) = 0;
    /// Starts to capture points for these methods.
    virtual void pointsInit() = 0;
    /// Lets the width and the height of a zone go.
    virtual void unlockZone() = 0;
    /// Looks for the end points of the stitches anew.
    virtual void initEndPoints() = 0;
};

/// The zones in which a design is sewn that is larger than the safe area. Zone rows and the zones in them are
/// numbered from 0.
class DesignZones {
  public:
    virtual ~DesignZones() = default;
    /// Cuts the design into zones that fit the safe area, while no set-up of that may start: "OK", or
    /// "REDO" when it has to be done again.
    virtual std::string makeZones() = 0;
    /// Lets the user look through the zones and choose the one to go on with, which is the current one then:
    /// "OK", or "OK*" when a zone setting was changed. Any other answer means that nothing was chosen, and
    /// nothing has changed.
    virtual std::string showZoneManager(float xOffset, float yOffset) = 0;
    /// The patterns of a zone as one path with breaks.
    virtual std::vector<MyPoint> getZoneData(int zoneRow, int zone, float xOffset, float yOffset) = 0;
    /// Sets the placement and the fill method of a zoned border for one of its zones.
    virtual void getPlacementMethod(int zone) = 0;
    /// The file with the instructions for the current zone: "Zone - Next Right.txt".
    virtual std::string getZoneScreen() = 0;
    virtual void setDefaultZoneLocks() = 0;
};
