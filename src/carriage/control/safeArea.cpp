/*
 * Holds the size of the safe area and keeps the shared values, the plot and the file in step with
 * it. With an open link the carriage measures the area; otherwise the size is typed, or the usual
 * one taken, unless a real carriage is missing. ensureSafeArea is the check to pass before the
 * area is used: it offers or starts the setup and answers true only when the size and the
 * controller's origin both hold. Flags in safeArea::state carry a pending prompt or question from
 * one call to the next.
 */
#include "carriage/control/safeArea.h"

#include "carriage/control/CarriageLink.h"
#include "carriage/control/motors.h"
#include "carriage/link/controllerOrigin.h"
#include "carriage/link/linkState.h"
#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "geometry/points/sewingValues.h"
#include "pattern/plot/plotObject.h"
#include "platform/files.h"
#include "ui/launchers.h"
#include "zones/model/ZoningParms.h"

#include <cmath>
#include <string>
#include <utility>

namespace {

constexpr float usualWidth = 42;
constexpr float usualHeight = 12;

// A reference into the shared values: assigning to it changes the size for everyone at once,
// before it is stored.
float& width() {
    return sewingValues::state.safeAreaWidth;
}
float& height() {
    return sewingValues::state.safeAreaHeight;
}

// Named because askOnKeypad takes the upper limit before the lower one, and both are plain text.
struct Limits {
    std::string_view lower, upper;
};

/// False when the keypad was closed; the size is as it was then.
bool ask(float& size, float usual, std::string_view title, Limits limits, std::string_view instruction) {
    // A size of 0 becomes the usual one here, and stays so even if the keypad is then closed.
    if (size == 0) size = usual;
    const auto answer =
        Utils::askOnKeypad(title, numbers::toText(size), "decimal", limits.upper, limits.lower, instruction);
    if (answer) size = std::fabs(numbers::toFloat(*answer));
    return answer.has_value();
}

float readSize(std::string_view text, std::string_view name, float usual) {
    const auto value = xmiUtils::viewTag(text, name);
    // A stored 0 is a number and is kept; isSafeAreaSet then says no.
    return numbers::isNumber(value) ? std::fabs(numbers::toFloat(value)) : usual;
}

void readFile() {
    const std::string text = fileManager::readTextFile(Defines::getSafeAreaFile());
    width() = readSize(text, "WIDTH", usualWidth);
    height() = readSize(text, "HEIGHT", usualHeight);
}

bool writeFile() {
    const std::string lines[] = {xmiUtils::makeTag(numbers::toText(width()), "WIDTH"),
                                 xmiUtils::makeTag(numbers::toText(height()), "HEIGHT")};
    return fileManager::updateTextFile(Defines::getSafeAreaFile(), text::join(lines, text::lineEnd));
}

void offerNewSafeArea() {
    if (TsUtilities::tsMessageBox("", "Would you like to reset the Safe Area?", "Yes,No") == "Yes")
        TsUtilities::startSafeAreaSetup();
}

}  // namespace

namespace rvCalibrate {

// The first half of a pair, to be followed by askQuiltHeight. Closing the keypad clears the
// pending flag, which tells the second half not to ask.
void askQuiltWidth() {
    bool& isPending = safeArea::state.sizePromptPending;
    if (isPending)
        isPending = ask(width(), usualWidth, "Safe Area: Quilt Width", {"8", "200"}, "Set the Quilt WIDTH");
}

void askQuiltHeight() {
    // The flag is used up here, so a later call does not ask again. If this keypad is closed, the
    // new width is still stored, with the height as it stands.
    if (std::exchange(safeArea::state.sizePromptPending, false)) {
        ask(height(), usualHeight, "Safe Area: Quilt Height", {"2", "200"}, "Set the Quilt HEIGHT");
    } else {
        // The width prompt was closed or never due: the stored size comes back.
        readFile();
    }
    saveSafeArea();
}

void saveSafeArea() {
    // Three decimals are kept, so 12.34567 becomes 12.346. Rounding comes first, so that the plot
    // and the file get the same numbers.
    width() = std::fabs(numbers::roundTo(width(), 3));
    height() = std::fabs(numbers::roundTo(height(), 3));
    sewingValues::state.savedSafeAreaHeight = height();
    plotObject::shared().loadArea(0, 0, width(), height());
    // When the file cannot be written, the new size still holds in memory and in the plot.
    if (!writeFile())
        TsUtilities::tsMessageBox("", "The safe area could not be stored:\r\n" + platform::fileError(), "OK");
}

}  // namespace rvCalibrate

