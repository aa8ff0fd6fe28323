// Where the files lie that several parts of the program share. All are full program paths.
#pragma once

#include "platform/paths.h"

#include <string>
#include <string_view>

namespace Defines {

inline std::string installed(std::string_view relative) {
    return platform::installFolder() + std::string(relative);
}

// Settings of the machine

inline std::string getSafeAreaFile() {
    return installed(R"(supt\auxfiles\debugSafeArea.txt)");
}
inline std::string getConversionFactorsFile() {
    return installed(R"(supt\auxfiles\ConversionFactors.txt)");
}
inline std::string getSelectedSewModelFile() {
    return installed(R"(supt\SewModels\selectedSewModel.txt)");
}
inline std::string getZoneBufferFile() {
    return installed(R"(supt\auxfiles\zoneBuffer.txt)");
}
inline std::string getZoneBufferBackupFile() {
    return installed(R"(supt\auxfiles\zoneBufferBAK.txt)");
}

// Designs on their way from one screen to the next

inline std::string getTmpPatternFile() {
    return installed(R"(tmp\tmpPatternFile.kpf)");
}
inline std::string getTmpTempFile() {
    return installed(R"(supt\auxfiles\tmpTemp.txt)");
}
inline std::string getPointToPointFile() {
    return installed(R"(Plugins\PointToPoint\PointToPointFile.txt)");
}
inline std::string getAutoSavedZoneProject() {
    return installed(R"(Patterns\Zone Projects\Auto-saved Zone Projects\CURRENTZONEPROJECT.zpf)");
}
inline std::string getTmpPantoFile() {
    return installed(R"(supt\tmpPantoFile.kpf)");
}
inline std::string getTmpPlacementFile() {
    return installed(R"(Plugins\Brevant\tmpBrevant.txt)");
}
/// Without a backslash at its end, unlike the folders below.
inline std::string getPantoTempDir() {
    return installed("pantoTempDir");
}

// What the designers offer

inline std::string getQuiltSizesFile() {
    return installed(R"(supt\auxfiles\quiltsizes.txt)");
}
/// Made when it is missing.
std::string getBrevantFolder();

}  // namespace Defines
