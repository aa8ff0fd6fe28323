/*
 * Keeps the chosen frame in two files, one with its type and one with its name beside the names on
 * offer, and translates between types and style names. frameNames works on both files by command:
 * it answers from them, copies the choice into global variables, or writes those variables back.
 */
#include "machines/quiltingFrame.h"

#include "core/asking/messageBox.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/program/globalParmHolder.h"
#include "core/records/xmiUtils.h"
#include "core/text/text.h"
#include "platform/files.h"

#include <algorithm>

namespace {

std::string typeFile() {
    return Defines::installed(R"(supt\auxfiles\frametype.txt)");
}
std::string namesFile() {
    return Defines::installed(R"(supt\auxfiles\framenames.txt)");
}

// No copy is kept here, so a newly stored choice shows in the next answer.
std::string readElement(const std::string& file, std::string_view name) {
    return xmiUtils::getTag(fileManager::readTextFile(file), name);
}

/// Writes what was chosen, if anything was. False when that failed.
bool storeChosen(const std::string& file, std::string_view element, std::string_view chosen) {
    std::string settings = fileManager::readTextFile(file);
    // An empty choice counts as success and leaves the stored one alone. A choice that is already
    // in the file is not written again.
    if (chosen.empty() || xmiUtils::viewTag(settings, element) == chosen) return true;
    // The file layer adds a line end when writing. Without this loop the file would grow by one
    // with each change.
    while (settings.ends_with(text::lineEnd))
        settings.resize(settings.size() - text::lineEnd.size());
    return fileManager::writeTextFile(file, xmiUtils::setTagValue(settings, chosen, element));
}

}  // namespace

namespace quiltingFrame {

bool storeType(std::string_view type) {
    return fileManager::updateTextFile(typeFile(), xmiUtils::makeTag(type, "FRAMETYPE"));
}

std::string typeOf(std::string_view styleName) {
    if (styleName == "Hoop") return "HOOP";
    if (styleName == "Rolling-Rail") return "SCROLL";
    return {};
}

std::string offeredNames() {
    std::string list = readElement(namesFile(), "NAMES");
    // Where the names file holds no list, the one among the new update files serves instead.
    if (list.empty())
        list = readElement(Defines::installed(R"(newUpdates\supt\auxfiles\framenames.txt)"), "NAMES");
    auto names = text::split(list, ",");
    // Blanks around the names are dropped, so "A, B" is returned as "A,B".
    std::ranges::transform(names, names.begin(), text::trim);
    return text::join(names, ",");
}

}  // namespace quiltingFrame

namespace Utils {

std::string getFrameType() {
    return readElement(typeFile(), "FRAMETYPE");
}

std::string getFrameTypeName() {
    const std::string type = getFrameType();
    if (type == "HOOP") return "Hoop";
    if (type == "SCROLL") return "Rolling-Rail";
    return {};
}

std::string frameNames(std::string_view command) {
    if (command == "GETSTYLE" || command == "GETTYPE") return getFrameType();
    if (command == "GETNAME") return readElement(namesFile(), "SELECTED");
    if (command == "PRESERVE") {
        globalParmHolder::addVar("FRAMENAME", frameNames("GETNAME"));
        globalParmHolder::addVar("FRAMETYPE", getFrameType());
    } else if (command == "UPDATEFILES") {
        // The second file is not touched when the first fails, so no other file access comes
        // between the failure and the call of fileError.
        const bool isStored = storeChosen(typeFile(), "FRAMETYPE", globalParmHolder::getVar("FRAMETYPE")) &&
                              storeChosen(namesFile(), "SELECTED", globalParmHolder::getVar("FRAMENAME"));
        // Or the question for the frame would come back without a word.
        if (!isStored) {
            TsUtilities::tsMessageBox("", "The frame could not be stored:\r\n" + platform::fileError(), "OK");
        }
    }
    // "PRESERVE", "UPDATEFILES" and unknown commands all answer with an empty text.
    return {};
}

void initFrameType() {
    // Only a single style decides the type: "Hoop" gives "HOOP", while "Hoop,Rolling-Rail" matches
    // neither name and gives an empty type, so nothing is stored. A type that is already in the
    // file is kept.
    const std::string type = quiltingFrame::typeOf(EnableHandler::getFrameStyle());
    if (!type.empty() && getFrameType().empty()) quiltingFrame::storeType(type);
}

}  // namespace Utils
