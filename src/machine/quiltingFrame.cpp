/*
 * Keeps the frame's type and name in two small text files of tagged values, and translates between
 * the types "HOOP" and "SCROLL" and the style names "Hoop" and "Rolling-Rail". Nothing is cached
 * here: a question reads its file anew. PRESERVE and UPDATEFILES are a pair: the first copies name
 * and type into the global parameters, the second writes them from there back to the files.
 */
#include "machine/quiltingFrame.h"

#include "core/Defines.h"
#include "core/fileManager.h"
#include "core/globalParmHolder.h"
#include "core/text.h"
#include "core/xmiUtils.h"

namespace {

std::string typeFile() {
    return Defines::installed(R"(supt\auxfiles\frametype.txt)");
}
std::string namesFile() {
    return Defines::installed(R"(supt\auxfiles\framenames.txt)");
}

std::string readElement(const std::string& file, std::string_view name) {
    return xmiUtils::getTag(fileManager::readTextFile(file), name);
}

/// Writes what was chosen, if anything was.
void storeChosen(const std::string& file, std::string_view element, std::string_view chosen) {
    if (chosen.empty()) return;
    std::string settings = fileManager::readTextFile(file);
    // Compared first, so that an unchanged choice causes no write.
    if (xmiUtils::viewTag(settings, element) == chosen) return;
    while (settings.ends_with(text::lineEnd))
        settings.resize(settings.size() - text::lineEnd.size());
    fileManager::writeTextFile(file, xmiUtils::setTagValue(settings, chosen, element));
}

}  // namespace

namespace quiltingFrame {

bool storeType(std::string_view type) {
    return fileManager::updateTextFile(typeFile(), xmiUtils::makeTag(type, "FRAMETYPE"));
}

// Other style names give an empty text, which initFrameType takes as nothing to store.
std::string typeOf(std::string_view styleName) {
    if (styleName == "Hoop") return "HOOP";
    if (styleName == "Rolling-Rail") return "SCROLL";
    return {};
}

// The list under newUpdates serves only while the installed one has no names.
std::string offeredNames() {
    const std::string names = readElement(namesFile(), "NAMES");
    return names.empty()
               ? readElement(Defines::installed(R"(newUpdates\supt\auxfiles\framenames.txt)"), "NAMES")
               : names;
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
        // A parameter that is empty leaves its file as it is, for storeChosen skips it.
        storeChosen(typeFile(), "FRAMETYPE", globalParmHolder::getVar("FRAMETYPE"));
        storeChosen(namesFile(), "SELECTED", globalParmHolder::getVar("FRAMENAME"));
    }
    return {};
}

// Fills in the type only while none is stored, so a type chosen earlier outlasts a different style
// here.
void initFrameType() {
    const std::string type = quiltingFrame::typeOf(EnableHandler::getFrameStyle());
    if (!type.empty() && getFrameType().empty()) quiltingFrame::storeType(type);
}

}  // namespace Utils
