/*
 * Turns a gap into one line of text and back, and computes the points of the line that bridges it.
 * An open gap gives no points, a straight one its two ends, and a spline runs from end to end,
 * shaped by a handle on each side.
 */
#include "borders/strip/GapBlock.h"

#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/curves/MySpline.h"
#include "geometry/lines/perpendiculars.h"

namespace {

// Indexed by LineType, so the words must keep the order of that enum.
constexpr std::string_view lineWords[] = {"OPEN", "LINE", "SPLINE"};

// It goes on in the direction in which the pattern runs into the gap.
MyPoint handleAt(const GapEnd& end, float length) {
    const MyPoint before = isPlace(end.before) ? end.before : end.point;
    // The handle mirrors the tilt point: an end at (10, 5) with (7, 4) before it gives (13, 6).
    // Without a tilt point the handle falls on the end itself.
    if (end.isTilted) return {2 * end.point.x - before.x, 2 * end.point.y - before.y};
    return MyMath::addDistanceToLine(before, end.point, length);
}

}  // namespace

GapSettings GapSettings::mirrored() const {
    return {linetype, {truncation.right, truncation.left}, {handleLength.right, handleLength.left}};
}

std::string GapBlock::doString() const {
    std::string record = gapCode + ',' + std::string(lineWords[linetype]);
    for (const int number : {truncation.left, truncation.right, handleLength.left, handleLength.right})
        numbers::append(record += ',', number);
    return record;
}

bool GapBlock::toObject(std::string_view record) {
    const auto fields = text::split(record, ",");
    if (fields.size() < 6) return false;
    // The numbers are collected and checked here before any member is set, so a failure leaves the
    // gap untouched.
    std::array<int, 4> values{};
    for (std::size_t i = 0; i < values.size(); ++i) {
        values[i] = numbers::toInt(fields[i + 2]);
        if (values[i] != numbers::toInt16(values[i])) return false;
    }
    gapCode = fields[0];
    // An unknown word is read as open.
    linetype = fields[1] == lineWords[line] ? line : fields[1] == lineWords[spline] ? spline : open;
    truncation = {values[0], values[1]};
    handleLength = {values[2], values[3]};
    return true;
}

std::vector<MyPoint> GapBlock::plotGap(const Sided<GapEnd>& ends, float gapSize) const {
    if (linetype == open || !isPlace(ends.left.point) || !isPlace(ends.right.point)) return {};
    if (linetype == line) return {ends.left.point, ends.right.point};
    const auto handle = [&](BorderSide side) {
        return handleAt(ends[side], static_cast<float>(handleLength[side]) * gapSize / 100);
    };
    MySpline curve;
    curve.setPoints(ends.left.point, handle(BorderSide::left), handle(BorderSide::right), ends.right.point);
    curve.makeSplineData(0.02F);
    return curve.getSplineData();
}
