// The pattern that every cell of a fill repeats, made from a pattern file or from a quick shape.
#pragma once

#include "regions/fill/TextureBox.h"

#include <functional>
#include <optional>

namespace fill {

/// Told how far a long work has come, and what it does now.
using SetProgress = std::function<void(int percent, std::string_view status)>;

struct FillTile {
    /// The side of the square in which the preview lies.
    static constexpr float previewSize = 1000;

    TileSections sections;  // in fractions of a cell; those of four each in fractions of its quarter
    std::string preview;    // a point list with its section marks
    /// How it joins its neighbours: see makeTileContinuous().
    std::string tileContinuity;
    int pointsRead = 0;
    int pointsSimplified = 0;
};

/// Lets the user choose the file. The tile is thinned out for cells of the size given. Nothing when none was
/// chosen or it is of no use, which the user has then been told.
std::optional<FillTile> readFillPattern(float cellSize, const SetProgress& setProgress);

std::optional<FillTile> makeShapeTile(std::string_view shapeName, float radius);

}  // namespace fill
