// The outline of a placement, split into points that the quilter pulls to where the edge really lies on the
// fabric. Its corners never move. A section is the side from one corner to the next; its points keep their
// stations, their distances along the straight side, and move only across it. One section is worked on at a
// time. Before a border is loaded nothing does anything. FabricCompensation carries the pattern along.
#pragma once

#include "geometry/shapes/pointSegment.h"
#include "pattern/PlotLine.h"

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

class CompensationBorder {
  public:
    /// Begins anew, with section 0 selected and none hidden. The ghost points never move: the first four are
    /// a box round everything, the others tell where the sides of a border's corner squares would meet its
    /// outline. These count for the types "borders", "borders left" and "borders right".
    void loadBorder(std::span<const MyPoint> corners, std::span<const MyPoint> ghost, float splitLength,
                    std::string_view patternType);
    /// The same for the type "pattern", which has no ghost points; it is grown a little, to hold all
    /// stitches.
    void loadBorderArray(std::span<const MyPoint> corners, float splitLength);
    bool isLoaded() const { return !compBorder.empty(); }

    /// The sections that cannot be selected: "2,6".
    void setHideSegs(std::string_view sections);
    /// To the next section for 1, the one before for -1, the same again for 0.
    void selectMajorBorder(int step);
    int selectedSection() const { return selSection; }

    // Shaping the selected section. A measured point that does not lie beside it changes nothing.

    /// Pulls the point at the nearest station level with the measured one. The others follow in straight
    /// spans, unless `smooth` says that smoothing comes next.
    void setAnchorPoint(float x, float y, bool smooth = false);
    /// Takes back the last anchor or arc.
    void removeLastAnchor();
    void clearAllAnchors();
    /// An arc that is as high in its middle as the measured point. It takes the place of the anchors.
    void makeArc(float x, float y);
    /// A curve through the anchors, the rounder the larger the factor, from 0 to 0.5. False without an
    /// anchor.
    bool applySmoothing(float smoothFactor);
    bool refreshSmooth(float smoothFactor) { return applySmoothing(smoothFactor); }
    bool setSmooth(float x, float y, float smoothFactor);

    // The border as it is now

    const std::vector<MyPoint>& points() const { return compBorder; }
    /// As a point list.
    std::string getCompBorder() const;
    /// As a closed chain.
    std::vector<PlotLine> loadBorder2() const;
    /// The indexes of the corners: "0,11,22,33".
    std::string getAnchors() const;
    /// Those of the selected section's corners and anchors.
    std::string getSortedAnchors() const;
    /// Its marks, and its anchors in the order in which they were set: "SpppPpS   14".
    std::string getAnchorInfo() const;

    /// Keeps the points, also beyond the next loading.
    void fabCompPreserve() { preservedBorder = compBorder; }
    /// Puts them back. When the border has another number of points by now it stays as it is, the quilter is
    /// told, and the answer is false: there is no compensation any more.
    bool fabCompRestore();

    // Drawing

    /// The outline as it was loaded.
    void drawBorderLines(platform::Picture& picture) const;
    void plotAll(platform::Picture& picture, bool plotSelected) const;
    void plotCompBorderPoints(platform::Picture& picture) const;
    void plotSelectedBorder(platform::Picture& picture) const;
    /// The perpendiculars between which the selected section takes measured points.
    void plotBoundaries(platform::Picture& picture) const;

  protected:
    /// The sides by which a pattern point is told: those of the border, the ghost box, and ties across the
    /// corner squares. They keep their numbers however the border moves.
    std::vector<pointSegment> makeBorderSides() const;

  private:
    enum class Mark : char { free = 'p', corner = 'S', anchor = 'P' };
    struct Tie {
        int corner = 0;
        int point = 0;
    };
    struct Chord;
    /// Of a section, before an anchor or an arc was added.
    struct Shape {
        int section = 0;
        std::vector<MyPoint> points;
        std::vector<Mark> marks;
        std::vector<int> anchors;
    };

    void keepShape();
    void splitBorder();
    void findTies(std::string_view patternType);
    void loadSectionAnchors();
    void rebuildSection();
    std::vector<int> fixedPoints() const;
    Chord chord() const;

    // Indexes run one beyond the last point, where the closing section ends at the first again.
    int compCount() const { return static_cast<int>(compBorder.size()); }
    int selStart() const { return majorStarts[selSection]; }
    int selEnd() const { return majorStarts[selSection + 1]; }
    MyPoint pointAt(int index) const { return compBorder[index % compCount()]; }
    Mark markAt(int index) const { return pointMarks[index % compCount()]; }

    std::vector<MyPoint> idealBorder;
    std::vector<MyPoint> ghostPoints;
    float spacing = 1;
    std::vector<MyPoint> compBorder;
    std::vector<Mark> pointMarks;
    std::vector<int> majorStarts;  // the index of each corner, then that beyond the last point
    std::vector<Tie> ties;
    std::vector<int> hideSegs;
    int selSection = 0;
    std::vector<int> anchorList;  // of the selected section, the newest last
    std::vector<Shape> earlier;
    std::vector<MyPoint> preservedBorder;
};
