/*
 * Turns one pattern into many drawn copies. A path is first thinned to lines that the picture can
 * resolve; copies of these are mirrored, shifted and gathered in one list, which goes to the
 * picture in a single call. The thinning depends on the picture's scale and pixel width, so its
 * lines suit that view alone.
 */
#include "panto/common/repeatDrawing.h"

#include "pattern/plot/plotDisplay.h"
#include "pattern/plot/preferences.h"
#include "pattern/PlotLine.h"
#include "platform/picture.h"

#include <algorithm>
#include <cmath>
#include <utility>

using platform::Line;

namespace repeatDrawing {

std::vector<Line> thinnedLines(std::span<const MyPoint> path, const platform::Picture& picture) {
    constexpr double shortestInPixels = 1.5;
    // One and a half pixels in the picture's units: a scale 100 wide on 1000 pixels gives 0.15.
    // The max avoids a division by zero.
    const double shortest =
        shortestInPixels * std::fabs(picture.scale().width) / std::max(1, picture.pixelWidth());
    std::vector<Line> lines;
    MyPoint from = breakPoint;
    for (std::size_t i = 0; i < path.size(); ++i) {
        const MyPoint to = path[i];
        if (!isPenUp(from) && !isPenUp(to)) {
            const bool endsRun = i + 1 == path.size() || isPenUp(path[i + 1]);
            // Skipping leaves from where it was, so short steps add up: with a limit of 0.15 and
            // steps of 0.1, the second point gets a line of 0.2. The last point of a run is kept,
            // so that the run ends where the path does.
            if (!endsRun && std::fabs(to.x - from.x) < shortest && std::fabs(to.y - from.y) < shortest)
                continue;
            lines.push_back({from.x, from.y, to.x, to.y});
        }
        from = to;
    }
    return lines;
}

bool isInView(const platform::Picture& picture, double left, double top, double right, double bottom) {
    const platform::Scale& view = picture.scale();
    return right >= view.left && left <= view.left + view.width && bottom >= view.top &&
           top <= view.top + view.height;
}

void appendCopy(std::vector<Line>& shown, std::span<const Line> lines, MyPoint signs, MyPoint origin) {
    // Beyond this the quilt is one blot, whatever more is drawn.
    constexpr std::size_t mostLines = 4'000'000;
    // Tested before a copy is added, so copies are added whole or not at all, and the list may
    // pass the limit by one copy.
    if (shown.size() > mostLines) return;
    for (const Line& line : lines)
        shown.push_back({origin.x + signs.x * line.x1, origin.y + signs.y * line.y1,
                         origin.x + signs.x * line.x2, origin.y + signs.y * line.y2});
}

void draw(platform::Picture& picture, std::span<const Line> lines, int colour, int width) {
    const int before = std::exchange(picture.drawWidth, width);
    drawManyLines(picture, lines, {colour, colour});
    picture.drawWidth = before;
}

void drawQuiltGrid(platform::Picture& picture, double quiltWidth, double quiltHeight) {
    if (preferences::state.pantoGridPref)
        drawGrid(picture, {0, 0, static_cast<float>(quiltWidth), static_cast<float>(quiltHeight)});
}

}  // namespace repeatDrawing
