// The sewing machine that is attached to the carriage, as it was chosen from the catalogue. What it can do
// beyond its fields is in machineCapabilities.h.
#pragma once

#include "machines/SewModel.h"

#include <optional>
#include <string>

namespace SewModelHolder {

struct State {
    // Both are read at first use.
    std::optional<SewModel> model;
    std::optional<std::string>
        capabilities;  // an element for each, with the folder extensions of the machines
};
inline State state;

/// All fields are empty while no machine has been chosen.
const SewModel& model();

/// Makes a model the selected one. False when that could not be written; then the old one stays selected.
bool saveSelectedSewingMachine(const SewModel& chosen);

const std::string& brandName();
const std::string& machineName();
const std::string& sliderIdVal();
const std::string& usbType();
const std::string& alias();
std::string getFolderExtension();

/// All fields as "label,value", joined by ":".
std::string MakeReport();

}  // namespace SewModelHolder
