// The pattern that is about to be sewn, from its loading to the table of moves that the carriage follows.
// Designers load it, the placement engine places it, the sewing screen draws it and the sewing run exports
// it: they all meet at plotObject::shared(). It holds what they share; the work is done by the files beside
// it.
//
// Lines and corners are in inches. Where a procedure takes the name of an array, the names are those that
// stand beside the arrays below; it does nothing for one that it does not know.
#pragma once

#include "geometry/points/transform.h"
#include "pattern/plot/moveTable.h"
#include "pattern/plot/plotNeighbours.h"
#include "pattern/plot/SectionLabels.h"
#include "pattern/plot/SegmentArray.h"

#include <array>
#include <span>
#include <string>
#include <string_view>
#include <utility>

class PictureBox;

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

/// What a finger means on a pattern whose sewing order is edited.
struct SewingOrderMark {
    enum Type { nothing = 0, section = 1, sectionNumber = 2, trim = 3 };
    Type meType = nothing;
    int meNumber = 0;
};

class plotObject {
  public:
    static plotObject& shared();
    plotObject();

    SegmentArray aryA;        // "a": the pattern as loaded
    SegmentArray aryB;        // "b": the pattern as placed
    SegmentArray aryC;        // "c": whatever is worked on in between
    SegmentArray stitchAry;   // "stitches": a line for each stitch, as prints and exports take them
    SegmentArray border1Ary;  // "border1": the outline of the placement
    SegmentArray border2Ary;  // "border2": the line sewn in the ditch

    // Numbered from 1 by those who capture them: point 1 is the first one here.
    std::array<MyPoint, 1000> placementPoints;
    transform placementTransform;
    PlotLine safeArea;    // two opposite corners
    PlotLine baseBorder;  // two corners of the block into which a slice is placed
    float fixedBlockWidth = 0, fixedBlockHeight = 0;
    bool patternLeftToRight = false;
    std::string noctenStitches;  // the pattern as the clipping regions trimmed it; empty without any

    // Settings of the placement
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
    PatternPlacement* patternPlacement = nullptr;
    DesignZones* designZones = nullptr;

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

    /// Looks through any of the arrays anew. Here and below, names may be in upper or lower case.
    void evaluateAry(std::string_view name);
    /// What is known of any of them. "b" is looked through anew each time.
    const sectionInfo& GetExtents(std::string_view name);
    StitchReport stitchReport() const;

    // Loading. Every pattern becomes "a" and takes the place of the one before; what is placed and cut stays
    // until the next placement, which also notices by itself that the pattern is another. Points that repeat
    // and breaks make no line, and what goes beyond the largest array is left out.

    /// Takes the flat lines over, which lose their fragments.
    void loadArray();
    void loadPointArray(std::span<const std::string> points);
    /// Closes small gaps, and tells the user when it is too large.
    void loadMyPointArray(std::span<const MyPoint> points);
    /// Into "a", "b" or "c".
    void loadPointsList(std::string_view name, std::string_view list);
    // Line by line: the first one begins a pattern, the last one completes it.
    void initAary() { aryA.lines.clear(); }
    void addAarySegment(const PlotLine& line);
    void finishAary();

    /// A pattern that fits into the safe area: scaled and centred to be looked at. False, after a message,
    /// when it has no extent.
    bool loadNonZoneData(std::span<const MyPoint> points);
    /// A zone of a larger design, with the zone's own offsets unless the earlier ones are kept. An empty zone
    /// also takes away what was placed and cut before.
    void loadZoneData(int zoneRow, int zone, float xOffset, float yOffset, bool keepOffsets);
    /// The lines that loading that zone with the offsets as they are would give.
    std::vector<PlotLine> zoneLines(int zoneRow, int zone) const;
    /// Sets the methods by which the current zone is placed.
    void loadZoneScreen();
    /// Cuts the design into zones and shows them. The answer is that of DesignZones.
    std::string openZoneManager();
    float zoneOffsetX = 0, zoneOffsetY = 0;

    // Placing

    /// The steps apply in the order in which they are set.
    void resetTransform() { placementTransform.resetTransform(); }
    void SetTranslateMatrix(double dx, double dy) { placementTransform.SetTranslateMatrix(dx, dy); }
    /// About the origin, like the rotations.
    void SetScaleMatrix(double sx, double sy) { placementTransform.SetScaleMatrix(sx, sy); }
    void SetRotateMatrixDeg(double degrees) { placementTransform.SetRotateMatrixDeg(degrees); }
    void setRotateMatrixRad(double radians) { placementTransform.SetRotateMatrix(radians); }
    /// Applies all steps, from "a" to "b", from "border1" to "border2", or once more to "b".
    void doTransform(std::string_view source, std::string_view target);
    /// Copies the stitches to the second border, for exactly "Stitches" and "Border2".
    void move(std::string_view source, std::string_view target);
    /// Moves "a" into the middle of the safe area; the second one also makes it fill nine tenths of it.
    void centerAry();
    void centerScaleAry();

    /// Moves a captured corner that is the same as the one before it. Corners are numbered from 1.
    void checkPoints(int i, int j);
    /// The sides of a box on which one of the four captured corners lies outside, as bits of boxSides.h.
    int blockSafeAreaCheck(float minX, float minY, float maxX, float maxY);

