// How segments are stored, exported and listed.
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "core/text/textHelpers.h"
#include "geometry/curves/Segment.h"
#include "geometry/points/mathBasics.h"

#include <array>

namespace {

constexpr std::size_t coordinateCount = 8;

// The order in which the coordinates are stored. The pointers in read and the entries of veils go
// by the same places, so the three must change together, and texts already written depend on them.
std::array<float, coordinateCount> coordinatesOf(const Segment& s) {
    return {s.Vx1, s.Vy1, s.Vx2, s.Vy2, s.Hx1, s.Hy1, s.Hx2, s.Hy2};
}

// What happens to each coordinate of a veiled text: it may be negated, then the offset is added or
// subtracted.
struct Veil {
    int sign;
    int offsetSign;
};
constexpr std::array<Veil, coordinateCount> veils{
    {{-1, 1}, {1, -1}, {1, 1}, {-1, -1}, {1, -1}, {-1, 1}, {-1, -1}, {1, 1}}};

// `coordinateOf` makes a coordinate of its field and its place. False when fields are missing.
template <typename CoordinateOf>
bool read(Segment& segment, std::string_view fields, CoordinateOf coordinateOf) {
    const std::array<float*, coordinateCount> coordinates{&segment.Vx1, &segment.Vy1, &segment.Vx2,
                                                          &segment.Vy2, &segment.Hx1, &segment.Hy1,
                                                          &segment.Hx2, &segment.Hy2};
    std::size_t place = 0;
    text::forEachPiece(fields, ",", [&](std::string_view field) {
        // Fields are stored as they come: places 0 to 7 are coordinates, place 8 is the type, and
        // anything after that is counted but ignored.
        if (place < coordinateCount) *coordinates[place] = coordinateOf(field, place);
        if (place == coordinateCount) segment.linetype = numbers::toInt(field);
        ++place;
    });
    // A complete text leaves place at 9 or more. With only eight fields the coordinates have
    // already been overwritten while the type is still the old one, so a caller that needs the old
    // segment after a failure has to keep a copy.
    if (place <= coordinateCount) return false;
    // These types have one handle in two fields. Handle 1 wins, so a text in which the two differ
    // still gives a segment whose handles agree.
    if (segment.linetype == Segment::arc || segment.linetype == Segment::parabola) {
        segment.Hx2 = segment.Hx1;
        segment.Hy2 = segment.Hy1;
    }
    return true;
}

}  // namespace

std::string Segment::toStringNew() const {
    std::string text;
    for (const float coordinate : coordinatesOf(*this)) {
        numbers::append(text, coordinate);
        text += ',';
    }
    numbers::append(text, linetype);
    return text;
}

bool Segment::toObject(std::string_view text) {
    return read(*this, text, [](std::string_view field, std::size_t) { return numbers::toFloat(field); });
}

std::string Segment::enCryptToString(int offset) const {
    std::string text;
    const auto coordinates = coordinatesOf(*this);
    const double shift = offset;
    for (std::size_t i = 0; i < coordinateCount; ++i) {
        // Shifted as it is written, so that it comes back with the same digits.
        const double plain = numbers::toDouble(numbers::toText(coordinates[i]));
        // With an offset of 10, a Vx1 of 3 is written as -3 + 10 = 7 and a Vy1 of 3 as 3 - 10 =
        // -7.
        numbers::append(text, veils[i].sign * plain + veils[i].offsetSign * shift);
        text += ',';
    }
    numbers::append(text, linetype);
    return text;
}

bool Segment::deCryptToObject(std::string_view text, int& offset) {
    offset = 0;
    // With no offset only the sign is left, and applying it a second time undoes it: 3 was written
    // as -3 and comes back as 3. read calls this for the eight coordinates only, so place stays
    // within veils.
    return read(*this, text, [](std::string_view field, std::size_t place) {
        return MyMath::toSingle(veils[place].sign * numbers::toDouble(field));
    });
}

std::string Segment::toStringFormatted(bool unformatted) const {
    const int width = unformatted ? -1 : 12;
    std::string text;
    for (const MyPoint point : {vertex1(), vertex2(), handle1(), handle2()})
        text += Utils::formatNumber(point.x, width, 3) + ',' + Utils::formatNumber(point.y, width, 3) + ' ';
    return text + numbers::toText(linetype);
}

std::string Segment::toString() const {
    std::string text;
    // Handles stand between the vertices here, unlike in toStringNew, and the type is left out, so
    // toObject cannot read this text.
    for (const float coordinate : {Vx1, Vy1, Hx1, Hy1, Hx2, Hy2, Vx2, Vy2}) {
        if (!text.empty()) text += "  ";
        text += Utils::padString(numbers::toText(numbers::roundTo(coordinate, 0)), 8, 2, " ");
    }
    return text;
}
