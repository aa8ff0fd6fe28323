// Designs of the largest size that several benchmarks measure with. They are the same in every run.
#pragma once

#include "geometry/points/MyPoint.h"

#include <cmath>
#include <random>
#include <vector>

/// A path in short steps of any direction, its coordinates with four decimals.
inline std::vector<MyPoint> randomPath() {
    std::mt19937 random(1);
    std::uniform_int_distribution<int> step(-600, 600);
    std::vector<MyPoint> path;
    int x = 50000, y = 50000;
    while (path.size() < 500000) {
        x += step(random);
        y += step(random);
        path.push_back({x / 10000.0F, y / 10000.0F});
    }
    return path;
}

/// The points of curls that wander over a whole surface of that size, by their numbers.
inline MyPoint pointOfCurls(int number, float width, float height) {
    const float t = static_cast<float>(number);
    return {0.5F * width + 0.45F * width * std::sin(0.0007F * t) + 60 * std::sin(0.11F * t),
            0.5F * height + 0.4F * height * std::sin(0.0011F * t) + 60 * std::cos(0.11F * t)};
}
