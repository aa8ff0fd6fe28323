// The part of a job that is cut into sheets, as a finger drags its corners, its edges or the whole of it.
#pragma once

#include "io/printing/PrintJob.h"

namespace PrintHandler {

/// The edges that a finger holds: one, the two of a corner, or all.
struct GrabHandle {
    bool left = false, top = false, right = false, bottom = false;

    int edgeCount() const { return left + top + right + bottom; }
    bool operator==(const GrabHandle&) const = default;
};

class PrintWindow {
  public:
    /// How near a finger has to come to an edge, and how near two edges may come to one another.
    static constexpr double reach = 2;

    /// It begins as all of its bounds.
    explicit PrintWindow(const Area& limits) : bounds(limits), window(limits) {}

    const Area& area() const { return window; }
    GrabHandle hitTestWindow(double x, double y) const;
    /// A step that would reach the bounds or make the window too small is left out, across and down each for
    /// itself.
    void moveWindowEdges(GrabHandle handle, double dx, double dy);

  private:
    Area bounds, window;
};

}  // namespace PrintHandler
