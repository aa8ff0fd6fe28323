// The table of moves that the sewing run streams to the controller. plotObject::exportForSew fills it before
// every run.
#pragma once

#include "pattern/PlotLine.h"

#include <span>
#include <string>
#include <vector>

/// One stitch. Places are in machine units: inches times the factor of the axis.
struct MoveRecord {
    int x1 = 0, y1 = 0;
    int x2 = 0, y2 = 0;
    // Levels from 1 to 52. A negative speed of the carriage marks the end of a section; the last section of
    // a pattern may go without.
    int carriageSpeed = 0;
    int machineSpeed = 0;
    int length = 0;  // in thousandths of an inch

    bool operator==(const MoveRecord&) const = default;
};

/// Stands as machineSpeed of a stitch before which the machine rests.
inline constexpr int dwellMark = -9999999;

struct MoveTable {
    std::vector<MoveRecord> moves;

    // Machines that smooth their stitches get these commands instead of plain moves: one text a stitch, its
    // parts separated by commas.
    bool smoothingActive = false;
    std::vector<std::string> smoothingCommands;

    int count() const { return static_cast<int>(moves.size()); }
    /// The record of a stitch; the sewing run numbers them from 1.
    MoveRecord& operator[](int stitch) { return moves[stitch - 1]; }
    const MoveRecord& operator[](int stitch) const { return moves[stitch - 1]; }
};

/// Fills in where each move goes and how long it is.
void setPlaces(std::span<MoveRecord> moves, std::span<const PlotLine> stitches, float factorX, float factorY);
