// The mask clipper: keeps what lies inside a polygon of a pattern, or what lies outside, and may travel along
// the polygon from one piece to the next. Load both, then insertIntersections(), setInsideFlags() and
// assembleDataNew(). A stretch that lies on the mask's edge crosses nothing. Clipping regions
// are cut by clipPaths.
#pragma once

#include "geometry/points/singleSegment.h"
#include "regions/maskClipper/KiKoVertex.h"

#include <span>
#include <vector>

class KiKoPolys {
  public:
    using Vertices = std::vector<KiKoVertex>;

    // Loading. Points on a straight run are left out.

    void loadPoly(std::span<const MyPoint> points);
    void loadSegments(std::span<const singleSegment> segments);
    /// Open or closed. One of fewer than three points holds nothing.
    void loadMask(std::span<const MyPoint> points);
    /// The same moved by chance, by less than a thousandth: so that it lies on no line of the pattern.
    void loadTweakedMask(std::span<MyPoint> points);
    /// The mask anew, without crossings; or with each of its points moved by chance.
    void refreshMask();
    void tweakMaskSource();

    // A mask from a pattern: each of its runs is one. refreshMask() takes the one that was loaded.

    void convertPatternToMask();
    /// So many further, or back, as far as there are any.
    void selectMask(int step);
    void loadMaskFromList();

    // Clipping

    void insertIntersections();
    void setInsideFlags(bool keepIn);

    enum class Travel { jumps, alongMask, alongMaskAndOutline };
    /// Each kept piece once and forwards, always the nearest one next; the pattern's end comes last. The ways
    /// along the mask are also drawn on the picture, if there is one.
    std::vector<singleSegment> assembleDataNew(Travel travel, platform::Picture* picture = nullptr);

    /// Along the mask between two crossings of the pattern, the shorter way round; negative when that is
    /// backwards. noMinimum unless both are crossings.
    float getMaskDistance(int fromIdx, int toIdx) const;

    // To look at

    const Vertices& pattern() const { return patternVerts; }
    const Vertices& mask() const { return maskVerts; }
    void plotTrackedSegs(platform::Picture& picture) const;
    void showLinkedVary() const;

  private:
    class Assembly;

    void insertPatPoint(int edge, MyPoint place, float alpha, int maskEdge, float maskAlpha);
    void loadRing(const std::vector<MyPoint>& points);
    void linkMaskHits();
    /// The indexes round the mask, from one of them.
    std::vector<int> ring(int start = 0) const;

    Vertices patternVerts, maskVerts;
    int patternBaseLast = -1, maskBaseLast = -1;
    std::vector<MyPoint> maskSource;
    std::vector<std::vector<MyPoint>> maskList;
    int maskListIdx = 0;

    std::vector<int> maskHits;         // the crossings round the mask
    std::vector<double> hitDistances;  // of each from the mask's first point
    double maskLength = 0;
};
