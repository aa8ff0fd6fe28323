// The patterns of the quilt layout, each read once and kept: its points for plotting, its text for the quilt
// file. The designer's drawing is never touched.
#pragma once

#include "geometry/points/ExtentsTracker.h"

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

struct Block;

struct BlockPattern {
    std::string path;
    /// The file as a quilt embeds it.
    std::string text;
    /// Around the origin, in a box whose diagonal is 1. Neither the first nor the last is a pen-up.
    std::vector<MyPoint> points;
    ExtentsTracker::EndPoints ends;  // as patternEnds tells them
    float PatWidth = 0, PatHeight = 0;
    float EndToEnd = 0;  // across only

    /// By which a change of the file is noticed.
    struct Stamp {
        std::int64_t size = -1, time = 0;

        bool operator==(const Stamp&) const = default;
    };
    Stamp stamp;
    static Stamp stampOf(std::string_view file);

    void giveMeasuresTo(Block& block) const;
};

namespace PatternCtl {

/// Every line trimmed and without quotes.
std::string embeddedForm(std::string_view file);

/// Of a text in that form; it has no path yet. Null for one that is no pattern, or has no size.
std::shared_ptr<BlockPattern> patternFromText(std::string text);

/// Makes a native file the pattern of the preview. False, with the preview as it was, when it cannot be read;
/// the user has been told why unless there is no such file.
bool readPatternForBlock(const std::string& path);

/// Those of all cells, the preview and the copy buffer, each once.
std::vector<BlockPattern*> patternsInUse();

// A pattern follows its file. Where that has gone or is damaged, the quilt keeps what it has. Both tell
// whether a block has changed.

bool rereadChangedPatterns();
bool rereadIfChanged(BlockPattern& pattern);

}  // namespace PatternCtl
