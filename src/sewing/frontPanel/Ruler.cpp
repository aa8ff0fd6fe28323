/*
 * Works out spans from the two end points held in one shared Ruler, and draws them on the sewing
 * screen's picture with the reading as the title. drawMeasurement reads that Ruler afresh, so a
 * changed end or mode shows only after another call.
 */
#include "sewing/frontPanel/Ruler.h"

#include "core/text/numbers.h"
#include "geometry/points/sewingValues.h"
#include "pattern/plot/plotDisplay.h"
#include "pattern/plot/plotObject.h"
#include "platform/picture.h"
#include "sewing/frontPanel/FrontPanelView.h"
#include "sewing/placing/placementPicture.h"

#include <algorithm>
#include <cmath>

namespace {

float rounded(double inches) {
    return static_cast<float>(numbers::roundTo(inches, 3));
}

// The upper bound is applied last and so wins over the 0.5. Ends at 3 and 1.2 give 1.8, and ends
// 0.2 apart give 0.5.
float spanWithin(float from, float to, float most) {
    return std::min(std::max(rounded(std::fabs(to - from)), 0.5F), most);
}

}  // namespace

Ruler& Ruler::shared() {
    static Ruler ruler;
    return ruler;
}

float Ruler::getWidth() const {
    return spanWithin(startPoint.x, endPoint.x, sewingValues::state.safeAreaWidth);
}

float Ruler::getHeight() const {
    return spanWithin(startPoint.y, endPoint.y, sewingValues::state.safeAreaHeight);
}

// Has no bounds, unlike the two spans: equal points give 0, and ends 3 across and 4 down from each
// other give 5.
float Ruler::getLength() const {
    return rounded(std::hypot(endPoint.x - startPoint.x, endPoint.y - startPoint.y));
}

std::string Ruler::reading() const {
    using numbers::toText;
    if (measurementMode == "quiltwidth") return "Width: " + toText(getWidth()) + " in";
    if (measurementMode == "tapemeasure") return "Length: " + toText(getLength()) + " in";
    return "Block: " + toText(getWidth()) + " x " + toText(getHeight()) + " in";
}

void Ruler::rulerInit() {
    const float width = sewingValues::state.safeAreaWidth, height = sewingValues::state.safeAreaHeight;
    startPoint = {0.33F * width, 0.33F * height};
    endPoint = {0.66F * width, 0.66F * height};
    // Clears what an earlier visit left behind; a mode set by the caller stays.
    if (measurementMode == "cancel") measurementMode = "block";
    TsUtilities::drawMeasurement();
}

void TsUtilities::drawMeasurement() {
    const Ruler& ruler = Ruler::shared();
    // Comes before the check for a picture, so the reading is up to date even when nothing can be
    // drawn.
    frontPanelView::shown().changeTitle(ruler.reading());
    platform::Picture* picture = plotObject::shared().destObj;
    if (picture == nullptr) return;

    constexpr int lineWidth = 3;
    const MyPoint start = ruler.startPoint;
    // A quilt's width is drawn level, at the height of the start. Only the drawing is changed;
    // ruler.endPoint keeps its own y.
    const MyPoint end{ruler.endPoint.x, ruler.measurementMode == "quiltwidth" ? start.y : ruler.endPoint.y};
    stitchSupport::clearQuiltingPicture();
    picture->drawWidth = lineWidth;
    if (ruler.measurementMode == "block") {
        stitchSupport::drawAblock(start, end, plotColours::guide);
    } else {
        stitchSupport::drawAline(start, end, plotColours::guide, lineWidth, false);
    }
    drawEndPoint(*picture, start, plotColours::green, 3, false);
    drawEndSquare(*picture, end, plotColours::red, 3);
    picture->drawWidth = 1;
    stitchSupport::drawMarks();
    picture->refresh();
}
