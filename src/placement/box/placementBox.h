// One placement of one pattern: the pattern, the method by which it is placed, the points that the quilter
// has marked, and the margins. The placement screen, the matrix design and the edge-to-edge wizard each have
// their own.
//
//     patternToPlace::state.selectedPatternFile = path;
//     box.readPattern(false, false);
//     box.initPlacement("Block", "Fit", width, height);
//     box.moveCorner(touch, "Block", "Fit");
//     placed = box.getPlacedData();             // once for each change
//     box.PlotPattern(picture, placed, {});     // as often as it has to be shown
//
// Lengths are inches. The box does not know the carriage: whoever moves a point reads its position first.
#pragma once

#include "placement/box/patternToPlace.h"
#include "placement/box/PlacementPoints.h"
#include "placement/box/RatioHull.h"

#include <span>
#include <string>
#include <string_view>
#include <vector>

/// How a placed pattern is drawn, in the picture's line width.
struct PlacedLook {
    bool isBlue = true;   // else grey, as one of several
    float dotRadius = 0;  // of the red square on its end and the green dot on its start; 0 for none
};

/// Only draws; placementBox::PlotPattern measures as well.
void drawPlacedPattern(platform::Picture& picture, std::span<const MyPoint> placed, const PlacedLook& look);

class placementBox {
  public:
    /// No pattern is loaded. A screen sets it to forget the one that is.
    bool isEmpty = true;
    /// "One Point", "Two Points", "Block", "Tilted Block", "Four Points", "On Point", "Cube Side", "Triangle"
    /// or "Closed". Without a method the pattern is stretched over the touch points.
    std::string placementMethod;
    /// "Stretch", "Fit", "Start Point", "End Point", "Center Point" or "Block Corner".
    std::string fillMethod;

    // Loading patternToPlace::state.selectedPatternFile. False when that failed: the user has been told, and
    // the box is as it was. A new pattern is placed nowhere before initPlacement or initWithBlock.

    bool readPattern(bool forceFit, bool doClosedLoopEdges);
    /// From the content of such a file.
    bool extractPattern(std::string_view patternData, bool forceFit);

    /// The same in steps, with room for a progress display between them. To change the direction of sewing,
    /// take them again from mrhNormalizePoints or mrhReversePoints on.
    bool readPatternForProg();
    void mrhLoadPattern(bool doClosedLoopEdges);
    void mrhGetConvexHull() { ratioHull.mpcGetConvexHull(); }
    void mrhNormalizePoints() { ratioHull.mpcNormalizePoints(false); }
    void mrhReversePoints() { ratioHull.mpcNormalizePoints(true); }
    void mrhMakeRadialCoordProg(float xArea, float yArea, float fraction, bool forceFit);
    void mrhMakeShortestHull() { ratioHull.mpcMakeShortestHull(); }

    // The pattern. Sizes are a width and a height.

    const PatternCharacterization& analysis() const { return ratioHull.analysis(); }
    std::string getPatternCharacteristics() const { return analysis().getCharacteristics(); }
    std::string MakeReport() const;
    void showPlot() const;
    MyPoint getInitSize() const { return ratioHull.getInitSize(); }
    MyPoint getNormalDims() const { return analysis().getNormalDims(); }
    const ExtentsTracker& getNormalExtents() const { return ratioHull.getNormalExtents(); }
    float getStartXratio() const { return analysis().getStartPointXratio(); }
    float getEndXratio() const { return analysis().getEndPointXratio(); }
    /// Normalised.
    float getPatternThickness() const;

    /// Flips, turns or sizes it within its touch points: see RatioHull::setEditParm.
    void setEditParm(std::string_view command, std::string_view value = {});
    float getRotate() const { return ratioHull.getRotate(); }
    /// "EQ", "HULL" or "TOGGLETRIANGLE". It shows with the next initPlacement.
    void setTriangleMode(std::string_view mode);
    const std::string& getTriangleMode() const { return ratioHull.triangleMode; }

    // The methods

    /// The last ones are remembered in a file, for all boxes together.
    void setPlaceAndFill(std::string placement, std::string fill);
    void readPlacement();
    void writePlacement() const;
    /// Sets them, and the method's touch points in the middle of an area of that size.
    void initPlacement(std::string placement, std::string fill, float width, float height);
    /// Four corners, whatever the methods are.
    void initWithBlock(float width, float height);
    /// Lays the touch points where a designer has laid the pattern out, from where it lies now.
    void loadAltPlacement(std::string_view method, const ExtentsTracker& place, const ExtentsTracker& now);
    /// For the record of use. Without a rotation, the pattern's own.
    std::string getJSONparms(std::string_view rotate) const;

