#include "service/console/PathAnimation.h"

#include "core/text/numbers.h"

#include <algorithm>

void PathAnimation::start(std::vector<MyPoint> ofPath, const PointListUtils::PathLook& withLook,
                          int msPerLine) {
    constexpr int shortestStep = 20;  // nobody sees more pictures a second
    path = std::move(ofPath);
    look = withLook;
    next = 1;
    section = line = 0;
    linesAtATime = std::max(shortestStep / msPerLine, 1);
    timer.start(linesAtATime * msPerLine);
}

void PathAnimation::drawNextLines() {
    picture.drawWidth = look.drawWidth;
    for (int drawn = 0; drawn < linesAtATime && next < path.size(); ++next) {
        const MyPoint& from = path[next - 1];
        const MyPoint& to = path[next];
        if (isPenUp(to)) {
            ++section;
            line = 0;
        }
        if (!isPlace(from) || !isPlace(to)) continue;
        ++line;
        ++drawn;
        const bool isSecond = line % 2 == 0;
        picture.drawLine(from.x, from.y, to.x, to.y,
                         isSecond ? look.secondColour.value_or(look.colour) : look.colour);
    }
    picture.drawWidth = 1;
    progress(numbers::toText(section) + ' ' + numbers::toText(line));
    if (next >= path.size()) timer.stop();
}
