#include "core/records/StringBuilder.h"

#include "core/records/listHelpers.h"
#include "core/records/ListModule.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"

#include <algorithm>
#include <utility>

namespace {

// Sizes may come from a damaged file. Longer lists grow as they are filled.
constexpr int mostLinesReserved = 100'000;

const std::string noLine;

}  // namespace

std::string StringBuilder::isInitialized() const {
    return wasCleared ? "TRUE" : "";
}

void StringBuilder::clear(int size) {
    lines.clear();
    lines.reserve(std::clamp(size, 0, mostLinesReserved));
    count = 0;
    wasCleared = true;
}

void StringBuilder::eraseAll() {
    for (auto& line : lines)
        line.clear();
}

void StringBuilder::makeRoomFor(int index) {
    if (index >= static_cast<int>(lines.size())) lines.resize(index + std::size_t{1});
}

// Takes a copy, for the line may be one of this very list, seen through getLine.
void StringBuilder::store(std::string line, int index) {
    wasCleared = true;
    makeRoomFor(index);
    lines[index] = std::move(line);
}

const std::string& StringBuilder::add(std::string_view line, int repeat, bool clearFirst) {
    auto added = line.size() == 1 ? std::string(std::max(repeat, 0), line.front()) : std::string(line);
    if (clearFirst) clear();
    store(std::move(added), count);
    return lines[count++];
}

const std::string& StringBuilder::addDUP(std::string_view line, int repeat, bool clearFirst) {
    return add(line, repeat, clearFirst);
}

void StringBuilder::addNum(float number) {
    add(numbers::toText(number));
}

std::string StringBuilder::getString(std::string_view separator) const {
    return text::join(std::span(lines).first(count), separator);
}

int StringBuilder::getCount() const {
    return count;
}

const std::string& StringBuilder::getLine(int index, bool force) const {
    const int end = force ? static_cast<int>(lines.size()) : count;
    return index >= 0 && index < end ? lines[index] : noLine;
}

const std::string& StringBuilder::getLastLine() const {
    return getLine(count - 1);
}

void StringBuilder::remove(int index) {
    if (count == 0 || index >= count || index < -1) return;
    if (index >= 0) lines.erase(lines.begin() + index);
    --count;
}

void StringBuilder::insert(std::string_view line, int index) {
    add(line);
    const auto last = lines.begin() + count - 1;
    if (index >= 0 && index < count - 1) std::rotate(lines.begin() + index, last, last + 1);
}

void StringBuilder::overWrite(std::string_view line, int index) {
    if (index == -1) index = std::max(count - 1, 0);
    if (index < 0) return;
    store(std::string(line), index);
    count = std::max(count, index + 1);
}

void StringBuilder::setLine(std::string_view line, int index) {
    if (index < 0) return;
    store(std::string(line), index);
    if (index == count) ++count;
}

void StringBuilder::swapLines(int index1, int index2) {
    const int end = static_cast<int>(lines.size());
    if (index1 < 0 || index2 < 0 || index1 >= end || index2 >= end) return;
    lines[index1].swap(lines[index2]);
}

void StringBuilder::reverseList() {
    std::reverse(lines.begin(), lines.begin() + count);
}

void StringBuilder::loadString(std::string_view text, std::string_view separator) {
    std::vector<std::string> pieces;
    text::forEachPiece(text, separator, [&](std::string_view piece) { pieces.emplace_back(piece); });
    lines = std::move(pieces);
    count = static_cast<int>(lines.size());
    wasCleared = true;
}

std::string StringBuilder::getNumericList(std::string_view marker, int markerLine) const {
    const std::string blanks(std::min<std::size_t>(marker.size(), 10), ' ');
    std::string listing;
    for (int i = 0; i < count; ++i) {
        if (i > 0) listing += text::lineEnd;
        listing += i == markerLine ? marker : std::string_view(blanks);
        numbers::append(listing, i);
        listing.append(" ").append(lines[i]);
    }
    return listing;
}

void StringBuilder::stripNumbering(std::string_view listing) {
    std::vector<std::string> kept;
    text::forEachPiece(listing, text::lineEnd, [&](std::string_view piece) {
        piece = text::trim(piece);
        const auto blank = piece.find(' ');
        if (blank != std::string_view::npos) kept.emplace_back(piece.substr(blank + 1));
    });
    count = static_cast<int>(kept.size());
    makeRoomFor(count - 1);
    std::move(kept.begin(), kept.end(), lines.begin());
    wasCleared = true;
}

std::string StringBuilder::getXML(std::string_view mainTag) const {
    std::string elements;
    for (int i = 0; i < count; ++i) {
        if (i > 0) elements += text::lineEnd;
        if (!mainTag.empty()) elements += "  ";
        elements += xmiUtils::makeTag(lines[i], i);
    }
    return mainTag.empty() ? elements : modDraw::wrapTag(elements, mainTag, "lines");
}

std::string StringBuilder::getSortedList(std::string_view separator, bool descending) const {
    if (count < 2) return getLastLine();
    const std::string sorted = Utils::sortList(getString(separator), separator);
    return descending ? ListModule::reverseList(sorted, separator) : sorted;
}