    // The touch points

    const brevant::PlacementPoints& touchPoints() const { return placementPoints; }
    bool isPlaced() const { return placementPoints.isPlaced(); }
    /// The points that loadPlaceBox takes.
    const std::vector<MyPoint>& getPlaceBoxCoords() const { return placementPoints.points(); }
    void loadPlaceBox(std::vector<MyPoint> points) { placementPoints.init(std::move(points)); }
    /// The size of their extents; the lengths of the sides that begin at point 0; the angle of the first.
    MyPoint getCurrentSize() const;
    MyPoint getBoxDims() const;
    float getBoxAngle() const { return placementPoints.getPlacedAngle(false); }

    /// Step 0 selects the method's first node; any other goes round them.
    void setPlacementNode(int step, std::string_view method);
    int selectedNode() const { return selectableNodes[nodeCursor]; }
    /// With "One Point", what of the pattern lies on the quilter's mark.
    MyPoint markedPoint() const;
    /// Whether the next moves take the selected node, wherever the touch is.
    void setPrenloCorner(bool isOn) { placementPoints.prenloCorner = isOn ? selectedNode() : -1; }
    /// Brings the touched point to the carriage. False when the touch takes none.
    bool moveCorner(const PlacementTouch& touch, std::string_view method, std::string_view fill);

    // See PlacementPoints.
    void moveBox(float dx, float dy) { placementPoints.moveBox(dx, dy); }
    void setBox(std::span<const MyPoint> corners, std::string_view flipCode, bool quickExit);
    void setTouchPointsForTwoPoints(MyPoint start, MyPoint end);
    void moveTwoPoints() { placementPoints.moveTwoPoints(); }
    void copyPlacement() { placementPoints.copyPlacement(); }
    void rotatePlacementBox(float degrees) { placementPoints.getRotatedPlacementBox(degrees); }

    // Margins. They lie within the outline, and are never positive.

    /// "SET" and "INCR" take both values; "LOCKH" and "LOCKV" add one and make the other margin the same;
    /// "LOCK" makes the horizontal one the vertical one; "CLEAR".
    void setMargins(std::string_view command, float h = 0, float v = 0);
    /// The horizontal and the vertical one.
    MyPoint getMargins() const { return {hMargin, vMargin}; }
    /// The touch points less the margins. Whatever needs it asks anew, so it is never out of date.
    std::vector<MyPoint> makeMarginBox() const;

    // What is sewn: points with their breaks, none when nothing is placed

    std::vector<MyPoint> getPlacedData() const { return applyPlacementEnvelope(placementMethod, fillMethod); }
    /// "TOP" or "BTM". Nothing of a pattern without edge points.
    std::vector<MyPoint> getClosedData(std::string_view half) const;
    std::vector<MyPoint> applyPlacementEnvelope(std::string_view method, std::string_view fill) const;
    /// "PATTERN"; or as closed lines "DITCH", the outline, and "MARGINS".
    std::vector<MyPoint> getPointsList(std::string_view what) const;

    /// Finds what the three below tell.
    void measurePlaced(std::span<const MyPoint> placed);
    /// Whether all lines lie in the safe area.
    bool inBounds() const { return isInBounds; }
    const ExtentsTracker& getPlacedExtents() const { return plotExtents; }
    MyPoint getPlacedSize() const { return {plotExtents.getWidth(), plotExtents.getHeight()}; }

    // Drawing, on a picture in inches

    /// Measures and draws what getPlacedData has given.
    void PlotPattern(platform::Picture& picture, std::span<const MyPoint> placed, const PlacedLook& look);
    /// Nothing without margins.
    void plotMarginBox(platform::Picture& picture, int colour, int drawWidth) const;
    void plotPlaceBox(platform::Picture& picture, float radius, std::string_view method,
                      bool ringsSelectedNode) const;
    void plotHulls(platform::Picture& picture) const { ratioHull.plotHulls(picture, makeMarginBox()); }

  private:
    bool load(patternToPlace::Source source, bool forceFit, bool doClosedLoopEdges);
    brevant::PlacementPoints::Ends getEndPointMarks() const;
    bool hasMargins() const { return hMargin != 0 || vMargin != 0; }

    patternToPlace::Source pending;  // between the first two steps of loading
    RatioHull ratioHull;
    brevant::PlacementPoints placementPoints;
    float hMargin = 0, vMargin = 0;
    std::vector<int> selectableNodes{0};
    std::size_t nodeCursor = 0;
    ExtentsTracker plotExtents;
    bool isInBounds = false;
};
