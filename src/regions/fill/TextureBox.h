// One cell of a textured fill. It has three boxes: the base box that the grid gave it, the skewed box into
// which the effects have bent that, and the edit box, which is the skewed one flipped, sized, turned and
// moved. Its copy of the tile is laid into one of the last two. FillGrid owns the cells.
#pragma once

#include "geometry/tiles/tileSections.h"

#include <string>
#include <string_view>
#include <vector>

namespace platform {
class Picture;
}

namespace fill {

using Path = std::vector<MyPoint>;
using PointListUtils::FourPoints;
using PointListUtils::TileSections;

/// Left top, right top, right bottom, left bottom; y grows downwards.
enum Corner { LT, RT, RB, LB };
/// Each lies between the corner of its number and the next.
enum Side { top, right, bottom, left };

enum class Axis { horizontal, vertical, both };
inline bool hasX(Axis axis) {
    return axis != Axis::vertical;
}
inline bool hasY(Axis axis) {
    return axis != Axis::horizontal;
}

enum class Direction { leftToRight, rightToLeft };

/// By Side: those that lie on the frame of the grid, and stay there.
using PreserveFlags = std::array<bool, 4>;

class TextureBox {
  public:
    FourPoints corners{};
    FourPoints skewCorners{};
    FourPoints midPoints{};

    struct Edits {
        MyPoint moveOffset;
        float scaleFactor = 1;
        float rotate = 0;  // degrees
        bool hFlip = false;
        bool vFlip = false;
    } edits;

    bool selected = false;
    /// The edit box has changed since the tile was laid into it.
    bool refreshFlag = false;

    // The base box and the skewed box

    /// Only along the axis; the skewed box goes back onto the base box along both.
    void setBase(MyPoint leftTop, MyPoint widthHeight, Axis axis);
    void makeSkewFromCorners() { skewCorners = corners; }
    float getWidth() const { return corners[RT].x - corners[LT].x; }
    float getHeight() const { return corners[LB].y - corners[LT].y; }
    float getSkewBoxWidth() const;
    float getSkewBoxHeight() const;
    /// The unit of the quick shapes.
    float radius() const { return (baseWidth + baseHeight) * 0.25F; }

    /// Each free corner moves by chance, up to half the factor times the size of the base box.
    void skewBox(float scalefactor, Axis axis, const PreserveFlags& preserved);
    /// An upright box of random place and size about the base box.
    void scaleBox(float scalefactor, Axis axis, const PreserveFlags& preserved);

    /// Whether the place lies in the skewed box or on its edge.
    bool isItMe(MyPoint place) const;

    // The edit box

    void resetEdits();
    /// Made anew from the skewed box and the edits; shrunk and shifted where it would leave the base box.
    void transformEditBox();
    /// The skewed box itself, with its corners renumbered by the flips and the nearest quarter turn.
    void forceFitToSkew();

    // The pattern

    /// Lays the tile into the skewed box, or into the edit box. Four sections then run from the left side to
    /// the top, the right, the bottom and back.
    void doSkew(const TileSections& tile);
    void doSkewWithEdits(const TileSections& tile);
    const TileSections& sections() const { return segments; }

    /// These add to a path. A section that the cell lacks adds nothing.
    void getSkewSegment(int index, bool reversed, Path& path) const;
    /// One half of a split tile, the way round in which it runs in the direction.
    void getHalf(int half, Direction direction, Path& path) const;
    /// All sections in one run, in the direction; or from the end that is nearer to the path's.
    void getSkewedPatList(Direction direction, Path& path) const;
    void getSkewPatList(Direction direction, Path& path) const;

    // On a picture

    void plotBox(platform::Picture& picture) const;
    void drawSelected(platform::Picture& picture) const;
    /// The box around the pattern.
    void drawEditBox(platform::Picture& picture) const;

    // As tagged text: the base box and the skewed box, without pattern and edits

    std::string toString() const;
    void toObject(std::string_view text);

  private:
    void setMidPoints();
    void constrainEditBox();
    void optimizeOrder(TileSections mapped);
    void addAllSections(bool reversed, Path& path) const;

    float baseWidth = 0;
    float baseHeight = 0;
    MyPoint centerPoint;
    FourPoints editCorners{};
    FourPoints editMidPoints{};
    TileSections segments;
};

}  // namespace fill
