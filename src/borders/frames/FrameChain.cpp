#include "borders/frames/FrameChain.h"

#include "core/text/numbers.h"
#include "geometry/lines/perpendiculars.h"

#include <algorithm>
#include <cmath>

using namespace borders;

namespace {

using Entities = std::vector<FrameEntity>;

/// Nothing can be stretched from less.
constexpr float noLength = 0.0001F;

char joinBetween(char left, char right, std::string_view joinCode) {
    return joinCode[kindOf(left) != kindOf(right) ? 2 : kindOf(left) == 'F' ? 1 : 3];
}

/// All of them are joined, by their edges, when no join code tells more.
Entities makeJoins(const FrameChain& chain, std::string_view partString, std::string_view vFlips,
                   std::optional<std::string_view> joinCode) {
    Entities entities;
    int part = -1;
    char previous = ' ';
    for (const char letter : partString) {
        const char before = std::exchange(previous, letter);
        if (letter == ' ') continue;
        ++part;
        if (kindOf(letter) == 'C') continue;
        FramePattern pattern = kindOf(letter) == 'F' ? chain.fill : chain.middle;
        if (isFlipped(letter)) pattern.flipHorizontal();
        if (isFlipped(vFlips[part])) pattern.flipVertical();
        if (entities.empty() || (joinCode && before == ' ')) {
            entities.emplace_back(pattern, part);
        } else {
            entities.back().append(pattern, joinCode ? joinBetween(before, letter, *joinCode) : 'W');
        }
    }
    return entities;
}

// Fills that have no fill beside them are not spaced from one.
bool wantsSpaces(std::string_view joinCode, std::string_view vFlips) {
    const auto areFills = [](char a, char b) { return kindOf(a) == 'F' && kindOf(b) == 'F'; };
    const bool hasRun = std::ranges::adjacent_find(vFlips, areFills) != vFlips.end();
    return joinCode[0] == 'S' || (joinCode[1] == 'S' && hasRun) || joinCode.find('S', 2) != joinCode.npos;
}

/// From here to there along the frame, in heights of the border.
struct Stretch {
    float left = 0, right = 0;

    float length() const { return right - left; }
};

/// The margin area as a frame of height 1, in which entities are given their places.
class Frame {
  public:
    Frame(const FrameChain& itsChain, bool withCorners, char itsEndJoin)
        : chain(itsChain),
          hasCorners(withCorners),
          endJoin(itsEndJoin),
          normLength(distance(chain.marginPoints[0], chain.marginPoints[3]) / endHeight(chain.marginPoints)) {
    }

    // Both are false when there is no room.
    bool layoutSpaced(Entities& entities, FrameChain::Chain& result) const;
    bool layoutFitted(FrameEntity& entity) const;

    /// The part of the frame that the links' fractions are those of.
    Stretch usable() const {
        return chain.borderType == BorderType::block ? Stretch{1, normLength - 1} : Stretch{0, normLength};
    }

  private:
    bool isMiter() const { return chain.borderType == BorderType::miter; }
    bool isFixed(BorderSide side) const { return chain.edgeOverRide[side].has_value(); }
    Stretch clamped(Stretch stretch) const {
        return {std::max(stretch.left, 0.0F), std::min(stretch.right, normLength)};
    }
    Stretch applyEdgeOverrides(Stretch stretch) const;
    Stretch limits() const;
    Stretch miterLimits(float leftHeight, float rightHeight) const;
    Stretch toMiters(Stretch room, const FrameEntity& first, const FrameEntity& last, float scale) const;
    Stretch toEnds(Stretch room, const FrameEntity& first, const FrameEntity& last) const;
    void fitByEnds(FrameEntity& entity, Stretch room) const;
    bool fitMiterChain(FrameEntity& entity) const;

