/*
 * Writes a record of a crossing as nine fields with commas between them and reads it back. Both
 * methods have to keep one order, in which each alpha follows its point.
 */
#include "geometry/lines/intersectParms.h"

#include "core/text/numbers.h"
#include "core/text/text.h"

std::string intersectParms::toString() const {
    std::string result;
    for (const float number : {x1, y1, alpha1, x2, y2, alpha2}) {
        numbers::append(result, number);
        result += ',';
    }
    for (const int index : {seg1Idx, seg2Idx}) {
        numbers::append(result, index);
        result += ',';
    }
    return result + status;
}

bool intersectParms::toObject(std::string_view text) {
    const auto fields = text::split(text, ",");
    // Too short a text leaves the record untouched; fields past the ninth are ignored.
    if (fields.size() < 9) return false;
    auto field = fields.begin();
    for (float* const number : {&x1, &y1, &alpha1, &x2, &y2, &alpha2})
        *number = numbers::toFloat(*field++);
    for (int* const index : {&seg1Idx, &seg2Idx})
        *index = numbers::toInt(*field++);
    status = *field;
    return true;
}
