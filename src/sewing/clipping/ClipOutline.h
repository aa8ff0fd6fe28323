// A closed outline, made ready to cut open paths. The polygon library is no help here: it reverses, reorders
// and splits them. The outline may run either way round and cross itself; inside is what it goes round an odd
// number of times.
#pragma once

#include "sewing/clipping/clipPaths.h"

namespace clipping {

class ClipOutline {
  public:
    /// A stretch that runs this near the outline, in inches, is both inside and outside.
    static constexpr double edgeWidth = 0.001;

    /// Throws as checkPlaces() does.
    explicit ClipOutline(const Path& corners);

    /// Adds what is kept to the pieces, in the path's order and direction and with its very points. The path
    /// is split only where something is taken away.
    void cut(const Path& path, Keep keep, Paths& pieces) const;
    /// Whether keeping out would take something away.
    bool isEnteredBy(const Path& path) const;

  private:
    enum class Place { outside, onEdge, inside };
    struct Side {
        MyPoint from, to;
        Bounds box;  // with room for what only comes near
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

}  // namespace clipping
