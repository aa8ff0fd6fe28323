// Measures on the quilt with the needle. A designer sets the mode, opens the sewing screen for the job
// activeJob::ruler, and finds the measurement here when validMeasurement says so.
#pragma once

#include "geometry/points/MyPoint.h"

#include <string>

class Ruler {
  public:
    static Ruler& shared();

    MyPoint startPoint, endPoint;
    /// "block", "quiltwidth" or "tapemeasure"; "cancel" when the quilter has left without a measurement.
    std::string measurementMode = "block";
    bool validMeasurement = false;

    // Who has asked
    bool designerRulerFlag = false;  // a designer, who has no placement to go on to
    std::string measurementCaller;   // for "FROMBORDERS" the screen stays open with the measurement taken

    // In inches, to 3 decimals. Width and height are at least 0.5, and at most those of the safe area.
    float getWidth() const;
    float getHeight() const;
    float getLength() const;
    /// What the mode measures, in words.
    std::string reading() const;

    /// Puts the ends at a third and at two thirds of the safe area, and draws.
    void rulerInit();
};

namespace TsUtilities {

/// On the sewing screen's picture, with the reading.
void drawMeasurement();

}  // namespace TsUtilities
