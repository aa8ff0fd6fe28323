/*
 * Keeps a list of gaps in step with the part string, and changes their settings singly, by groups
 * or by copy and paste. Each gap carries a two-letter code made from the kinds of its neighbours.
 * That code decides which old settings a gap inherits when the number of parts changes, and which
 * gaps count as a group. Settings are separate from code and selection: copying or resetting them
 * leaves the other two alone.
 */
#include "borders/strip/GapManager.h"

#include "core/asking/messageBox.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"

#include <algorithm>
#include <utility>

using TsUtilities::tsMessageBox;

namespace {

std::string codeOf(std::string_view parts, std::size_t index) {
    return {index == 0 ? 'E' : borders::kindOf(parts[index - 1]),
            index == parts.size() ? 'E' : borders::kindOf(parts[index])};
}

// The direction does not matter: "CF" and "FC" are one group.
bool isOfGroup(const GapBlock& gap, const std::string& code) {
    return gap.gapCode == code || gap.gapCode == std::string(code.rbegin(), code.rend());
}

// Finds the old gap whose settings a new one takes. Gaps between fills follow one another through a run of
// fills, and begin again behind a middle pattern.
class OldGaps {
  public:
    explicit OldGaps(std::vector<GapBlock> saved) : gaps(std::move(saved)) {}

    // Must be called for the new gaps from left to right, since runs of fills are followed by
    // state. Other codes take the first old gap with exactly that code, not its reverse. The
    // pointer leads into this object's own list and lasts no longer than the object.
    const GapBlock* counterpart(const std::string& code) {
        const int index = code == "FF" ? nextFill() : find(code, 0);
        if (code.find('M') != std::string::npos) {
            middle = index;
            state = index < 0 ? stopped : afterMiddle;
            if (index < 0) fill = -1;
        }
        return index < 0 ? nullptr : &gaps[index];
    }

  private:
    int find(const std::string& code, int from) const {
        const auto found = std::ranges::find(gaps.begin() + from, gaps.end(), code, &GapBlock::gapCode);
        return found == gaps.end() ? -1 : static_cast<int>(found - gaps.begin());
    }

    // With old codes EC, CF, FF, FF, FC, CE and one more fill in the new border, the first two FF
    // take old gaps 2 and 3. The third arrives at gap 4, which is FC, so the run stops and the new
    // gap keeps its first settings.
    int nextFill() {
        if (state == afterMiddle && middle <= 0) state = stopped;
        if (state != stopped) {
            fill = state == following ? fill + 1 : find("FF", state == start ? 0 : middle);
            state = following;
        }
        if (fill <= 0) return -1;
        if (fill < std::ssize(gaps) && gaps[fill].gapCode == "FF") return fill;
        state = stopped;
        return fill = -1;
    }

    std::vector<GapBlock> gaps;
    enum { start, following, afterMiddle, stopped } state = start;
    int fill = -1, middle = 0;
};

}  // namespace

const GapBlock& GapManager::gap(int index) const {
    static const GapBlock none;
    return index >= 0 && index < count() ? gaps[index] : none;
}

GapBlock* GapManager::endGap(BorderSide side) {
    if (gaps.empty()) return nullptr;
    return side == BorderSide::left ? &gaps.front() : &gaps.back();
}

// When the parts change

void GapManager::initGaps(std::string_view parts) {
    if (parts.empty()) return;
    // The size must be right before fitTo, which would otherwise call preserveGaps, and that
    // initGaps again.
    gaps.assign(parts.size() + 1, {});
    fitTo(parts);
}

void GapManager::resetListedGaps(std::string_view codes) {
    const auto listed = text::split(codes, ",");
    for (GapBlock& each : gaps)
        if (std::ranges::find(listed, each.gapCode) != listed.end()) each.init();
}

void GapManager::preserveGaps(std::string_view parts) {
    if (parts.empty()) return;
    // The list is moved out first because initGaps overwrites it. Only settings are carried over,
    // so the selection is lost.
    OldGaps old(std::exchange(gaps, {}));
    initGaps(parts);
    for (GapBlock& each : gaps)
        if (const GapBlock* counterpart = old.counterpart(each.gapCode)) each.setSettings(*counterpart);
}

void GapManager::fitTo(std::string_view parts) {
    if (parts.empty()) return;
    if (gaps.size() != parts.size() + 1) return preserveGaps(parts);
    for (std::size_t i = 0; i < gaps.size(); ++i)
        gaps[i].gapCode = codeOf(parts, i);
}

void GapManager::cutCornersAlike() {
    if (gaps.size() < 3) return;
    // The right cut of the first gap trims the start of the first part, and takes its value from
    // the start of the last part. The left cut of the last gap likewise copies the one at the end
    // of the first part.
    gaps.front().truncation.right = gaps[gaps.size() - 2].truncation.right;
    gaps.back().truncation.left = gaps[1].truncation.left;
}

// Codes and selection keep their places and only the settings move. They come from a copy because
// the loop writes to gaps that it has yet to read.
void GapManager::reverseGaps() {
    const std::vector<GapBlock> old = gaps;
    for (std::size_t i = 0; i < gaps.size(); ++i)
        gaps[gaps.size() - 1 - i].setSettings(old[i].mirrored());
}

