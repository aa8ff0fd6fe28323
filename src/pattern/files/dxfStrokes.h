// The lines and curves of a DXF drawing, or of one of its blocks, and how they become a path to be stitched.
#pragma once

#include "pattern/files/dxfFrame.h"
#include "pattern/files/ForeignPattern.h"

#include <cstddef>
#include <vector>

namespace dxfCurves {

class Strokes {
  public:
    enum class Kind {
        line,   // its points are those of the file
        curve,  // its ends were worked out and may miss those of its neighbours by a hair
        arc     // the same, and the format does not say in which direction it was drawn
    };

    /// A drawing and all its blocks keep their points in one list. So it is noticed when blocks of blocks
    /// become too much, however small the file.
    explicit Strokes(Places& allPoints) : points(&allPoints) {}

    /// Of a block: whether an insert shows any of it, whose layer may be off.
    bool areShown(bool isLayerOff) const;

    /// Of a block: what is added next stands on the layer of whoever inserts the block.
    bool isOnInsertsLayer = false;

    /// Where to append the points of the next stroke; then close it.
    Places& open();
    /// A stroke of fewer than two points is none, nor is a curve without length.
    void close(Kind kind, const Frame& frame = {});

    /// A block as it stands in the drawing; without what stands on the layer of the insert if that is off.
    void insert(const Strokes& block, const Frame& frame, bool isLayerOff);

    /// The path with y growing downwards. Neighbours that meet are joined, and arcs run the way they go on.
    void appendTo(ForeignPattern& pattern) const;

  private:
    struct Stroke {
        std::size_t begin, end;  // of its points
        Kind kind;
        bool isOnInsertsLayer;
    };

    Place front(std::size_t index) const { return (*points)[strokes[index].begin]; }
    Place back(std::size_t index) const { return (*points)[strokes[index].end - 1]; }
    bool isBackwards(std::size_t index, const Place* last) const;
    /// Ends the stroke with the last point.
    void add(std::size_t begin, Kind kind, bool onInsertsLayer);

    Places* points;
    std::size_t opened = 0;  // where the stroke begins that is open
    std::vector<Stroke> strokes;
};

}  // namespace dxfCurves
