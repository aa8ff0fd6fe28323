/*
 * Keeps single answers and switches in small tagged files and mirrors some of them in
 * smallSettings::state. Most go through Setting, which pairs a file with its element, so reading
 * and writing agree on both names. The commands that read a file fill the state, and the later
 * ones work from that, so "GET" or "INIT" belongs before the other uses. The online switch lives
 * in the state alone.
 */
#include "core/program/smallSettings.h"

#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/program/onlineSettings.h"
#include "core/records/xmiUtils.h"
#include "core/text/flagWords.h"

namespace Utils {

namespace {

/// An element in a file of "supt\auxfiles\" that holds nothing else.
struct Setting {
    std::string_view fileName, element;

    std::string file() const { return Defines::installed(R"(supt\auxfiles\)") + std::string(fileName); }
    std::string read() const { return xmiUtils::getTag(fileManager::readTextFile(file()), element); }
    bool write(std::string_view value) const {
        return fileManager::updateTextFile(file(), xmiUtils::makeTag(value, element));
    }
};
constexpr Setting agreement{"LicenseAgreementResponse.txt", "0"};
constexpr Setting dialogResponse{"formresponse.txt", "RESP"};
constexpr Setting training{"trainingMode.txt", "TMODE"};
constexpr Setting pantoMode{"lastPantoMode.txt", "0"};
constexpr Setting doubleClicks{"doubleClickPopup.txt", "DOPOPUP"};

std::string selectAndSewFile() {
    return Defines::getBrevantFolder() + "selectandsew.txt";
}

}  // namespace

std::string getAgreementResponse() {
    const std::string answer = agreement.read();
    // A missing file or an empty element counts as not accepted.
    return answer.empty() ? "FALSE" : answer;
}
bool setAgreementResponse(std::string_view answer) {
    return fileManager::updateTextFile(agreement.file(),
                                       modDraw::wrapTag(answer, agreement.element, "inline"));
}

void setOnlineAccess(std::string_view command) {
    // Other commands leave the switch as it is. Nothing is written to disk, so a new start begins
    // offline until "INIT" or "ON" arrives.
    if (command == "INIT" || command == "ON") smallSettings::state.isOnline = true;
    if (command == "OFF") smallSettings::state.isOnline = false;
}

void setDialogResponse(std::string_view value) {
    dialogResponse.write(value);
}
std::string getDialogResponse() {
    std::string value = dialogResponse.read();
    // Deleting the file after the read is what lets the answer be taken once; if it stayed, a
    // later caller would get an old answer.
    fileManager::deleteFile(dialogResponse.file(), true);
    return value;
}

void trainingMode(std::string_view command) {
    auto& state = smallSettings::state;
    // The flags have to be loaded before the offer is looked up in their text, and without an
    // offer the file is neither read nor changed.
    loadTutorialFlags();
    state.offersTraining = xmiUtils::viewTag(tutorialFlags.text, "SHOWTRAININGMODE") == "TRUE";
    if (!state.offersTraining) {
        state.isTraining = false;
    } else if (command == "GET") {
        // Anything but "OFF" counts as on, so training starts switched on where nothing was stored
        // yet, and the next line then stores that.
        state.isTraining = training.read() != "OFF";
        if (state.isTraining) training.write("ON");
    } else if (command == "TOGGLE") {
        // Flips the value in memory, not the one in the file. Without an earlier "GET" it starts
        // from false, so the first toggle would switch training on whatever the file says.
        state.isTraining = !state.isTraining;
        training.write(formatOnOff(state.isTraining, "O"));
    }
}

std::string lastPantoMode(std::string_view command, std::string_view mode) {
    if (command == "SET") pantoMode.write(mode);
    return command == "GET" ? pantoMode.read() : std::string();
}

bool doubleClickPopup(std::string_view command) {
    bool& warns = smallSettings::state.warnsOfDoubleClicks;
    if (command == "INIT") {
        warns = isOn(doubleClicks.read());
    } else if (command == "SET") {
        const std::string answer =
            TsUtilities::tsMessageBox("", "Do you want to enable the double-click warning popups?", "Yes,No");
        // Any other result of the box is no decision: the switch and its file both keep what they
        // had.
        if (answer != "Yes" && answer != "No") return warns;
        warns = answer == "Yes";
        doubleClicks.write(formatOnOff(warns));
    }
    return warns;
}

std::string getSelectAndSewTag() {
    return xmiUtils::getTag(fileManager::readTextFile(selectAndSewFile()), "TAG");
}

bool setSelectAndSewTag(std::string_view tag) {
    return fileManager::updateTextFile(selectAndSewFile(), xmiUtils::makeTag(tag, "TAG"));
}

}  // namespace Utils
