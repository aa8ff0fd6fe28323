/*
 * Paints a polygon by drawing it on a second picture of the same geometry and combining the two
 * bit by bit. With bitAnd white leaves the target as it is and black blackens it; with bitOr black
 * leaves it and white whitens it. The colours inside and outside the polygon thus decide which
 * part changes.
 */
#include "regions/marking/polygonMasks.h"

#include "platform/picture.h"
#include "ui/MyColors.h"

#include <vector>

using platform::CopyMode;
using platform::Picture;

namespace polygonMasks {

namespace {

void applyMask(Picture& picture, std::span<const MyPoint> corners, int inside, int outside, CopyMode mode) {
    if (corners.size() < 3) return;
    Picture mask;
    mask.takeGeometry(picture);
    mask.setBackColour(outside);
    std::vector<QPoint> pixels;
    for (const MyPoint& corner : corners)
        pixels.push_back(mask.toPixel(corner.x, corner.y));
    mask.fillStyle = platform::FillStyle::solid;
    mask.fillColour = inside;
    mask.drawPolygon(pixels, inside);
    overlay(picture, mask, mode);
}

}  // namespace

void overlay(Picture& picture, const Picture& source, CopyMode mode) {
    picture.drawImage(source.image(), picture.scale().left, picture.scale().top, mode);
}

void drawFilledPolygon(Picture& picture, std::span<const MyPoint> corners, int colour) {
    applyMask(picture, corners, colour, MyColors::white(), CopyMode::bitAnd);
}

void makePatch(Picture& picture, std::span<const MyPoint> corners) {
    constexpr int lightGrey = MyColors::anyGray(240);
    // Blackened first, so that the grey added next is not mixed with what was there.
    drawFilledPolygon(picture, corners, MyColors::black());
    applyMask(picture, corners, lightGrey, MyColors::black(), CopyMode::bitOr);
}

void makeHole(Picture& picture, const Picture& background, std::span<const MyPoint> corners) {
    if (corners.size() < 3) return;
    Picture piece;
    piece.takeGeometry(picture);
    overlay(piece, background, CopyMode::copy);
    // Keeps the background inside the polygon and blackens the rest, so the last bitOr changes
    // nothing outside the hole.
    applyMask(piece, corners, MyColors::white(), MyColors::black(), CopyMode::bitAnd);
    drawFilledPolygon(picture, corners, MyColors::black());
    overlay(picture, piece, CopyMode::bitOr);
}

void makeClip(Picture& picture, std::span<const MyPoint> corners) {
    applyMask(picture, corners, MyColors::black(), MyColors::white(), CopyMode::bitOr);
}

}  // namespace polygonMasks
