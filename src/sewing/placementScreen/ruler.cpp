#include "sewing/placementScreen/ruler.h"

#include "core/text/numbers.h"
#include "geometry/points/Vector.h"
#include "pattern/speedSource.h"

#include <algorithm>

std::vector<moveTo::Step> brevant::ruler::makeSteps(MyPoint from, MyPoint to) {
    constexpr int topSpeed = 25;
    const MyMath::Vector way = MyMath::between(from, to);
    const int count = static_cast<int>(5 * way.length() + 0.0001);
    const int slowest = std::max(1, numbers::toInt32(speedSource::state.profile.minSpeed));
    if (count <= 1) return {{to, slowest}};
    const int ramp = std::min(count / 2, topSpeed - slowest);

    std::vector<moveTo::Step> steps;
    for (int i = 0; i <= count; ++i) {
        const int stepsLeft = std::max(count - 1 - i, 0);
        const int faster = stepsLeft < ramp ? stepsLeft + 1 : std::max(std::min(i, ramp - 1), 0);
        steps.push_back({MyMath::moved(from, way, static_cast<double>(i) / count), slowest + faster});
    }
    return steps;
}