    const FrameChain& chain;
    bool hasCorners;
    char endJoin;  // between the corners and their neighbours
    float normLength;
};

/// They lead neither out of the strip, which may have been made shorter, nor across the patterns in its
/// corners.
Stretch Frame::applyEdgeOverrides(Stretch stretch) const {
    const Stretch room = stretch;
    const auto apply = [this, room](std::optional<float> fraction, float& edge) {
        if (!fraction) return;
        const float place = normLength * std::clamp(*fraction, 0.0F, 1.0F);
        if (!hasCorners || (place >= room.left && place <= room.right)) edge = place;
    };
    apply(chain.edgeOverRide.left, stretch.left);
    apply(chain.edgeOverRide.right, stretch.right);
    return stretch;
}

/// The room between the corners of any style but the mitre.
Stretch Frame::limits() const {
    if (chain.borderType != BorderType::corner) return clamped(applyEdgeOverrides(usable()));
    if (!hasCorners) return applyEdgeOverrides({2, normLength - 2});
    return applyEdgeOverrides({normLength * chain.cornerSpace.left, normLength * chain.cornerSpace.right});
}

/// The room between the mitres, each at a part of the frame's height.
Stretch Frame::miterLimits(float leftHeight, float rightHeight) const {
    const StripPoints& m = chain.marginPoints;
    const auto fractionAt = [&](float height, int end, int corner) {
        const auto at = [&](int outer) {
            return MyMath::getNewSegmentByPercent(m[outer], m[7 - outer], height);
        };
        const MyPoint onMiter = meet(at(end), at(corner), m[end], m[7 - corner]);
        return distance(onMiter, at(0)) / std::max(distance(at(3), at(0)), noLength);
    };
    return clamped(applyEdgeOverrides(
        {normLength * fractionAt(leftHeight, 0, 1), normLength * fractionAt(rightHeight, 3, 2)}));
}

/// Where the edges go for the patterns to touch the mitres.
Stretch Frame::toMiters(Stretch room, const FrameEntity& first, const FrameEntity& last, float scale) const {
    if (!isFixed(BorderSide::left)) room.left -= first.getLeftMiterDelta() * scale;
    if (!isFixed(BorderSide::right)) room.right += last.getRightMiterDelta() * scale;
    return clamped(room);
}

/// Where the edges go for the patterns' ends to lie on the limits. The bare end of a strip has nothing to
/// meet.
Stretch Frame::toEnds(Stretch room, const FrameEntity& first, const FrameEntity& last) const {
    const bool isBare = chain.borderType == BorderType::noCorners;
    if (!isBare || isFixed(BorderSide::left)) room.left -= first.getLeftEndDelta();
    if (!isBare || isFixed(BorderSide::right)) room.right += last.getRightEndDelta();
    return clamped(room);
}

bool Frame::layoutSpaced(Entities& entities, FrameChain::Chain& result) const {
    const FrameEntity &first = entities.front(), &last = entities.back();
    const bool isCentred = entities.size() == 1 && !hasCorners;
    const Stretch room = !isMiter() ? limits()
                         : isCentred || endJoin == 'E'
                             ? miterLimits(first.getLeftEndPerc(), last.getRightEndPerc())
                             : miterLimits(first.getLeftMiterPerc(), last.getRightMiterPerc());
    if (room.length() < noLength) return false;
    const Stretch edges = isCentred        ? room
                          : endJoin == 'E' ? toEnds(room, first, last)
                          : isMiter()      ? toMiters(room, first, last, 1)
                                           : room;
    float spare = edges.length();
    for (const FrameEntity& entity : entities)
        spare -= entity.outerLength;
    const bool hasOuterSpaces = isCentred || endJoin == 'S';
    const float step =
        spare / std::max(static_cast<float>(entities.size()) + (hasOuterSpaces ? 1.0F : -1.0F), 1.0F);

    // Parts that fill the frame exactly are no overflow.
    constexpr float slack = 0.0001F;
    float position = edges.left + (hasOuterSpaces ? step : 0), previousRight = std::min(position, 0.0F);
    for (FrameEntity& entity : entities) {
        result.fillDelta = room.length() - entity.innerLength();
        entity.frameLeft = std::min(position, normLength - entity.outerLength);
        if (std::min({result.fillDelta, entity.frameLeft - position, entity.frameLeft - previousRight}) <
            -slack)
            result.fullFlag = true;
        previousRight = entity.frameLeft + entity.outerLength;
        position = numbers::roundTo(position + entity.outerLength + step, 5);
    }
    if (FrameEntity& only = entities.front(); entities.size() == 1) {
        only.frameLeft = std::max(only.frameLeft, 0.0F);
        if (result.fillDelta < 0 || only.outerLength > normLength) {
            only.frameLeft = room.left;
            only.frameScale = room.length() / only.outerLength;
        }
    }
    return true;
}

void fitByWidth(FrameEntity& entity, Stretch edges) {
    entity.frameLeft = edges.left;
    if (entity.outerLength >= noLength) entity.frameScale = edges.length() / entity.outerLength;
}

/// The ends go to the limits, unless that takes an edge out of the frame: then that edge goes to the frame's
/// end.
void Frame::fitByEnds(FrameEntity& entity, Stretch room) const {
    float scale = room.length() / entity.innerLength();
    const bool passesLeft = room.left - entity.getLeftEndDelta() * scale < 0;
    const bool passesRight = room.right + entity.getRightEndDelta() * scale > normLength;
    if (passesLeft && passesRight) return fitByWidth(entity, {0, normLength});
    if (passesLeft) scale = room.right / entity.rightEnd.x;
    if (passesRight) scale = (normLength - room.left) / (entity.outerLength - entity.leftEnd.x);
    entity.frameScale = scale;
    entity.frameLeft = passesLeft ? 0 : room.left - entity.getLeftEndDelta() * scale;
}

bool Frame::fitMiterChain(FrameEntity& entity) const {
    const Stretch room = miterLimits(entity.getLeftMiterPerc(), entity.getRightMiterPerc());
    const float scale = room.length() / std::max(entity.outerLength, noLength);
    fitByWidth(entity, toMiters(room, entity, entity, scale));
    return room.length() >= noLength;
}

bool Frame::layoutFitted(FrameEntity& entity) const {
    const bool isByEnds = endJoin == 'E' && entity.innerLength() >= noLength;
    if (isMiter() && !isByEnds) return fitMiterChain(entity);
    const Stretch room =
        isMiter() ? miterLimits(entity.getLeftEndPerc(), entity.getRightEndPerc()) : limits();
    if (room.length() < noLength) return false;
    if (isByEnds) {
        fitByEnds(entity, room);
    } else {
        fitByWidth(entity, room);
    }
    return true;
}

}  // namespace

