// Closed outlines, made ready to cut open paths. The polygon library is no help here: it reverses, reorders
// and splits them. Together they are one area: inside is what any of them goes round. They may run either way
// and cross themselves.
#pragma once

#include "sewing/clipping/clipPaths.h"

namespace clipping {

class ClipOutline {
  public:
    /// Throws as checkPlaces() does. Outlines without an area are passed over.
    explicit ClipOutline(const Paths& outlines);

    /// Adds what is kept to the pieces, in the path's order and direction and with its very points. The path
    /// is split only where something is taken away. Of what is left over there, fragments are dropped.
    void cut(const Path& path, Keep keep, Paths& pieces) const;

  private:
    enum class Place { outside, onEdge, inside };
    struct Side {
        MyPoint from, to;
        Bounds box;  // with room for what only comes near
        int outline;
    };

    std::size_t bandAt(double y) const;
    /// False when no side comes near the line. Otherwise the fractions of its way, in order and with 1 as the
    /// last, between which it stays in one place.
    bool findTurns(MyPoint from, MyPoint to, std::vector<double>& turns) const;
    Place placeAt(MyPoint from, MyPoint to, double fraction) const;

    Bounds box;
    std::vector<std::vector<Side>> bands;  // level strips of the box, each with the sides that reach it
    double bandsPerInch = 0;
};

/// What everything that is sewn has to keep to.
struct Limit {
    ClipOutline area;
    Keep keep;
    Paths sewn = {};  // the outlines that were sewn when it was applied: once is enough
};
using Limits = std::vector<Limit>;

/// What is left of a way along an outline. Where a closed one begins is no cut.
Paths piecesWithin(const Limits& limits, const Path& way);
/// Whether that is all of it.
bool isWithin(const Limits& limits, const Path& way);

}  // namespace clipping
