/*
 * Reads a screen's definition out of tagged text, then answers for its buttons and steps. The
 * constructor fills the buttons first, since a step is accepted only if its buttons have pictures.
 * In use, notePressed sets the bits from which nextButton finds the step that is due.
 */
#include "sewing/frontPanel/TsFrontPanel.h"

#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"

#include <algorithm>

using xmiUtils::getTag;

namespace {

bool isButton(int index) {
    return index >= 0 && index < TsFrontPanel::buttonCount;
}

std::vector<std::string> entriesOf(std::string_view list) {
    std::vector<std::string> entries;
    text::forEachPiece(list, ",", [&](std::string_view entry) { entries.emplace_back(text::trim(entry)); });
    return entries;
}

// The entries must not be empty, or size() - 1 would wrap round; both callers check that first.
// With 2 entries, index 5 gives the second.
const std::string& entryAt(const std::vector<std::string>& entries, int index) {
    return entries[std::min(static_cast<std::size_t>(index), entries.size() - 1)];
}

TsFrontPanel::Button readButton(std::string_view text) {
    return {.images = entriesOf(getTag(text, "IMAGE")),
            .captions = entriesOf(getTag(text, "CAPTION")),
            .command = getTag(text, "COMMAND"),
            .preScreen = getTag(text, "PRESCREEN"),
            .postScreen = getTag(text, "POSTSCREEN"),
            .toolTip = getTag(text, "TOOLTIP"),
            .message = getTag(text, "BUTTONMESSAGE")};
}

}  // namespace

TsFrontPanel::TsFrontPanel(std::string_view file, std::string_view text)
    : fileName(file),
      name(getTag(text, "NAME")),
      tag(getTag(text, "TAG")),
      instructions(getTag(text, "INSTRUCTIONS")),
      layout(getTag(text, "LAYOUT")),
      layout2(getTag(text, "LAYOUT2")),
      toolBarLabel(getTag(text, "TOOLLABEL")) {
    for (int i = 0; i < buttonCount; ++i)
        buttons[i] = readButton(xmiUtils::viewTag(text, "BUTTON" + numbers::toText(i)));
    for (const std::string& entry : entriesOf(getTag(text, "STEPS"))) {
        const auto numberIn = [](std::string_view piece) {
            return numbers::toInt32(numbers::toDouble(piece));
        };
        const auto slash = entry.find('/');
        // "4/7" is button 4 ended by 7, while a plain "4" ends itself. The first number is read
        // from the whole entry, so the reading has to stop at the slash.
        const Step step{numberIn(entry),
                        numberIn(slash == std::string::npos ? entry : entry.substr(slash + 1))};
        // hasButton also turns down numbers out of range, which keeps pressed[step.endedBy] within
        // the bitset later on.
        if (hasButton(step.button) && hasButton(step.endedBy)) steps.push_back(step);
    }
}

const TsFrontPanel::Button& TsFrontPanel::button(int index) const {
    static const Button none;
    return isButton(index) ? buttons[index] : none;
}

std::string TsFrontPanel::getImageFileName(int index) const {
    const Button& wanted = button(index);
    return wanted.images.empty() ? "NOIMAGE.bmp" : entryAt(wanted.images, wanted.imageIndex);
}

std::string TsFrontPanel::getCaption(int index) const {
    const Button& wanted = button(index);
    return wanted.captions.empty() ? std::string() : entryAt(wanted.captions, wanted.imageIndex);
}

void TsFrontPanel::setImageIndex(int index, int imageIndex) {
    if (isButton(index)) buttons[index].imageIndex = std::max(imageIndex, 0);
}

// With the steps 2, 4/7 and 9, once 2 is pressed the answer is 4, and it stays 4 until 7 is
// pressed. When all are done it is 9.
int TsFrontPanel::nextButton() const {
    if (steps.empty()) return -1;
    const auto open =
        std::ranges::find_if(steps, [this](const Step& step) { return !pressed[step.endedBy]; });
    return (open != steps.end() ? *open : steps.back()).button;
}

// With no steps the number is -1, for which button() gives the empty button, and so the screen's
// instructions are used.
const std::string& TsFrontPanel::nextInstruction() const {
    const std::string& message = button(nextButton()).message;
    return message.empty() ? instructions : message;
}

// The check matters because bitset::set throws for a position it does not have.
void TsFrontPanel::notePressed(int index) {
    if (isButton(index)) pressed.set(index);
}
