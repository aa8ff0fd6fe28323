/*
 * Brings patterns to a common height and joins them into entities that can be placed as one. Flips
 * belong before a pattern is joined, since an entity copies its points and keeps only the
 * outermost ones.
 */
#include "borders/frames/FrameEntity.h"

#include "placement/polygon/NormalPattern.h"

#include <utility>

FramePattern::FramePattern(const NormalPattern& pattern) {
    const auto [left, top, right, bottom] = pattern.getPatternExtents();
    const float height = bottom - top;
    // A height of 0.8 gives 1.25, so a length of 4 becomes 5; heights outside this range leave the
    // pattern unscaled.
    const float scale = height > 0.01F && height < 1 ? 1 / height : 1;
    const auto inFrame = [scale, edge = left](MyPoint point) {
        return MyPoint{(point.x - edge) * scale, point.y * scale};
    };
    const auto& miters = pattern.getMiterPoints();
    length = (right - left) * scale;
    leftEnd = inFrame(pattern.getNormalEndPoints().start);
    rightEnd = inFrame(pattern.getNormalEndPoints().end);
    leftMiter = inFrame(miters.leftMiter);
    rightMiter = inFrame(miters.rightMiter);
    leftMiterVFlipped = inFrame(miters.vFlippedLeftMiter);
    rightMiterVFlipped = inFrame(miters.vFlippedRightMiter);
}

void FramePattern::flipHorizontal() {
    // Swapping keeps left on the left: at length 5, ends at 1 and 4.5 become 0.5 and 4.
    const auto mirror = [this](MyPoint& left, MyPoint& right) {
        std::swap(left, right);
        left.x = length - left.x;
        right.x = length - right.x;
    };
    mirror(leftEnd, rightEnd);
    mirror(leftMiter, rightMiter);
    mirror(leftMiterVFlipped, rightMiterVFlipped);
}

void FramePattern::flipVertical() {
    std::swap(leftMiter, leftMiterVFlipped);
    std::swap(rightMiter, rightMiterVFlipped);
    leftEnd.y = -leftEnd.y;
    rightEnd.y = -rightEnd.y;
}

FrameEntity::FrameEntity(const FramePattern& first, int part)
    : members{{0, first.length}},
      firstPart(part),
      outerLength(first.length),
      leftEnd(first.leftEnd),
      rightEnd(first.rightEnd),
      leftMiter(first.leftMiter),
      rightMiter(first.rightMiter) {}

void FrameEntity::append(const FramePattern& next, char join) {
    // Ends that meet can make the edges overlap: with rightEnd.x 4.5 and next.leftEnd.x 0.5, the
    // next pattern starts at 4, though outerLength is 5.
    const float leftEdge = join == 'E' ? rightEnd.x - next.leftEnd.x : outerLength;
    members.push_back({leftEdge, next.length});
    outerLength = leftEdge + next.length;
    rightEnd = {leftEdge + next.rightEnd.x, next.rightEnd.y};
    rightMiter = {leftEdge + next.rightMiter.x, next.rightMiter.y};
}
