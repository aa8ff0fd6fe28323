#include "zones/holder/ClipUtil.h"

ClipUtil::ClipUtil(const DesignBox& rectangle) : box(rectangle.rounded(4)) {
    clipper.setRegion(box.lft, box.top, box.rgt, box.btm);
}

bool ClipUtil::clipLineSegment(MyPoint& from, MyPoint& to) const {
    MyPoint start, end;
    if (!clipper.cohenSutherlandClip(from, to, start, end)) return false;
    from = start;
    to = end;
    return true;
}

ClipUtil::Type ClipUtil::clipType(const DesignBox& extents) const {
    const DesignBox rounded = extents.rounded(3);
    if (rounded.isEmpty() || !box.meets(rounded)) return outside;
    return box.contains(rounded) ? inside : crossing;
}

std::vector<MyPoint> ClipUtil::clipPointList(std::span<const MyPoint> path) const {
    std::vector<MyPoint> clipped;
    for (std::size_t i = 1; i < path.size(); ++i) {
        MyPoint from = path[i - 1];
        MyPoint to = path[i];
        if (isPenUp(from) || isPenUp(to) || !clipLineSegment(from, to)) {
            if (!clipped.empty() && !isPenUp(clipped.back())) clipped.push_back(breakPoint);
            continue;
        }
        if (clipped.empty() || clipped.back() != from) clipped.push_back(from);
        clipped.push_back(to);
    }
    return clipped;
}
