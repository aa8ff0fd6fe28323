#include "geometry/lines/stitchSteps.h"

#include "core/asking/messageBox.h"
#include "core/text/numbers.h"
#include "geometry/points/mathBasics.h"

#include <algorithm>
#include <chrono>
#include <cmath>

namespace MyMath {

namespace {

// How long so many rounds take, in hundred thousandths of a day.
template <typename Work>
double timeOf(int rounds, Work work) {
    if (rounds <= 0) return 0;
    const auto start = std::chrono::steady_clock::now();
    for (int i = 0; i < rounds; ++i)
        work();
    const std::chrono::duration<double, std::ratio<86400, 100000>> time =
        std::chrono::steady_clock::now() - start;
    return numbers::roundTo(time.count(), 6);
}

}  // namespace

double getNextStitchAlong(MyPoint cp, MyPoint pA, MyPoint pB, float stitchLength) {
    constexpr double noLength = 0.0001;
    const double dx = double{pB.x} - pA.x;
    const double dy = double{pB.y} - pA.y;
    if (std::fabs(dx) < noLength && std::fabs(dy) < noLength) return 1;
    // How far along the edge the foot of the perpendicular from the last stitch lies, and how far away it is.
    const double toLastX = double{cp.x} - pA.x;
    const double toLastY = double{cp.y} - pA.y;
    const double inverse = 1 / (dx * dx + dy * dy);
    const double foot = (toLastX * dx + toLastY * dy) * inverse;
    const double cross = toLastX * dy - toLastY * dx;
    const double toEnd = 1 - foot;
    const double rest = double{stitchLength} * stitchLength - cross * cross * inverse;
    if (rest <= 0 || toEnd * toEnd < noLength * noLength * inverse) return foot;
    return foot + std::copysign(std::sqrt(rest * inverse), toEnd);
}

MyPoint getNextStitchPoint(MyPoint cp, MyPoint pA, MyPoint pB, float stitchLength) {
    const double along = getNextStitchAlong(cp, pA, pB, stitchLength);
    return toPoint(pA.x + (double{pB.x} - pA.x) * along, pA.y + (double{pB.y} - pA.y) * along);
}

std::optional<MyPoint> getLineCircleIntersection(MyPoint cp, MyPoint pN, MyPoint pM, double radius) {
    const double startX = double{pN.x} - cp.x;
    const double startY = double{pN.y} - cp.y;
    const double dx = double{pM.x} - pN.x;
    const double dy = double{pM.y} - pN.y;
    const double square = dx * dx + dy * dy;
    if (square == 0) return {};
    const double toMiddle = -(startX * dx + startY * dy) / square;
    const double away = startX * dy - startY * dx;
    const double root = radius * radius / square - away * away / (square * square);
    if (root < 0) return {};
    // Of two meetings the one with the smaller x counts, on an upright line the lower one.
    double halfChord = std::sqrt(root);
    if (dx < 0 || (dx == 0 && dy < 0)) halfChord = -halfChord;
    for (const double along : {toMiddle - halfChord, toMiddle + halfChord}) {
        const MyPoint meeting = toPoint(pN.x + dx * along, pN.y + dy * along);
        if (isInRange(meeting.x, pN.x, pM.x) && isInRange(meeting.y, pN.y, pM.y)) return meeting;
    }
    return {};
}

MyPoint getNextStitchPointOLD(MyPoint cp, MyPoint pN, MyPoint pM, float stitchLength) {
    return getNextStitchPoint(cp, pN, pM, stitchLength);
}

MyPoint condensedGetNextStitchPoint(MyPoint cp, MyPoint pA, MyPoint pB, float stitchLength) {
    return getNextStitchPoint(cp, pA, pB, stitchLength);
}

bool isInRange(float value, float bound1, float bound2) {
    constexpr double beyond = 0.001;
    return inBounds(value, returnMin(bound1, bound2) - beyond, returnMax(bound1, bound2) + beyond);
}

float invSin(float x) {
    return toSingle(std::asin(std::clamp(x, -1.0F, 1.0F)));
}

float makeAcute(float angle) {
    const float size = std::fabs(angle);
    return size > 180 ? size - 180 : size;
}

std::string testCircVSin(int& count, const KeypadInput& showKeypadInput) {
    const std::string answer =
        showKeypadInput("Enter Iterations", "", "negdecimal", "1000000", "-1000000", "");
    if (!answer.empty()) count = numbers::toInt(answer);

    constexpr MyPoint cp{2, 2};
    constexpr MyPoint pA{4, 2};
    constexpr MyPoint pB{6, 2};
    constexpr float stitchLength = 2.3F;
    // Nobody wants the results, and they must be worked out all the same.
    volatile float x = 0;
    const double circle =
        timeOf(count, [&] { x = getLineCircleIntersection(cp, pA, pB, stitchLength).value_or(cp).x; });
    count = numbers::toInt32(std::fabs(static_cast<double>(count)));
    const double line = timeOf(count, [&] { x = getNextStitchPoint(cp, pA, pB, stitchLength).x; });

    std::string report = "Line Search: " + numbers::toText(line) + "\r\n";
    if (circle > 0) {
        report += "Circle Search: " + numbers::toText(circle) +
                  "\r\nDifference: " + numbers::toText(circle - line) +
                  "\r\n\r\nImprovement: " + numbers::toText(numbers::roundTo((1 - line / circle) * 100, 2)) +
                  '%';
    }
    TsUtilities::tsMessageBox("Circle to Line Search", report, "OK");
    return report;
}

}  // namespace MyMath
