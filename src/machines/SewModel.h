// A sewing-machine model as it stands in the catalogue, and the catalogue, for the screen on which the
// machine is chosen.
#pragma once

#include <string>
#include <string_view>
#include <vector>

struct SewModel {
    std::string brandName, brandId;
    std::string machineName, machineId;
    std::string lookUpId, headerConstant;
    std::string sliderId, sliderName;
    std::string folderId, folderAppendix;
    std::string usbType;
    std::string alias;

    /// The fields in this order, joined by commas; and back again. Missing ones are empty.
    std::string toString() const;
    void toObject(std::string_view record);

    /// What the name of the model's folder ends with.
    std::string folderExtension() const { return folderId + folderAppendix; }

    bool operator==(const SewModel&) const = default;
};

/// All models that the program knows.
std::vector<SewModel> readSewModels();
