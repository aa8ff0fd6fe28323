// Draws the design that the holder has, for the zone screens and for thumbnails.
#include "pattern/plot/plotDisplay.h"
#include "platform/picture.h"
#include "ui/pictureDrawing.h"
#include "zones/holder/ClipUtil.h"
#include "zones/holder/QuiltInterfaceHolder.h"
#include "zones/model/zoneQuilt.h"

namespace {

using Lines = std::vector<platform::Line>;

// Two opposite corners widen the box, so it comes out in order whichever way the scale runs.
DesignBox shownBy(const platform::Picture& picture) {
    const platform::Scale& scale = picture.scale();
    DesignBox box = DesignBox::none();
    box.widen(MyPoint{static_cast<float>(scale.left), static_cast<float>(scale.top)});
    box.widen(
        MyPoint{static_cast<float>(scale.left + scale.width), static_cast<float>(scale.top + scale.height)});
    return box;
}

// Makes a line of each two places that follow each other, so A, B, break, C, D gives A-B and C-D.
// The shift comes before the clipping, so a clipper has to be in the frame of the moved points.
void appendLines(Lines& lines, std::span<const MyPoint> path, MyPoint shift,
                 const ClipUtil* clipper = nullptr) {
    for (std::size_t i = 1; i < path.size(); ++i) {
        if (!isPlace(path[i - 1]) || !isPlace(path[i])) continue;
        MyPoint from{path[i - 1].x + shift.x, path[i - 1].y + shift.y};
        MyPoint to{path[i].x + shift.x, path[i].y + shift.y};
        if (clipper == nullptr || clipper->clipLineSegment(from, to))
            lines.push_back({from.x, from.y, to.x, to.y});
    }
}

void drawSelection(platform::Picture& picture, const DesignBox& box, int colour) {
    if (box.isEmpty()) return;
    picture.drawWidth = 2;
    picture.drawBox(box.lft, box.top, box.rgt, box.btm, colour);
    // Back to 1, so that later lines do not take on the width of the box.
    picture.drawWidth = 1;
}

}  // namespace

void QuiltInterfaceHolder::plotAll(platform::Picture& picture, int colour, MyPoint offset,
                                   bool clearPic) const {
    if (clearPic) Utils::clearPicture(picture, true);
    const DesignBox shown = shownBy(picture);
    Lines lines;
    for (int row = 0; row < getNumRows(); ++row) {
        const RowData& source = sourceOf(row);
        // A duplicate row has no points of its own: the source gives the patterns and the row its
        // offset, so 3 from the caller and a dupOffset of 12 move them by 15.
        const MyPoint shift{offset.x, offset.y + rowAt(row).dupOffset};
        for (std::size_t i = 0; i < source.patterns.size(); ++i) {
            if (shown.meets(source.patterns[i].box.moved(shift.x, shift.y)))
                appendLines(lines, source.patternPoints(i), shift);
        }
    }
    picture.drawLines(lines, colour);
}

void QuiltInterfaceHolder::drawZone(platform::Picture& picture, ZoneAddress at, MyPoint offset,
                                    bool drawAll) const {
    if (isPenUp(offset)) offset = {};
    // The zone model draws first and adds its numbers last, so the pattern lines lie over the one
    // and under the other.
    zoneQuilt::shared().drawZone(picture, at, drawAll);
    const Zone& zone = zoneQuilt::shared().zone(at);
    Lines lines;
    const auto append = [&](const std::vector<int>& indexes, const ClipUtil* clipper) {
        for (const int index : indexes) {
            const Occurrence pattern = occurrence(index);
            appendLines(lines, pattern.path, {offset.x, offset.y + pattern.dupOffset}, clipper);
        }
    };
    for (const auto& patternRow : zone.patternRows)
        append(patternRow, nullptr);
    // zone.clip is in the frame of the moved patterns, so these are clipped after the shift;
    // getZoneVLdata() moves the clip back instead.
    const ClipUtil clipper(zone.clip);
    append(zone.vlList, &clipper);

    picture.drawWidth = 2;
    picture.drawLines(lines, plotColours::blue);
    picture.drawWidth = 1;
    zoneQuilt::shared().drawNumbers(picture, at, drawAll);
}

void QuiltInterfaceHolder::drawSelBox(platform::Picture& picture, int row, int colour) const {
    drawSelection(picture, getRowDims(row), colour);
}

void QuiltInterfaceHolder::drawSelBox(platform::Picture& picture, int row, std::span<const int> cols,
                                      int colour) const {
    for (const int col : cols) {
        // at() throws for a column that the row does not have. The box is the source's, so for a
        // duplicate row it has to be moved by the offset.
        const DesignBox& box = sourceOf(row).patterns.at(static_cast<std::size_t>(col)).box;
        drawSelection(picture, box.moved(0, rowAt(row).dupOffset), colour);
    }
}
