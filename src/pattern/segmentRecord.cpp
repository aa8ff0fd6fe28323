/*
 * Appends a segment's nine numbers in array order, each scrambled, in quotes and on its own line;
 * the scrambler counts on that order.
 */
#include "pattern/segmentRecord.h"

#include "core/numbers.h"
#include "core/text.h"

void SegmentRecords::add(const std::array<double, 9>& segment) {
    for (const double value : segment) {
        file += '"';
        numbers::append(file, scrambler.scrambleValue(value));
        file += '"';
        file += text::lineEnd;
    }
}
