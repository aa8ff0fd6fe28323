// The firmware files that wait in "supt\Updates": which of them is for this controller, whether it is another
// than the one that runs, and whether it is whole. For the firmware loader.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace rvUpdate {

std::string updatesFolder();
std::string updateListPath();

struct UpdateList {
    std::string motorFirmwareFile, displayFirmwareFile;
};

/// Nothing when it has fewer than two lines. A brand's section offers an old and a new motor file: a
/// controller that is not beyond the old one gets that. A name with a path in it counts as none.
std::optional<UpdateList> parseUpdateList(std::string_view text, std::string_view brand,
                                          std::string_view controllerVersion);
/// The list of this installation, for the controller's version as last read.
std::optional<UpdateList> readUpdateList();

/// The full path in the updates folder; empty for what is no bare name of a file there.
std::string firmwarePath(std::string_view fileName);
/// "05/15/2024"
std::string fileDateText(std::string_view fileName);

/// A file is named after model and version: "TQ5104V1.23.hex".
bool isFirmwareOf(std::string_view fileName, std::string_view modelField, std::string_view versionField);

struct Firmware {
    std::vector<std::string> records;
    std::string fault;  // for the user; empty when the file can be loaded
};
/// Checks the length and the sum of each record, and that the end record is the last.
Firmware readFirmware(std::string_view fileName);

}  // namespace rvUpdate
