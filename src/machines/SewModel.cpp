/*
 * Turns a model into a comma-joined record and back, and reads the catalogue as a list of such
 * records. Both directions walk one table of fields, so they cannot disagree about the order.
 */
#include "machines/SewModel.h"

#include "core/files/fileManager.h"
#include "core/records/xmiUtils.h"
#include "core/text/text.h"
#include "platform/paths.h"

namespace {

// The position here is the position in stored records. A field inserted in the middle would shift
// the values of records already written.
constexpr std::string SewModel::*fields[] = {
    &SewModel::brandName, &SewModel::brandId,        &SewModel::machineName, &SewModel::machineId,
    &SewModel::lookUpId,  &SewModel::headerConstant, &SewModel::sliderId,    &SewModel::sliderName,
    &SewModel::folderId,  &SewModel::folderAppendix, &SewModel::usbType,     &SewModel::alias,
};

}  // namespace

std::string SewModel::toString() const {
    std::vector<std::string_view> values;
    for (const auto field : fields)
        values.push_back(text::trim(this->*field));
    return text::join(values, ",");
}

void SewModel::toObject(std::string_view record) {
    *this = {};
    const auto values = text::split(record, ",");
    // A short record leaves the remaining fields empty, as the object was reset before; surplus
    // values are ignored.
    for (std::size_t i = 0; i < values.size() && i < std::size(fields); ++i)
        this->*fields[i] = text::trim(values[i]);
}

std::vector<SewModel> readSewModels() {
    const auto list =
        fileManager::readTextFile(platform::installFolder() + R"(supt\SewModels\SewModelList.txt)");
    std::vector<SewModel> models;
    for (const auto record : xmiUtils::getItems(list, xmiUtils::getCount(list)))
        if (!record.empty()) models.emplace_back().toObject(record);
    return models;
}
