/*
 * Paints a laid-out stack in layers, where later ones cover earlier ones: tinted bands, the
 * quilt's grid, the row outlines, the repeats and finally the ground beside the stack. The lines
 * of the repeats are first gathered over all rows into three kinds, plain, selected and wrapped,
 * and then drawn kind by kind. The stack is only read here, so its repeats must have been placed
 * beforehand. Positions are those of the stack, and `xOffset` is added on the way to the picture.
 */
#include "panto/stack/stackDrawing.h"

#include "panto/common/repeatDrawing.h"
#include "panto/stack/PantoQuilt.h"
#include "pattern/plot/plotDisplay.h"
#include "pattern/plot/preferences.h"
#include "platform/picture.h"
#include "ui/MyColors.h"

using platform::Line;
using platform::Picture;

namespace {

constexpr int wrappedColour = MyColors::myRGB(190, 60, 160);

// Being current and being selected are told apart by four colours; a row that is neither gets the
// ground colour.
int bandColour(const PantoRow& row, bool isCurrent) {
    if (isCurrent)
        return row.selected ? preferences::activeSelectedBlockColor() : preferences::state.activeBlockColor;
    return row.selected ? preferences::state.selectedBlockColor : plotColours::ground;
}

Line bandOf(const PantoRow& row, double xOffset) {
    return {static_cast<float>(xOffset), static_cast<float>(row.top), static_cast<float>(xOffset + row.width),
            static_cast<float>(row.top + row.height)};
}

struct Shown {
    std::vector<Line> plain, selected, wrapped;
};

// Tries each repeat in its own place and, where the row or the stack wraps, one stack width to
// either side and one quilt height up and down: up to nine places in all.
void addRepeats(Shown& shown, const Picture& picture, const PantoQuilt& stack, const PantoRow& row,
                double xOffset) {
    constexpr double touching = 0.001;
    const double stackWidth = stack.truPantoWidth();
    const double halfWidth = row.getPatternWidth() / 2;
    const double halfHeight = row.getPatternHeight() / 2;
    const int turnsAcross = row.wrapOfRepeats() == wrapAround ? 1 : 0;
    const int turnsDown = stack.verticalWrap ? 1 : 0;
    std::vector<Line> lines;
    for (const auto& [origin, signs] : row.repeats()) {
        for (int across = -turnsAcross; across <= turnsAcross; ++across) {
            for (int down = -turnsDown; down <= turnsDown; ++down) {
                const double x = origin.x + across * stackWidth;
                const double y = origin.y + down * stack.quiltHeight;
                const bool isWrapped = across != 0 || down != 0;
                // A copy that merely touches an edge, by 0.001 or less, does not count as being on
                // the quilt. Without this margin, a repeat that ends exactly at the right edge
                // could show up again at the left one.
                const bool isOnQuilt = x + halfWidth > touching && x - halfWidth < stackWidth - touching &&
                                       y + halfHeight > touching &&
                                       y - halfHeight < stack.quiltHeight - touching;
                // Only wrapped copies are dropped here. A repeat in its own place is kept even if
                // it lies off the quilt.
                if (isWrapped && !isOnQuilt) continue;
                if (!repeatDrawing::isInView(picture, xOffset + x - halfWidth, y - halfHeight,
                                             xOffset + x + halfWidth, y + halfHeight))
                    continue;
                // Worked out when the first copy comes into view, and then used for the whole row,
                // whose repeats differ only in place and signs.
                if (lines.empty()) lines = repeatDrawing::thinnedLines(row.transformedPoints(), picture);
                auto& kind = isWrapped ? shown.wrapped : row.selected ? shown.selected : shown.plain;
                repeatDrawing::appendCopy(kind, lines, signs,
                                          {static_cast<float>(xOffset + x), static_cast<float>(y)});
            }
        }
    }
}

// Hides what sticks out at the sides of a stack narrower than its quilt, including bands and grid,
// which is why it has to come last. A stack as wide as the quilt is left as it is.
void clearBeside(Picture& picture, const PantoQuilt& stack, double xOffset) {
    if (stack.truPantoWidth() > stack.quiltWidth - 0.001) return;
    const auto bottom = static_cast<float>(stack.quiltHeight);
    const auto left = static_cast<float>(xOffset);
    const auto right = static_cast<float>(xOffset + stack.truPantoWidth());
    picture.fillBox(-1, 0, left, bottom, plotColours::ground);
    picture.fillBox(right, 0, static_cast<float>(stack.quiltWidth + 1), bottom, plotColours::ground);
    for (const float x : {left, right})
        picture.drawLine(x, 0, x, bottom, plotColours::grey);
}

}  // namespace

void drawPantoQuilt(Picture& picture, const PantoQuilt& stack, int currentRow, double xOffset) {
    for (int number = 1; const PantoRow& row : stack.allRows()) {
        const Line band = bandOf(row, xOffset);
        picture.fillBox(band.x1, band.y1, band.x2, band.y2, bandColour(row, number++ == currentRow));
    }
    repeatDrawing::drawQuiltGrid(picture, stack.quiltWidth, stack.quiltHeight);
    Shown shown;
    for (const PantoRow& row : stack.allRows()) {
        const Line band = bandOf(row, xOffset);
        picture.drawBox(band.x1, band.y1, band.x2, band.y2, plotColours::grey);
        addRepeats(shown, picture, stack, row, xOffset);
    }
    repeatDrawing::draw(picture, shown.plain, plotColours::blue);
    repeatDrawing::draw(picture, shown.selected, plotColours::blue, 2);
    repeatDrawing::draw(picture, shown.wrapped, wrappedColour);
    clearBeside(picture, stack, xOffset);
}
