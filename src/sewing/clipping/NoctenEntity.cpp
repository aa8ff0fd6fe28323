/*
 * Keeps the points of one region and derives the rest from them on each call: its box, its size
 * and the sense in which it runs. None of that is stored, so a change to the points shows in the
 * next answer. The plot methods draw the region, and drawEditBoxLines() lays an edit box on it,
 * whose changes transformEntity() later applies to the points.
 */
#include "sewing/clipping/NoctenEntity.h"

#include "core/asking/messageBox.h"
#include "core/records/xmiUtils.h"
#include "core/text/flagWords.h"
#include "core/text/numbers.h"
#include "geometry/lines/angles.h"
#include "geometry/lines/perpendiculars.h"
#include "geometry/points/transform.h"
#include "pattern/plot/plotDisplay.h"
#include "regions/marking/EditBox.h"

using namespace clipping;

namespace {

void plotOutline(platform::Picture& picture, const Path& points, int colour, int width) {
    // Points that do not make a region yet are drawn as an open line.
    plotPaths(picture, Paths{isRegion(points) ? closed(points) : points}, colour, width);
}

}  // namespace

Bounds NoctenEntity::box() const {
    Bounds bounds;
    bounds.widen(points);
    return bounds;
}

float NoctenEntity::eSize() const {
    const auto [low, high] = box();
    return std::min(high.x - low.x, high.y - low.y) / 2;
}

bool NoctenEntity::isItMe(float x, float y) const {
    const auto [low, high] = box();
    return low.x <= x && x <= high.x && low.y <= y && y <= high.y;
}

NoctenEntity::Winding NoctenEntity::getWindingNumber() const {
    Winding found;
    for (std::size_t i = 1; i < points.size(); ++i) {
        // Which side the inside lies on depends on the sense of the outline, so both are tried. If
        // no try succeeds, insidePoint holds the last point tried, so the number has to be looked
        // at first.
        for (const float beside : {-0.1F, 0.1F}) {
            found.insidePoint = MyMath::getPerpPoint(points[i - 1], points[i], beside);
            found.windingNumber = MyMath::windingNumber(points, found.insidePoint);
            if (found.windingNumber != 0) return found;
        }
    }
    return found;
}

std::string NoctenEntity::toString() const {
    const Bounds bounds = box();
    return xmiUtils::makeTag(Utils::formatOnOff(selected), "SELECTED") + "\r\n" +
           xmiUtils::makeTag(pathText({bounds.low, bounds.high, bounds.centre()}), "BOX") + "\r\n" +
           xmiUtils::makeTag(numbers::toText(getWindingNumber().windingNumber), "WINDINGNUMBER");
}

void NoctenEntity::toObject(std::string_view record) {
    if (!record.empty()) selected = Utils::isOn(xmiUtils::viewTag(record, "SELECTED"));
}

void NoctenEntity::plot(platform::Picture& picture, Look look) const {
    plotOutline(picture, points,
                look == Look::withSelection && selected ? plotColours::guide : plotColours::red, 2);
}

void NoctenEntity::plotHighlight(platform::Picture& picture) const {
    plotOutline(picture, points, plotColours::highlight, 8);
}

void NoctenEntity::plotLastPoint(platform::Picture& picture) const {
    if (!points.empty()) drawEndPoint(picture, points.back(), plotColours::red, 1.5, true);
}

Path NoctenEntity::scalePointList(float width, float height, float factor) const {
    if (points.empty()) {
        TsUtilities::tsMessageBox("", "There are no Nocten Regions to edit", "OK");
        return {};
    }
    const Bounds bounds = box();
    const double ownWidth = bounds.high.x - bounds.low.x, ownHeight = bounds.high.y - bounds.low.y;
    if (ownWidth == 0 && ownHeight == 0) return {};
    double scale = ownHeight == 0 ? 0 : factor * height / ownHeight;
    // The height decides first; the width takes over when it would not fit the full box. For
    // points 4 by 2, a box of 100 by 100 and a factor of 0.8 the scale is 40, but 4 * 40 is more
    // than 100, so it becomes 80 / 4 = 20.
    if (ownHeight == 0 || ownWidth * scale > width) scale = width * factor / ownWidth;
    transform steps;
    steps.resetTransform();
    steps.SetTranslateMatrix(-bounds.centre().x, -bounds.centre().y);
    steps.SetScaleMatrix(scale, scale);
    steps.SetTranslateMatrix(width / 2, height / 2);
    Path scaled = points;
    steps.transformPoints(scaled);
    return scaled;
}

void NoctenEntity::drawEditBoxLines(EditBox& editBox) const {
    editBox.setPosition(box().low, box().high);
    editBox.show();
    editBox.drawBox();
}

void NoctenEntity::transformEntity(const EditBox& editBox, bool flipH, bool flipV) {
    const Bounds bounds = box();
    const EditBox::Change change = editBox.getTransformParms(bounds.low, bounds.high);
    transform steps;
    steps.resetTransform();
    steps.SetTranslateMatrix(-bounds.centre().x, -bounds.centre().y);
    // A flip is a negative scale, made while the centre of the region is at the origin, so the
    // region is mirrored in place. Flipping in one direction alone reverses the sense in which the
    // points run, and with it the sign of the winding number.
    steps.SetScaleMatrix(flipH ? -change.scaleX : change.scaleX, flipV ? -change.scaleY : change.scaleY);
    steps.SetRotateMatrix(change.angle);
    steps.SetTranslateMatrix(change.centre.x, change.centre.y);
    steps.transformPoints(points);
}
