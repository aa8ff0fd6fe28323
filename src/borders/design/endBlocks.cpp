#include "borders/design/endBlocks.h"

#include "geometry/lines/perpendiculars.h"

namespace borders {

namespace {

/// In sides of the corner square, from its outer left corner.
struct Box {
    MyPoint least{0, 0}, most{1, 1};
};

/// How far from the inner margin the path of the part beside the corner ends, as a part of the height.
float getNeighbourEndY(std::size_t next, BorderSide side, const BorderParts& parts,
                       const NormalPattern& pattern) {
    const bool isAtStart = (side == BorderSide::left) != isFlipped(parts.letters[next]);
    const float height =
        isAtStart ? pattern.getStartYfromBasePercentage() : pattern.getEndYfromBasePercentage();
    return isFlipped(parts.verticalFlips[next]) ? height : 1 - height;
}

std::optional<Box> fitCornerBlock(BorderSide side, bool flipped, const BorderParts& parts,
                                  const PatternSlots& patterns) {
    if (parts.letters.size() <= 2) return std::nullopt;
    const bool isLeft = side == BorderSide::left;
    const std::size_t next = isLeft ? 1 : parts.letters.size() - 2;
    const NormalPattern& corner = patterns.corner.pattern();
    const NormalPattern& neighbour = patterns[PatternSlots::kindOfPart(parts.letters[next])].pattern();
    if (corner.patternType(false) == "BLOCK" || neighbour.patternType(false) == "BLOCK") return std::nullopt;

    // As the pattern lies in this corner, about its own middle.
    const auto turned = [&](MyPoint p) {
        if (isLeft) return flipped ? MyPoint{p.y, p.x} : p;
        return flipped ? MyPoint{-p.x, p.y} : MyPoint{-p.y, p.x};
    };
    MyPoint joined = turned(corner.getNormalEndPoints().start),
            inner = turned(corner.getNormalEndPoints().end);
    if (joined.y > inner.y) std::swap(joined, inner);
    const bool facesNeighbour = isLeft ? inner.x <= joined.x : joined.x <= inner.x;
    const float height = getNeighbourEndY(next, side, parts, neighbour);
    if (!facesNeighbour || joined.y == inner.y || height < 0.001F) return std::nullopt;

    // One end goes to the neighbour's, the other to the inner margin.
    const float scale = height / (inner.y - joined.y);
    const MyPoint middle{(isLeft ? 1.0F : 0.0F) - joined.x * scale, 1 - height - joined.y * scale};
    const auto [left, top, right, bottom] = corner.getPatternExtents();
    const MyPoint size = turned({right - left, bottom - top});
    const MyPoint half{std::fabs(size.x) * scale / 2, size.y * scale / 2};
    return Box{{middle.x - half.x, middle.y - half.y}, {middle.x + half.x, middle.y + half.y}};
}

}  // namespace

bool areCornersJoinable(const BorderParts& parts, const PatternSlots& patterns) {
    return fitCornerBlock(BorderSide::left, isFlipped(parts.letters.front()), parts, patterns) &&
           fitCornerBlock(BorderSide::right, isFlipped(parts.letters.back()), parts, patterns);
}

std::vector<MyPoint> makeEndBlock(const BorderDesign& design, BorderSide side, const StripPoints& margins,
                                  const BorderParts& parts, const PatternSlots& patterns) {
    const bool isLeft = side == BorderSide::left;
    const bool flipped = isFlipped(isLeft ? parts.letters.front() : parts.letters.back());
    Box box;
    if (design.joinCode[BorderDesign::CornerToBorder] == 'E')
        box = fitCornerBlock(side, flipped, parts, patterns).value_or(box);

    const std::size_t first = isLeft ? 0 : 2;
    const auto at = [&](float along, float across) {
        using MyMath::getNewSegmentByPercent;
        return getNewSegmentByPercent(getNewSegmentByPercent(margins[first], margins[first + 1], along),
                                      getNewSegmentByPercent(margins[7 - first], margins[6 - first], along),
                                      across);
    };
    std::vector<MyPoint> block{at(box.least.x, box.least.y), at(box.most.x, box.least.y),
                               at(box.most.x, box.most.y), at(box.least.x, box.most.y)};
    // The pattern's first corner is the outer corner of the strip; flipped, it is mirrored about the mitre.
    if (!isLeft) std::rotate(block.begin(), block.begin() + 1, block.end());
    if (flipped) std::swap(block[1], block[3]);
    return block;
}

}  // namespace borders
