/*
 * Holds a zone size as two fractions in shared state, writes it to a tagged text file and manages
 * a backup of that file.
 */
#include "sewing/zones/zoneBuffer.h"

#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/program/KeyUtils.h"
#include "core/records/xmiUtils.h"
#include "machines/quiltingFrame.h"

#include <algorithm>

namespace zoneBuffer {

void setSafeBuffer(float width, float height) {
    state.safeBuffer = {Utils::getFrameType() == "SCROLL" ? 1 : width, height};
}

void saveZoneBuffer() {
    // The cap applies to the state as well as to the file: 1.2 becomes 1 in both. Small or
    // negative values pass unchanged.
    state.safeBuffer = {std::min(state.safeBuffer.x, 1.0F), std::min(state.safeBuffer.y, 1.0F)};
    fileManager::writeTextFile(Defines::getZoneBufferFile(),
                               xmiUtils::makeTag(state.safeBuffer.toString(), "ZONEMARGINS"));
}

// The copy is made from the file, not from the state, so a size set but not yet saved is not in
// it.
void backupZoneBuffer() {
    fileManager::writeTextFile(Defines::getZoneBufferBackupFile(),
                               fileManager::readTextFile(Defines::getZoneBufferFile()));
}

void deleteZoneBufferBackup() {
    fileManager::deleteFile(Defines::getZoneBufferBackupFile());
}

std::string getZoneBufferDefaults() {
    if (Utils::getFrameType() != "SCROLL") return "0.8,0.8";
    return KeyUtils::getBrandName() == "BTRX" ? "1,0.95" : "1,0.9";
}

}  // namespace zoneBuffer
