/*
 * Holds the selected model in the shared state: read from its file when first asked for, replaced
 * when another is saved. The single getters and the report go through model(), so any of them may
 * be the first to cause the reading.
 */
#include "machines/SewModelHolder.h"

#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/text.h"

namespace SewModelHolder {

const SewModel& model() {
    // Even an empty record fills the optional, so the file is not read again after that.
    if (!state.model)
        state.model.emplace().toObject(
            xmiUtils::getTag(fileManager::readTextFile(Defines::getSelectedSewModelFile()), 0));
    return *state.model;
}

bool saveSelectedSewingMachine(const SewModel& chosen) {
    if (!fileManager::writeTextFile(Defines::getSelectedSewModelFile(),
                                    xmiUtils::makeTag(chosen.toString(), 0)))
        return false;
    // Only after the file is written. A model already held is changed in place, so references
    // handed out earlier show the new values.
    state.model = chosen;
    return true;
}

const std::string& brandName() {
    return model().brandName;
}
const std::string& machineName() {
    return model().machineName;
}
const std::string& sliderIdVal() {
    return model().sliderId;
}
const std::string& usbType() {
    return model().usbType;
}
const std::string& alias() {
    return model().alias;
}
std::string getFolderExtension() {
    return model().folderExtension();
}

std::string MakeReport() {
    const SewModel& m = model();
    const std::string items[] = {
        "Brand Name," + m.brandName,     "Brand ID," + m.brandId,
        "Machine Name," + m.machineName, "Machine ID," + m.machineId,
        "Look-up ID," + m.lookUpId,      "Header Constant," + m.headerConstant,
        "Slider ID," + m.sliderId,       "Slider Name," + m.sliderName,
        "Folder ID," + m.folderId,       "Folder Apdx," + m.folderAppendix,
        "USB Type," + m.usbType,         "Alias," + m.alias,
    };
    return text::join(items, ":");
}

}  // namespace SewModelHolder
