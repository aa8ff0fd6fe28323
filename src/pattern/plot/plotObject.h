// The pattern that is about to be sewn, from its loading to the table of moves that the carriage follows.
// Designers load it, the placement engine places it, the sewing screen draws it and the sewing run exports
// it: they all meet at plotObject::shared(). It holds what they share; the work is done by the files beside
// it.
//
// Lines and corners are in inches. Where a procedure takes the name of an array, the names are those that
// stand beside the arrays below; it does nothing for one that it does not know.
#pragma once

#include "geometry/transform.h"
#include "pattern/plot/plotNeighbours.h"
#include "pattern/plot/SegmentArray.h"

#include <string>
#include <string_view>
#include <vector>

namespace platform {
class Picture;
}

/// What the quilting settings tell about the stitches.
struct StitchReport {
    int stitches = 0;
    int sections = 0;
    double length = 0;        // in inches, to 2 decimals
    double averageSpeed = 0;  // at the last export, to 2 decimals
};

class plotObject {
  public:
    static plotObject& shared();

    SegmentArray aryA;        // "a": the pattern as loaded
    SegmentArray aryB;        // "b": the pattern as placed
    SegmentArray aryC;        // "c": whatever is worked on in between
    SegmentArray stitchAry;   // "stitches": a line for each stitch
    SegmentArray border1Ary;  // "border1": the outline of the placement
    SegmentArray border2Ary;  // "border2": the line sewn in the ditch

    // Numbered from 1 by those who capture them: point 1 is the first one here.
    std::vector<MyPoint> placementPoints;
    transform placementTransform;
    PlotLine safeArea;    // its lower and its upper corner
    PlotLine baseBorder;  // two corners of the block into which a slice is placed
    float fixedBlockWidth = 0, fixedBlockHeight = 0;
    bool patternLeftToRight = false;
    std::string noctenStitches;  // the pattern as the clipping regions trimmed it; empty without any

    // Settings of the placement
    float patternMarginWidth = 0, patternMarginHeight = 0;
    float trianglePatternMargin = 0, triangleBorderMargin = 0;
    float polyBorderMargin = 0;
    bool freezeEnds = false;
    bool endPointReset = false;
    bool customerReverseFlag = false;
    bool swReverseFlag = false;

    // Settings of the display. Lines take turns in the two colours, so that one sees where each ends.
    platform::Picture* destObj = nullptr;  // nothing is drawn without one
    int stitchColor1 = 0, stitchColor2 = 0;
    int drawingWidth = 1;
    bool plotGridFlag = false;
    bool showtrims = false;

    PlacementProgress* placementProgress = nullptr;
    BlockScaling* blockScaling = nullptr;
    ZonedBorderPlace* zonedBorderPlace = nullptr;
    SpeedProfilesScreen* speedProfilesScreen = nullptr;

    // Arrays

    /// Empties everything but "c" and the settings.
    void init();
    /// Gives the memory of "a", "b", "c" or "s", the stitches, back; that of all four for "all".
    void dispose(std::string_view name);
    /// From "a" to "b" and back, from "s", the stitches, to either, or from "c" to "b".
    void copyArray(std::string_view source, std::string_view target);
    /// Of "a", "b" or "stitches".
    int getArraySize(std::string_view name) const;
    /// A line of "a", numbered from 1.
    PlotLine getAary(int number) const;

    /// Finds out whether "a" runs from left to right.
    void setPatternDirFlag();
    void loadBaseBorder(float x1, float y1, float x2, float y2);
    void setFixedBlockDims(float width, float height);

    /// Looks through any array but "c" anew, in upper or lower case.
    void evaluateAry(std::string_view name);
    /// What is known of "a", "b", "border1" or "stitches", in upper or lower case. "b" is looked through
    /// anew each time.
    const sectionInfo& GetExtents(std::string_view name);
    StitchReport stitchReport() const;

  private:
    double averageSpeed = 0;
};
