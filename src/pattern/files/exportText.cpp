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

// How the formats with one point a line write it. All but CSV and TAP grow upwards.
struct PointFormat {
    std::string_view extension;
    std::string_view beforeX, beforeY;
    bool growsUpwards;
    std::string_view breakLine, firstLine, lastLine;
};
constexpr std::array pointFormats{
    PointFormat{"CSV", "", ",", false, "", "", ""},
    PointFormat{"TXT", "", " ", true, "jump", "", ""},
    PointFormat{"XY", "", " ", true, Import::breakMark, "", ""},
    PointFormat{"TAP", "G1 X", " Y", false, "M803", "", ""},
    PointFormat{"CMD", "X", " Y", true, "PU", "", ""},
    PointFormat{"CQP", "X", " Y", true, "PU", "", ""},
    PointFormat{"SSD", "", " ", true, ":POINTSEQUENCE", ":POINTSEQUENCE", ":END"},
};

void addPoints(std::string& file, Path path, const PointFormat& format) {
    if (!format.firstLine.empty()) addLine(file, format.firstLine);
    for (const auto& point : path) {
        if (point == breakPoint) {
            addLine(file, format.breakLine);
            continue;
        }
        file += format.beforeX;
        numbers::appendExact(file, point.x);
        file += format.beforeY;
        numbers::appendExact(file, format.growsUpwards ? -point.y : point.y);
        file += text::lineEnd;
    }
    if (!format.lastLine.empty()) addLine(file, format.lastLine);
}

void addNumbers(std::string& file, std::string_view separator, MyPoint point) {
    numbers::appendExact(file, point.x);
    file += separator;
    numbers::appendExact(file, -point.y);
}

// Steps between places that are rounded first, so that no rounding adds up along the path.
void addSteps(std::string& file, Path path) {
    constexpr int decimals = 9;
    double lastX = 0;
    double lastY = 0;
    for (const auto& point : path) {
        if (point == breakPoint) {
            addLine(file, "#COL");
            continue;
        }
        const double x = numbers::roundTo(double{point.x}, decimals);
        const double y = numbers::roundTo(-double{point.y}, decimals);
        numbers::appendExact(file, numbers::roundTo(x - lastX, decimals));
        file += ',';
        numbers::appendExact(file, numbers::roundTo(y - lastY, decimals));
        file += text::lineEnd;
        lastX = x;
        lastY = y;
    }
}

void addSegments(std::string& file, Path path) {
    for (std::size_t i = 1; i < path.size(); ++i) {
        if (path[i - 1] == breakPoint || path[i] == breakPoint) continue;
        addNumbers(file, " ", path[i - 1]);
        file += ' ';
        addNumbers(file, " ", path[i]);
        file += text::lineEnd;
    }
}

// The needle is on until a break and off for the way to the next point.
void addMotions(std::string& file, Path path) {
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
        if (isNeedleOff) addLine(file, "NEEDLE ON");
        isNeedleOff = false;
    }
    addLine(file, "VE");
}

}  // namespace

std::string writeText(std::span<const MyPoint> path, std::string_view remarks, std::string_view extension) {
    std::string file;
    file.reserve(remarks.size() + path.size() * 40 + 100);
    const auto addRemarks = [&] {
        if (!remarks.empty()) addLine(file, remarks);
    };
    if (extension == "QLI") {
        // At the end: older readers take a word in them for a command.
        addMotions(file, path);
        addRemarks();
        addLine(file, "EN");
        return file;
    }
    addRemarks();
    const auto format = std::find_if(pointFormats.begin(), pointFormats.end(),
                                     [&](const auto& row) { return row.extension == extension; });
    if (format != pointFormats.end())
        addPoints(file, path, *format);
    else if (extension == "QDATA")
        addSteps(file, path);
    else if (extension == "HQF")
        addSegments(file, path);
    else
        return {};
    return file;
}

}  // namespace Export
