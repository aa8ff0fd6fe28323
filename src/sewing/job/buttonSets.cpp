#include "sewing/job/buttonSets.h"

#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "sewing/frontPanel/TsFrontPanel.h"

#include <algorithm>
#include <numeric>
#include <span>

namespace buttonSets {

namespace {

constexpr int mainButtons[] = {0, 1, 2, 3, 4, 5, 6, 7, 14, 15, 16, 17};
constexpr int secondButtons[] = {8, 9, 10, 11, 12, 13};
constexpr std::string_view fromFile = "FILE:";

double percent(std::string_view number) {
    return std::clamp(numbers::toDouble(number) / 100, 0.0, 1.0);
}

Layout readButtonSet(std::string_view name, const std::function<bool(int)>& isShown) {
    constexpr int rowsOfRoom = 4;
    const std::string file = fileManager::readTextFile(
        Defines::installed(R"(supt\resources\TsScreens\buttonSets\)") + fileManager::getFileName(name));
    const double last = numbers::toDouble(xmiUtils::getTag(file, "iCOUNT"));
    Layout layout;
    for (int button = 0; button <= last && button < TsFrontPanel::buttonCount; ++button) {
        const std::string entry = xmiUtils::getTag(file, button);
        const auto sides = text::split(entry, ",");
        if (sides.size() < 4 || !isShown(button)) continue;
        layout.cells.push_back({button, QRectF(QPointF(percent(sides[0]), percent(sides[1])),
                                               QPointF(percent(sides[2]), percent(sides[3])))});
        layout.rows = rowsOfRoom;
        layout.fillsRoom = true;
    }
    return layout;
}

std::vector<double> widthsOf(std::string_view row) {
    const auto pieces = text::split(row, "-");
    std::vector<double> widths;
    for (std::size_t i = 1; i < pieces.size(); ++i)
        widths.push_back(percent(pieces[i]));
    if (!widths.empty()) return widths;
    const double count = std::clamp<double>(numbers::toDouble(row), 1, std::size(mainButtons));
    widths.assign(static_cast<std::size_t>(count), 1 / count);
    return widths;
}

}  // namespace

Layout layoutButtonSet(std::string_view layoutText, Set set, const std::function<bool(int)>& isShown) {
    if (set == Set::main && layoutText.starts_with(fromFile))
        return readButtonSet(layoutText.substr(fromFile.size()), isShown);
    const auto buttons = set == Set::main ? std::span<const int>(mainButtons) : secondButtons;
    const auto rows = text::split(layoutText.empty() ? "1" : layoutText, ".");
    Layout layout;
    auto next = buttons.begin();
    double top = 0, height = 1.0 / static_cast<double>(rows.size());
    for (const std::string_view row : rows) {
        const std::size_t colon = row.find(':');
        if (colon != std::string_view::npos) height = percent(row.substr(colon + 1));
        const std::vector<double> widths = widthsOf(row.substr(0, colon));
        std::vector<Cell> cells;
        double left = 0;
        for (auto width = widths.begin(); width != widths.end() && next != buttons.end(); ++width, ++next) {
            if (!isShown(*next) || *width == 0) continue;
            cells.push_back({*next, {left, top, *width, height}});
            left += *width;
        }
        for (Cell& cell : cells) {
            const double widening = std::accumulate(widths.begin(), widths.end(), 0.0) / left;
            cell.place = {cell.place.x() * widening, top, cell.place.width() * widening, height};
            layout.cells.push_back(cell);
        }
        top += height;
    }
    if (!layout.cells.empty()) layout.rows = static_cast<int>(rows.size());
    return layout;
}

}  // namespace buttonSets
