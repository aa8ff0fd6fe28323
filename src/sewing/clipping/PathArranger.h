// Puts the fragments of a trimmed pattern into as few runs as it can: where one ends on a region's outline,
// the needle travels along that outline to the next. An arranger serves one arrangement.
#pragma once

#include "geometry/points/NearestPoints.h"
#include "sewing/clipping/ClipOutline.h"
#include "sewing/clipping/PathTo.h"
#include "sewing/clipping/PathToHighways.h"

#include <optional>

namespace clipping {

class PathArranger {
  public:
    /// No path is empty. `borders` are the outlines as far as they lie within the clip boundary.
    PathArranger(const Paths& sources, Paths fragments, const Paths& borders, const Path& clipBoundary,
                 const ZoneSides& zone = {});

    bool sewRegions = false;  // each outline is sewn once, as far as it may be
    Limits limits;            // of all that is sewn along the outlines
    Paths sewn;               // afterwards: the outlines, as far as they were sewn

    /// The runs. Where two pieces meet, their point stands twice.
    Paths arrangePaths();

    /// For developers: what is left at the current region, the steps so far, and the ends of all paths.
    std::string pathReport() const;

  private:
    struct Entry {
        int fragment = -1;
        int end = 0;  // by which it is entered
    };
    /// The ends at which a run may begin, in the order of the fragments.
    struct Starts {
        std::vector<Entry> entries;
        std::optional<NearestPoints> left;
    };
    struct Region {
        PathTo routes;
        PathToHighways ways = {};
        // Of its outline, which is sewn in passing if that may be done all round.
        Paths toSew = {};
        bool isFree = false;
    };

    void listStarts();
    Stops* stopsOf(const PathInfo& fragment, int end);
    Stop stopAt(Entry entry) const;

    std::optional<Entry> findNearestEnd(const Starts& starts) const;
    bool continueAlongRegion();
    bool takeNearestAlongBorder(const PathToHighways::Groups& groups);
    void takePath(Entry entry);
    void travel(const Path& route);
    void beginRun();
    void listOutlines();
    void sewUnsewnRegions();

    Paths clippedPathPoints;
    std::vector<PathInfo> sourcePaths, clippedPaths;
    std::vector<Region> regions;
    Starts freeStarts, clippedStarts;
    std::vector<int> startIndex;  // of each end, in the one of the two that holds it

    PathInfo::End pen;
    Paths runs;

    /// For the report. A travel names the points that it has added to its run.
    struct Step {
        Entry entry;
        std::size_t run, first, count;
    };
    std::vector<Step> pathList;
};

}  // namespace clipping
