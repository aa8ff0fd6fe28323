/*
 * Scales, compares, writes, reads and draws single points. Text that toObject() cannot read ends
 * in one of two sentinel points and not in an error, so a caller has to test the point itself.
 */
#include "geometry/points/MyPoint.h"

#include "core/text/numbers.h"
#include "platform/picture.h"

#include <cmath>
#include <utility>

namespace {

// One field of "x,y" together with the comma or the end behind it; false when it is not a number.
bool takeField(std::string_view& text, float& value) {
    if (!numbers::takeFloat(text, value)) return false;
    // Blanks may stand between the number and its comma: "12 ,5" gives 12 and leaves "5".
    const auto end = text.find_first_not_of(" \t\r\n");
    if (end == std::string_view::npos) {
        text = {};
        return true;
    }
    if (text[end] != ',') return false;
    text.remove_prefix(end + 1);
    return true;
}

bool namesNoPoint(std::string_view text) {
    // Only the first field decides, so "INVALID,3" names no point either.
    const auto firstField = text.substr(0, text.find(','));
    return firstField.empty() || firstField == "INVALID" || firstField == "INVALIDPOINT";
}

}  // namespace

void MyPoint::setCoords(float newX, float newY, float xScale, float yScale) {
    x = newX * xScale;
    y = newY * yScale;
}

MyPoint MyPoint::scaled(float xScale, float yScale) const {
    return {x * xScale, y * yScale};
}

void MyPoint::swap(MyPoint& other) {
    std::swap(*this, other);
}
void MyPoint::swapX(MyPoint& other) {
    std::swap(x, other.x);
}
void MyPoint::swapY(MyPoint& other) {
    std::swap(y, other.y);
}

std::string MyPoint::toString(int decimals) const {
    // makeString() comes back here with the default -1, which ends the round trip.
    if (decimals != -1) return makeString(x, y, decimals);
    std::string text;
    appendTo(text);
    return text;
}

void MyPoint::appendTo(std::string& text) const {
    numbers::append(text, x);
    text += ',';
    numbers::append(text, y);
}

std::string MyPoint::makeString(float x, float y, int decimals) {
    return MyPoint{numbers::roundTo(x, decimals), numbers::roundTo(y, decimals)}.toString();
}

void MyPoint::toObject(std::string_view text) {
    auto rest = text;
    MyPoint read;
    // Reading into a spare point keeps a good x from being stored beside a bad y. Text after a
    // second comma is ignored: "1,2,3" gives (1, 2).
    if (takeField(rest, read.x) && takeField(rest, read.y)) {
        *this = read;
    } else {
        const float sentinel = namesNoPoint(text) ? emptyPoint : penUp;
        *this = {sentinel, sentinel};
    }
}

void MyPoint::toObjectInt(std::string_view text) {
    toObject(text);
    *this = {numbers::roundTo(x, 0), numbers::roundTo(y, 0)};
}

bool MyPoint::isEqualTo(const MyPoint& other, int decimals) const {
    // The difference is rounded, not the coordinates: at one decimal 0.14 equals 0.16, although
    // they round to 0.1 and 0.2.
    return numbers::roundTo(x - other.x, decimals) == 0 && numbers::roundTo(y - other.y, decimals) == 0;
}

bool MyPoint::coordsEqual(float otherX, float otherY) const {
    return std::fabs(x - otherX) < 0.0001F && std::fabs(y - otherY) < 0.0001F;
}

void MyPoint::plotMe(platform::Picture& picture, int colour, std::string_view shape, float radius,
                     bool filled) const {
    if (shape == "s" || shape == "square") {
        const auto draw = filled ? &platform::Picture::fillBox : &platform::Picture::drawBox;
        (picture.*draw)(x - radius, y - radius, x + radius, y + radius, colour);
    } else if (shape == "c" || shape == "circle") {
        if (filled) {
            // The fill is a state of the picture, so it is set before the circle and put to
            // transparent afterwards, whatever it was before. Otherwise later shapes would be
            // filled too.
            picture.fillStyle = platform::FillStyle::solid;
            picture.fillColour = colour;
        }
        picture.drawCircle(x, y, radius, colour);
        if (filled) picture.fillStyle = platform::FillStyle::transparent;
    }
}
