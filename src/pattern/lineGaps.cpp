/*
 * Walks the flat lines in their stored order, rounding each and closing a small gap to the line
 * before.
 */
#include "pattern/lineGaps.h"

#include "core/text/numbers.h"
#include "pattern/Flatten.h"
#include "pattern/PlotCtl.h"

void ArrayHandler::mendLineGaps() {
    Flatten::FlatLine* before = nullptr;
    for (Flatten::FlatLine& line : Flatten::state.flatLines) {
        for (float* coordinate : {&line.x1, &line.y1, &line.x2, &line.y2})
            *coordinate = numbers::roundTo(*coordinate, 3);
        // With equal y, an end at x = 1 and a start at x = 1.1 both move to 1.05.
        if (before && PlotCtl::pointDistance(before->x2, before->y2, line.x1, line.y1) <= 0.2F) {
            before->x2 = line.x1 = (before->x2 + line.x1) / 2;
            before->y2 = line.y1 = (before->y2 + line.y1) / 2;
        }
        before = &line;
    }
}