std::string GapManager::doString() const {
    if (gaps.empty()) return {};
    std::vector<std::string> lines{"<GAPS>"};
    for (int i = 0; i < count(); ++i)
        lines.push_back("  " + xmiUtils::makeTag(gaps[i].doString(), i));
    lines.push_back("  " + xmiUtils::makeTag(numbers::toText(count()), "iCOUNT"));
    lines.emplace_back("</GAPS>");
    return text::join(lines, text::lineEnd);
}

void GapManager::toObject(std::string_view text) {
    const auto records = xmiUtils::getItems(text, xmiUtils::getCount(text));
    gaps.assign(records.size(), {});
    // Reading stops at the first damaged record; that gap and those after it stay open and without
    // a code.
    for (std::size_t i = 0; i < gaps.size() && gaps[i].toObject(records[i]); ++i) {
    }
}

// The selection

void GapManager::selectGaps(int index, bool byGroups) {
    if (index < 0 || index >= count()) return;
    GapBlock& touched = gaps[index];
    if (index > 0 && index < count() - 1) {
        gaps.front().selected = gaps.back().selected = false;
        if (!byGroups) {
            touched.selected = !touched.selected;
            return;
        }
        const auto isAlike = [&](const GapBlock& each) { return isOfGroup(each, touched.gapCode); };
        // The first gap of the group decides for all, so a group that was selected in part becomes
        // uniform. The search finds at least the touched gap itself.
        return selectByCode(touched.gapCode, !std::ranges::find_if(gaps, isAlike)->selected);
    }
    const int first = getSelectedIdx();
    const bool hasInner = first > 0 && first < count() - 1;
    if (!touched.selected && (byGroups || hasInner)) {
        const std::string answer = text::lowerCase(tsMessageBox("FILE:Show Gap Edit Warning", "", "OK"));
        if (answer != "ok" && answer != "do not show again") return;
    }
    // An end gap is not switched: touching a selected one leaves it selected.
    selectNone();
    touched.selected = true;
}

void GapManager::selectByCode(const std::string& code, bool isSelected) {
    for (GapBlock& each : gaps)
        if (isOfGroup(each, code)) each.selected = isSelected;
}

void GapManager::SelectAll() {
    if (count() <= 2) return;
    for (int i = 0; i < count(); ++i)
        gaps[i].selected = i > 0 && i < count() - 1;
}

void GapManager::selectNone() {
    for (GapBlock& each : gaps)
        each.selected = false;
}

void GapManager::updateSelectionGroups() {
    for (const std::string code : {"CF", "FF", "FM"}) {
        const auto isChosen = [&](const GapBlock& each) { return each.selected && isOfGroup(each, code); };
        if (std::ranges::any_of(gaps, isChosen)) selectByCode(code, true);
    }
}

int GapManager::getSelectedIdx() const {
    const auto first = std::ranges::find_if(gaps, &GapBlock::selected);
    return first == gaps.end() ? -1 : static_cast<int>(first - gaps.begin());
}

// Settings

void GapManager::updateSelected(const std::function<void(GapBlock&)>& change) {
    for (GapBlock& each : gaps)
        if (each.selected) change(each);
}

void GapManager::clearAllGaps() {
    for (GapBlock& each : gaps)
        each.init();
    selectNone();
}

void GapManager::copyGaps() {
    copyBuffer.clear();
    // Unselected gaps between selected ones are kept as empty entries, so the spacing is copied
    // too; those before the first and after the last are dropped. With gaps 1 and 3 selected the
    // buffer holds gap 1, an empty entry and gap 3.
    for (const GapBlock& each : gaps) {
        if (each.selected) copyBuffer.emplace_back(each);
        if (!each.selected && !copyBuffer.empty()) copyBuffer.emplace_back();
    }
    while (!copyBuffer.empty() && !copyBuffer.back())
        copyBuffer.pop_back();
}

void GapManager::paste() {
    if (!copyBuffer.empty()) return pasteInto(1);
    tsMessageBox("", "The copy buffer is empty.", "OK");
}

void GapManager::pasteReverse() {
    if (!copyBuffer.empty()) pasteInto(-1);
}

void GapManager::pasteInto(int step) {
    if (getSelectedIdx() < 0) {
        tsMessageBox("", "There are no selected gaps to paste into.", "OK");
        return;
    }
    int index = step > 0 ? 0 : count() - 1;
    while (!gaps[index].selected)
        index += step;
    // The entry also advances over unselected gaps, and an empty entry leaves a selected gap as it
    // is. A buffer of A, empty, B pasted into selected gaps 1 to 5 puts A into 1 and 4 and B into
    // 3, while 2 and 5 stay unchanged.
    for (std::size_t entry = 0; index >= 0 && index < count(); index += step, ++entry) {
        const auto& copied = copyBuffer[entry % copyBuffer.size()];
        if (copied && gaps[index].selected) gaps[index].setSettings(step > 0 ? *copied : copied->mirrored());
    }
}
