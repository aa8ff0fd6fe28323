// What the frame chain moves along a border: fill and middle patterns that are joined to one another. Lengths
// are in heights of the border; x counts from the left edge, and y runs from -0.5 at the outer margin to 0.5.
#pragma once

#include "geometry/points/MyPoint.h"

#include <vector>

class NormalPattern;

/// One pattern as high as the border.
struct FramePattern {
    FramePattern() = default;
    explicit FramePattern(const NormalPattern& pattern);

    void flipHorizontal();
    void flipVertical();

    float length = 0;
    MyPoint leftEnd, rightEnd;
    // Where a mitre touches it, as it is and turned upside down.
    MyPoint leftMiter, rightMiter, leftMiterVFlipped, rightMiterVFlipped;
};

struct FrameEntity {
    /// `part` is the pattern's number in the border.
    FrameEntity(const FramePattern& first, int part);
    /// Joined by their ends with "E", else edge to edge.
    void append(const FramePattern& next, char join);

    float innerLength() const { return rightEnd.x - leftEnd.x; }

    // How far the ends and the mitre points lie inside the edges, and at which part of the height.

    float getLeftEndDelta() const { return leftEnd.x; }
    float getRightEndDelta() const { return outerLength - rightEnd.x; }
    float getLeftMiterDelta() const { return leftMiter.x; }
    float getRightMiterDelta() const { return outerLength - rightMiter.x; }
    float getLeftEndPerc() const { return leftEnd.y + 0.5F; }
    float getRightEndPerc() const { return rightEnd.y + 0.5F; }
    float getLeftMiterPerc() const { return leftMiter.y + 0.5F; }
    float getRightMiterPerc() const { return rightMiter.y + 0.5F; }

    struct Member {
        float leftEdge, length;
    };
    std::vector<Member> members;
    int firstPart;
    float outerLength;
    MyPoint leftEnd, rightEnd, leftMiter, rightMiter;

    // Where it has been put.
    float frameLeft = 0;
    float frameScale = 1;
};
