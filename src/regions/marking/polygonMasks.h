// Paints polygons into pictures as whole surfaces, outline included: for showing which part of a design a
// region keeps or takes away. The corners are in the picture's units; fewer than three paint nothing.
#pragma once

#include "geometry/points/MyPoint.h"
#include "platform/drawTypes.h"

#include <span>

namespace polygonMasks {

/// Covers the polygon with light grey.
void makePatch(platform::Picture& picture, std::span<const MyPoint> corners);
/// Lets a background of the same size show through it.
void makeHole(platform::Picture& picture, const platform::Picture& background,
              std::span<const MyPoint> corners);
/// Whitens everything around it.
void makeClip(platform::Picture& picture, std::span<const MyPoint> corners);
/// Tints it: dark lines stay to be seen.
void drawFilledPolygon(platform::Picture& picture, std::span<const MyPoint> corners, int colour);

/// Lays one picture over another of its size.
void overlay(platform::Picture& picture, const platform::Picture& source, platform::CopyMode mode);

}  // namespace polygonMasks
