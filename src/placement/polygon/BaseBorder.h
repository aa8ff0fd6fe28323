// The border that PolygonPlacement builds around a normalised pattern, and its fitting by hand in the shape
// dialog. Vertices run counter-clockwise with y upwards, from the one with the smallest y (of two, the left).
#pragma once

#include "geometry/points/MyPoint.h"

#include <vector>

class NormalPattern;
struct PolygonSettings;

class BaseBorder {
  public:
    BaseBorder() = default;
    /// All vertices at 0,0.
    explicit BaseBorder(int sides) : built(sides), normal(sides) {}
    BaseBorder(const PolygonSettings& settings, const NormalPattern& pattern);

    /// As it was built or last finalised, and as it has been fitted since: the pattern's ratios refer to
    /// that.
    const std::vector<MyPoint>& baseBorder() const { return built; }
    const std::vector<MyPoint>& normalBorder() const { return normal; }

    /// All that was done to the base border, not one step of it.
    struct Fitting {
        double dScale = 0;  // added to the radius; "on point" and "corner" keep their size
        double dx = 0, dy = 0;
        double rotateAngle = 0;
    };
    /// An edge that stays where getVerticalExtents() found it.
    enum class LockEdge { none, maxY, minY };

    void transformBorder(const Fitting& fitting, LockEdge lockEdge = LockEdge::none);
    void getVerticalExtents();
    /// What the last locked edge took off every y.
    double getVerticalOffset() const { return verticalOffset; }
    /// Whether a change of the radius leaves a border that can still be seen and is not turned over.
    bool allowsScale(double dScale) const;

    void finalizeBorderPoints() { built = normal; }

  private:
    double scaleFor(double dScale) const;

    std::vector<MyPoint> built, normal;
    MyPoint circleCenter;
    double borderRadius = 0;  // 0 for a border that is not scaled
    float refMinY = 0, refMaxY = 0;
    double verticalOffset = 0;
};

/// The radius of the smallest circle around a pattern. Borders lay that circle about the centre of its box.
float getEncompassingCircle(const NormalPattern& pattern);
