/*
 * Reads the file of quilt sizes once and keeps it as text: the standard list and the last size as
 * they stand, the custom list cut into entries. An entry is a name, a colon and two sides, as in
 * "Twin:68,88", and a bar parts it from the next. Sizes are parsed only when asked for, and each
 * change writes the whole file again from the kept text.
 */
#include "panto/designer/QuiltSizes.h"

#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "panto/common/designFit.h"
#include "pattern/files/PatternFiler.h"

namespace {

std::optional<QuiltSize> readSize(std::string_view text) {
    const auto sides = text::split(text, ",");
    if (sides.size() != 2) return std::nullopt;
    const QuiltSize size{numbers::toDouble(sides[0]), numbers::toDouble(sides[1])};
    // Both sides must lie from half an inch to the largest quilt.
    const auto isSide = [](double side) { return side >= 0.5 && side <= designFit::largestQuilt; };
    return isSide(size.width) && isSide(size.length) ? std::optional(size) : std::nullopt;
}

std::string toText(QuiltSize size) {
    return numbers::toText(size.width) + ',' + numbers::toText(size.length);
}

}  // namespace

QuiltSizes::QuiltSizes() {
    const std::string sizesText = fileManager::readTextFile(Defines::getQuiltSizesFile());
    standardList = xmiUtils::getTag(sizesText, "STANDARD");
    lastSize = xmiUtils::getTag(sizesText, "LAST");
    text::forEachPiece(xmiUtils::viewTag(sizesText, "CUSTOM"), "|",
                       [this](std::string_view entry) { customList.emplace_back(entry); });
}

std::vector<QuiltSizes::Entry> QuiltSizes::entries() const {
    std::vector<Entry> all;
    const auto add = [&all](std::string_view entry, int customIndex) {
        const std::size_t colon = entry.find(':');
        if (colon == std::string_view::npos) return;
        if (const auto size = readSize(entry.substr(colon + 1)))
            all.push_back({std::string(entry.substr(0, colon)), *size, customIndex});
    };
    for (const std::string_view entry : text::split(standardList, "|"))
        add(entry, -1);
    // The index also counts entries that add passes over, so customIndex stays the true place in
    // customList.
    for (int index = 0; const std::string& entry : customList)
        add(entry, index++);
    return all;
}

std::optional<QuiltSize> QuiltSizes::last() const {
    return readSize(lastSize);
}

std::string QuiltSizes::cleanName(std::string_view typed) {
    constexpr std::size_t longest = 20;
    std::string name(typed);
    // Besides other signs this drops the colon, comma and bar that part the entries: "Twin: XL|2"
    // becomes "Twin XL2". Cutting comes before trimming, so a space left at the cut goes too.
    std::erase_if(name, [](char c) {
        return !((c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z') || (c >= '0' && c <= '9') || c == '_' ||
                 c == ' ' || c == '-');
    });
    return std::string(text::trim(std::string_view(name).substr(0, longest)));
}

void QuiltSizes::addCustomSize(const std::string& name, QuiltSize size) {
    customList.push_back(name + ':' + toText(size));
    write();
}

void QuiltSizes::removeCustomSize(const Entry& entry) {
    if (entry.customIndex < 0) return;
    // The index holds only for the list as it was when entries() ran. After a removal the later
    // ones move down by one, so entries must be fetched anew.
    customList.erase(customList.begin() + entry.customIndex);
    write();
}

void QuiltSizes::saveLastSize(QuiltSize size) {
    lastSize = toText(size);
    write();
}

void QuiltSizes::write() const {
    std::string file = xmiUtils::makeTag(standardList, "STANDARD").append(text::lineEnd);
    file += xmiUtils::makeTag(text::join(customList, "|"), "CUSTOM").append(text::lineEnd);
    // Without a last size the tag is left out, and last() then finds nothing.
    if (!lastSize.empty()) file += xmiUtils::makeTag(lastSize, "LAST").append(text::lineEnd);
    PatternFiler::saveFile(Defines::getQuiltSizesFile(), file);
}
