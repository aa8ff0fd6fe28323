// Puts a full border on the quilt, for the placement screen. The corners of its outer box (0 to 3) and of its
// inner box (4 to 7) are brought to the seams one by one; the pattern follows in a grid of three by three
// cells, so that corners stay corners and sides stretch along themselves.
#pragma once

#include "borders/fullBorder/fullBorder.h"

namespace platform {
class Picture;
}

class FullBorderPlacement {
  public:
    using Box = fullBorder::Box;
    using Path = std::vector<MyPoint>;

    /// Which box can be touched.
    enum class Selection { both, inner, outer };
    Selection borderSel = Selection::both;

    void load(const fullBorder& design);
    /// In that size in the middle of the safe area, without margins.
    void initPlacement(MyPoint size);

    // The corners

    /// The first of the selection within reach; -1 for none.
    int isItMe(MyPoint place, float reach) const;
    /// The first move takes the whole frame along; later a corner of that box takes its partner along. All
    /// stay in the safe area and in their order.
    void movePoint(int corner, MyPoint carriage);
    bool isPlaced() const { return masterBox.has_value(); }
    Box outerBox() const { return {touchPts[0], touchPts[1], touchPts[2], touchPts[3]}; }
    Box innerBox() const { return {touchPts[4], touchPts[5], touchPts[6], touchPts[7]}; }

    // Margins. Positive ones widen the band beyond the seams.

    struct Margins {
        float inner = 0, outer = 0;
    };
    Margins getMargins() const { return margins; }
    /// Margins that would turn a box or the band inside out are ignored.
    void setMargins(Margins wanted);

    // The result

    Path placePattern() const;
    /// The seams: both boxes closed, with a break between them.
    Path getBoxLines() const;
    void plotPlacementLines(platform::Picture& picture) const;
    void plotTouchPoints(platform::Picture& picture, float radius) const;

  private:
    enum class Role { master, slave };
    struct Ratio {
        MyPoint within;  // parts of the cell's width and height; a break for a break
        int cell = 0;    // column + 3 * row
    };

    bool isSelected(int corner) const;
    void moveCorner(int corner, MyPoint offset, Role role);
    void fitIntoSafeArea();
    std::optional<std::pair<Box, Box>> makeMarginBox(Margins wanted) const;

    std::array<MyPoint, 8> designBoxPts, touchPts;
    std::array<bool, 8> wasMoved{};
    std::vector<Ratio> patternPts;
    std::optional<Selection> masterBox;
    Margins margins;
    Box outerMarginPts, innerMarginPts;
};
