// The designs of the starter library.
#pragma once

#include "Path.h"

#include <string>
#include <vector>

struct Design {
    std::string name;
    Path path;
    // How rows of a pantograph nest: from one to the next, and how far every other one is shifted, as part of
    // the width.
    double rowPitch = 0;
    double rowShift = 0;
};

/// A border and the corner that leads it round the quilt.
struct BorderSet {
    std::string name;
    Path border, corner;
};

std::vector<Design> pantographs();
/// Narrow, for sashings.
std::vector<Design> lines();
std::vector<Design> blocks();
/// Half squares that stand on their long side.
std::vector<Design> triangles();
std::vector<BorderSet> borderSets();
