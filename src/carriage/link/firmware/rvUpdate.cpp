#include "carriage/link/firmware/rvUpdate.h"

#include "carriage/link/ControllerReply.h"
#include "core/files/Defines.h"
#include "core/files/fileManager.h"
#include "core/program/KeyUtils.h"
#include "core/records/xmiUtils.h"
#include "core/text/numbers.h"
#include "core/text/text.h"
#include "platform/files.h"

#include <QDateTime>
#include <QFileInfo>

#include <algorithm>
#include <numeric>

namespace rvUpdate {

namespace {

constexpr std::size_t modelLength = 6;

std::vector<std::string> linesOf(std::string_view file) {
    const std::string plain = text::replaceAll(file, "\r", "");
    const auto lines = text::split(plain, "\n");
    return {lines.begin(), lines.end()};
}

std::string bareName(std::string_view name) {
    return name.find_first_of(R"(\/:)") == std::string_view::npos ? std::string(text::trim(name)) : "";
}

/// A version has points of its own: only letters behind the last one are an extension.
std::string_view versionOf(std::string_view fileName) {
    const std::string_view rest = fileName.substr(std::min(modelLength, fileName.size()));
    const std::size_t point = rest.rfind('.');
    return rest.find_first_of("0123456789", point) == std::string_view::npos ? rest.substr(0, point) : rest;
}

bool versionNotNewer(std::string_view a, std::string_view b) {
    return text::trim(a) <= text::trim(b);
}

/// A colon, then in hexadecimal digits: the number of data bytes, address (2), kind, the data, and a byte
/// that makes the sum of all zero.
bool isRecord(std::string_view line) {
    constexpr qsizetype frame = 5;
    const bool isHexadecimal = line.find_first_not_of("0123456789ABCDEFabcdef", 1) == std::string_view::npos;
    if (!line.starts_with(':') || line.size() % 2 == 0 || !isHexadecimal) return false;
    const QByteArray bytes = QByteArray::fromHex(QByteArray(line.data() + 1, std::ssize(line) - 1));
    return bytes.size() >= frame && bytes.size() == frame + static_cast<unsigned char>(bytes[0]) &&
           std::accumulate(bytes.begin(), bytes.end(), 0) % 256 == 0;
}

bool isEndRecord(std::string_view record) {
    return record.substr(7, 2) == "01";
}

}  // namespace

std::string updatesFolder() {
    return Defines::installed(R"(supt\Updates\)");
}

std::string updateListPath() {
    return updatesFolder() + "avrbl.txt";
}

std::optional<UpdateList> parseUpdateList(std::string_view text, std::string_view brand,
                                          std::string_view controllerVersion) {
    const std::string list = text::replaceAll(text, "\"", "");
    const std::vector<std::string> lines = linesOf(list);
    if (lines.size() < 2) return {};
    std::string motorFile = lines[0];
    if (const std::string_view section = xmiUtils::viewTag(list, brand); !section.empty()) {
        const std::string oldFile = text::upperCase(xmiUtils::viewTag(section, "OLD"));
        const std::string newFile = text::upperCase(xmiUtils::viewTag(section, "NEW"));
        motorFile = versionNotNewer(controllerVersion, versionOf(oldFile)) ? oldFile : newFile;
    }
    return UpdateList{bareName(motorFile), bareName(lines[1])};
}

std::optional<UpdateList> readUpdateList() {
    return parseUpdateList(fileManager::readTextFile(updateListPath()), KeyUtils::getBrandName(),
                           ControllerReply::state.motorVersionField);
}

std::string firmwarePath(std::string_view fileName) {
    const std::string path = updatesFolder() + bareName(fileName);
    return fileManager::fileExists(path) && !fileManager::folderExists(path) ? path : std::string();
}

std::string fileDateText(std::string_view fileName) {
    const QFileInfo file(platform::realPath(firmwarePath(fileName)));
    return file.lastModified().toString(u"MM/dd/yyyy").toStdString();
}

bool isFirmwareOf(std::string_view fileName, std::string_view modelField, std::string_view versionField) {
    const auto contains = [](std::string_view field, std::string_view part) {
        return !field.empty() && field.find(part) != std::string_view::npos;
    };
    return contains(modelField, fileName.substr(0, modelLength)) &&
           contains(versionField, versionOf(fileName));
}

Firmware readFirmware(std::string_view fileName) {
    const std::string name(fileName), path = firmwarePath(fileName);
    const auto file = path.empty() ? std::nullopt : platform::readFile(path);
    if (!file) return {{}, "Error opening " + name + "."};
    const auto damaged = [&](const std::string& how) {
        return Firmware{{}, "The firmware file " + name + " is damaged: " + how + ".\r\nNothing was loaded."};
    };

    std::vector<std::string> records = linesOf(*file);
    std::erase(records, "");
    if (const auto wrong = std::ranges::find_if_not(records, isRecord); wrong != records.end())
        return damaged("line " + numbers::toText(wrong - records.begin() + 1) + " is wrong");
    const auto end = std::ranges::find_if(records, isEndRecord);
    if (records.end() - end != 1) return damaged("it does not end as it should");
    if (records.size() == 1) return damaged("it is empty");
    return {std::move(records), {}};
}

}  // namespace rvUpdate