namespace TsUtilities {

// True means that the caller must give up, and that the quilter has been told. Without a link
// object, or in simulation, nothing is lacking and a size may be typed. A lost link is first given
// the chance to open again.
bool lacksCarriage() {
    if (!carriageLink::state.link || usbLink::isSimulation()) return false;
    motors::takeUpLostLink();
    if (carriageLink::isOpen()) return false;
    tsMessageBox("",
                 std::string("The carriage is not connected.\r\nCheck its cable, then ") +
                     (usbLink::state.isLost ? "try again." : "touch Reconnect on the home screen."),
                 "OK");
    return true;
}

// The lower limits are those of the keypads. The size alone is not enough: the controller's origin
// must also be at the safe area.
bool isSafeAreaSet() {
    return width() >= 8 && height() >= 2 && controllerOrigin::isAtSafeArea();
}

void createSafeAreaFile() {
    if (!fileManager::readTextFile(Defines::getSafeAreaFile()).empty()) return;
    width() = usualWidth;
    height() = usualHeight;
    writeFile();
    ZoningParms::init();
}

void readWriteSafeArea(std::string_view command) {
    // Stores the size as it stands, without the rounding and the plot update of saveSafeArea.
    if (command == "SAVE") writeFile();
    if (command != "INIT") return;
    // Must come before the reading, so that a first start finds the usual size in the file.
    createSafeAreaFile();
    readFile();
    sewingValues::state.savedSafeAreaHeight = height();
}

void startSafeAreaSetup() {
    // A size that was typed would let a real carriage run against its frame.
    if (safeArea::state.zoningUnderWay || lacksCarriage()) return;
    if (carriageLink::isOpen()) {
        carriageLink::state.link->measureSafeArea();
    } else {
        // Without this flag the two calls below would only read the stored size again.
        safeArea::state.sizePromptPending = true;
        rvCalibrate::askQuiltWidth();
        rvCalibrate::askQuiltHeight();
    }
    ZoningParms::init();
}

void querySafeArea() {
    // The question is used up even when the link is not open, so it does not come up later.
    if (!std::exchange(safeArea::state.queryPending, false) || !carriageLink::isOpen()) return;
    offerNewSafeArea();
    // Spares the quilter the same question in the next ensureSafeArea.
    safeArea::state.wasQueried = true;
}

bool ensureSafeArea() {
    motors::takeUpLostLink();
    if (carriageLink::isOpen()) {
        // The carriage may stand elsewhere since the area was set.
        const bool wasQueried = std::exchange(safeArea::state.wasQueried, false);
        // Has to precede isSafeAreaSet: a controller that was without power has lost its origin,
        // and the area must then be set anew.
        motors::checkForRestart();
        if (!isSafeAreaSet()) {
            startSafeAreaSetup();
        } else if (!wasQueried) {
            offerNewSafeArea();
        }
    } else if (!isSafeAreaSet()) {
        // With a real carriage that is not connected, the usual size must not stand in for a
        // measured one.
        if (lacksCarriage()) return false;
        width() = usualWidth;
        height() = usualHeight;
        rvCalibrate::saveSafeArea();
        ZoningParms::init();
    }
    // Looked at again, because a setup can be closed or fail.
    if (isSafeAreaSet()) return true;
    tsMessageBox("FILE:Safe Area Not Set", "The safe area has not been set.", "OK");
    return false;
}

void enterSafeAreaWidth() {
    // Closing the keypad does not skip the saving: the size that stands is rounded and stored
    // again.
    ask(width(), usualWidth, "Safe Area WIDTH", {"8", "150"}, {});
    rvCalibrate::saveSafeArea();
}
void enterSafeAreaHeight() {
    ask(height(), usualHeight, "Safe Area HEIGHT", {"2", "30"}, {});
    rvCalibrate::saveSafeArea();
}

}  // namespace TsUtilities
