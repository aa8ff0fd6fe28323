// Slices as a test writes them down: "0,0 1,0 2,0 | 5,0 6,0" are two sections, of two lines and of one.
#pragma once

#include "core/text/numbers.h"
#include "core/text/text.h"
#include "pattern/slices/slice.h"

#include <string>
#include <string_view>
#include <vector>

// Joins each place to the one before it, so n places make n - 1 lines. A single place, or none,
// gives a section without lines.
inline SliceSection sectionOf(std::string_view places) {
    SliceSection section;
    MyPoint from;
    bool isFirst = true;
    text::forEachPiece(places, " ", [&](std::string_view place) {
        // The blanks around a "|" can leave empty pieces. Read as a place, one would add a line
        // that nobody wrote.
        if (place.empty()) return;
        MyPoint to;
        to.toObject(place);
        if (!isFirst) section.lines.push_back({from.x, from.y, to.x, to.y});
        from = to;
        isFirst = false;
    });
    return section;
}

inline slice sliceOf(std::string_view sections, const SliceBox& border = {}) {
    slice band = slice::createEmptySlice(border);
    text::forEachPiece(sections, "|", [&](std::string_view section) { band.add(sectionOf(section)); });
    // Measured once the last section is in, so that the extents cover the whole band.
    band.setPatternExtents();
    return band;
}

/// To 3 decimals. A gap within a section is a "/".
inline std::string textOf(const SliceSection& section) {
    std::vector<PlotLine> lines;
    section.getData(lines);
    std::string result;
    for (std::size_t i = 0; i < lines.size(); ++i) {
        const bool isJoined = i > 0 && lines[i - 1].end() == lines[i].start();
        if (!isJoined) result += (i > 0 ? " / " : "") + lines[i].start().toString();
        result += ' ' + lines[i].end().toString();
    }
    return result;
}

inline std::string textOf(const slice& band) {
    std::vector<std::string> sections;
    for (const SliceSection& section : band.getSections())
        sections.push_back(textOf(section));
    return text::join(sections, " | ");
}
