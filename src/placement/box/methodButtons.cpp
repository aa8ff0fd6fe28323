/*
 * Turns tagged lists in the map text of the shared state into methods, and lays these out as
 * picture buttons in a grid. The text has to be in state.map before a layout function runs,
 * because readImplementsMap returns it without storing it. A laid-out button carries its method's
 * name as its tag, and the selecting functions find it by that tag and click it, so the layout has
 * to come before the selection.
 */
#include "placement/box/methodButtons.h"

#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/text.h"
#include "pattern/files/Encryption.h"
#include "ui/ImageLoader.h"

#include <QGridLayout>

#include <algorithm>

namespace methodButtons {

namespace {

std::vector<Method> readMethods(std::string_view listName) {
    const std::string_view list = xmiUtils::viewTag(state.map, listName);
    std::vector<Method> methods;
    for (const std::string_view entry : xmiUtils::getItems(list, xmiUtils::getCount(list))) {
        auto fields = text::split(entry, ",");
        // A short entry is filled up with empty fields, so that the three reads below stay in
        // range: "A,b" becomes "A", "b" and "", and is not flagged.
        fields.resize(3);
        if (!fields[0].empty())
            methods.push_back({std::string(fields[0]), std::string(fields[1]), fields[2] == "TRUE"});
    }
    return methods;
}

/// As many buttons as there are methods, each in its place; the others are hidden.
void layOut(QWidget& frame, const ControlArray<PictureButton>& buttons, const std::vector<Method>& methods,
            std::string_view pictureFolder, std::string_view kind) {
    constexpr int buttonsInRow = 4;
    // A widget that still has a layout does not accept another, so the old one goes first. The
    // buttons themselves survive this, as a layout does not own its widgets.
    delete frame.layout();
    auto* grid = new QGridLayout(&frame);
    // At once: a button that is shown widens the window to what the grid needs then.
    grid->setContentsMargins({});
    grid->setAlignment(Qt::AlignLeft | Qt::AlignTop);
    for (PictureButton* button : buttons)
        button->hide();
    // Methods beyond the last button are left out.
    const int count = std::min(buttons.size(), static_cast<int>(methods.size()));
    for (int i = 0; i < count; ++i) {
        const Method& method = methods[static_cast<std::size_t>(i)];
        PictureButton& button = *buttons[i];
        button.tag = method.name;
        button.setText(displayText(method.name));
        button.setToolTip(displayText("Selects the '" + method.name + "' " + std::string(kind) + " method."));
        button.setCheckable(true);
        button.setAutoExclusive(false);  // or one of them would have to stay chosen
        button.setChecked(false);
        button.setAutoExclusive(true);
        ImageLoader::loadPic(button, std::string(pictureFolder) + method.picture);
        // With four in a row, index 5 goes to row 1, column 1.
        grid->addWidget(&button, i / buttonsInRow, i % buttonsInRow);
        button.show();
    }
}

}  // namespace

std::vector<Method> placementMethods() {
    return readMethods("FULL");
}

std::vector<Method> fillMethods(std::string_view placementMethod) {
    // The list is named after the placement method without its blanks: "Four Points" looks for
    // "FourPoints".
    return readMethods(text::replaceAll(placementMethod, " ", ""));
}

}  // namespace methodButtons

namespace Utils {

std::string readImplementsMap() {
    const std::string file =
        fileManager::readTextFile(Defines::installed(R"(supt\resources\Mappings\implements.hex)"));
    const std::string map = Encryption::openDataText(file, true);
    // The marker for damaged data comes back in place of the text, so it has to be caught before
    // anyone reads it as a map.
    return map == Encryption::corrupted ? std::string() : map;
}

void layoutPlacementButtons(QWidget& frame, const ControlArray<PictureButton>& buttons) {
    methodButtons::layOut(frame, buttons, methodButtons::placementMethods(), R"(Placements\)", "placement");
}

void layoutFillButtons(std::string_view placementMethod, QWidget& frame,
                       const ControlArray<PictureButton>& buttons, bool onlyFlagged) {
    auto methods = methodButtons::fillMethods(placementMethod);
    // Dropped before the layout, so that the flagged methods close up without gaps in the grid.
    if (onlyFlagged) std::erase_if(methods, [](const auto& method) { return !method.isFlagged; });
    methodButtons::layOut(frame, buttons, methods, {}, "fill");
}

bool selectByTag(std::string_view value, const ControlArray<PictureButton>& buttons) {
    // A hidden button still has the tag of an earlier list.
    const auto found = std::find_if(buttons.begin(), buttons.end(), [&](const PictureButton* button) {
        return !button->isHidden() && button->tag == value;
    });
    if (found == buttons.end()) return false;
    (*found)->click();
    return true;
}

void selectByTagOrFirst(std::string& value, const ControlArray<PictureButton>& buttons) {
    if (selectByTag(value, buttons) || buttons.size() == 0) return;
    // Set before the click, so that code which the click runs already finds the new value.
    value = buttons[0]->tag;
    buttons[0]->click();
}

}  // namespace Utils
