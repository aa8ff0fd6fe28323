// Gives the pattern that is loaded for sewing an exact size, a rotation and flips. Every sizing starts from
// the copy that init() took, so that no errors add up, and lies about the origin. Its screen is frmPatSizer;
// the sewing screen resets it.
#pragma once

#include "geometry/points/ExtentsTracker.h"
#include "pattern/PlotLine.h"

#include <string>
#include <vector>

class transform;

class PatternSizer {
  public:
    static PatternSizer& shared();

    struct Sizing {
        double width = 0, height = 0;  // in inches
        bool flipH = false, flipV = false;
        int rotation = 0;  // in degrees, clockwise on the screen

        bool operator==(const Sizing&) const = default;
    };

    /// Whether the size is that of the turned pattern, and not the one that it has before it is turned.
    bool enforce = false;
    bool initFlag = false;

    /// Takes a copy of pattern "a". False when that has no extent.
    bool init();
    void shutDown();
    /// Width and height of that copy, and of the last sizing.
    MyPoint getDims() const { return {srcExtents.getWidth(), srcExtents.getHeight()}; }
    MyPoint getTransformedExtents() const { return {xfExtents.getWidth(), xfExtents.getHeight()}; }

    /// Sizes, then turns; or turns, then sizes.
    void transformAry(const Sizing& sizing);
    void rotateResize(const Sizing& sizing);
    const std::vector<PlotLine>& lines() const { return segAry; }

    /// With its outline and its ends, on a picture in inches about the origin.
    void plotArray(platform::Picture& picture) const;
    /// False when the file could not be written.
    bool saveAsKPF(const std::string& path) const;
    /// Makes the sized pattern pattern "a".
    void reloadAary() const;

    // The record of the sizing that was accepted last
    static void writeSizeConfig(const Sizing& sizing);
    static void clearSizeConfigFile();

  private:
    void normalizeSegments();
    void apply(const transform& steps);

    std::vector<PlotLine> segAry;
    std::vector<PlotLine> normAry;  // about the origin, the longer side 1
    float normWidth = 1, normHeight = 1;
    std::vector<MyPoint> xfCorners;
    ExtentsTracker srcExtents, xfExtents;
};
