/*
 * Passes the touches and settings of a zone border to the PlacementBorder, which holds the
 * envelope, and has it bend the pattern. The undistorted lines are read from "a" and the bent ones
 * written to "b".
 */
#include "sewing/placing/BorderPlacing.h"

#include "core/text/numbers.h"
#include "machines/SewParameters.h"
#include "pattern/files/OlvendPattern.h"
#include "pattern/plot/plotObject.h"
#include "platform/paths.h"
#include "sewing/placing/PlacingView.h"

void BorderPlacing::zoneBorderMakeEnv(float left, float top, float right, float bottom) {
    placementBorder.makeEnvelope(left, top, right, bottom);
    const SewParameters& settings = SewParameters::shared();
    // The file name is built from both methods, so they have to be set before this is called.
    placingView::shown().setCurrentFrontPanelFile(settings.placementMethod + " - " + settings.fillMethod +
                                                  ".txt");
    placingView::shown().setButtonEnables();
}

void BorderPlacing::reRatioizeZbPattern() {
    placementBorder.readBorderPoints();
    placementBorder.ratioizePattern(plotObject::shared().aryA.lines);
}

void BorderPlacing::zoneBorderPlace(std::string_view xy, std::string_view cmd) {
    constexpr std::string_view command = "zb set ";
    MyPoint touch;
    touch.toObject(xy);
    if (!isPlace(touch) || !cmd.starts_with(command)) return;
    // The text behind the command is the point's number: "zb set 7" moves point 7 to the touch.
    placementBorder.setEnvPoint(touch.x, touch.y, numbers::toInt(cmd.substr(command.size())));
    placingView::shown().setButtonEnables();
}

void BorderPlacing::zoneBorderDoDistortion() {
    SegmentArray& placed = plotObject::shared().aryB;
    placementBorder.doDistortion(placed.lines);
    // doDistortion() works on the bare lines, so the sections have to be analysed again
    // afterwards.
    placed.analyzeSections();
}

float BorderPlacing::getBorderPlacementHeight(std::string_view envType) const {
    if (envType == "OUTER") return placementBorder.outerHeight();
    return envType == "INNER" ? placementBorder.innerHeight() : 0;
}

std::vector<MyPoint> BorderPlacing::outline() const {
    const auto& envelope = placementBorder.envelope();
    return envelope ? envelope->outline() : std::vector<MyPoint>();
}

std::vector<MyPoint> readPlacedBorderPoints() {
    constexpr std::size_t count = 8;
    auto points =
        OlvendPattern::readPointsFile(platform::installFolder() + R"(plugins\borders\borderLines.txt)");
    // All or nothing: ten points are cut to eight, five become none. fabCompInitBC() indexes up to
    // the eighth point and tests only for an empty list, so a partial one must not get through.
    points.resize(points.size() < count ? 0 : count);
    return points;
}
