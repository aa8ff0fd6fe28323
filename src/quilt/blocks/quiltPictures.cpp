/*
 * Draws stitching as plain lines into a picture whose scale is set beforehand. Strokes pass
 * through a collector that joins tiny lines, and it draws them when it holds very many and once
 * more at the end. The whole quilt, a single pattern and the thumbnail all use it, the thumbnail
 * by way of the quilt drawing.
 */
#include "quilt/blocks/quiltPictures.h"

#include "pattern/plot/plotDisplay.h"
#include "pattern/plot/preferences.h"
#include "quilt/blocks/BlockPattern.h"
#include "quilt/blocks/blockPlot.h"
#include "quilt/blocks/Quilt.h"
#include "ui/Progress.h"
#include "ui/twips.h"

#include <cmath>

namespace PatternCtl {

namespace {

/// Gathers lines for a picture. Most are far shorter than a pixel, and are joined until they can be seen.
class VisibleLines {
  public:
    // The scale is read here once, so it must be set before. One and a half pixels is the limit: a
    // picture 100 wide on 200 pixels gives 0.75.
    VisibleLines(platform::Picture& itsPicture, int itsColour)
        : picture(itsPicture),
          colour(itsColour),
          shortest(static_cast<float>(1.5 * picture.scale().width / std::max(picture.pixelWidth(), 1))) {}

    // The stroke must hold at least one line, as the first is taken unasked.
    void add(std::span<const platform::Line> stroke) {
        platform::Line joined = stroke.front();
        for (const platform::Line& line : stroke.subspan(1)) {
            const bool isShort =
                std::fabs(joined.x2 - joined.x1) < shortest && std::fabs(joined.y2 - joined.y1) < shortest;
            // Joining moves the end and drops the point between. A line that starts elsewhere is
            // never joined, so gaps stay open.
            if (isShort && line.x1 == joined.x2 && line.y1 == joined.y2) {
                joined.x2 = line.x2;
                joined.y2 = line.y2;
            } else {
                lines.push_back(std::exchange(joined, line));
            }
        }
        lines.push_back(joined);
        constexpr std::size_t mostKept = 1'000'000;
        // Drawing early bounds the memory, as drawing also empties the list.
        if (lines.size() > mostKept) draw();
    }

    void draw() {
        drawManyLines(picture, lines, {colour, colour});
        lines.clear();
    }

  private:
    platform::Picture& picture;
    int colour;
    float shortest;
    std::vector<platform::Line> lines;
};

}  // namespace

void drawQuiltLines(platform::Picture& picture, int colour) {
    VisibleLines lines(picture, colour);
    Progress progress("Drawing the quilt");
    const auto cells = QuiltCtl::wholeQuilt().byColumns();
    int done = 0;
    for (const Cell cell : cells) {
        if (!progress.goOn(done++, static_cast<int>(cells.size()))) break;
        plotCell(QuiltCtl::Blocks(cell), [&](const Stroke& stroke) { lines.add(stroke.lines); });
    }
    // Also reached when the user stops, so what was gathered until then is shown.
    lines.draw();
}

void drawCellPattern(platform::Picture& picture, const BlockPattern& pattern, int colour) {
    DesignBox box = DesignBox::none();
    std::vector<platform::Line> all;
    MyPoint from = breakPoint;
    for (const MyPoint to : pattern.points) {
        if (!isPenUp(to)) box.widen(to);
        if (!isPenUp(from) && !isPenUp(to)) all.push_back({from.x, from.y, to.x, to.y});
        from = to;
    }
    const double across = std::max(picture.pixelWidth(), 1), down = std::max(picture.pixelHeight(), 1);
    // The tighter direction decides, with 12 percent to spare. A pattern of 10 x 2 on 100 x 100
    // pixels gets 0.112 a pixel, so the picture spans 11.2 each way around the origin.
    const double pixel = 1.12 * std::max(box.wid() / across, box.hgt() / down);
    picture.setScale({-across * pixel / 2, -down * pixel / 2, across * pixel, down * pixel});
    if (all.empty()) return;
    VisibleLines lines(picture, colour);
    lines.add(all);
    lines.draw();
}

bool drawQuiltThumbnail(const std::string& path) {
    // The files have as many pixels on every screen, since they may be shown on another.
    const double twips = 168.0 * twipsPerPixel / platform::pixelRatio();
    platform::Picture picture(twips, twips);
    const Quilt& quilt = QuiltCtl::state.quilt;
    // A square around the middle of the quilt. For one of 100 x 80 the side is 110, starting at -5
    // and -15.
    const double side = 1.1 * std::max(quilt.width, quilt.height);
    picture.setScale({(quilt.width - side) / 2, (quilt.height - side) / 2, side, side});
    picture.drawBox(0, 0, quilt.width, quilt.height, plotColours::grey);
    picture.isSmooth = true;
    drawQuiltLines(picture, preferences::state.patternLineColor);
    return picture.save(path);
}

}  // namespace PatternCtl