    // Stitches

    void loadArea(float x1, float y1, float x2, float y2) { safeArea = {x1, y1, x2, y2}; }
    float getSafeX() const { return safeArea.x2; }
    float getSafeY() const { return safeArea.y2; }

    /// Cuts any of the arrays into stitches. What lies outside the safe area is cut off; without the clip
    /// nothing is cut at all, and every line is a stitch. An empty pattern leaves no stitch, an empty border
    /// those that were there. The borders are cut without a progress bar.
    void stitcheTate(std::string_view name, bool showProgress, bool doSafeAreaClip);
    void makeStitches(const SegmentArray& array, bool showProgress, bool doSafeAreaClip);
    /// Cuts the placed pattern anew when clipping regions trimmed it. False without any.
    bool performKiKo();
    /// Appends what lies within the safe area, or just outside, as one stitch. Look through "stitches" anew
    /// behind the last one.
    void clipThenAddToStitches(float x1, float y1, float x2, float y2, int colour);

    /// The sides on which the last pattern left the safe area, as bits of boxSides.h. The first one forgets
    /// them.
    int clipOK();
    int preClipCheck() const { return safeAreaClipFlags; }
    void clipInit() { safeAreaClipFlags = 0; }

    /// Where the first stitch starts, in whole units of which there are so many to an inch.
    std::pair<int, int> getStitchStartPoint(double factorX, double factorY) const;

    /// Shares a delay of 4000 out among the stitches, for exactly "Stitches".
    void setDelay(std::string_view name);
    void clearDelay() { stitchDelay = 0; }
    int stitchDelay = 0;

    // Sewing

    /// Fills the table from the stitches. Speeds are those of speedSource.h; the factors are machine units to
    /// an inch. The last stitch of a section may become longer.
    void exportForSew(MoveTable& table, float factorX, float factorY);
    /// Shows how fast a machine that smooths its stitches will sew each one; for "RESET" it only gives the
    /// screen that is open the new speeds.
    void setSpeedSMOOTH(std::string_view mode);
    /// Tells the block scaling which rows the stitches form.
    void analyzeForScaling();

    // Display

    /// The area in which the carriage may sew, with its grid.
    void plotArea();
    void plotGrid(float x1, float y1, float x2, float y2);
    void plotAreaBold();
    /// One side of it: 0 left, 1 bottom, 2 right, 3 top.
    void plotBoldLine(int side);
    /// Takes away what was drawn above the kept picture.
    void clearDisplay();
    /// Takes the kept picture away.
    void clearPicture();

    /// The sections in the order in which they are sewn.
    void plotA() { plotArray(aryA); }
    void plotB() { plotArray(aryB); }
    void plotArray(SegmentArray& array);
    void plotSection(const SegmentArray& array, int number);

    /// Single stitches in turning colours with the ends of the pattern, or all in grey or green.
    void plotStitches(bool showStitches, bool forceGreen);
    void plotEndPoints();
    void plotSingleEndPoint(float x, float y, int colour, double size, bool isFilled);
    /// A stitch that was just sewn, numbered from 1.
    void plotSingleStitch(int number);
    /// Fits a box into a width and a height in twips and draws the stitches in it.
    void plotMyStitches(PictureBox& box, double width, double height);

    // Sewing order of "a", "b" or "stitches". Sections are numbered from 1 in the order of their lines, and
    // so is the trim behind each.

    int getNumberOfSections(std::string_view name);
    /// Draws the sections in the order of their lines; places that were swapped are forgotten. The marks
    /// below are those of this drawing, the numbers at a fraction of their section's length.
    void poDrawOptimization(std::string_view name, double locScale);
    /// One of the numbers, or trims, can be ringed.
    void drawSectionNumbers(std::string_view name, int highlighted);
    void drawTrims(int highlighted);
    void poDrawSingleSection(std::string_view name, int number);
    SewingOrderMark isItMe(std::string_view name, float x, float y);
    /// Draws the pattern as it is sewn, the faster the greater `speedIncr`, from 0 to 5. It can ask at every
    /// trim whether to close it.
    void poAnimateStitching(std::string_view name, int speedIncr, bool breakAtTrim);

    /// Gives a section another place in the sewing order, in exchange for its own.
    void poSwapSectionNumbers(std::string_view name, int number, int newPlace);
    /// Puts the lines in that order.
    void poUpdateSequenceOrder(std::string_view name);
    /// A section that is turned round can join its neighbours. Returns its number, or that of the last
    /// section when there are no longer so many.
    int poReverseSection(std::string_view name, int number);
    void poReverseAll(std::string_view name);
    /// Joins the sections before and behind a trim by a line; the second one joins them all. A full array
    /// takes no more lines.
    void removeTrim(std::string_view name, int number);
    void poRemoveAllTrimLines(std::string_view name);

  private:
    SegmentArray* find(std::string_view name);
    SegmentArray* findSewn(std::string_view name);  // only those whose sewing order can be changed
    void patternLoaded();
    void moveToMiddle(double scale);
    void showProgress(std::string_view text, double fraction) const;

    SectionLabels sectionLabels;
    int safeAreaClipFlags = 0;
    double averageSpeed = 0;
};