FrameChain::Chain FrameChain::makeFrameChain(std::string_view partString, std::string_view vFlips,
                                             std::string_view joinCode) const {
    Chain noRoom{.links = {}, .fullFlag = true};
    if (partString.empty() || endHeight(marginPoints) < noLength) return noRoom;
    Entities entities = makeJoins(*this, partString, vFlips, joinCode);
    Chain chain{.links = std::vector<Link>(vFlips.size())};
    if (entities.empty()) return chain;

    const Frame frame(*this, kindOf(partString[0]) == 'C', joinCode[0]);
    chain.isSpaced = entities.size() > 1 || wantsSpaces(joinCode, vFlips);
    const Stretch usable = frame.usable();
    if (usable.length() < noLength ||
        !(chain.isSpaced ? frame.layoutSpaced(entities, chain) : frame.layoutFitted(entities[0])))
        return noRoom;
    if (squeezes && chain.fullFlag && entities.size() > 1) {
        entities = makeJoins(*this, partString, vFlips, std::nullopt);
        if (!frame.layoutFitted(entities[0])) return noRoom;
    }
    // A single fill that is to be spaced has nothing beside it, but keeps its shape.
    FrameEntity& first = entities[0];
    const bool isSpacedFill =
        first.members.size() == 1 && kindOf(vFlips[first.firstPart]) == 'F' && joinCode[1] == 'S';
    if (isSpacedFill && first.frameScale > 1) {
        first.frameLeft += (first.frameScale - 1) * first.outerLength / 2;
        first.frameScale = 1;
    }

    for (const FrameEntity& entity : entities) {
        Link* link = &chain.links[entity.firstPart];
        for (const auto [leftEdge, length] : entity.members) {
            const float start = entity.frameLeft - usable.left + entity.frameScale * leftEdge;
            *link++ = {start / usable.length(), (start + length * entity.frameScale) / usable.length()};
        }
    }
    return chain;
}
