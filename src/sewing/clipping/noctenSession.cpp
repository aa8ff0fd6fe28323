/*
 * Keeps the modes of the clipping screen as tagged text and the sewing choice as two digits in an
 * options file. toString() has to run before toObject("SAVED") can bring anything back. The sewing
 * choice goes its own way, through readOptions() and saveOptions(), and is no part of that text.
 */
#include "sewing/clipping/noctenSession.h"

#include "core/asking/messageBox.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/flagWords.h"
#include "platform/paths.h"
#include "sewing/clipping/NoctenManager.h"

namespace noctenSession {

using clipping::SewCode;
using xmiUtils::getTag;
using xmiUtils::makeTag;

namespace {

std::string optionsFile() {
    return platform::installFolder() + R"(supt\auxfiles\patternNoctenOptions.txt)";
}

/// The first digit is "Sew Nocten Border", the second "Sew Continuous".
bool write(SewCode code) {
    // The two options exclude each other, so "11" is not written.
    const char* const digits = code == SewCode::plain ? "00" : code == SewCode::border ? "10" : "01";
    return fileManager::updateTextFile(optionsFile(), makeTag(digits, "OPTIONS"));
}

}  // namespace

void toString() {
    state.stateText = makeTag(Utils::formatOnOff(NoctenManager::shared().showBackground), "BACKGROUND") +
                      "\r\n" + makeTag(state.majorMode, "MAJORMODE") + "\r\n" +
                      makeTag(state.sewBorder, "SEWBORDER");
}

void toObject(std::string_view command) {
    // Without noted text "SAVED" acts like any other word, so that empty tags do not end up as
    // modes.
    const bool isSaved = command == "SAVED" && !state.stateText.empty();
    NoctenManager::shared().showBackground = !isSaved || Utils::isOn(getTag(state.stateText, "BACKGROUND"));
    state.majorMode = isSaved ? getTag(state.stateText, "MAJORMODE") : "BACKGROUND";
    state.sewBorder = isSaved ? getTag(state.stateText, "SEWBORDER") : "NONE";
}

SewCode readOptions() {
    const std::string digits = getTag(fileManager::readTextFile(optionsFile()), "OPTIONS");
    // Whatever is neither "00" nor "10" counts as continuous, "11" included. Writing the code back
    // then leaves a sound file for the next reading.
    const SewCode code = digits == "00"   ? SewCode::plain
                         : digits == "10" ? SewCode::border
                                          : SewCode::continuous;
    write(code);
    return code;
}

void saveOptions(SewCode code) {
    // The caller has already taken over the choice, so a failure costs only its being remembered.
    if (!write(code))
        TsUtilities::tsMessageBox("", "This choice could not be saved. It holds until the screen is left.",
                                  "OK");
}

}  // namespace noctenSession
