// Keeps what lies inside a polygon of a path, in the path's own order. The edge-to-edge wizard cuts its rows
// to the fabric with it.
#pragma once

#include "geometry/points/MyPoint.h"

#include <span>
#include <vector>

namespace platform {
class Picture;
}

class KeepInKeepOut {
  public:
    void init(std::span<const MyPoint> polygon) { mask.assign(polygon.begin(), polygon.end()); }
    /// Fewer than three corners hold nothing.
    bool pointInPolygon(MyPoint point) const;

    /// The runs of the path that lie inside the boundary or on it, each to the place where it crosses, with
    /// breaks between them. Only the path's points are tested, so they have to stand close together.
    static std::vector<MyPoint> doPixelClip(std::span<const MyPoint> path, std::span<const MyPoint> boundary);

    // A mask that is a picture: black is masked.

    void maskPrep(const platform::Picture& picture, int pixelsPerInch);
    struct Piece {
        MyPoint start, end;
        bool operator==(const Piece&) const = default;
    };
    /// What is left of a segment, in inches: itself where nothing is masked, nothing when it has no length.
    std::vector<Piece> doMasking(MyPoint from, MyPoint to) const;

  private:
    std::vector<MyPoint> mask;
    const platform::Picture* maskPicture = nullptr;
    int maskScale = 1;
};
