// The plain values in which drawings are described: see picture.h.
#pragma once

namespace platform {

/// The user scale of a picture: what stands at its top left corner, and how many units lie across and down
/// it. A negative size turns the axis round: with a negative height y grows upwards.
struct Scale {
    double left = 0;
    double top = 0;
    double width = 0;
    double height = 0;
};

/// A straight line in user units, or a rectangle by two opposite corners.
struct Line {
    float x1 = 0;
    float y1 = 0;
    float x2 = 0;
    float y2 = 0;
};

enum class DrawStyle { solid, dash, dot, dashDot, dashDotDot };

enum class FillStyle { solid, transparent };

enum class DrawMode {
    copy,   ///< the colour replaces what was there
    invert  ///< the colour is combined by exclusive or: drawing the same thing again removes it
};

/// How the pixels of a copied image meet those of the picture.
enum class CopyMode {
    copy,
    bitAnd,   ///< white leaves the picture as it is, black lines show
    bitOr,    ///< black leaves the picture as it is
    bitXor,   ///< white inverts
    bitOrNot  ///< or with the inverted image: white leaves the picture as it is, black whitens
};

}  // namespace platform
