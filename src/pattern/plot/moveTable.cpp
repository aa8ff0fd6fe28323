/*
 * Turns stitches in inches into the places and lengths of moves, leaving the speeds alone.
 */
#include "pattern/plot/moveTable.h"

#include "core/text/numbers.h"

void setPlaces(std::span<MoveRecord> moves, std::span<const PlotLine> stitches, float factorX,
               float factorY) {
    // Needs at least as many stitches as moves. The axis factors don't touch the length: 0.25 inch
    // gives 250.
    for (std::size_t i = 0; i < moves.size(); ++i) {
        const PlotLine& stitch = stitches[i];
        moves[i].x1 = numbers::toInt32(factorX * stitch.x1);
        moves[i].y1 = numbers::toInt32(factorY * stitch.y1);
        moves[i].x2 = numbers::toInt32(factorX * stitch.x2);
        moves[i].y2 = numbers::toInt32(factorY * stitch.y2);
        moves[i].length = numbers::toInt32(1000 * stitch.length());
    }
}
