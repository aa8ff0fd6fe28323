/*
 * Writes a path as lines of text in the format that an extension names. writeText looks up the row
 * in the table of formats, then joins remarks, first line, path and last line, and leaves the path
 * to the function in the row. Rows without such a function count for the list and for
 * isExportFormat, but writeText returns an empty text for them. The path's y grows downwards and
 * is turned over for formats that grow upwards.
 */
#include "pattern/files/exportText.h"

#include "core/text/numbers.h"
#include "core/text/text.h"
#include "pattern/files/importText.h"

#include <algorithm>
#include <array>

namespace Export {

namespace {

using Path = std::span<const MyPoint>;

void addLine(std::string& file, std::string_view line) {
    file += line;
    file += text::lineEnd;
}

struct Format {
    std::string_view extension;
    /// None for drawings, which have writers of their own.
    void (*addPath)(std::string& file, Path path, const Format& format) = nullptr;
    // Of those with one point a line:
    std::string_view beforeX = {}, beforeY = {};
    // An empty breakLine still writes an empty line, which is how CSV marks a break and how
    // takeCSV reads one. An empty firstLine or lastLine writes nothing.
    std::string_view breakLine = {}, firstLine = {}, lastLine = {};
    bool growsUpwards = true;
    bool hasRemarksLast = false;
};

void addPoints(std::string& file, Path path, const Format& format) {
    for (const auto& point : path) {
        if (point == breakPoint) {
            addLine(file, format.breakLine);
            continue;
        }
        file += format.beforeX;
        numbers::appendExact(file, point.x);
        file += format.beforeY;
        // A y of -2 is written as 2 in CMD, but as -2 in CSV and TAP, whose readers do not turn it
        // back.
        numbers::appendExact(file, format.growsUpwards ? -point.y : point.y);
        file += text::lineEnd;
    }
}

void addNumbers(std::string& file, std::string_view separator, MyPoint point) {
    numbers::appendExact(file, point.x);
    file += separator;
    numbers::appendExact(file, -point.y);
}

// Steps between places that are rounded first, so that no rounding adds up along the path.
void addSteps(std::string& file, Path path, const Format&) {
    constexpr int decimals = 9;
    // The first step counts from 0,0. A break leaves both values alone, so the next step counts
    // from the last point before it, as takeQDATA does.
    double lastX = 0;
    double lastY = 0;
    for (const auto& point : path) {
        if (point == breakPoint) {
            addLine(file, "#COL");
            continue;
        }
        const double x = numbers::roundTo(double{point.x}, decimals);
        const double y = numbers::roundTo(-double{point.y}, decimals);
        // The difference of two rounded doubles need not be round itself: 0.3 - 0.1 gives
        // 0.19999999999999998.
        numbers::appendExact(file, numbers::roundTo(x - lastX, decimals));
        file += ',';
        numbers::appendExact(file, numbers::roundTo(y - lastY, decimals));
        file += text::lineEnd;
        lastX = x;
        lastY = y;
    }
}

void addSegments(std::string& file, Path path, const Format&) {
    // Breaks need no mark here, since each line names both its ends: A, B, C gives AB and BC.
    for (std::size_t i = 1; i < path.size(); ++i) {
        if (path[i - 1] == breakPoint || path[i] == breakPoint) continue;
        addNumbers(file, " ", path[i - 1]);
        file += ' ';
        addNumbers(file, " ", path[i]);
        file += text::lineEnd;
    }
}

// The needle is on until a break and off for the way to the next point.
void addMotions(std::string& file, Path path, const Format&) {
    bool isNeedleOff = false;
    for (const auto& point : path) {
        if (point == breakPoint) {
            addLine(file, "NEEDLE OFF");
            isNeedleOff = true;
            continue;
        }
        file += "VP ";
        addNumbers(file, ",", point);
        file += text::lineEnd;
        // Comes after the move, so that the way to this point is not sewn: A, break, B gives VP A,
        // NEEDLE OFF, VP B, NEEDLE ON.
        if (isNeedleOff) addLine(file, "NEEDLE ON");
        isNeedleOff = false;
    }
    addLine(file, "VE");
}

// In the order in which the file dialog offers them. Older readers of QLI take a word in remarks for a
// command.
constexpr std::array formats{
    Format{"CMD", addPoints, "X", " Y", "PU"},
    Format{"CQP", addPoints, "X", " Y", "PU"},
    Format{.extension = "CSV", .addPath = addPoints, .beforeY = ",", .growsUpwards = false},
    Format{"DXF"},
    Format{"HQF", addSegments},
    Format{"QDATA", addSteps},
    Format{.extension = "QLI", .addPath = addMotions, .lastLine = "EN", .hasRemarksLast = true},
    Format{"SSD", addPoints, "", " ", ":POINTSEQUENCE", ":POINTSEQUENCE", ":END"},
    Format{"TAP", addPoints, "G1 X", " Y", "M803", "", "", false},
    Format{"TXT", addPoints, "", " ", "jump"},
    Format{"XY", addPoints, "", " ", Import::breakMark},
    Format{"4DQ"},
    Format{"SVG"},
};

const Format* find(std::string_view extension) {
    const auto format = std::ranges::find_if(
        formats, [&](const Format& row) { return text::equalIgnoringCase(row.extension, extension); });
    // Points into the constant table, so it stays valid and nobody has to free it.
    return format == formats.end() ? nullptr : &*format;
}

}  // namespace

std::string getExportFormats() {
    std::string list;
    for (const Format& format : formats)
        list.append(list.empty() ? "" : " ").append(format.extension);
    return list;
}

bool isExportFormat(std::string_view extension) {
    return find(extension) != nullptr;
}

std::string writeText(std::span<const MyPoint> path, std::string_view remarks, std::string_view extension) {
    const Format* const format = find(extension);
    if (!format || !format->addPath) return {};
    std::string file;
    file.reserve(remarks.size() + path.size() * 40 + 100);
    const auto addIfAny = [&](std::string_view line) {
        if (!line.empty()) addLine(file, line);
    };
    if (!format->hasRemarksLast) addIfAny(remarks);
    addIfAny(format->firstLine);
    format->addPath(file, path, *format);
    // QLI is read up to EN, its last line, so the remarks have to stand before it.
    if (format->hasRemarksLast) addIfAny(remarks);
    addIfAny(format->lastLine);
    return file;
}

}  // namespace Export
