// What the designer's picture shows besides the design: which part of the drawing area, and the background
// of grid or trace picture, bottom layer and template. That is drawn once and kept until it changes.
#pragma once

#include "geometry/curves/Segment.h"

#include <QImage>

#include <vector>

namespace PatDisplay {

enum class Background { nothing, grid, tracePicture };

/// As at every opening of the designer.
struct State {
    float zoomFactor = 2;
    MyPoint centre;  // of the view

    Background backgroundMode = Background::grid;
    QImage tracePicture;
    double traceUnits = 0;  // to one of its pixels
    std::vector<Segment> templateLines;

    QImage keptBackground;  // null when it has to be drawn anew
};
inline State state;

/// The picture has that size now, in pixels at 100 %.
void setViewSize(QSize pixels);
/// In units of the design.
QSizeF viewSize();

/// On the selection; without one on the origin.
void zoomIn();
void zoomOut();
bool canZoomIn();
bool canZoomOut();
/// As near to that as the drawing area allows.
void scrollView(MyPoint centre);
/// The usual zoom on the origin; the top layer is moved there and scaled to fill most of the view.
void zoomFit();

/// Something that belongs to the background has changed.
void refreshBackground();
void setBackground(Background background);
/// Pixel for pixel at the usual zoom, or as much smaller as it takes to see all of it.
void showTracePicture(const QImage& picture);
/// Gives the picture the scale of the view, and the background in place of all that is on it.
void restoreBackground(platform::Picture& picture);

/// After the options have changed.
void applyLineColor();

}  // namespace PatDisplay
