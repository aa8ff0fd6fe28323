// A pattern held against one envelope, without a shell between them: the simpler kin of the ratio hull.
#pragma once

#include "placement/box/radialCoordinates.h"

#include <optional>
#include <utility>

class RadialPlacement {
  public:
    /// Convex, counter-clockwise with y upwards, and closed: its last point is its first.
    std::vector<MyPoint> envelopePoints;

    void loadPattern(std::vector<MyPoint> pattern) { patternParts = std::move(pattern); }
    void ratioizePattern() { ratios = makeRadials(corners(), patternParts); }

    /// In the envelope as it is now. Nothing for a break.
    std::optional<MyPoint> getPoint(std::size_t index) const {
        if (index >= ratios.size()) return {};
        const auto point = mapRadials(corners(), std::span(ratios).subspan(index, 1));
        return point.empty() || isPenUp(point[0]) ? std::nullopt : std::optional(point[0]);
    }

  private:
    std::span<const MyPoint> corners() const {
        return std::span(envelopePoints).first(envelopePoints.empty() ? 0 : envelopePoints.size() - 1);
    }

    std::vector<MyPoint> patternParts;
    std::vector<RadialCoord> ratios;
};
