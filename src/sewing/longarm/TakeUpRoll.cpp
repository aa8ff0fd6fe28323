/*
 * Works out how high each slice of a quilt can be while the sewn part winds up on a roll and takes
 * away room. getSliceHeights walks down the quilt and looks up in a table of half turns how far
 * the roll has grown; getSlices turns the heights into one common height or into places of cuts,
 * as the mode asks. The settings are held in one shared object and kept in a text file.
 */
#include "sewing/longarm/TakeUpRoll.h"

#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"

#include <algorithm>
#include <array>

namespace {

// Less is no room: it would cut a quilt into thousands of slices.
constexpr float leastHeight = 0.1F;

std::string vlParmsFileName() {
    return Defines::installed(R"(supt\auxfiles\vlParms.txt)");
}

/// How much quilt is on the roll after each half turn.
std::array<float, 50> buildRollTable(float startDiameter, float thickness) {
    std::array<float, 50> table{};
    double length = 0;
    for (std::size_t i = 0; i < table.size(); ++i) {
        const std::size_t fullTurns = i / 2;
        // Half a turn takes up half the circumference, and the diameter grows by one thickness
        // after each full turn. With 1.5 and 0.25 the table begins 2.36, 4.71, 7.46, 10.21.
        length += 3.1416 * (startDiameter + thickness * static_cast<double>(fullTurns)) / 2;
        table[i] = static_cast<float>(length);
    }
    return table;
}

}  // namespace

TakeUpRoll& TakeUpRoll::shared() {
    static TakeUpRoll roll;
    return roll;
}

std::vector<float> TakeUpRoll::getSliceHeights() const {
    const auto table = buildRollTable(startDiameter, quiltThickness);
    std::vector<float> heights{std::max(safeHeightInit, leastHeight)};
    for (float position = heights.back(); position < quiltLength; position += heights.back()) {
        // Counts the half turns completed when this much quilt is wound up. With the defaults, 8
        // inches make 3, so the second slice is 8 - 0.25 * 2 = 7.5 high; at 15.5 inches there are
        // 5, which gives 7. Beyond the end of the table the last height is repeated.
        const auto halfTurns = std::ranges::upper_bound(table, position) - table.begin();
        const float height =
            halfTurns == std::ssize(table)
                ? heights.back()
                : heights.front() - quiltThickness * std::max(static_cast<float>(halfTurns - 1), 0.0F);
        // Stopping here also keeps the loop finite, since each height moves the position on by at
        // least leastHeight.
        if (height < leastHeight) {
            TsUtilities::tsMessageBox("", "The scrolled quilt exceeds the available sewing area.", "OK");
            break;
        }
        heights.push_back(height);
    }
    return heights;
}

std::vector<float> TakeUpRoll::getSlices() const {
    if (modeType == min) return {getSliceHeights().back()};
    if (modeType == max) return {safeHeightInit};
    // For an unknown mode the list is empty, and SliceGrid::layRows then leaves its rows alone.
    if (modeType != best) return {};
    std::vector<float> positions;
    float position = 0;
    for (const float height : getSliceHeights()) {
        position += height;
        // The first place is kept even if it lies beyond the quilt, so that the list is not empty
        // in this mode.
        if (positions.empty() || position < quiltLength) positions.push_back(position);
    }
    return positions;
}

std::string TakeUpRoll::toString() const {
    const auto tag = [](auto value, std::string_view name) {
        return xmiUtils::makeTag(numbers::toText(value), name);
    };
    return tag(startDiameter, "STARTDIAM") + tag(quiltThickness, "THICKNESS") + tag(quiltLength, "LENGTH") +
           tag(safeHeightInit, "HEIGHT") + tag(modeType, "MODE");
}

void TakeUpRoll::toObject(std::string_view text) {
    const auto read = [text](std::string_view name, float& field) {
        const float value = numbers::toFloat(xmiUtils::viewTag(text, name));
        // Zero and negative numbers leave the default that was set just before.
        if (value > 0) field = value;
    };
    *this = {};
    read("STARTDIAM", startDiameter);
    read("THICKNESS", quiltThickness);
    read("LENGTH", quiltLength);
    read("HEIGHT", safeHeightInit);
    modeType = numbers::toInt(xmiUtils::viewTag(text, "MODE"));
}

void TakeUpRoll::readVlParms() {
    toObject(fileManager::readTextFile(vlParmsFileName()));
}

void TakeUpRoll::saveVlParms() const {
    fileManager::updateTextFile(vlParmsFileName(), toString());
}
