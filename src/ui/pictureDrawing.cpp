/*
 * Makes dots, segments and filled polygons by way of the drawing settings that a Picture holds.
 * For the polygon test, fillPolygon() first paints the region, then testPixel() reads the colour
 * under a point. Both find their pixels through pixelAt(), so testPixel() needs the scale that
 * scaleOf() gives for the same picture.
 */
#include "ui/pictureDrawing.h"

#include "core/text/numbers.h"
#include "ui/MyColors.h"
#include "ui/pictureBox.h"

#include <vector>

using platform::FillStyle;
using platform::Picture;

namespace Utils {

void clearPicture(Picture& picture, bool clearKept) {
    picture.cls();
    if (clearKept) picture.removePicture();
}

void keepPictureImage(Picture& picture) {
    picture.keep();
}

void showPictureOnTop(PictureBox& picture, bool visible) {
    picture.setVisible(visible);
    picture.raise();
}

void copyPictureGeometry(PictureBox& source, PictureBox& target) {
    target.setGeometry(source.geometry());
    // The order matters: picture() first fits the target's surface to its new geometry, and the
    // scale is then set on that size.
    target.picture().setScale(source.picture().scale());
}

void drawDot(Picture& picture, const MyPoint& point, int colour, int divisor) {
    if (divisor == 0) return;
    picture.fillStyle = FillStyle::solid;
    picture.fillColour = colour;
    // With a picture 200 units wide and a divisor of 50, the radius is 4 units.
    picture.drawCircle(point.x, point.y, static_cast<float>(picture.scale().width / divisor), colour);
    // The style stays with the picture, so it is set back for later drawings. The fill colour
    // remains changed.
    picture.fillStyle = FillStyle::transparent;
}

void drawSegment(Picture& picture, const MyPoint& point1, const MyPoint& point2, int colour, int drawWidth) {
    if (isPenUp(point1) || isPenUp(point2)) return;
    picture.drawWidth = drawWidth;
    picture.drawLine(point1.x, point1.y, point2.x, point2.y, colour);
    picture.drawWidth = 1;
}

}  // namespace Utils

namespace PolyFiller {

namespace {

QPoint pixelAt(const MyPoint& point, float scale) {
    return {numbers::toInt32(point.x * scale), numbers::toInt32(point.y * scale)};
}

}  // namespace

float scaleOf(const Picture& picture) {
    const double width = picture.scale().width;
    // A picture of 800 pixels that is 200 units wide gives 4. Without a width the result is 0,
    // which puts every point on pixel 0, 0.
    return width == 0 ? 0 : static_cast<float>(picture.pixelWidth() / width);
}

void fillPolygon(Picture& picture, std::span<const MyPoint> points, int colour) {
    const float scale = scaleOf(picture);
    std::vector<QPoint> corners;
    corners.reserve(points.size());
    for (const MyPoint& point : points)
        corners.push_back(pixelAt(point, scale));
    picture.fillStyle = FillStyle::solid;
    picture.foreColour = colour;
    picture.fillColour = colour;
    picture.drawWidth = 1;
    picture.drawPolygon(corners, colour);
    // Only the fill style is set back; the two colours stay as set here, and the line width stays
    // 1.
    picture.fillStyle = FillStyle::transparent;
}

int testPixel(Picture& picture, const MyPoint& point, float scale) {
    const QPoint pixel = pixelAt(point, scale);
    const int colour = picture.pixel(pixel.x(), pixel.y());
    // The colour was read before the mark is made, so the caller gets what was there. A later test
    // of this pixel meets the mark instead.
    if (colour != MyColors::blue(100)) picture.setPixel(pixel.x(), pixel.y(), MyColors::green(100));
    return colour;
}

}  // namespace PolyFiller
