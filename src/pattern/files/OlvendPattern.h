// One pattern of a native file: as it was read, as straight lines, and as a path of points. The designers
// that lay patterns out use it, and whoever wants the points of any pattern file.
#pragma once

#include "geometry/curves/Segment.h"
#include "geometry/points/ExtentsTracker.h"
#include "geometry/points/singleSegment.h"
#include "geometry/points/transform.h"
#include "pattern/PlotLine.h"

#include <functional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace platform {
class Picture;
}

class OlvendPattern {
  public:
    OlvendPattern() { placing.resetTransform(); }

    // The pattern

    /// Returns how reading went, for Utils::checkPatternReadResult; after a failure the pattern is empty.
    int readKPFfile(const std::string& path, bool flatten);
    /// Takes segment texts, one a line, instead of what was there or besides it.
    void toObject(std::string_view text, bool reset);
    std::span<const Segment> getPrimitives() const { return primitives; }

    /// Its flat lines as one path: a break wherever one does not start where the last one ended.
    const std::vector<MyPoint>& convertToPoints() const { return path; }
    /// The same as a point list whose first point does not lie to the right of its last.
    std::string getPointList() const;

    // Placing it. Each is worked out from the pattern as it was read.

    /// Moves, scales, turns and moves the pattern when transformPrimsInternal is called.
    void setupTransform(float dx1, float dy1, float dx2, float dy2, float scaleX, float scaleY,
                        float degrees);
    /// Makes the flat lines those of the transformed pattern, its middle at the origin and its longer side 1.
    void transformPrimsInternal();
    ExtentsTracker getNormalizedExtents() const { return getFlatExtents(); }
    /// The pattern itself by the middle and the scale that were found for the transformed one.
    std::vector<Segment> normalizePrims() const;
    /// These again scaled, turned and moved.
    std::vector<Segment> transformNormalPrims(float dx, float dy, float scaleX, float scaleY,
                                              float degrees) const;
    /// The path scaled, turned and moved.
    std::vector<MyPoint> transformPoints(float dx, float dy, float scaleX, float scaleY, float degrees) const;

    // Its flat lines

    ExtentsTracker getFlatExtents() const { return ExtentsTracker::of(path); }
    /// At their own places. Leaves the picture with lines of one pixel.
    void plotFlatAbsolute(platform::Picture& picture, int width, int colour) const {
        plotMyPointAry(picture, path, colour, width);
    }
    struct Dimensions {
        float height = 0, width = 0;
    };
    /// With the longer side 1.
    Dimensions getNormalDims() const;
    /// In that size times a factor, about a place.
    std::vector<PlotLine> getScaledPattern(float factor, float centreX, float centreY) const;

    // Any pattern file at once

    /// Whether it can be read. If not, the user is told.
    static bool patternPreCheck(const std::string& path);
    /// Empty when it cannot be read.
    static std::vector<MyPoint> readKPFtoPoints(const std::string& path);
    /// Of any file that can be imported. Empty when it cannot, which the user has been told; the status of a
    /// native file that cannot be read stands as a number in place of its points.
    static std::string readKPFtoPointString(const std::string& path);
    /// The same of a file that is held in memory.
    static std::string importToPointString(std::string_view fileName, std::string_view data);
    static bool savePointListAsKPF(const std::string& path, std::string_view list);

    // Segments

    static MyPoint getSegmentsCenter(std::span<const Segment> segments);
    static void shiftSegments(std::span<Segment> segments, float dx, float dy);

    // Points

    /// "minimum:maximum:middle", each as "x,y".
    static std::string getExtentsPoints(const std::vector<MyPoint>& points);
    /// "minX,minY,maxX,maxY"
    static std::string getPointAryExtents(const std::vector<MyPoint>& points);
    /// Moves the middle to the origin and makes the longer side 1. Returns the new sides, corners and ends as
    /// tagged text, "ERROR" for points without extent.
    static std::string normalizePoints(std::vector<MyPoint>& points);
    static void plotMyPointAry(platform::Picture& picture, std::span<const MyPoint> points, int colour,
                               int width);
    /// A line from each point to the next, none across a break.
    static std::vector<PlotLine> convertPointsToFlat(std::span<const MyPoint> points);
    static std::vector<singleSegment> convertPointsToSingleSegments(std::span<const MyPoint> points);

    /// What buildPointAry goes by.
    struct PointRules {
        float stitchLength = 0;
        float preserveAngle = 0;  // a turn by more than this, in radians, is kept however close it comes
        /// Gets every point that is stored: the row of the quilt interface.
        std::function<void(MyPoint)> store;
    };
    /// Adds a point to a path that is to be sewn, unless it lies too close to what is there; then it may
    /// replace the last one.
    static void buildPointAry(std::vector<MyPoint>& points, MyPoint point, const PointRules& rules);

    // Points files: one "x,y" a line, such as the lines of a placed border

    static std::vector<MyPoint> readPointsFile(const std::string& path);
    static bool writePointsFile(const std::string& path, std::span<const MyPoint> points, float dx, float dy);

    // As plain text, for the tools of the developers

    /// A heading and one line for each segment, or for each straight line when flattened; then the notice.
    static std::string unEncryptKPFfile(const std::string& path, bool flatten, bool unformatted);
    /// Such a text with curves in place of arcs.
    static std::string removeKpfArcs(std::string_view text);
    /// The pattern as veiled segment texts, "|" between them. A file that is no pattern is refused.
    static std::string recryptKPFfile(const std::string& path);

  private:
    std::vector<Segment> primitives;
    std::vector<MyPoint> path;
    transform placing;
    // Of the transformed pattern.
    MyPoint centre;
    float scale = 1;
};
