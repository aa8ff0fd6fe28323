// Finds where the pieces that were cut out of a path lie on it.
#pragma once

#include "geometry/points/NearestPoints.h"

#include <span>
#include <string_view>
#include <vector>

/// Better ones are smaller: of equally near ones the first that runs like the path.
struct PieceFit {
    float distance = noMinimum;  // the sum of the squared distances of the piece's points
    bool reversed = false;
    int offset = 0;

    auto operator<=>(const PieceFit&) const = default;
};

class PieceFinder {
  public:
    /// A path point whose x is 9999999 stands for as many points of a piece as its y says.
    explicit PieceFinder(std::string_view pathList);

    /// The best place for a piece, which never lies across a break. The start of the path, when it is nowhere
    /// near.
    PieceFit findBestPieceOffset(const std::vector<MyPoint>& piece) const;

  private:
    float sumSquaredDistances(int offset, std::span<const MyPoint> piece, float limit) const;
    void tryOffset(int offset, std::span<const MyPoint> piece, bool reversed, PieceFit& best) const;

    std::vector<MyPoint> path;
    NearestPoints places;
    bool hasSkips;
};
