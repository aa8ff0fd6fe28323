// Fabric compensation of whatever is placed: hands its outline and its stitches to the compensation, and
// makes the bent pattern the stitches. The sewing screen's panel goes
//
//     readFabCompResolution(); fabCompStart(); fabCompDrawBorderLines(); fabCompLoadPattern();
//     an adjustment, fabCompTransform() and the two drawings, as often as the quilter likes;
//     fabCompAccept(); stitchSupport::plotPlacedPattern(true);
#pragma once

#include "placement/shaped/fabric/FabricCompensation.h"
#include "sewing/placing/fingerprint.h"

#include <span>
#include <string>
#include <vector>

class FabricPlacing {
  public:
    static FabricPlacing& shared();

    FabricCompensation fabricCompensation;
    int fabCompPointsPerInch = 1;  // along the outline: 1 to 4

    /// From its file, which is written anew when it holds nothing of use.
    void readFabCompResolution();

    /// Begins with the outline that the job and the placement method have, without any adjustment.
    void fabCompStart();
    /// Takes the stitches as they stand for the pattern.
    void fabCompLoadPattern();

    // Adjustments: see CompensationBorder.

    void fabCompSelectBorder(int step) { fabricCompensation.selectMajorBorder(step); }
    void fabCompSetAnchor(float x, float y) { fabricCompensation.setAnchorPoint(x, y); }
    void fabCompMakeArc(float x, float y) { fabricCompensation.makeArc(x, y); }
    bool fabCompSetSmooth(float x, float y, float factor) {
        return fabricCompensation.setSmooth(x, y, factor);
    }
    bool fabCompRefreshSmooth(float factor) { return fabricCompensation.refreshSmooth(factor); }
    bool fabCompApplySmoothing(float factor) { return fabricCompensation.applySmoothing(factor); }
    void fabCompRemoveLastAnchor() { fabricCompensation.removeLastAnchor(); }
    void fabCompClearAllAnchors() { fabricCompensation.clearAllAnchors(); }
    /// Has the pattern follow them.
    void fabCompTransform() { fabricCompensation.transformPattern(); }

    // Drawing

    void fabCompDrawBorderLines(platform::Picture& picture) const {
        fabricCompensation.drawBorderLines(picture);
    }
    /// With the selected section, on a picture that is cleared first; or the outline alone.
    void fabCompPlotBorder(platform::Picture& picture, bool plotSelected) const;
    void fabCompPlotPattern(platform::Picture& picture) const {
        fabricCompensation.plotTransPattern(picture);
    }

    // The result

    /// The adjusted outline as a point list.
    std::string getFabCmpBorder() const { return fabricCompensation.getCompBorder(); }
    /// Cuts the bent pattern into stitches.
    void fabCompGetCompensation() const;
    /// The same, and from now on the compensation is in force.
    void fabCompAccept() const;

    /// Whether the placed pattern is another one by now, such as the next row of a zone.
    bool isBehindPlacement() const;
    /// Carries the adjustments over to it; the stitches have to be its plain ones. False when its outline is
    /// another one too.
    bool followPlacement();

  private:
    /// What the compensation is started with.
    struct Outline {
        std::vector<MyPoint> corners;
        std::vector<MyPoint> fixedPoints = {};
        std::string patternType = "pattern";
        std::string hiddenSections = {};

        bool operator==(const Outline&) const = default;
    };

    static Outline outlineOfJob();
    static Outline fabCompInit();
    static Outline fabCompInitZone();
    static Outline fabCompInitBC(std::span<const MyPoint> border);
    static Outline fabCompInitZoneBorders();

    Outline outline;
    Fingerprint placedPattern = 0;
};
