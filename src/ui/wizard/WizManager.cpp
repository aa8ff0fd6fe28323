/*
 * Reads a page's tagged text and puts its entries on the fixed controls of a WizPanel. loadPage
 * keeps the text and its button list in the shared state, then lets layOut do the placing; layOut
 * alone places a text without storing it. Title, name and indices are answered from that state, so
 * they speak of the page loaded last, not of one merely laid out. The back steps stand apart and
 * outlast a change of page.
 */
#include "ui/wizard/WizManager.h"

#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "platform/paths.h"
#include "ui/displayText.h"
#include "ui/ImageLoader.h"
#include "ui/twips.h"
#include "ui/wizard/WizPanel.h"

#include <algorithm>

namespace WizManager {

namespace {

constexpr std::string_view buttonPictures = R"(TavroLevel1\)";

std::string folder() {
    return platform::installFolder() + R"(supt\resources\WizTavroScreens\)";
}

using Fields = std::vector<std::string_view>;

// Copies, so that the names outlast the text they are cut from; "header, start" gives "header" and
// "start".
std::vector<std::string> namesIn(std::string_view list) {
    std::vector<std::string> names;
    text::forEachPiece(list, ",", [&names](std::string_view name) { names.emplace_back(text::trim(name)); });
    return names;
}

/// left,top,width,height from a field on; a place that is cut short has no size.
QRect placeIn(const Fields& fields, std::size_t from) {
    // At 200 twips to the unit, 3 becomes 600 twips, or 40 pixels. A missing field counts as 0.
    const auto pixels = [&](std::size_t index) {
        if (from + index >= fields.size()) return 0;
        return pixelsFromTwips(numbers::toDouble(fields[from + index]) * state.minorSpace);
    };
    return {pixels(0), pixels(1), pixels(2), pixels(3)};
}

void showEntry(WizPanel& panel, int index, std::string_view name, const QString& text, const Fields& fields) {
    // "go,2,5,12,8" has five fields and is a button with the picture "go"; "2,1,40,3" has four and
    // is a text. No fields at all hide both controls.
    const bool isButton = fields.size() > 4;
    PictureButton* button = panel.wizBtn[index];
    QLabel* label = panel.lblWizTxt[index];
    button->setVisible(isButton);
    label->setVisible(!isButton && !fields.empty());
    if (isButton) {
        button->tag = name;
        button->setText(text);
        button->setGeometry(placeIn(fields, 1));
        ImageLoader::loadPic(*button, std::string(buttonPictures) + std::string(fields[0]));
    } else {
        label->setText(text);
        label->setGeometry(placeIn(fields, 0));
    }
}

template <typename Control, typename Show>
void showEach(std::string_view list, const ControlArray<Control>& controls, Show&& show) {
    const Fields entries = text::split(list, ":");
    for (int i = 0; i < controls.size(); ++i) {
        // An empty one is about to be typed in the editor of pages.
        const bool isUsed = i < static_cast<int>(entries.size()) && !entries[i].empty();
        // The entry is not empty here, so show may read field 0.
        if (isUsed) show(controls[i], text::split(entries[i], ","));
        controls[i]->setVisible(isUsed);
    }
}

}  // namespace

void init(WizPanel& panel) {
    // The state is one for the whole program, so a grid set earlier does not carry over.
    state.minorSpace = 200;
    panel.show();
    panel.raise();
}

void loadPage(std::string_view page, WizPanel& panel) {
    state.currentPage = fileManager::readTextFile(pageFile(page));
    state.buttonList = namesIn(xmiUtils::viewTag(state.currentPage, "BUTTONLIST"));
    // layOut gets a view of the stored text, which must not be replaced before it returns.
    layOut(state.currentPage, panel);
}

void layOut(std::string_view pageText, WizPanel& panel) {
    const auto value = [pageText](std::string_view name) { return xmiUtils::viewTag(pageText, name); };
    const std::vector<std::string> names = namesIn(value("BUTTONLIST"));
    // Runs over all the panel's entries, not just the page's, so that those left from a longer
    // page are hidden.
    for (int i = 0; i < panel.wizBtn.size(); ++i) {
        const std::string index = numbers::toText(i);
        const bool isUsed = i < static_cast<int>(names.size());
        showEntry(panel, i, isUsed ? names[i] : "", displayText(xmiUtils::getTag(value("TEXT"), index)),
                  isUsed ? text::split(xmiUtils::viewTag(value("BUTTONS"), index), ",") : Fields());
    }
    const QRect picture = placeIn(text::split(value("PICDIMS"), ","), 0);
    panel.wizPic->setGeometry(picture);
    ImageLoader::loadPic(*panel.wizPic, value("PICFILE"), picture.height());
    showEach(value("DIVS"), panel.fraDiv,
             [](QFrame* divider, const Fields& fields) { divider->setGeometry(placeIn(fields, 0)); });
    showEach(value("STEPS"), panel.lblStep, [](QLabel* step, const Fields& fields) {
        // "1. Pattern,2,15" names no size, so adjustSize takes it from the text and just the
        // corner of the place is used; its width and height would be 0. A comma within the text
        // would end it early.
        step->setText(displayText(fields[0]));
        step->adjustSize();
        step->move(placeIn(fields, 1).topLeft());
    });
}

std::string pagename() {
    return xmiUtils::getTag(state.currentPage, "PAGENAME");
}

std::string title() {
    return xmiUtils::getTag(state.currentPage, "TITLE");
}

int getIndexOf(std::string_view name) {
    const auto found = std::ranges::find(state.buttonList, name);
    return found == state.buttonList.end() ? -1 : static_cast<int>(found - state.buttonList.begin());
}

std::string getButtonIndices(std::string_view names) {
    std::vector<std::string> indices;
    // A name that is not in the list keeps its place as -1, which loadBtnImagesByList skips.
    for (const std::string& name : namesIn(names))
        indices.push_back(numbers::toText(getIndexOf(name)));
    return text::join(indices, ",");
}

void loadBtnImagesByList(std::string_view list, WizPanel& panel) {
    const Fields halves = text::split(list, ":");
    // Without a colon there are no pictures to set; of unequal halves the surplus is left out.
    if (halves.size() < 2) return;
    const Fields positions = text::split(halves[0], ",");
    const Fields pictures = text::split(halves[1], ",");
    for (std::size_t i = 0; i < std::min(positions.size(), pictures.size()); ++i) {
        const int index = numbers::toInt(positions[i]);
        if (index < 0 || index >= panel.wizBtn.size()) continue;
        ImageLoader::loadPic(*panel.wizBtn[index], std::string(buttonPictures) + std::string(pictures[i]));
    }
}

void backStepClear() {
    state.backSteps.clear();
}

void backStepSet(std::string_view page, std::string_view backStep) {
    // A second step for the same page replaces the first.
    state.backSteps.insert_or_assign(std::string(page), std::string(backStep));
}

std::string backStepGet(std::string_view page) {
    const auto found = state.backSteps.find(std::string(page));
    return found == state.backSteps.end() ? "NOT FOUND" : found->second;
}

std::string pageFile(std::string_view page) {
    return folder() + std::string(page) + ".txt";
}

std::string getWizTavroHelpFolder() {
    return folder() + R"(help\)";
}

std::string getTutorialImageFolder() {
    return ImageLoader::basePath() + R"(WizHelpImages\)";
}

}  // namespace WizManager
